/*
 * Handles sign-in, sign-out, registration, password changes and the choice of the open firm. The
 * accounts store that each request carries looks up or registers an account, and signing in turns
 * that account into a session. Login, registration and the "me" route then describe the session
 * through the same helper, so their answers have one shape. The open firm and year are kept on the
 * session object itself: switching writes them there, and later answers of that session read them
 * back. Anything refused is thrown, which ends the handler before it changes an account or a
 * session.
 */
import { roleLabel } from '@/shared/code-tables/users';
import type { Account, Session } from '../accounts';
import { type Api, bodyOf, deskOf, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';

/**
 * The routes that announce a code only answer with a message and keep nothing. Registration and
 * password reset compare what was typed with this constant, so both work without a send request
 * before them.
 */
const oneTimeCode = '123456';

/** Signing in and out, registration, passwords, and the firm that is open. */
export default function account(api: Api): void {
  api.get('/general', () => ok({ is_register: 1 }));

  api.post('/auth/login', (request) => {
    const { username, password } = bodyOf(request);
    if (!text(username)) throw refuseFields({ username: 'Please enter your user code.' });
    const signingIn = request.get('accounts').of(text(username));
    const { user } = signingIn;
    if (password !== user.password) throw refuse('Invalid Username or Password.', 401);
    // Checked after the password, so that a deactivated user is told so only when the password was
    // right.
    if (user.is_active === 0) throw refuse('You may not sign in any more.', 401);
    const session = request.get('accounts').signIn(signingIn);
    // An account that must change its password is still signed in. Only the message differs here,
    // and whoIs reports the flag as force_password_change.
    const message = user.mustChangePassword
      ? 'This is still the password that you were given. Please change it first.'
      : 'Signed in successfully.';
    return ok({ token: session.token, ...whoIs(session) }, message);
  });

  api.get('/auth/me', (request) => ok(whoIs(deskOf(request).session)));

  api.post('/auth/logout', (request) => {
    const session = request.get('session');
    // Signing out without a session succeeds as well, so the call can be repeated.
    if (session) request.get('accounts').signOut(session.token);
    return ok();
  });

  api.post('/auth/switch-firm', (request) => {
    const { session, account } = deskOf(request);
    const { firm_id, year } = bodyOf(request);
    // The id may arrive as a number or as text: 2 and "2" find the same firm. The year below is
    // compared strictly and must be sent exactly as the firm lists it.
    const firm = account.firms.find(({ id }) => id === Number(firm_id));
    if (!firm) throw refuse('You have no access to this firm.', 403);
    if (!firm.financial_years.some(({ financial_year }) => financial_year === year)) {
      throw refuse(`${firm.firm_name} has no books for the year ${text(year)}.`);
    }
    // Firm and year are written only after both checks have passed, so a refused switch leaves the
    // session on its former pair.
    session.firmId = firm.id;
    session.year = text(year);
    return ok({ active_firm: activeFirm(session) }, 'Firm switched successfully.');
  });

  addRegistration(api);
  addPasswords(api);
}

function addRegistration(api: Api): void {
  api.post('/auth/register/send-otp', (request) => {
    const { client_name, client_mobile_no } = bodyOf(request);
    if (!text(client_name)) throw refuseFields({ client_name: 'Please enter your name.' });
    if (request.get('accounts').isRegistered(text(client_mobile_no))) {
      throw refuseFields({ client_mobile_no: 'This mobile number is already registered.' });
    }
    return ok(null, 'A code has been sent to your WhatsApp number.');
  });
  api.post('/auth/resend-otp', () => ok(null, 'The code has been sent again.'));
  api.post('/auth/register', (request) => {
    const { client_name, client_mobile_no, password, otp } = bodyOf(request);
    const accounts = request.get('accounts');
    const mobile = text(client_mobile_no);
    // The same check as before sending the code, since the number may have been registered in
    // between and this route can be called by itself.
    if (accounts.isRegistered(mobile)) {
      throw refuseFields({ client_mobile_no: 'This mobile number is already registered.' });
    }
    if (text(otp) !== oneTimeCode) throw refuseFields({ otp: 'The code is wrong.' });
    const registered = accounts.register(mobile, text(password), text(client_name));
    const session = accounts.signIn(registered);
    return ok({ token: session.token, ...whoIs(session) }, 'Your account is ready.');
  });
}

function addPasswords(api: Api): void {
  api.post('/auth/forgot-password', (request) => {
    const { channel } = bodyOf(request);
    const way = channel === 'WHATSAPP' ? 'WhatsApp number' : 'e-mail address';
    return ok(null, `A code has been sent to your ${way}.`);
  });
  api.post('/auth/reset-password', (request) => {
    const { username, otp, password, password_confirmation } = bodyOf(request);
    if (text(otp) !== oneTimeCode) throw refuseFields({ otp: 'The code is wrong.' });
    changePassword(request.get('accounts').of(text(username)), password, password_confirmation);
    return ok(null, 'Your password has been reset.');
  });
  api.post('/users/change-password', (request) => {
    const { username, old_password, new_password, cpassword } = bodyOf(request);
    // With a session it is the signed-in account that changes, whatever username was sent. The
    // username counts only when nobody is signed in.
    const changing = request.get('session')?.account ?? request.get('accounts').of(text(username));
    if (old_password !== changing.user.password) {
      throw refuseFields({ old_password: 'The old password is wrong.' });
    }
    changePassword(changing, new_password, cpassword);
    return ok(null, 'Your password has been changed.');
  });
}

/**
 * Shared by reset and change, which have each made their own check first, by code or by old
 * password. Both refusals come before the first write, so the old password stays in force when the
 * new one is empty or not repeated exactly. Success also ends the duty to change it.
 */
function changePassword(changing: Account, password: unknown, repeated: unknown): void {
  if (!text(password)) throw refuseFields({ password: 'Please enter a new password.' });
  if (password !== repeated) throw refuseFields({ password: 'The two passwords differ.' });
  changing.user.password = String(password);
  changing.user.mustChangePassword = false;
}

/**
 * Flags go out as 1 or 0, and a firm id of 0 becomes null, meaning that no firm was opened last.
 */
function whoIs(session: Session) {
  const { account, firmId } = session;
  const { id, emp_name, emp_code, emp_contact, emp_role, is_owner, mustChangePassword } =
    account.user;
  return {
    user: {
      id,
      emp_name,
      emp_code,
      emp_contact,
      emp_role_name: is_owner === 1 ? 'Owner' : roleLabel(emp_role),
      last_firm_id: firmId || null,
      force_password_change: mustChangePassword ? 1 : 0,
    },
    active_firm: activeFirm(session),
    firms: account.firms,
  };
}

/**
 * Gives null when the session's firm is not among those of the account. The year comes from the
 * session, because a firm lists several.
 */
function activeFirm({ account, firmId, year }: Session) {
  const firm = account.firms.find(({ id }) => id === firmId);
  if (!firm) return null;
  const { id, firm_name, state_code, gstin, district_name: city, pincode } = firm;
  return { id, firm_name, financial_year: year, state_code, gstin, city, pincode };
}
