import { textOf } from '@/core/answers';
import type { TaxSide } from '@/shared/code-tables/tax-classes';
import type { DocumentEntries } from '@/shared/document-form/document-form';
import { isLedgerVoucher, type NoteType, noteSetup, noteSide } from './note-setup';

/** What decides how a note is written: its type, its order type and what it refers to. */
export interface NoteKind {
  noteType: NoteType;
  orderType: string;
  /** The side of the books that it corrects. */
  side: TaxSide;
  /** It refers to a voucher that is booked on ledgers, and so are its new lines. */
  onLedgers: boolean;
  /** Goods come back or go back. */
  isReturn: boolean;
  /** Input tax credit has been claimed for what it corrects. */
  claimsTax: boolean;
}

export function kindOfNote(noteType: NoteType, entries: DocumentEntries = {}): NoteKind {
  const { defaultOrderType, returnOrderType } = noteSetup[noteType];
  const orderType = textOf(entries.order_type) || defaultOrderType;
  return {
    noteType,
    orderType,
    side: noteSide(noteType, orderType),
    onLedgers: isLedgerVoucher(entries.from_vou_name_s),
    isReturn: orderType === returnOrderType,
    claimsTax: noteType === 'debit' && orderType !== 'Increase Sales',
  };
}
