/*
 * Keeps the firm's settings, its logins for the tax portal and the mail server, and the logs of
 * what was sent. Each set of settings is a table with one row, made by storedOnce, which requests
 * read and change in place. loginAt builds on that for records with a password and splits the
 * access: stored gives the full row for checks on the server, shown gives what may be sent out.
 * Test mails are written to the same log that the log routes list.
 */
import { type Firm, type Row, seedTable } from '../books';
import { collection } from '../collection';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import { logMessage, mailLog, whatsappLog } from '../messages';
import { isSampleFirm } from '../sample/firms';
import { sampleMails, sampleWhatsappMessages } from '../sample/messages';

/** How the firm keeps its books, how its mail and the tax portals are reached, and what was sent. */
export default function settings(api: Api): void {
  addBookkeeping(api);
  addPortalLogin(api);
  addMail(api);
  api.get('/firm/whatsapp-settings', (request) => {
    const { firm } = deskOf(request);
    return ok({ is_connected: 1, display_name: firm.firm_name, access_token: 'for-no-eyes' });
  });
  addLogs(api);
}

/** A record that a firm always has: a table of one row. */
function storedOnce(path: string, start: (firm: Firm) => object) {
  // The table is seeded when the routes are set up, with starting values taken from the firm.
  seedTable(path, (firm) => [{ id: 1, ...start(firm) }]);
  // The row itself is returned and not a copy, and the save routes rely on this: what they assign
  // to it is stored.
  return (desk: Desk): Row => {
    const [row] = desk.rows(path);
    if (!row) throw refuse('Record not found.', 404);
    return row;
  };
}

function addBookkeeping(api: Api): void {
  const stored = storedOnce('firm/settings', ({ state_code }) => ({
    GENERAL: {
      amount_decimal: 2,
      qty_decimal: 2,
      percentage_decimal: 2,
      expiry_wise_stock: 1,
      item_option_fields: [],
      party_option_fields: [],
      state_code,
      closing_stock_type: 'FIFO',
      due_payment_type: 'BILLWISE',
      books_locked_upto: null,
      fefo_mode: 'OFF',
    },
    SALES: { apply_round: 1 },
    PURCHASE: { apply_round: 1 },
  }));
  api.get('/firm/settings', (request) => {
    const desk = deskOf(request);
    // The row's id is no section, so it is left out. The state and the financial years come from
    // the firm and are added after the sections, so they win over a stored section of the same
    // name.
    const { id: _, ...sections } = stored(desk);
    const { state_code, financial_years } = desk.firm;
    return ok({ ...sections, FIRM: { state_code }, financial_years });
  });
  api.put('/firm/settings', (request) => {
    const record = stored(deskOf(request));
    for (const [section, values] of Object.entries(bodyOf(request))) {
      // Sending { GENERAL: { qty_decimal: 3 } } changes that field and keeps amount_decimal at 2.
      // Object() turns a missing section into an empty one. The merge goes one level deep, so a
      // list such as item_option_fields is replaced whole.
      record[section] = { ...Object(record[section]), ...Object(values) };
    }
    return ok(null, 'Settings saved.');
  });
}

/** A login elsewhere. Its password comes in and never goes out; an empty one leaves it as it is. */
function loginAt(api: Api, path: string, secret: string, start: (firm: Firm) => object) {
  // secret is the name of the password's field and not the password, so one function serves logins
  // that call it differently.
  const stored = storedOnce(path, start);
  api.put(`/${path}`, (request) => {
    const record = stored(deskOf(request));
    const sent = bodyOf(request);
    // The secret is set after the sent fields, so an empty or missing one falls back to the stored
    // value and does not wipe it.
    Object.assign(record, { ...sent, [secret]: sent[secret] || record[secret] });
    return ok(null, 'Saved successfully.');
  });
  return {
    stored,
    shown(desk: Desk) {
      // The password is split off by its field name before the rest is copied, and only whether
      // there is one goes out.
      const { id: _, [secret]: password, ...others } = stored(desk);
      return { ...others, has_password: Boolean(password), platform_ready: true };
    },
  };
}

/**
 * The portal's password is kept under user_code, which is therefore the name given as the secret.
 * A sample firm starts with a login, other firms with none.
 */
function addPortalLogin(api: Api): void {
  const { stored, shown } = loginAt(api, 'firm/gst-portal', 'user_code', (firm) =>
    isSampleFirm(firm) ? { user_name: 'sabarmati_api', user_code: 'kept here' } : {},
  );
  api.get('/firm/gst-portal', (request) => {
    const desk = deskOf(request);
    return ok({ ...shown(desk), gstin: desk.firm.gstin, sandbox: true });
  });
  api.post('/firm/gst-portal/test', (request) => {
    // The check needs the password itself, so it reads the stored row, not the shown one.
    const { user_name, user_code } = stored(deskOf(request));
    if (!user_name || !user_code) throw refuse('Save a user name and a password first.');
    return ok(null, `The portal knows ${text(user_name)}.`);
  });
}

/** Where mail servers listen. */
const mailPorts = [25, 465, 587, 2525];

function addMail(api: Api): void {
  const { stored, shown } = loginAt(api, 'firm/email-settings', 'smtp_password', (firm) => ({
    use_own_smtp: 0,
    from_email: firm.firm_email ?? '',
    from_name: firm.firm_name,
  }));
  api.get('/firm/email-settings', (request) => ok(shown(deskOf(request))));
  api.post('/firm/email-settings/test', (request) => {
    const desk = deskOf(request);
    const { use_own_smtp, smtp_host, smtp_port, smtp_password } = stored(desk);
    const to_email = text(bodyOf(request).to_email);
    if (!to_email.includes('@')) throw refuseFields({ to_email: 'This is no email address.' });
    // The flag may come as a number or as text, so it is compared as a number.
    const hasServer = Number(use_own_smtp) === 1;
    if (hasServer && !smtp_password) throw refuse('Save the password of the mail server first.');
    // No connection is made: a firm's own server counts as reached if its port is in the list.
    // With port 9 it fails, with 587 it passes, and without an own server the port is not looked
    // at.
    const isReached = !hasServer || mailPorts.includes(Number(smtp_port));
    const error_message = isReached ? undefined : `Nothing answers at ${smtp_host}:${smtp_port}.`;
    const subject = `Test mail from ${desk.firm.firm_name}`;
    // Logging comes before the refusal, so a failed test also appears in the log, with its error.
    // Refusals for a bad address or a missing password come earlier and leave no entry.
    logMessage(desk, mailLog, { to_email, subject, mail_type: 'TEST', error_message });
    if (error_message) throw refuse(error_message);
    return ok(null, `Test mail sent to ${to_email}.`);
  });
}

function addLogs(api: Api): void {
  // Only sample firms start with messages; for others the logs begin empty.
  seedTable(mailLog, (firm, day, others) =>
    isSampleFirm(firm) ? sampleMails(firm, day, others) : [],
  );
  seedTable(whatsappLog, (firm, day, others) =>
    isSampleFirm(firm) ? sampleWhatsappMessages(day, others) : [],
  );
  // The time is cut off so that both ends of a period are included: "2024-04-05T10:00" is greater
  // than "2024-04-05" as text and would miss a period ending that day.
  const dayOf = ({ created_at }: Row) => text(created_at).slice(0, 10);
  for (const path of [mailLog, whatsappLog]) {
    collection(api, {
      path,
      newestBy: 'created_at',
      filters: {
        from_date: (row, from) => dayOf(row) >= from,
        to_date: (row, to) => dayOf(row) <= to,
        // The sought type is raised to capitals and may be a part, so "vouch" finds "VOUCHER".
        mail_type: (row, type) => text(row.mail_type).includes(type.toUpperCase()),
      },
    });
  }
  api.post(`/${mailLog}/:id/resend`, (request) => {
    const mail = deskOf(request).find(mailLog, request.req.param('id'));
    if (!mail) throw refuse('Record not found.', 404);
    // The same entry is marked as sent and its error cleared. No new one is added and created_at
    // stays, so it keeps its place in the log.
    Object.assign(mail, { status: 'SENT', error_message: null });
    return ok(null, `Sent again to ${text(mail.to_email)}.`);
  });
}
