/*
 * Checks that the GSTR-3B summary agrees with the vouchers behind its lines, and that two audit
 * answers find what is wrong in the books. Both tests share one sandbox client, but each signs in
 * under its own name and sends its requests through the function that the sign-in returns.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { buildGstr3bInwardRows, buildGstr3bOutwardRows } from '@/gst/gstr-3b/rows';
import { financialYearOf, firstDay, lastDay, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const openYear = financialYearOf(today());
const year = { from_date: firstDay(openYear), to_date: lastDay(openYear) };

test('the vouchers of a line add up to it, in the books and in what suppliers have filed', async () => {
  const ask = await sandbox.signIn('summary');
  const credits: unknown[] = [];
  for (const report_type of ['1', '2']) {
    const query = new URLSearchParams({ ...year, report_type });
    const { data } = await ask('GET', `gst/gstr-3b?${query}`);
    const rows = [...buildGstr3bOutwardRows(data), ...buildGstr3bInwardRows(data)];
    const lines = rows.filter((row) => row.drilldownSection);
    // Without this guard the loop below would pass on an empty list. At least nine lines must lead
    // to vouchers.
    expect(lines.length).toBeGreaterThan(8);
    for (const { drilldownSection, amounts } of lines) {
      const address = `gst/gstr-3b/transactions?${query}&section=${drilldownSection}`;
      const { records, totals } = (await ask('GET', address)).data;
      const taxes = records.map((record: { taxable_amount: number }) => record.taxable_amount);
      expect(sumDecimals(taxes), drilldownSection).toBe(amounts?.taxable);
      expect(totals.taxable_amount).toBe(amounts?.taxable);
    }
    credits.push(data.table_4.all_other_itc.taxable_amount);
  }
  // The first credit comes from the books, the second from what suppliers have filed. The second
  // leaves out the latest purchase invoices, so it has to be smaller.
  expect(credits[0]).toBeGreaterThan(Number(credits[1]));
});

test('Corvel finds tax of another state, and credit that no supplier has filed', async () => {
  const ask = await sandbox.signIn('audit');
  const sale = (trans_no: number, tax_class_id: number) =>
    ask('POST', 'sales-invoices', {
      trans_prefix: 'T/',
      trans_no,
      trans_number: `T/${trans_no}`,
      trans_date: '2031-05-04',
      party_id: 1,
      tax_class_id,
      itemData: [{ item_id: 1, qty: 1, price: 100, gst_per: 18 }],
    });
  // The two sales differ only in number and tax class. T/2, under class 10, must be the one
  // reported: one critical finding among two vouchers goes with a score of 50.
  await sale(1, 9);
  await sale(2, 10);
  const may = { from_date: '2031-05-01', to_date: '2031-05-31' };
  expect((await ask('POST', 'ai/gst/audit-gstr1', may)).data).toMatchObject({
    totalVouchers: 2,
    criticalCount: 1,
    complianceScore: 50,
    discrepancies: [{ voucherNo: 'T/2', severity: 'CRITICAL' }],
  });
  expect((await ask('POST', 'ai/gst/drc-shield', year)).data).toMatchObject({
    drc01bHazard: false,
    drc01cHazard: 'HIGH',
  });
});
