/*
 * Checks the sales and purchase registers against the summary and analysis reports, which reach
 * their sums by other routes. The first test compares totals for both sides over one financial
 * year; the second narrows the sales register by tax class, search text and party.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

type Rows = Record<string, number>[];
/**
 * Decimal addition lets the sums be compared with toBe, without a tolerance for floating point.
 */
const sum = (rows: Rows, field: string) => sumDecimals(rows.map((row) => row[field]));
/**
 * Keeps one row per bill id, for line-wise rows that repeat the figures of their bill.
 */
const bills = (rows: Rows) => [...new Map(rows.map((row) => [row.id, row])).values()];

test.each([
  ['sales', 'Sale,GInc,CN,DN'],
  ['purchase', 'PurInv,GExp,CN,DN'],
])('the register of %s, its summary and its analysis tell the same sums', async (side, net) => {
  const ask = await sandbox.signIn(`registers-${side}`);
  // The year's bounds are taken from the quarters that the server reports, so the test holds
  // whatever year it runs in.
  const { quarters } = (await ask('GET', 'reports/tds')).data;
  const year = `from_date=${quarters.Q1.start}&to_date=${quarters.Q4.end}`;
  const report = async (query: string) =>
    (await ask('GET', `reports/${side}-${query}&${year}`)).data;

  const register = await report(`register?vou_name_s=${net}`);
  const { net_amount, taxable_amount } = (await report('summary?voucher=net')).totals;
  expect(register.column_total).toMatchObject({ net_amount, taxable_amount });
  expect(sum(register.records, 'net_amount')).toBe(net_amount);
  // Without a negative row, the equal sums above would not show that notes are taken off.
  expect(register.records.some((row: { net_amount: number }) => row.net_amount < 0)).toBe(true);

  const lines = await report(`register?report_type=ITEMWISE&vou_name_s=${net}`);
  // A bill of 100 with three lines shows its net_amount three times, so adding the rows as they
  // are would give 300.
  expect(sum(bills(lines.records), 'net_amount')).toBe(net_amount);
  // This amount belongs to the line itself, so here each row counts.
  expect(sum(lines.records, 'item_taxable_amount')).toBe(taxable_amount);

  // The analysis covers invoices alone, so it is compared with the invoice summary and not with
  // the net one.
  const invoices = (await report(`summary?voucher=${side === 'sales' ? 'sale' : side}`)).totals;
  const parties = await report('analysis?report_type=PARTYWISE');
  const products = await report('analysis?report_type=ITEMWISE&order_by=ASC');
  expect(sum(parties.rows, 'net_amount')).toBe(invoices.net_amount);
  expect(sum(products.rows, 'taxable_amount')).toBe(invoices.taxable_amount);
  // Products are ranked by taxable amount, so with ASC these values must already be in rising
  // order.
  const values = products.rows.map((row: { taxable_amount: number }) => row.taxable_amount);
  expect(values).toEqual(values.toSorted((a: number, b: number) => a - b));
});

test('a register keeps to the tax classes, the party and the product that are asked for', async () => {
  const ask = await sandbox.signIn('registers');
  const records = async (query: string): Promise<Rows> =>
    (await ask('GET', `reports/sales-register?vou_name_s=Sale&to_date=9999&${query}`)).data.records;
  const ofClass = await Promise.all([9, 10].map((id) => records(`tax_class_id[]=${id}`)));
  const ofBoth = await records('tax_class_id[]=9&tax_class_id[]=10');
  // Two empty lists would also add up, so each class has to find something first.
  expect(ofClass.every((rows) => rows.length > 0)).toBe(true);
  // Equal lengths show that both repeated parameters are used and that no bill is counted under
  // both classes.
  expect(ofBoth).toHaveLength(sumDecimals(ofClass.map((rows) => rows.length)));

  const tea = await records('report_type=ITEMWISE&search=TEA');
  // The loop below would pass on an empty list. The search is sent in capitals to show that case
  // does not matter.
  expect(tea.length).toBeGreaterThan(0);
  for (const row of tea) expect(String(Object.values(row))).toMatch(/tea/i);
  const ofParty = await records('party_id=1');
  expect(new Set(ofParty.map((row) => row.party_name))).toEqual(
    new Set(['Ambika Electric Stores']),
  );
});
