import { sessionKey } from '@/core/api-session';
import { isRecord } from '@/core/json';
import { readJson, removeStored } from '@/core/storage';
import { type AddFirmDraft, restoredDraft } from './draft';

/** In characters. More would leave no room for the sign-in, which shares the storage. */
const roomForPictures = 2_000_000;

/** Where the draft of the signed-in user is kept; it outlives the sign-out. */
export function draftKey(): string {
  const session = readJson(sessionKey);
  const user = isRecord(session) && isRecord(session.user) ? session.user : {};
  return user.id ? `nv_add_firm_draft_${user.id}` : 'nv_add_firm_draft';
}

export function readDraft(key: string): AddFirmDraft {
  return restoredDraft(readJson(key));
}

/** Pictures that are too large are left out: better to choose them again than to type all again. */
export function writeDraft(key: string, draft: AddFirmDraft): void {
  const fits = draft.firmLogo.length + draft.authSign.length <= roomForPictures;
  if (fits && tryToWrite(key, draft)) return;
  tryToWrite(key, { ...draft, firmLogo: '', authSign: '' });
}

export function removeDraft(key: string): void {
  removeStored(key);
}

function tryToWrite(key: string, draft: AddFirmDraft): boolean {
  try {
    localStorage.setItem(key, JSON.stringify(draft));
    return true;
  } catch {
    return false;
  }
}
