/*
 * Pays tax by challan, settles a part of it against an invoice, and follows both through the
 * quarterly report. The steps build on one another: the party view is read before anything is
 * paid, so that it can be compared with the same view after the settlement.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { tdsLedger } from '../sample/ledgers';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

type Amounts = { tax_amount: number; taxable_amount: number; chl_no?: string }[];
const taxOf = (rows: Amounts) => sumDecimals(rows.map(({ tax_amount }) => tax_amount));

test('a challan is reported for its quarter and form, with the invoices whose tax it has paid', async () => {
  const ask = await sandbox.signIn('tax-reports');
  const report = async (query: string, kind = 'tds') =>
    (await ask('GET', `reports/${kind}?${query}`)).data;
  const { quarters } = await report('quarter=Q1');
  const q1 = 'quarter=Q1&report_name=26Q';
  const dues: Amounts = (await report(`${q1}&view=party`)).rows;

  const sent = {
    vou_name_s: 'TDSPmt',
    memo_type: 'Q1',
    trans_no: '00042',
    trans_number: 'BP-1',
    trans_date: quarters.Q1.end,
    opp_acc_id: tdsLedger,
    vou_acc_id: 39,
    net_amount: 50,
    round_off_amount: 1.5,
  };
  const { data: challan } = await ask('POST', 'tax-payments/tds', sent);
  // In April the tax of the last financial year is paid.
  const late = { ...sent, memo_type: 'Q4', trans_date: quarters.Q1.start };
  await ask('POST', 'tax-payments/tds', late);
  const { rows, total_rows, period } = await report(q1);
  expect(rows.at(-1)).toMatchObject({ chl_no: '00042', tax_amount: 50, total_tax_amount: 51.5 });
  expect(total_rows).toBe(rows.length);
  expect(period).toEqual({ start: quarters.Q1.start, end: quarters.Q1.end });
  // These queries ask for another quarter, an earlier year's Q4, the other form and the other kind
  // of tax; the challan must show up under none of them.
  for (const [query, kind] of [
    ['quarter=Q2&report_name=26Q', 'tds'],
    ['quarter=Q4&report_name=26Q', 'tds'],
    ['quarter=Q1&report_name=92B', 'tds'],
    ['quarter=Q1', 'tcs'],
  ]) {
    const others: Amounts = (await report(query as string, kind)).rows;
    expect(others.map(({ chl_no }) => chl_no)).not.toContain('00042');
  }

  const open = await ask('GET', `tax-payments/tds/unsettled?acc_id=${tdsLedger}&vou_name_s=TDSPmt`);
  const invoice = open.data.at(-1);
  await ask('POST', `tax-payments/tds/${challan.id}/settle`, { itemData: { [invoice.id]: 0.5 } });
  const covered: Amounts = (await report(`${q1}&view=party`)).rows;
  const [row] = covered.filter(({ chl_no }) => chl_no === '00042');
  // The settled 0.5 is tax at 2 percent, so it was worked out on 0.5 / 0.02 = 25 of the invoice's
  // value.
  expect(row).toMatchObject({ party_name: invoice.party_name, tax_per: 2, taxable_amount: 25 });
  // An invoice of the same quarter stood there before, without a challan.
  const wasThere = invoice.trans_date <= quarters.Q1.end;
  // If the invoice was already listed, its open tax falls by the 0.5 that the challan's row gains,
  // and the total stays. An invoice dated after the quarter was not listed, so its 0.5 is new.
  expect(taxOf(covered) - taxOf(dues)).toBeCloseTo(wasThere ? 0 : 0.5);
});
