/*
 * Shows what is known of a party, taking tax number and state from the note first and filling gaps
 * from the party's record.
 */
import { textOf } from '@/core/answers';
import { isRecord } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { pickVoucherRecord } from '@/core/saved-voucher';
import type { DocumentValues } from '@/shared/document-form/document-values';
import { useFailureLog, useRecord } from '@/shared/reads';
import styles from './NoteForm.module.css';

/** GSTIN, state and address of the party, as far as they are known. */
export function PartyLine({ party_id, tin_no, state_code }: DocumentValues) {
  const { data, error } = useRecord(party_id ? recordPath('parties', party_id) : undefined);
  useFailureLog('Failed to fetch party details:', error);
  // Without a usable record an empty one stands in, so what the note itself holds is still shown.
  const party = isRecord(data) ? (pickVoucherRecord(data) ?? {}) : {};
  const gstin = tin_no || textOf(party.tin_no) || textOf(party.gst_no);
  const state = state_code || textOf(party.state_code);
  const address = textOf(party.party_address);
  // Nothing is drawn when no party is chosen or none of the three is known, which avoids an empty
  // paragraph.
  if (!party_id || !(gstin || state || address)) return null;
  return (
    <p className={styles.party}>
      {gstin && <span>GSTIN: {gstin}</span>}
      {state && <span>State: {state}</span>}
      {address && <span className={styles.address}>{address}</span>}
    </p>
  );
}
