/*
 * Checks how GST rows and answers of uneven shape become vouchers and totals. Rows are read by a
 * ranking of field names, records are found under more than one key, and sums come either from the
 * rows or from the answer itself.
 */
import { expect, test } from 'vitest';
import { lineTotals } from './gstr-3b/transactions';
import { sectionRecords } from './gstr-section';
import { taxedVoucherOf, voucherTotals } from './taxed-vouchers';

const voucher = (row: object) => taxedVoucherOf({ ...row }, ['place_of_supply', 'pos']);

test("the service's names count before the portal's, unless they say nothing", () => {
  // The empty trans_number and the null taxable_amount give way to inum and txval, while an
  // igst_amount of 0 is a value and keeps out the 90 of iamt.
  const row = { trans_number: '', inum: 'A/7', pos: '24', taxable_amount: null, txval: 500 };
  expect(voucher({ ...row, igst_amount: 0, iamt: 90, val: '590' })).toMatchObject({
    number: 'A/7',
    place: '24',
    date: '-',
    amounts: { taxable: 500, igst: 0, cgst: 0, net: 590 },
  });
});

// A null under "records" lets the search go on to rows, but an empty list or a text ends it with
// 0.
test.each([
  [{ records: [], rows: [{}] }, 0],
  [{ records: null, rows: [{}] }, 1],
  [{ records: 'none', invoices: [{}] }, 0],
  [[{}, {}], 2],
])('%j holds %d records', (answer, count) => {
  expect(sectionRecords(answer)).toHaveLength(count);
});

test('the value of a voucher with two rates counts once, its taxable values both', () => {
  // Both rows bear id 5, so their 354 counts once, while 100.1 and 200.2 must add up to exactly
  // 300.3.
  const rates = [100.1, 200.2].map((taxable_amount) =>
    voucher({ id: 5, taxable_amount, val: 354 }),
  );
  expect(voucherTotals(rates)).toMatchObject({ taxable: 300.3, net: 354 });
});

test("the answer's own totals hold until a search leaves something out", () => {
  const records = [{ taxable_amount: 100 }, { taxable_amount: 50 }];
  // The 151 differs from the 150 of the rows, which shows whose sum was taken.
  const answer = { records, totals: { taxable_amount: 151 } };
  const rows = records.map(voucher);
  expect(lineTotals({ answer, rows }).taxable).toBe(151);
  expect(lineTotals({ answer, rows: rows.slice(0, 1) }).taxable).toBe(100);
  expect(lineTotals({ answer: { records }, rows }).taxable).toBe(150);
});
