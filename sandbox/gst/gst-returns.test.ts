/*
 * Checks the GST returns against the bills they are made from. The first test compares whole
 * sections with the registers for the financial year now open. The others enter a few bills dated
 * in 2031 and expect exact rows for one month, which works only while the sample data has nothing
 * there. Each test signs in under its own name.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { readSpreadsheet } from '@/shared/spreadsheet';
import { financialYearOf, firstDay, lastDay, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const openYear = financialYearOf(today());
const year = `from_date=${firstDay(openYear)}&to_date=${lastDay(openYear)}`;
/**
 * A row's value may stand in one of these columns instead of the taxable one, so all of them are
 * added before comparing with the register.
 */
const untaxed = ['nill_rate_amount', 'exe_amount', 'non_gst_amount'];

// The lists after the register's address are separate ways to divide the same bills, first by kind
// of bill and then by HSN code. Each list on its own must add up to the register's total.
test.each([
  [
    'gstr-1',
    'sales-register?vou_name_s=Sale,GInc',
    ['b2b', 'b2cl', 'b2cs', 'exemp'],
    ['hsnb2b', 'hsnb2c'],
  ],
  ['gstr-2', 'purchase-register?vou_name_s=PurInv,GExp', ['b2b', 'b2bur'], ['hsnsum']],
])('%s reports every bill once, and once more by HSN code', async (kind, bills, ...parts) => {
  const ask = await sandbox.signIn(kind);
  const register = await ask('GET', `reports/${bills}&${year}`);
  for (const sections of parts) {
    const rows: JsonRecord[] = [];
    for (const section of sections) {
      const { data } = await ask('GET', `gst/${kind}/section/${section}?${year}`);
      // An empty section would add nothing and could go unnoticed in the sum, so each must have
      // rows.
      expect(data.rows, section).not.toEqual([]);
      rows.push(...data.rows);
    }
    const amounts = rows.flatMap((row) => ['taxable_amount', ...untaxed].map((name) => row[name]));
    expect(sumDecimals(amounts, 2)).toBe(register.data.column_total.taxable_amount);
  }
});

test('an invoice with two rates takes two rows, and stands in both files', async () => {
  const ask = await sandbox.signIn('two-rates');
  const saved = await ask('POST', 'sales-invoices', {
    trans_prefix: 'T/',
    trans_no: 1,
    trans_number: 'T/1',
    trans_date: '2031-05-04',
    party_id: 1,
    tax_class_id: 9,
    itemData: [18, 12, 18].map((gst_per) => ({ item_id: 1, qty: 1, price: 100, gst_per })),
  });
  const may = 'from_date=2031-05-01&to_date=2031-05-31';
  const { data } = await ask('GET', `gst/gstr-1/json?${may}&download=1`);
  const { id } = saved.data.record;
  // The two lines at 18 percent join into one row: 200 of value with 36 of tax, half of it CGST.
  // The line at 12 percent has 12 of tax, so 6. Both rows carry the net amount of the whole
  // invoice, 300 + 36 + 12 = 348.
  expect(data).toMatchObject({
    fp: '052031',
    b2b: [
      { id, gst_per: 18, taxable_amount: 200, cgst_amount: 18, net_amount: 348 },
      { id, gst_per: 12, taxable_amount: 100, cgst_amount: 6, net_amount: 348 },
    ],
    docs: [{ trans_prefix: 'T/', min_trans_no: '1', max_trans_no: '1', total_inv: 1 }],
  });
  // Sections without rows are left out altogether, so the exact keys also prove that the invoice
  // is reported nowhere else.
  expect(Object.keys(data)).toEqual(['gstin', 'fp', 'b2b', 'hsnb2b', 'docs']);

  const login = await ask('POST', 'auth/login', { username: 'two-rates', password: 'norvane' });
  // The answer is a workbook and not JSON, so it is fetched directly, with a token from a login of
  // its own.
  const answer = await fetch(`${sandbox.url}/api/v1/gst/gstr-1/excel?${may}&download=1`, {
    headers: { Authorization: `Bearer ${login.data.token}` },
  });
  expect(answer.headers.get('Content-Disposition')).toContain('GSTR1_052031.xlsx');
  const [first] = await readSpreadsheet(await answer.blob());
  expect(first?.name).toBe('b2b,sez,de');
  // The third column holds the heading and then the invoice number twice, once for each rate.
  expect(first?.rows.map((row) => row[2])).toEqual(['Invoice Number', 'T/1', 'T/1']);
});

test('untaxed goods for a special economic zone are told by invoice', async () => {
  const ask = await sandbox.signIn('zone');
  const zone = { tax_class: 'SEZSTFACC', tax_class_name: 'SEZ Without Payment', sp_type: 2 };
  const { data: taxClass } = await ask('POST', 'tax-classes', zone);
  await ask('POST', 'sales-invoices', {
    trans_number: 'T/1',
    trans_date: '2031-05-04',
    party_id: 5,
    tax_class_id: taxClass.id,
    itemData: [{ item_id: 1, qty: 1, price: 100, gst_per: 0 }],
  });
  const { data } = await ask('GET', 'gst/gstr-1/json?from_date=2031-05-01&to_date=2031-05-31');
  // At a rate of 0 the invoice might be expected among the exempt sums, but the tax class puts it
  // here with its number.
  expect(data.b2b).toMatchObject([{ trans_number: 'T/1', taxable_amount: 100, igst_amount: 0 }]);
  expect(data).not.toHaveProperty('exemp');
});

test('small sales come as sums, and a number that was deleted counts as cancelled', async () => {
  const ask = await sandbox.signIn('small-sales');
  const school = 6;
  const save = async (path: string, trans_no: number, trans_date = '2031-05-04') => {
    const { data } = await ask('POST', path, {
      trans_prefix: 'T/',
      trans_no,
      trans_number: `T/0${trans_no}`,
      trans_date,
      party_id: school,
      tax_class_id: 13,
      itemData: [{ item_id: 1, qty: 1, price: 100, gst_per: 18 }],
    });
    // Sales invoices answer with the saved row inside record, credit notes with the row itself.
    return (data.record ?? data).id;
  };
  // Dated a day before the period, so number 1 must count neither in the sums nor as the lowest
  // number.
  await save('sales-invoices', 1, '2031-04-30');
  const deleted = await save('sales-invoices', 2);
  await save('sales-invoices', 3);
  await save('sales-invoices', 4);
  await save('credit-notes', 1);
  await ask('DELETE', `sales-invoices/${deleted}`);

  const { data } = await ask('GET', 'gst/gstr-1/json?from_date=2031-05-01&to_date=2031-05-31');
  // Only invoices 3 and 4 are in this sum: 200 of value with 18 and 18 of tax make 236. The
  // deleted invoice is gone from it, and the credit note is not taken off.
  expect(data.b2cs).toEqual([
    {
      party_state_code: '24',
      state_name: 'Gujarat',
      gst_per: 18,
      taxable_amount: 200,
      igst_amount: 0,
      cgst_amount: 18,
      sgst_amount: 18,
      cess_amount: 0,
      net_amount: 236,
    },
  ]);
  // Numbers 2 to 4 make three documents. The deleted 2 still opens the range and is the one
  // cancelled.
  const series = { trans_prefix: 'T/', max_trans_no: '04', total_inv: 3, total_cnl_inv: 1 };
  expect(data.docs).toMatchObject([
    { document: 'Invoices for outward supply', min_trans_no: '02', ...series },
    { document: 'Credit Note', min_trans_no: '01', total_inv: 1, total_cnl_inv: 0 },
  ]);
});
