/*
 * Exercises the settings definitions as plain functions, with no service and no rendered form. The
 * form tests open a form with start on a made-up record, lay typed entries over it and look at the
 * messages, the body or the stored entries. The log tests feed raw messages and answers to the
 * readers and compare the rows that come out.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { allFailures } from '@/shared/form/checks';
import type { StoredForm } from '../stored-form';
import { mailForm } from './email';
import { generalForm, placesAfter } from './general';
import { portalForm } from './gst-portal';
import { logEntryOf, logPageOf, mailLog, whatsappLog } from './message-logs';

// One test below freezes the clock; without this, the tests after it would run with that date too.
afterEach(() => vi.useRealTimers());

/** What is told of these entries, in a form that was just opened. */
function refusals<Values extends object, R extends object>(
  form: StoredForm<Values, R>,
  record: R,
  entries: Partial<Values>,
) {
  // Typed entries win over those from the record, as when someone edits a form that has just been
  // filled. An empty record stands for a firm that has saved nothing.
  const values = { ...form.start(record), ...entries };
  return allFailures(form.checks, values).map(({ message }) => message);
}

test('settings are sent as they came, whatever the form has to offer', () => {
  // The record mixes what the service may hold: numbers and numeric strings, null, a date with a
  // time, and options both as untidy text and as a list. Going through start and body must keep
  // the meaning: null decimals become 2, a null apply_round becomes 0 and not the default 1, and 2
  // stays 2.
  const stored = {
    GENERAL: {
      qty_decimal: 3,
      amount_decimal: '2',
      percentage_decimal: null,
      closing_stock_type: 'LIFO',
      expiry_wise_stock: 0,
      fefo_mode: 'BLOCK',
      books_locked_upto: '2026-03-31 00:00:00',
      party_option_fields: ' tin_no ,, ledger_no',
      item_option_fields: ['item_code'],
    },
    SALES: { apply_round: 2 },
    PURCHASE: { apply_round: null },
  };
  const saved = generalForm.start(stored);
  expect(generalForm.body(saved, saved, stored)).toEqual({
    GENERAL: {
      qty_decimal: 3,
      amount_decimal: 2,
      percentage_decimal: 2,
      closing_stock_type: 'LIFO',
      due_payment_type: 'AUTO',
      expiry_wise_stock: 0,
      books_locked_upto: '2026-03-31',
      fefo_mode: 'BLOCK',
      party_option_fields: 'tin_no,ledger_no',
      item_option_fields: 'item_code',
    },
    SALES: { apply_round: 2 },
    PURCHASE: { apply_round: 0 },
  });
  // The counterpart to the null above: where nothing is stored at all, rounding starts switched
  // on.
  expect(generalForm.start({}).purchase_apply_round).toBe('1');
});

// Each row expects at most one message, though '' fails the integer check as well. The row with 6
// also pins the finest number of places to 5.
test.each([
  ['', ['Qty. Decimal is required.']],
  ['2.5', ['Qty. Decimal must be an integer.']],
  ['-1', ['Must be at least 0.']],
  ['6', ['Must not exceed 5.']],
  ['03', []],
])('"%s" decimal places', (qty_decimal, told) => {
  expect(refusals(generalForm, {}, { qty_decimal })).toEqual(told);
});

// The columns are the text, the result of a step up and that of a step down; undefined means that
// there is no such step. Text without a number counts as 2, hence 3 and 1.
test.each([
  ['', '3', '1'],
  ['two', '3', '1'],
  ['7', undefined, '5'],
  ['5', undefined, '4'],
  ['0', '1', undefined],
  ['-3', '0', undefined],
])('from "%s" places one more is %s, one less %s', (text, more, less) => {
  expect([placesAfter(text, 1), placesAfter(text, -1)]).toEqual([more, less]);
});

test('the books can be locked up to today, also while the day is young in India', () => {
  // Months count from 0, so this is 1 April at two in the morning, local time. On an Indian clock
  // UTC still stands at 20:30 on 31 March, and a today taken from UTC would refuse 2026-04-01 as a
  // future date.
  vi.useFakeTimers({ now: new Date(2026, 3, 1, 2) });
  const told = (date: string) => refusals(generalForm, {}, { books_locked_upto: date });
  expect(told('2026-04-01')).toEqual([]);
  expect(told('2026-04-02')).toEqual(['Books Locked Up To cannot be a future date.']);
});

// Each row holds the stored login, the typed entries and the messages expected. A has_password of
// '0' must count as no password although the string is truthy, and a name of 101 characters is one
// over the limit.
test.each([
  [{}, { user_name: ' ' }, ['API User Name is required.', 'API Password is required.']],
  [{ user_name: 'stc', has_password: '0' }, { user_code: '  ' }, ['API Password is required.']],
  [{ user_name: 'stc', has_password: 1 }, { user_code: '  ' }, []],
  [
    { user_name: 'n'.repeat(101), has_password: true },
    {},
    ['API User Name cannot exceed 100 characters.'],
  ],
])('the login %o with %o', (record, entries, told) => {
  expect(refusals(portalForm, record, entries)).toEqual(told);
});

test.each([
  ['65535', []],
  ['65536', ['Valid SMTP Port (1-65535) is required.']],
  ['2.5', ['Valid SMTP Port (1-65535) is required.']],
  ['0', ['Valid SMTP Port (1-65535) is required.']],
  [' ', ['Valid SMTP Port (1-65535) is required.']],
])('port "%s" of an own mail server', (smtp_port, told) => {
  // The switch is the string '1' here, so the row also shows that start turns it into the number
  // that the server checks compare with.
  const server = { use_own_smtp: '1', smtp_host: 'h', smtp_username: 'u', has_password: true };
  expect(refusals(mailForm, server, { smtp_port })).toEqual(told);
  // An empty record leaves the platform sending, so the same bad ports are told nothing.
  expect(refusals(mailForm, {}, { smtp_port })).toEqual([]);
});

test('the platform sends by the usual port; a subject may be empty', () => {
  const saved = mailForm.start({ doc_subject: '' });
  // The emptied port would be 0 as a number and is sent as 587. The stored empty subject stays
  // empty; only a record without one, as in the last line, gets the template.
  expect(mailForm.body({ ...saved, smtp_port: '' }, saved, {})).toMatchObject({
    use_own_smtp: 0,
    smtp_port: 587,
    smtp_password: '',
    doc_subject: '',
  });
  expect(mailForm.start({}).doc_subject).toBe('{voucher_name} {voucher_no} from {firm_name}');
});

test('a password that was sent is stored, and gone from the form', () => {
  // Optional chaining is needed because a form need not define stored; if it were absent, login
  // would be undefined and the match would fail.
  const login = portalForm.stored?.({ ...portalForm.start({}), user_code: 'secret' });
  expect(login).toMatchObject({ user_code: '', has_password: true });
  const mail = mailForm.stored?.({ ...mailForm.start({}), smtp_password: 'secret' });
  expect(mail).toMatchObject({ smtp_password: '', has_password: true });
});

// Each message is read at place 2, which gives the nameless mail its #3. The WhatsApp rows reach
// the later field names: delivery_status for the status, phone for the recipient and vou_name_s
// for the title.
test.each([
  [mailLog, { status: 'pending' }, { status: 'PENDING', hasFailed: false }],
  [mailLog, { status: 'smtp_error' }, { status: 'SMTP_ERROR', hasFailed: true }],
  [mailLog, {}, { id: '', title: 'Email #3', recipient: '-', status: 'SENT', time: '' }],
  [mailLog, { id: 7, mail_type: 'TEST' }, { id: '7', title: 'TEST' }],
  [whatsappLog, { id: 7, delivery_status: 'read' }, { title: 'Message #7', status: 'READ' }],
  [
    whatsappLog,
    { phone: '98250', vou_name_s: 'Sale', sent_at: '2026-04-01 09:05:11', error: 'Blocked' },
    { recipient: '98250', title: 'Sale', time: '01-04-2026 09:05', error: 'Blocked' },
  ],
])('a message in the log', (log, message, shown) => {
  expect(logEntryOf(log, message, 2)).toMatchObject(shown);
});

// The same single message comes as a bare list, under data and under logs. Only the second tells a
// last page, as the string '3', which must come out as a number; the others fall back to 1.
test.each([
  [[{ id: 1 }], 1],
  [{ data: [{ id: 1 }], meta: { last_page: '3' } }, 3],
  [{ logs: [{ id: 1 }] }, 1],
])('a page of the log, whatever its wrapping', (answer, lastPage) => {
  const page = logPageOf(mailLog, answer);
  expect([page.entries.map(({ id }) => id), page.lastPage]).toEqual([['1'], lastPage]);
});
