/*
 * Reads and updates the firm that is open at the desk. An update checks the code against the
 * account's other firms, then merges the sent fields into the same object.
 */
import { indianStates } from '@/core/lookups/states';
import { type Api, bodyOf, deskOf, text } from '../desk';
import { ok, refuseFields } from '../envelope';
import { keepPicture } from '../pictures';

const pictures = ['firm_logo', 'auth_sign', 'print_header', 'print_footer'];

/** The record of the open firm. */
export default function firmRecord(api: Api): void {
  api.get('/firm', (request) => ok(deskOf(request).firm));
  api.put('/firm', (request) => {
    const { firm, account } = deskOf(request);
    const sent = bodyOf(request);
    const code = text(sent.firm_code).toLowerCase();
    // The firm itself is left out, so saving with an unchanged code passes. Case is ignored.
    const isTaken = account.books.firms.some(
      (other) => other !== firm && other.firm_code.toLowerCase() === code,
    );
    if (isTaken) throw refuseFields({ firm_code: 'This firm code is already in use.' });
    const state = indianStates.find(({ id }) => id === Number(sent.state_id));
    // Order matters: what follows the sent fields overrides them, so a body cannot change the id.
    // An unknown state leaves the state's name and code as sent or as they were.
    Object.assign(firm, {
      ...sent,
      ...Object.fromEntries(pictures.map((name) => [name, keepPicture(sent[name])])),
      id: firm.id,
      gstin: text(sent.tin_no),
      ...(state && { state_name: state.name, state_code: state.code }),
    });
    return ok(firm, 'Firm updated.');
  });
}
