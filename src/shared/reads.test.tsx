// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { ReadOptions } from '@/core/api-types';
import {
  invalidate,
  queryClient,
  type RecordRead,
  type RowsRead,
  useCatalogue,
  useRecord,
  useRows,
} from './reads';

interface Asked {
  url: URL;
  answer: (body: unknown, status?: number) => Promise<void>;
}

let root: Root;
let asked: Asked[];
let record: RecordRead<{ name: string }>;
let list: RowsRead<{ id: number }>;
let choices: RecordRead<unknown[]>;

function Record({ path, options }: { path?: string; options?: ReadOptions }) {
  record = useRecord(path, {}, options);
  return null;
}

function Choices() {
  choices = useCatalogue('parties');
  return null;
}

function Rows({ search }: { search: string }) {
  list = useRows('parties', { search });
  return null;
}

const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 5)));
const show = async (screen: React.ReactNode) => {
  await act(() =>
    root.render(<QueryClientProvider client={queryClient}>{screen}</QueryClientProvider>),
  );
  await settle();
};
const last = () => asked[asked.length - 1] as Asked;
const named = (name: string) => ({ status: true, data: { name } });

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  localStorage.clear();
  queryClient.clear();
  apiClient.setFirmId(1);
  asked = [];
  vi.stubGlobal('fetch', (address: string | URL) => {
    return new Promise<Response>((resolve) => {
      asked.push({
        url: new URL(String(address)),
        async answer(body, status = 200) {
          resolve(new Response(JSON.stringify(body), { status }));
          await settle();
        },
      });
    });
  });
  root = createRoot(document.createElement('div'));
});

afterEach(async () => {
  await act(() => root.unmount());
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('a late answer does not land under another record', async () => {
  await show(<Record path="parties/1" />);
  const first = last();
  await show(<Record path="parties/2" />);
  await last().answer(named('Second'));
  await first.answer(named('First'));
  expect(record.data).toEqual({ name: 'Second' });
});

test('another firm never sees the rows of the one before', async () => {
  await show(<Record path="parties/1" />);
  await last().answer(named('Of firm 1'));
  apiClient.setFirmId(2);
  await show(<Record path="parties/1" />);
  expect(record).toMatchObject({ data: undefined, isLoading: true });
});

test('a strict read tells its failure, and reads afresh for each opening', async () => {
  const strict = { strict: true };
  await show(<Record path="parties/3" options={strict} />);
  await last().answer({ status: false, message: 'Not found' }, 404);
  expect(record.error?.message).toBe('Not found');
  await act(() => record.again());
  await settle();
  await last().answer(named('Before'));
  expect(record).toMatchObject({ error: null, data: { name: 'Before' } });

  // Somebody else's write must not overwrite the form that is being filled.
  const reads = asked.length;
  await act(() => invalidate('parties'));
  expect(asked).toHaveLength(reads);

  await show(<Record options={strict} />);
  await show(<Record path="parties/3" options={strict} />);
  expect(record).toMatchObject({ data: undefined, isLoading: true });
  await last().answer(named('After'));
  expect(record.data).toEqual({ name: 'After' });
});

test('choices that cannot be read are known to be missing, and those read before stay', async () => {
  localStorage.setItem('nv_cache__api_v1_parties', '[{"id":1}]');
  await show(<Choices />);
  await last().answer({ message: 'Down' }, 500);
  expect(choices).toMatchObject({ data: [], error: { message: 'Down' } });
  await act(() => choices.again());
  await settle();
  await last().answer({ data: [{ id: 1 }, { id: 2 }] });
  expect(choices).toMatchObject({ data: [{ id: 1 }, { id: 2 }], error: null });
  await act(() => choices.again());
  await settle();
  await last().answer({}, 500);
  expect(choices.data).toHaveLength(2);
  expect(choices.error).not.toBeNull();
});

test('an answer from before a write does not count after it', async () => {
  await show(<Record path="parties/3" />);
  const before = last();
  vi.spyOn(apiClient, 'get').mockResolvedValue({ name: 'New' });
  await act(() => invalidate('parties'));
  await before.answer(named('Old'));
  expect(record.data).toEqual({ name: 'New' });
});

test('pages are appended until the last one, without repeating a row that moved on', async () => {
  const page = (ids: number[], number: number) => ({
    status: true,
    data: ids.map((id) => ({ id })),
    meta: { total: 4, page: number, per_page: 25, last_page: 2, offset: 0 },
  });
  await show(<Rows search="sh" />);
  await last().answer(page([4, 3], 1));
  expect(list).toMatchObject({ hasMore: true, total: 4 });
  await act(() => {
    void list.loadMore();
    void list.loadMore();
  });
  await settle();
  expect(asked).toHaveLength(2);
  expect(last().url.search).toBe('?search=sh&page=2&per_page=25');
  await last().answer(page([3, 2], 2));
  expect(list.rows.map(({ id }) => id)).toEqual([4, 3, 2]);
  expect(list.hasMore).toBe(false);
});
