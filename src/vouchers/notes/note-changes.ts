import { findById } from '@/core/record-id';
import { classFields, classForParty, firstClass } from '@/shared/document-form/document-class';
import type { DocumentValues } from '@/shared/document-form/document-values';
import type { DocumentContext } from '@/shared/document-form/lookups';

/** What a note refers to: the number that is shown and sent, and the document behind it. */
export type Reference = Pick<DocumentValues, 'doc_no' | 'doc_date' | 'ref_id' | 'from_vou_name_s'>;

const noReference: Reference = { doc_no: '', doc_date: '', ref_id: '', from_vou_name_s: '' };

/** What an order type, another party, a number that was typed and other lines do to the rest of a note. */
export function followInNote(
  values: DocumentValues,
  before: DocumentValues,
  context: DocumentContext,
): Partial<DocumentValues> {
  if (values.order_type !== before.order_type) {
    return { ...noReference, lines: [], ...classOfSide(values, context) };
  }
  if (values.party_id !== before.party_id) {
    // Lines keep their sources: they say what the note corrects, whoever gets it.
    return { ...noReference, sourceParty: values.party_id };
  }
  // An invoice and an expense may share an id: whoever goes from one to the other has typed nothing.
  const isSameVoucher =
    values.ref_id === before.ref_id && values.from_vou_name_s === before.from_vou_name_s;
  if (values.doc_no !== before.doc_no && isSameVoucher) {
    return { ...noReference, doc_no: values.doc_no };
  }
  if (values.lines !== before.lines) {
    return {
      ref_id: before.ref_id || values.ref_id,
      from_vou_name_s: before.from_vou_name_s || values.from_vou_name_s,
    };
  }
  return {};
}

/** The class that suits the party, among those of the side that the order type corrects. */
function classOfSide({ party_id, tin_no, state_code }: DocumentValues, context: DocumentContext) {
  const { parties } = context.lookups;
  const party = party_id ? (findById(parties, party_id) ?? { tin_no, state_code }) : undefined;
  const taxClass = party && classForParty(party, context);
  return taxClass ? classFields(taxClass, context) : firstClass(context);
}
