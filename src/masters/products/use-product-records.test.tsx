// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import type { PriceEffect } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import { confirm, inform, notify } from '@/shared/feedback';
import { queryClient } from '@/shared/remembered';
import { type PriceEntry, priceEffects } from './price-effects';
import { useProductRecords } from './use-product-records';

vi.mock('@/shared/feedback', () => ({
  confirm: vi.fn(async () => true),
  inform: vi.fn(async () => {}),
  notify: vi.fn(),
}));

const records = priceEffects(getFirmSettings());
const stored: PriceEffect = {
  id: 8,
  effect_date: '2026-05-01',
  purchase_price: 10,
  sales_price: 12,
};
/**
 * An answer from the server that says no, in contrast to a request that got no answer at all. The
 * hook treats the two differently.
 */
const refusal = new ApiError('Not allowed.', { status: 405, response: { status: false } });
const list = {
  openForm: vi.fn(),
  openDialog: vi.fn(),
  goTo: vi.fn(),
  reload: vi.fn(),
  showSaved: vi.fn(),
};

let root: Root;
/**
 * Replaced at each render of `Sheet`, so tests must read it afresh after every `act`; a copy kept
 * from before would hold old values and old callbacks.
 */
let sheet: ReturnType<typeof useProductRecords<PriceEntry, PriceEffect>>;

/**
 * Hooks run only inside a component, so this one calls it and passes the result out.
 */
function Sheet({ itemId }: { itemId: string }) {
  sheet = useProductRecords(records, itemId, { isOpen: true, list });
  return null;
}

/**
 * Renders into the same root each time. Another `itemId` therefore updates the mounted hook and
 * does not start a new one, which the last test depends on.
 */
const show = (itemId: string) =>
  act(async () =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Sheet itemId={itemId} />
      </QueryClientProvider>,
    ),
  );

beforeEach(async () => {
  // Tells React that updates are wrapped in `act`; without it React warns.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  // Forgets the calls but keeps the implementations, so `confirm` still says yes.
  vi.clearAllMocks();
  // The client is shared by all tests, and rows cached by one would otherwise show up in the next.
  queryClient.clear();
  vi.spyOn(apiClient, 'get').mockResolvedValue([stored]);
  for (const method of ['post', 'put', 'delete'] as const) {
    vi.spyOn(apiClient, method).mockResolvedValue({ status: true });
  }
  root = createRoot(document.createElement('div'));
  await show('5');
  // Vitest runs a function returned from `beforeEach` as cleanup after the test.
  return () => act(() => root.unmount());
});

const save = () => act(async () => sheet.guard.run(sheet.save));

test('a change that is refused goes out as a new record with its id', async () => {
  vi.mocked(apiClient.put).mockRejectedValue(refusal);
  await act(async () => sheet.edit(stored));
  await save();
  // The new record must carry the old id and the product's id as a number, although the hook was
  // given the text '5'.
  const { id, ...prices } = stored;
  expect(apiClient.post).toHaveBeenCalledExactlyOnceWith('items/5/price-effects', {
    ...prices,
    id,
    item_id: 5,
  });
  // The user is told of an update even though a POST did the work.
  expect(notify).toHaveBeenCalledWith('Price effect updated successfully!', expect.anything());
  expect(list.reload).toHaveBeenCalledOnce();
  expect(sheet.editedId).toBe('');
});

test('without an answer nothing is sent twice, and the entry stays', async () => {
  // What `fetch` throws when the connection fails. The server may have stored the change before
  // that, so a second request could store it twice.
  vi.mocked(apiClient.put).mockRejectedValue(new TypeError('Failed to fetch'));
  await act(async () => sheet.edit(stored));
  await save();
  expect(apiClient.post).not.toHaveBeenCalled();
  expect(inform).toHaveBeenCalledWith(expect.stringContaining('may have saved it'), {
    title: 'Validation',
  });
  expect(sheet.fields.values).toMatchObject({ sales_price: '12' });
});

test('the record in the fields is removed, at the second path if need be', async () => {
  // Only the first attempt is refused; the second falls back to the success set up in
  // `beforeEach`. The user is still asked just once.
  vi.mocked(apiClient.delete).mockRejectedValueOnce(refusal);
  await act(async () => sheet.edit(stored));
  await act(async () => sheet.remove(stored));
  expect(confirm).toHaveBeenCalledOnce();
  expect(vi.mocked(apiClient.delete).mock.calls).toEqual([
    ['items/5/price-effects/8'],
    ['items/price-effects/8'],
  ]);
  // The removed record was being edited, so the fields must be emptied, or a save would refer to a
  // record that is gone.
  expect(sheet.editedId).toBe('');
  expect(sheet.fields.values).toMatchObject({ sales_price: '' });
});

test('what comes late belongs to the product that it was asked for', async () => {
  // Set inside the promise below, whose executor runs at once, so the test can decide when product
  // 6 gets its answer.
  let answerLate = () => {};
  const late = new Promise<PriceEffect[]>((answer) => {
    answerLate = () => answer([stored]);
  });
  vi.mocked(apiClient.get).mockImplementation((path) =>
    path === 'items/6/price-effects' ? late : Promise.resolve([{ ...stored, id: 9 }]),
  );
  await show('6');
  // While product 6 is waiting, the rows of product 5 must not be shown for it.
  expect(sheet.rows).toEqual([]);
  await show('7');
  await act(() => vi.waitFor(() => expect(sheet.rows).toHaveLength(1)));
  // The answer for product 6 arrives while 7 is shown. It holds record 8, so finding record 9
  // still in place proves that it was not mixed in.
  await act(async () => answerLate());
  expect(sheet.rows).toMatchObject([{ id: 9 }]);
});
