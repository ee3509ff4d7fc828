// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { loadReferenceLines } from './invoices';
import { lookupScanCode } from './scanned-code';

afterEach(() => vi.restoreAllMocks());

/**
 * With pending_qty 0 and no qty there is no amount to take, so loadReferenceLines falls back to 1.
 */
const lines = [{ id: 7, item_id: 1, item_name: 'Switch', pending_qty: 0 }];

/**
 * By default the post tells of no pending lines, which makes a GST voucher fall back to the lines
 * it holds itself.
 */
function answers(get: unknown, post: unknown = []) {
  return {
    get: vi.spyOn(apiClient, 'get').mockResolvedValue(get),
    // biome-ignore lint/suspicious/noExplicitAny: a post answers with its whole envelope.
    post: vi.spyOn(apiClient, 'post').mockResolvedValue({ status: true, data: post } as any),
  };
}

test.each([
  ['Sale', 'sales-invoices/4'],
  ['PURINV', 'purchase-invoices/4'],
  ['GInc', 'gst-income/4'],
])('the lines of a voucher %s come from %s', async (from_vou_name_s, path) => {
  const { get } = answers({ id: 4, itemList: lines });
  const reference = { ref_id: '4', from_vou_name_s, doc_no: 'A/4', doc_date: '2026-05-04' };
  expect(await loadReferenceLines(reference)).toMatchObject([
    { key: '7', docNo: 'A/4', productName: 'Switch', pendingQty: 1, raw: lines[0] },
  ]);
  // One get per voucher. The pending lines of GInc are asked for with a post and so do not appear
  // here.
  expect(get.mock.calls.map(([asked]) => asked)).toEqual([path]);
});

test('what no note has taken yet of an expense comes with its tax class; other vouchers offer nothing', async () => {
  answers({ id: 4, tax_class_id: 6, itemList: [...lines, { id: 8 }] }, lines);
  const reference = { ref_id: '4', doc_no: '', doc_date: '' };
  const offered = (from_vou_name_s: string) =>
    loadReferenceLines({ ...reference, from_vou_name_s });
  expect(await offered('GExp')).toMatchObject([{ key: '7', raw: { tax_class_id: 6 } }]);
  // Jrnl has no entry in the table of vouchers, so the list is empty before anything is requested.
  expect(await offered('Jrnl')).toEqual([]);
});

test('a code stands for a product, or for a serial number in stock', async () => {
  const items = [{ id: 19, item_code: 'P019', item_name: 'Inverter' }];
  // S10 comes before S1 in the answer, so taking the first lot that begins with the code would
  // give the wrong one.
  const other = { unique_id: 1, item_id: 19, batch_no: 'S10', qty: 1 };
  const { get } = answers({ data: { lots: [other, { ...other, unique_id: 2, batch_no: 'S1' }] } });
  expect(await lookupScanCode('p019', items)).toMatchObject({ item: { id: 19 }, lots: [] });
  // A product's own code, in capitals or not, is settled from the items without asking for the
  // stock.
  expect(get).not.toHaveBeenCalled();
  expect(await lookupScanCode('s1', items)).toMatchObject({
    item: { id: 19 },
    lots: [{ unique_id: 2, batch_no: 'S1', batch_qty: 1, location_name: 'N/A' }],
  });
  // Without an exact S1 the lot S10 is accepted, and the message names what was matched. This
  // answer also has no data envelope, and an id in place of unique_id.
  get.mockResolvedValue({ lots: [{ id: 3, item_id: 19, batch_no: 'S10', qty: 1 }] });
  expect(await lookupScanCode('S1', items)).toMatchObject({ message: 'Matched serial/batch: S10' });
  // A failed request ends as no match and does not reject.
  get.mockRejectedValue(new Error('No connection'));
  expect(await lookupScanCode('s1', items)).toBeUndefined();
});
