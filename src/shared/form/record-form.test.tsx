// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { describe, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { isRecord } from '@/core/json';
import { confirm } from '../feedback';
import { queryClient } from '../remembered';
import { type RecordForm, type RecordFormState, useRecordForm } from './record-form';

// Only the question is replaced, and it is refused unless a test says otherwise; the rest of the
// feedback stays real.
vi.mock('../feedback', async (actual) => ({
  ...(await actual<object>()),
  confirm: vi.fn(async () => false),
}));

interface Voucher {
  id: number;
  remark: string;
  firms?: readonly string[];
}

const form: RecordForm<Voucher, Voucher> = {
  path: 'vouchers',
  // An answer that is no record, such as an empty list, falls back on the row, but only if the row
  // has a remark. Undefined means that there is nothing to open on, which the form reports as a
  // failed reading.
  record: (answer, row) =>
    isRecord(answer) ? (answer as unknown as Voucher) : row.remark ? row : undefined,
  start: (voucher = { id: 0, remark: '' }) => voucher,
  checks: [{ fails: ({ firms }) => firms?.length === 0, message: 'A firm is needed.' }],
  body: (values) => values,
  notice: 0,
  closing: 0,
};

/**
 * Written at each drawing, so read it anew after every `act`: an earlier copy holds the entries of
 * an earlier drawing.
 */
let state: RecordFormState<Voucher, Voucher>;

type Kind = Pick<typeof form, 'listsAll' | 'keepsOthersChanges' | 'name'>;

function VoucherForm({ row, ...kind }: { row: Voucher } & Kind) {
  const props = { isOpen: true, onClose: () => {}, initialData: row };
  state = useRecordForm({ ...form, ...kind }, props);
  return null;
}

const drawn = (voucherForm: ReactNode) => (
  <QueryClientProvider client={queryClient}>{voucherForm}</QueryClientProvider>
);

test('a record opened again before its list was read anew is the saved one', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(apiClient, 'put').mockResolvedValue({ status: true });
  const root = createRoot(document.createElement('div'));
  const row = { id: 7, remark: 'old' };
  // The list goes on answering with the old row, so 'new' can only come from what was kept of the
  // save.
  vi.spyOn(apiClient, 'get').mockResolvedValue([row]);
  const open = (key: number) =>
    act(() => root.render(drawn(<VoucherForm key={key} row={row} listsAll />)));
  await open(1);
  await act(() => state.fields.onChange('remark', 'new'));
  // Runs the function that a successful save hands back, which is otherwise left to the sheet.
  await act(async () => (await state.sheet.onSave())?.());
  await open(2);
  expect(state.values.remark).toBe('new');
  await act(() => root.unmount());
});

// The last case has neither a usable answer nor a remark in its row, so `record` gives undefined
// and the reading counts as failed.
test.each([
  ['the stored record', { id: 7, remark: 'stored' }, 'row', 'stored', false],
  ['the row, where the answer is empty', [], 'row', 'row', false],
  ['nothing, where the row will not do either', null, '', '', true],
])('a form opens on %s', async (_, answer, remark, shown, isFailed) => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(apiClient, 'get').mockResolvedValue(answer);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const root = createRoot(document.createElement('div'));
  await act(() => root.render(drawn(<VoucherForm row={{ id: 7, remark }} />)));
  await act(() => vi.waitUntil(() => !state.sheet.read?.isLoading));
  expect(state.values.remark).toBe(shown);
  expect(Boolean(state.sheet.read?.error)).toBe(isFailed);
  await act(() => root.unmount());
});

test('a new record is looked for in its list before it goes out again after a save without an answer', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const post = vi.spyOn(apiClient, 'post').mockRejectedValue(new TypeError('Failed to fetch'));
  const get = vi.spyOn(apiClient, 'get').mockResolvedValue([{ id: 8, remark: 'Another' }]);
  const root = createRoot(document.createElement('div'));
  const row = { id: 0, remark: '' };
  await act(() => root.render(drawn(<VoucherForm row={row} name="remark" />)));
  await act(() => state.fields.onChange('remark', 'New'));
  const save = () => act(async () => state.sheet.onSave());
  // The list holds only 'Another', so the second save finds no match and goes out without a
  // question.
  for (const times of [1, 2]) {
    await expect(save()).rejects.toThrow('Failed to fetch');
    expect(post).toHaveBeenCalledTimes(times);
  }
  expect(confirm).not.toHaveBeenCalled();
  get.mockResolvedValue([{ id: 9, remark: 'new' }]);
  // The entry now reads 'Newer', yet the row 'new' is found: what counts is the name that went out
  // unanswered, whatever its capitals.
  await act(() => state.fields.onChange('remark', 'Newer'));
  await expect(save()).resolves.toBeUndefined();
  expect(confirm).toHaveBeenCalledWith(expect.objectContaining({ title: 'Already There' }));
  expect(post).toHaveBeenCalledTimes(2);
  // Whoever wants another one is asked once, also when that is refused.
  vi.mocked(confirm).mockClear().mockResolvedValueOnce(true);
  post.mockRejectedValue(new ApiError('Refused', { status: 422, response: { status: false } }));
  // The question is accepted only once. Were it asked again, the refusal would end the second save
  // quietly instead of with 'Refused'.
  for (const _ of ['asked', 'not asked']) await expect(save()).rejects.toThrow('Refused');
  expect(confirm).toHaveBeenCalledTimes(1);
  await act(() => root.unmount());
});

describe('a record that a colleague has saved meanwhile', () => {
  const row = { id: 7, remark: 'stored' };

  // Opens the form on `stored`, makes the change, then lets the service answer with `byNow`, as if
  // a colleague had saved in between. The order matters: the second answer must be in place before
  // the save looks at the record again.
  async function openAndChange(
    stored: object,
    byNow: object,
    kind: Kind = {},
    change: Partial<Voucher> = { remark: 'mine' },
  ) {
    vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
    // Spying again on the same method gives the same mock, so the calls of earlier tests are
    // cleared first.
    const put = vi.spyOn(apiClient, 'put').mockClear().mockResolvedValue({ status: true });
    vi.spyOn(apiClient, 'get').mockResolvedValue({ ...row, ...stored });
    const root = createRoot(document.createElement('div'));
    await act(() => root.render(drawn(<VoucherForm row={row} {...kind} />)));
    await act(() => vi.waitUntil(() => !state.sheet.read?.isLoading));
    await act(() => state.change(() => change));
    const record = { ...row, ...byNow };
    // The newest record comes in a list where the form reads its whole list, and alone otherwise.
    vi.mocked(apiClient.get).mockResolvedValue(kind.listsAll ? [record] : record);
    const after = await act(async () => state.sheet.onSave());
    await act(() => root.unmount());
    return { put, after };
  }

  // Five minutes lie between the two times, so the save asks first. The refusal leaves `after`
  // undefined and nothing is sent.
  test('is asked about where it tells so', async () => {
    const saved = (time: string) => ({ updated_at: `2026-12-31 ${time}` });
    const { put, after } = await openAndChange(saved('10:00:00'), saved('10:05:00'));
    expect(after).toBeUndefined();
    expect(confirm).toHaveBeenCalled();
    expect(put).not.toHaveBeenCalled();
  });

  // Both sides changed the remark, and the one on screen wins each time. The price was changed
  // only by the colleague: a master takes over the 30, a voucher sends the 26 it was opened with.
  test.each([
    ['keeps the rest, as a master', { keepsOthersChanges: true }, 30],
    ['keeps it from a list, too', { keepsOthersChanges: true, listsAll: true }, 30],
    ['is saved as it stands on screen, as a voucher', {}, 26],
  ])('%s', async (_, kind, price) => {
    const stored = { price: 26 };
    const { put } = await openAndChange(stored, { remark: 'theirs', price: 30 }, kind);
    expect(put).toHaveBeenCalledWith('vouchers/7', { id: 7, remark: 'mine', price });
  });

  // Both start from 1 and 2. In the first case 1 was taken away by the colleague and 3 added here,
  // which gives 2, 4, 3. In the second each side took away what the other kept; the merged list
  // would be empty and fail the check for a firm, so the list on screen is sent.
  test.each([
    ['what each of the two has changed', ['2', '4'], ['1', '2', '3'], ['2', '4', '3']],
    ['what stands on screen, where nothing would be left', ['2'], ['1'], ['1']],
  ])('keeps of a list %s', async (_, theirs, mine, firms) => {
    const opened = { firms: ['1', '2'] };
    const kind = { keepsOthersChanges: true };
    const { put } = await openAndChange(opened, { firms: theirs }, kind, { firms: mine });
    expect(put).toHaveBeenCalledWith('vouchers/7', { ...row, firms });
  });
});
