/*
 * Builds the body that is sent for a note, with one function for the header and one for a line.
 * Each is first given the kind of note and returns a function that joins the entered values with a
 * body prepared in common. The kind decides the sign, the order type, whether tax is claimed and
 * whether goods move. Header and lines take their sign from the same place, so they cannot
 * disagree.
 */
import { isFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import type { CommonBody, CommonLineBody } from '@/shared/document-form/document-body';
import type { DocumentLine, DocumentValues } from '@/shared/document-form/document-values';
import { isLedgerLine, ledgerType } from '@/shared/document-form/lines/ledger-lines';
import { collectSourceRefs } from '@/shared/lines/source-refs';
import { tracksLots } from '@/shared/lots/lot-records';
import { fullNumber } from '@/shared/voucher-number/voucher-number';
import type { NoteKind } from './note-kinds';
import { noteSetup } from './note-setup';

/** A credit note brings goods in and money out, a debit note the other way round. */
function signOf({ noteType }: NoteKind): 1 | -1 {
  return noteType === 'credit' ? 1 : -1;
}

/** The voucher that a note corrects: as it was chosen, else as the lines tell. */
export function referenceToSend({ lines, ref_id, from_vou_name_s }: DocumentValues) {
  // Each field falls back on its own. Lines taken from vouchers 11 and 12 give the id "11,12" when
  // the note itself names none.
  const refs = collectSourceRefs(lines);
  return {
    ref_id: ref_id || refs.refId,
    from_vou_name_s: from_vou_name_s || refs.fromVouNameS,
  };
}

/**
 * Where the kind claims no tax, itc is left out of the body altogether and not sent empty.
 */
export function noteBody(kind: NoteKind) {
  return (values: DocumentValues, common: CommonBody) => {
    return {
      vou_name_s: common.vou_name_s || noteSetup[kind.noteType].shortLabel,
      trans_prefix: values.trans_prefix,
      trans_no: values.trans_no,
      trans_number: fullNumber(values),
      trans_date: values.trans_date,
      party_id: common.party_id,
      party_name: values.party_name,
      tin_no: values.tin_no,
      state_code: values.state_code,
      memo_type: values.memo_type,
      order_type: kind.orderType,
      p_or_m: signOf(kind),
      tax_class_id: common.tax_class_id,
      doc_no: values.doc_no,
      doc_date: values.doc_date,
      ...referenceToSend(values),
      ...(kind.claimsTax && { itc: values.itc }),
      remark: values.remark,
      apply_round: common.apply_round,
      taxable_amount: common.taxable_amount,
      tax_amount: common.tax_amount,
      net_amount: common.net_amount,
      expenseData: common.expenseData,
      taxData: values.taxData,
      itemData: common.itemData,
      termsData: common.termsData,
    };
  };
}

export function noteLineBody(kind: NoteKind) {
  return (
    line: DocumentLine,
    common: CommonLineBody,
    _context: unknown,
    values: Pick<DocumentValues, 'from_vou_name_s'>,
  ) => {
    // These are taken out so that the rest can be spread as it is. The box and unit fields return
    // only when filled, stock_detail returns as text even when empty, and trans_main_id is not
    // sent.
    const { box_qty, total_box, con_unit_name, stock_detail = '', trans_main_id, ...body } = common;
    const isLedger = isLedgerLine(line);
    // Only products on a return move stock. A correction of price, or a ledger line on a return,
    // gets no stock effect, no ref_id and so no goods to move.
    const movesGoods = kind.isReturn && !isLedger;
    const stock_eff = movesGoods ? parseStockEffect(line.stock_eff) : stockEffect.none;
    return {
      ...body,
      item_type: isLedger ? ledgerType : toNumber(line.item_type) || 1,
      p_or_m: signOf(kind),
      stock_eff,
      from_vou_name_s: textOf(line.from_vou_name_s) || values.from_vou_name_s,
      ref_id: movesGoods ? (line.ref_id ?? '') : '',
      ...(isFilled(box_qty) && { box_qty }),
      ...(isFilled(total_box) && { total_box }),
      ...(isFilled(con_unit_name) && { con_unit_name }),
      stock_detail,
      ...(tracksLots(stock_eff) && { stockDetail: lotsOf(line, stock_eff) }),
    };
  };
}

/**
 * A serial number stands for one piece, so its quantity is sent as 1 whatever the lot says. The
 * lots are copied, which leaves those of the line unchanged.
 */
function lotsOf({ stock_detail = [] }: DocumentLine, stockEff: number) {
  if (stockEff !== stockEffect.serial) return stock_detail;
  return stock_detail.map((lot) => ({ ...lot, batch_qty: 1 }));
}
