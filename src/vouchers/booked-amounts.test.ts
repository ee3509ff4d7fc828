// @vitest-environment happy-dom
import { afterEach, expect, test } from 'vitest';
import { finestPlaces } from '@/core/decimal-places';
import { getFinancialYearRange } from '@/core/financial-years';
import { saveFirmSettings } from '@/core/settings';
import { challanLedgersIn, withCell } from './gst-payments/challan-grid';
import { gstPaymentBody, newGstPayment } from './gst-payments/gst-payment';
import { closingLine } from './journals/gst-closing';
import { lineOf, newEntry } from './journals/ledger-lines';
import { closingStockBody } from './journals/stock-in-hand';
import { newPayment, paymentBody } from './payments/payment-voucher';
import {
  bankInterestHavalaRequest,
  newBankInterest,
  noAccounts,
} from './postings/bank-interest-havala';
import { depreciationHavalaRequest, newDepreciation } from './postings/depreciation-havala';
import { autoAllocateSettlement, settlementLines } from './settlement/bill-settlement';
import { challanBody, newChallan } from './tds-payments/challan';
import { noLookups } from './tds-payments/tds-tcs-payment-lookups';

// The cases share one `localStorage`, so it is emptied after each one and no setting carries over
// to the next.
afterEach(() => localStorage.clear());

/** What each form sends for an amount as it was typed. */
const sent: Readonly<Record<string, (amount: string) => unknown[]>> = {
  'a payment'(amount) {
    // Both fields get the typed amount, so both must come out of the body rounded alike.
    const entries = { ...newPayment({}, []), net_amount: amount, round_off_amount: amount };
    const { net_amount, round_off_amount } = paymentBody(entries, []);
    return [net_amount, round_off_amount];
  },
  'a line of a journal'(amount) {
    const rules = { isEven: true, remark: '', places: 2 };
    return [lineOf({ ...newEntry([], rules), amount }, undefined).amount];
  },
  'a GST balance that is set off': (cl_balance) => [
    closingLine({ cl_balance }, { remark: '' }).amount,
  ],
  interest(amount) {
    const start = newBankInterest({ accounts: noAccounts, tds_acc_id: '' });
    const values = { ...start, amount: '5000', has_tds: true, tds_amount: amount };
    // The first request varies the tax alone against a fixed interest of 5000; the second puts the
    // typed amount in both fields and reads the interest.
    return [
      bankInterestHavalaRequest(values).tds_amount,
      bankInterestHavalaRequest({ ...values, amount }).amount,
    ];
  },
  depreciation(depr_amount) {
    const asset = { acc_id: '54', ledger_name: 'Van', book_balance: 5000, remark: '' };
    const assets = [{ ...asset, checked: true, rate: '', depr_amount }];
    const start = newDepreciation(getFinancialYearRange());
    const { items } = depreciationHavalaRequest({ ...start, assets });
    return items.map((item) => item.depr_amount);
  },
  'a settled bill'(unsettled_amount) {
    // The bill is open for 5000, more than any amount typed here, so the entry's own amount limits
    // what is settled.
    const options = [{ id: 2, unsettled_amount: 5000 }];
    const entry = { id: 1, unsettled_amount };
    const amounts = autoAllocateSettlement({ entry, options }, finestPlaces);
    return settlementLines(options, amounts).map(({ amount }) => amount);
  },
  'a TDS challan'(amount) {
    const { net_amount, round_off_amount } = challanBody(
      { ...newChallan(noLookups), amount, interest: amount },
      '',
    );
    return [net_amount, round_off_amount];
  },
  'a GST payment'(amount) {
    const start = newGstPayment({});
    // One filled cell is enough: the net amount, the line's amount and its fees then all have to
    // be the same figure.
    const matrix = withCell(start.matrix, { head: 'igst', column: 'fees' }, amount);
    const { net_amount, itemData } = gstPaymentBody({ ...start, matrix }, challanLedgersIn({}));
    return [net_amount, ...itemData.flatMap((line) => [line.amount, line.fees])];
  },
  'the closing stock': (closing_amount) => [
    closingStockBody({ trans_date: '', closing_amount, remark: '' }, '').closing_amount,
  ],
};

test.each(Object.keys(sent))('%s is booked in whole paise, or finer where the firm is', (form) => {
  // The setting is stored before the form's function runs. Collecting the results in a set reduces
  // equal amounts to one, so a single field that is rounded differently adds a second member and
  // fails the comparison. An unknown form would give an empty set and fail, too.
  const amounts = (places: number, typed: string) => {
    saveFirmSettings({ GENERAL: { amount_decimal: places } });
    return new Set(sent[form]?.(typed));
  };
  // Half a paisa goes up: 100.555 becomes 100.56.
  expect(amounts(2, '100.555')).toEqual(new Set([100.56]));
  // A firm that shows no decimals still books paise: 100.554 becomes 100.55, not 101.
  expect(amounts(0, '100.554')).toEqual(new Set([100.55]));
  // With three places the finer digit is kept: 100.5555 becomes 100.556, not 100.56.
  expect(amounts(3, '100.5555')).toEqual(new Set([100.556]));
});
