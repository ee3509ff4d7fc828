// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { saveFirmSettings } from '@/core/settings';
import { paymentState, salesInvoiceList } from './sales-invoice-list';

// The fixed clock makes today 2026-07-15 for every case below, so the day counts do not depend on
// when the tests run.
beforeEach(() => {
  // Half past midnight in India, still the day before in UTC.
  vi.useFakeTimers({ now: new Date('2026-07-14T19:00:00Z') });
});
// The clock goes back to real time and storage is emptied, so that no test inherits what another
// one set.
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});

describe('payment', () => {
  // Counted from 15 July: 3 July is 12 days back. An all-zero due date gives way to the invoice
  // date, 5 July, hence 10 days. The text 'true' does not count as paid, only the boolean does.
  test.each<[string, JsonRecord, string, string]>([
    ['yesterday', { due_date: '2026-07-14' }, 'OVERDUE BY 1 DAY', 'overdue'],
    ['twelve days ago', { due_date: '2026-07-03 00:00:00' }, 'OVERDUE BY 12 DAYS', 'overdue'],
    ['today', { due_date: '2026-07-15' }, 'DUE TODAY', 'due'],
    ['next year', { due_date: '2027-07-15' }, 'DUE SOON', 'due'],
    [
      'by its own date',
      { due_date: '0000-00-00', trans_date: '2026-07-05' },
      'OVERDUE BY 10 DAYS',
      'overdue',
    ],
    ['some day', { due_date: 'soon' }, 'UNPAID', 'due'],
    ['never', {}, 'UNPAID', 'due'],
    ['long ago, and paid', { due_date: '2020-01-01', trans_status: '1' }, 'PAID', 'paid'],
    ['today, and paid', { due_date: '2026-07-15', is_paid: true }, 'PAID', 'paid'],
    ['today, paid in words', { due_date: '2026-07-15', is_paid: 'true' }, 'DUE TODAY', 'due'],
  ])('due %s', (_, invoice, badge, statusType) =>
    expect(paymentState(invoice)).toMatchObject({ badge, statusType }),
  );

  // A balance that is present but null means nothing is owed; only a missing one falls back to the
  // net amount. A paid invoice owes zero whatever its net amount says.
  test.each<[JsonRecord, string]>([
    [{ net_amount: 500, balance_amount: 120.5 }, '₹120.50'],
    [{ net_amount: 500, balance_amount: null }, '₹0.00'],
    [{ net_amount: 500 }, '₹500.00'],
    [{ net_amount: 500, trans_status: 1 }, '₹0.00'],
  ])('%o leaves %s due', (invoice, due) => expect(paymentState(invoice).dueAmount).toBe(due));
});

test('amounts have the decimals of the firm', () => {
  // Builds a new row on each call, so the second expectation sees the setting that was saved in
  // between.
  const amountOf = (net_amount: number) =>
    salesInvoiceList.row({ id: 1, net_amount }, 1, []).amount;
  expect(amountOf(2345678.5)).toBe('₹23,45,678.50');
  saveFirmSettings({ GENERAL: { amount_decimal: 0 } });
  expect(amountOf(9876.5)).toBe('₹9,877');
});

test('an invoice without number and party is still told apart', () => {
  // The empty objects only require that three more details exist; their amounts are not compared
  // here.
  expect(salesInvoiceList.row({ id: 42 }, 1, [])).toMatchObject({
    title: 'INV #42',
    subtitle: 'Customer',
    details: [{ value: '-' }, { value: '-' }, { value: '-' }, {}, {}, {}],
  });
  expect(salesInvoiceList.texts?.deleteQuestion?.({ id: 42 })).toContain('invoice #42? This');
});
