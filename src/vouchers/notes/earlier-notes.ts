/*
 * Asks before saving whether a further note for the same voucher is meant. The reference is worked
 * out as it will be sent, the party's notes are read, and those that match are named in the
 * question; undefined means that there is nothing to ask.
 */
import { firstFilled, textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import type { JsonRecord } from '@/core/json';
import { formatInr } from '@/core/rupees';
import type { DocumentValues } from '@/shared/document-form/document-values';
import type { Question } from '@/shared/feedback';
import { referenceToSend } from './note-body';

/**
 * The question about a voucher that the same party's notes correct already: a colleague may have written one, or a
 * save whose answer was lost.
 */
export function correctedBefore(path: string) {
  return async (values: DocumentValues): Promise<Question | undefined> => {
    const reference = referenceToSend(values);
    // A stored note would find itself among the earlier ones, and a note without a reference has
    // no voucher to compare.
    if (values.id || !reference.ref_id) return undefined;
    const query = { party_id: values.party_id, per_page: 250 };
    const notes = await readCatalogue<JsonRecord>(path, query, { strict: true });
    // The code counts as well as the id: a Sale 40 and a GExp 40 are different vouchers.
    const earlier = notes.filter(
      (note) =>
        textOf(note.party_id) === values.party_id &&
        textOf(note.ref_id) === reference.ref_id &&
        textOf(note.from_vou_name_s) === reference.from_vou_name_s,
    );
    if (earlier.length === 0) return undefined;
    const told = earlier.map(
      (note) => `${firstFilled(note, ['trans_number', 'id'])} of ${formatInr(note.net_amount)}`,
    );
    return {
      title: 'Corrected Before',
      message: `The same voucher is corrected by ${told.join(', ')}. Save another note?`,
      action: 'Save Another',
      danger: true,
    };
  };
}
