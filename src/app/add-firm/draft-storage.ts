import { readStoredSession } from '@/core/session';
import { readJson, removeStored, writeJson } from '@/core/storage';
import { type AddFirmDraft, restoredDraft } from './draft';

/** In characters. More would leave no room for the sign-in, which shares the storage. */
const roomForPictures = 2_000_000;

/** Where the draft of the signed-in user is kept; it outlives the sign-out. */
export function draftKey(): string {
  const { user } = readStoredSession();
  return user?.id ? `nv_add_firm_draft_${user.id}` : 'nv_add_firm_draft';
}

export function readDraft(key: string): AddFirmDraft {
  return restoredDraft(readJson(key));
}

/** Pictures that are too large are left out: better to choose them again than to type all again. */
export function writeDraft(key: string, draft: AddFirmDraft): void {
  const fits = draft.firmLogo.length + draft.authSign.length <= roomForPictures;
  if (fits && writeJson(key, draft)) return;
  writeJson(key, { ...draft, firmLogo: '', authSign: '' });
}

export function removeDraft(key: string): void {
  removeStored(key);
}
