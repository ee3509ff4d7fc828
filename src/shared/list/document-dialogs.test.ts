// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { firstFailure } from '../form/checks';
import { approvalForm, type Decision } from './document-approval';
import { revisionTitle } from './revision-history';

const orders = { path: 'sales-orders', title: 'Sales Order', short: 'order', party: 'Party' };
/**
 * The id is a text here, while the body below is expected to carry the number 57.
 */
const form = approvalForm(orders, { id: '57' });
const decision: Decision = {
  approve_date: '2026-07-04',
  approve_status: 2,
  approve_note: '  ',
};

test('a decision starts as an approval of today, by the local calendar', () => {
  // Two in the morning at +05:30 is still 20:30 on 31 March in UTC, so a date taken by UTC would
  // fail here.
  vi.useFakeTimers({ now: new Date('2026-04-01T02:00:00+05:30') });
  const start = form.start(undefined);
  // Comes before the expectation, so that a failing one does not leave the later tests with a
  // stopped clock.
  vi.useRealTimers();
  expect(start).toEqual({ approve_date: '2026-04-01', approve_status: 1, approve_note: '' });
});

test('a decision is sent to its document, a note of blanks as none', () => {
  expect(form.path).toBe('sales-orders/57/approve');
  expect(form.body(decision, '')).toEqual({ id: 57, ...decision, approve_note: '' });
});

test.each([
  ['the words of the service', 'Closed for good.', 2, 'Closed for good.'],
  ['a closed order', '', 2, 'Sales Order closed successfully!'],
  ['an approved order', undefined, 1, 'Sales Order approved successfully!'],
] as const)('the result tells %s', (_, message, approve_status, told) => {
  const created = form.texts?.created;
  // Narrows the type for the call below, and fails with a clear reason if the text is ever a fixed
  // one.
  if (typeof created !== 'function') throw new Error('The service is not asked for its words.');
  expect(created({ status: true, message }, { ...decision, approve_status })).toBe(told);
});

// The second case breaks both rules, and its expected message shows that the id is checked before
// the date.
test.each([
  ['without a date', 57, { approve_date: '' }, 'Approval Date is required.'],
  ['of a document without an id', '', { approve_date: '' }, 'Invalid order selected.'],
  ['as it should be', 57, {}, undefined],
])('a decision %s', (_, id, entered, message) => {
  const { checks } = approvalForm(orders, { id });
  expect(firstFailure(checks, { ...decision, ...entered })?.message).toBe(message);
});

// The revision may come as a number or a text, and a missing one is written as 00.
test.each([
  [3, 'SQ/12 (Rev. 3)'],
  ['12', 'SQ/12 (Rev. 12)'],
  [undefined, 'SQ/12 (Rev. 00)'],
])('the PDF of revision %s is titled %s', (quote_rev_no, title) =>
  expect(revisionTitle('SQ/12', { id: 1, quote_rev_no })).toBe(title),
);
