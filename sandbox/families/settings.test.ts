/*
 * Tests the firm's settings through requests: merging by section, locked books, the mail password
 * and the message logs. Each test signs in under its own name and builds its state step by step,
 * so the order of the requests within a test matters.
 */
import { expect, test } from 'vitest';
import { addDays, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

test('settings are kept section by section', async () => {
  const ask = await sandbox.signIn('settings');
  // Only one field of one section is sent; the checks below show that its neighbours and the other
  // sections keep their values.
  await ask('PUT', 'firm/settings', { GENERAL: { qty_decimal: 3 } });
  const { data } = await ask('GET', 'firm/settings');
  expect(data.GENERAL).toMatchObject({ qty_decimal: 3, amount_decimal: 2, fefo_mode: 'OFF' });
  expect(data.SALES.apply_round).toBe(1);
});

test('locked books neither take a voucher nor give one away', async () => {
  const ask = await sandbox.signIn('lock');
  // Yesterday is the last locked day and today the first open one, which tests both sides of the
  // boundary.
  const [locked, open] = [addDays(today(), -1), today()];
  const payment = { vou_name_s: 'BCPmt', party_id: 28, vou_acc_id: 39, net_amount: 100 };
  const pay = (trans_date: string) => ask('POST', 'payments', { ...payment, trans_date });
  // This payment has to be entered before the lock is set, as afterwards the same request is
  // refused.
  const { id } = (await pay(locked)).data;
  await ask('PUT', 'firm/settings', { GENERAL: { books_locked_upto: locked } });

  // The new date is open, but the stored one is locked, so moving the payment out must fail as
  // well.
  const moved = await ask('PUT', `payments/${id}`, { ...payment, trans_date: open });
  const { http, message } = await pay(locked);
  expect(message).toMatch(/^The books are locked up to /);
  const deleted = await ask('DELETE', `payments/${id}`);
  const counted = await ask('POST', 'stock-in-hand', { trans_date: locked, closing_amount: 1 });
  // The other refusals are compared with the status of the refused payment, so the test asks for
  // one shared answer and not for a certain number.
  expect([moved, deleted, counted].map((each) => each.http)).toEqual([http, http, http]);
  expect((await pay(open)).status).toBe(true);
});

test('a password never comes back, and an empty one leaves it as it is', async () => {
  const ask = await sandbox.signIn('mail');
  const server = { use_own_smtp: 1, smtp_host: 'mail.example', smtp_port: 587 };
  await ask('PUT', 'firm/email-settings', server);
  const test = () => ask('POST', 'firm/email-settings/test', { to_email: 'asha@firm.example' });
  // The server is set up without a password at this point, so the test mail is refused.
  expect((await test()).http).toBe(422);
  await ask('PUT', 'firm/email-settings', { smtp_password: 'secret', smtp_port: 9 });
  // The message joins the host saved first with the port saved second, which shows that a partial
  // save keeps the rest.
  expect((await test()).message).toBe('Nothing answers at mail.example:9.');
  await ask('PUT', 'firm/email-settings', { smtp_password: '', smtp_port: 587 });
  // Success needs both the port that was put back and the password saved earlier; had the empty
  // one replaced it, this would be refused.
  expect((await test()).status).toBe(true);
  const { data } = await ask('GET', 'firm/email-settings');
  expect(data).toMatchObject({ ...server, has_password: true });
  // has_password alone tells that one is stored.
  expect(data).not.toHaveProperty('smtp_password');
});

test('messages fill pages, and a voucher that is sent comes on top', async () => {
  const ask = await sandbox.signIn('messages');
  const { data: invoices } = await ask('GET', 'sales-invoices');
  // The first invoice will do; its number is looked for in the subject of the mail.
  const { id, trans_number } = invoices[0];
  await ask('POST', `print/voucher/Sale/${id}/email`, { email: 'asha@firm.example' });
  const sent = { vou_name_s: 'Sale', id, mobile: '9825011111' };
  await ask('POST', 'notifications/whatsapp/voucher-pdf', sent);

  const mails = await ask('GET', 'notifications/email/logs?per_page=5');
  // More than one page at five rows each means that the log holds at least six mails.
  expect(mails.meta?.last_page).toBeGreaterThan(1);
  expect(mails.data[0]).toMatchObject({ to_email: 'asha@firm.example', status: 'SENT' });
  expect(mails.data[0].subject).toContain(trans_number);
  const messages = await ask('GET', 'notifications/whatsapp/logs?per_page=5');
  expect(messages.meta?.last_page).toBeGreaterThan(1);
  expect(messages.data[0].to_mobile).toBe('9825011111');

  // The type is sent as a part of the word and in small letters, so this also tests the loose
  // match.
  const failed = () => ask('GET', 'notifications/email/logs?status=FAILED&mail_type=vouch');
  const [first, ...others] = (await failed()).data;
  await ask('POST', `notifications/email/logs/${first.id}/resend`, {});
  // The mail sent again has left the failed ones, and the rest stay in the same order.
  expect((await failed()).data).toEqual(others);
});
