// @vitest-environment happy-dom
import { describe, expect, test, vi } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import { challanLedgersIn, netTotal, withCell } from './challan-grid';
import {
  type GstPaymentEntries,
  gstPaymentBody,
  gstPaymentChecks,
  newGstPayment,
  storedGstPayment,
  wholeGstPayment,
} from './gst-payment';

/**
 * Without lookups each cell has its built-in ledger: 85 for the IGST amount, 87 for its interest,
 * 91 for the CGST fees.
 */
const ledgers = challanLedgersIn({});
const bank = { id: 39, party_name: 'Bank' };
// Stored before blank is made below, because newGstPayment runs while this module loads and the
// expected number GSTPV/26-27/1 carries this year.
localStorage.setItem('nv_selected_fy', '2026-2027');

const igst = { head: 'igst', column: 'amount' } as const;
const fees = { head: 'cgst', column: 'fees' } as const;
const blank: GstPaymentEntries = { ...newGstPayment({}, [bank]), doc_no: 'C1' };
/**
 * Amounts are texts, as the matrix holds them; an empty one counts as zero and sends no line.
 */
const filled = (...amounts: [string, string]) => ({
  ...blank,
  matrix: withCell(withCell(blank.matrix, igst, amounts[0]), fees, amounts[1]),
});

test('each amount goes to the ledger of its cell, and the sum is exact', () => {
  // The empty trans_number shows that the full number is put together from prefix and number.
  // Plain addition of 0.1 and 0.2 would give 0.30000000000000004, so 0.3 proves the decimal sum.
  const sent = gstPaymentBody({ ...filled('0.1', '0.2'), trans_number: '' }, ledgers);
  const none = { interest: 0, penalty: 0, fees: 0, other: 0 };
  expect(sent).toMatchObject({
    trans_number: 'GSTPV/26-27/1',
    vou_name_s: 'BCGSTPmt',
    vou_acc_id: 39,
    net_amount: 0.3,
    payment_mode: 'Bank',
    itemData: [
      { ...none, acc_id: 85, amount: 0.1 },
      { ...none, acc_id: 91, amount: 0.2, fees: 0.2 },
    ],
  });
});

describe('a stored payment', () => {
  // Ledger 46 belongs to no cell of the built-in ones, so this line has to travel through
  // unmappedRows.
  const lateFee = { id: 5, vou_acc_id: 46, acc_name: 'GST Payable', amount: '100.00' };

  test('keeps the lines that stand in no cell', () => {
    const ledgerData = [{ vou_acc_id: 85, amount: '2500.50' }, lateFee];
    // The spread makes an object of a result that may be undefined by its type, as
    // storedGstPayment takes no undefined.
    const entries = storedGstPayment({ ...wholeGstPayment({ data: { ledgerData } }) }, ledgers);
    expect(entries.matrix.igst.amount).toBe('2500.5');
    expect(netTotal(entries)).toBe(2600.5);
    const sent = gstPaymentBody({ ...entries, remark: 'Filed' }, ledgers);
    expect(sent).toMatchObject({
      net_amount: 2600.5,
      itemData: [
        { acc_id: 85, amount: 2500.5 },
        { ...lateFee, acc_id: 46, amount: 100 },
      ],
    });
  });

  test('has one cell for several lines on one ledger', () => {
    // 300 and 200 are added up in one cell. The -20 stays a line of its own although ledger 87 has
    // a cell, since cells take amounts above zero only; the total is 500 - 20 = 480.
    const itemData = [
      { acc_id: 87, amount: 300 },
      { acc_id: 87, amount: 200 },
      { acc_id: 87, amount: -20 },
    ];
    const entries = storedGstPayment({ ...wholeGstPayment({ itemData }) }, ledgers);
    expect(entries.matrix.igst.interest).toBe('500');
    const sent = gstPaymentBody(entries, ledgers);
    expect(sent.itemData.map(({ amount }) => amount)).toEqual([500, -20]);
    expect(sent.net_amount).toBe(480);
  });

  // No lines at all, a list whose entry is no record, and an answer that is itself a list.
  test.each([[{ id: 5 }], [{ id: 5, ledgerData: ['broken'] }], [[]]])(
    'is none without readable lines: %j',
    (answer) => {
      expect(wholeGstPayment(answer)).toBeUndefined();
    },
  );
});

describe('checks', () => {
  // Each case spoils one thing in entries that pass otherwise, so the message can come from that
  // change alone.
  test.each([
    [
      'a number taken out',
      { trans_no: '', trans_number: 'GSTPV/26-27/' },
      'Voucher Number is required.',
    ],
    ['no account', { vou_acc_id: '' }, 'Please select a Bank / Cash Account.'],
    ['no challan number', { doc_no: ' ' }, 'Challan Number (CHL. No.) is required.'],
    ['only zeros', { matrix: filled('0', '0.00').matrix }, /^Total payment amount must be greater/],
  ])('%s', (_, change, message) => {
    const failed = firstFailure(gstPaymentChecks, { ...filled('5', ''), ...change });
    expect(failed?.message).toMatch(message);
  });

  test('a challan may be dated with the local day, and no later', () => {
    // Months count from 0, so this is 20 July, two in the morning local time. In zones more than
    // two hours ahead of UTC the UTC date is still the 19th, and a check by that date would refuse
    // the 20th.
    vi.useFakeTimers({ now: new Date(2026, 6, 20, 2) });
    const failureOf = (doc_date: string) =>
      firstFailure(gstPaymentChecks, { ...filled('5', ''), doc_date })?.message;
    expect(failureOf('2026-07-20')).toBeUndefined();
    expect(failureOf('2026-07-21')).toBe('Challan Date (CHL. Date) cannot be in the future.');
    vi.useRealTimers();
  });
});
