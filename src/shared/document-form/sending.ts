/*
 * Turns the values of a form into the body that is sent when a document is saved. The lines are
 * first rid of links that no longer hold, and the same result then feeds both the header's
 * references and itemData, so that the two agree. A form may reshape each line and, after that,
 * the whole body. The values passed in are left as they are, and bookingDate stands apart from
 * this path.
 */
import { isFilled, textOf } from '@/core/answers';
import { roundToNumber, toNumber } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import type { RecordId } from '@/core/record-id';
import { collectSourceRefs } from '../lines/source-refs';
import { termsToSend } from '../terms/document-terms';
import { fullNumber } from '../voucher-number/voucher-number';
import type { CommonBody, CommonLineBody } from './document-body';
import type { DocumentForm } from './document-form';
import type { DocumentLine, DocumentValues } from './document-values';
import { expensesToSend } from './expenses';
import { linkOf } from './lines/document-lines';
import { lotsToSend } from './lines/line-lots';
import type { DocumentContext } from './lookups';
import { calculatedLine, codeToSend, roundingOf } from './totals';

/** Beside a supplier's own number and date, the firm keeps another pair, and books by that. */
export function bookingDate(values: DocumentValues, { number }: DocumentForm): string {
  // An empty doc_date falls back to trans_date, so a bill without its own date is still booked.
  return (number.field === 'doc_no' && values.doc_date) || values.trans_date;
}

/** The document as it is saved. */
export function documentBody(values: DocumentValues, context: DocumentContext): object {
  const { form } = context;
  const { terms, totals } = values;
  // This has to come before sourceRefs, or the header could name a source whose links the lines
  // have just lost.
  const lines = linesToSend(values);
  const usual = form.taxClass.usual;
  // Figures that come out as zero get a stand-by where one is needed: a tax_type of 0 goes out as
  // 1, and sp_acc_id falls back to the form's usual account. A form with shipTo sends '0' when no
  // address is chosen; others leave the field out.
  const common: CommonBody = {
    vou_name_s: codeToSend(context, 'save'),
    ...sourceRefs(values, lines),
    trans_prefix: values.trans_prefix,
    trans_no: values.trans_no,
    trans_number: transNumber(values, form),
    trans_date: values.trans_date,
    party_id: toNumber(values.party_id),
    party_name: values.party_name,
    tin_no: values.tin_no,
    state_code: values.state_code,
    tax_class_id: toNumber(values.tax_class_id),
    tax_type: toNumber(values.tax_type) || 1,
    tax_class: values.tax_class || usual.tax_class,
    sp_acc_id: toNumber(values.sp_acc_id) || toNumber(usual.sp_acc_id),
    ...(form.shipTo && { ship_to_id: toNumber(values.ship_to_id) || '0' }),
    remark: values.remark.trim(),
    apply_round: roundingOf(values, context),
    taxable_amount: totals.taxable,
    tax_amount: totals.tax,
    net_amount: totals.net,
    expenseData: expensesToSend(values),
    itemData: lines.map((line, position) => lineBody(line, position, context, values)),
    ...(form.terms && { termsData: termsToSend(terms) }),
  };
  // Whatever the form's body returns is sent in place of common, so it has to carry over the
  // fields it wants to keep.
  return form.body ? form.body(values, common, context) : common;
}

/** The document's own number as it is shown, unless the field holds the supplier's. */
function transNumber(values: DocumentValues, form: DocumentForm): string {
  return form.number.field === 'doc_no' ? values.trans_number : fullNumber(values);
}

/** What is billed to one party does not settle the order of another. */
function linesToSend({ lines, party_id, sourceParty }: DocumentValues): readonly DocumentLine[] {
  if (party_id === sourceParty) return lines;
  // The links are left out of copies only. The form's lines keep them, so they go out again once
  // the first party is chosen back.
  return lines.map(({ from_vou_name_s, ref_id, trans_main_id, ...line }) => line);
}

/** The documents that lines came from: as taken over, else as the lines themselves tell. */
function sourceRefs({ from_vou_name_s, ref_id }: DocumentValues, lines: readonly DocumentLine[]) {
  const collected = collectSourceRefs(lines);
  // One linked line serves as the last resort for both fields, which keeps the voucher name and
  // the id from different lines apart.
  const first = lines.find((line) =>
    [line.from_vou_name_s, line.ref_id, line.trans_main_id].some(isFilled),
  );
  // The header's own values go first, then what collectSourceRefs found, then the first linked
  // line, where trans_main_id goes before ref_id.
  return {
    from_vou_name_s: from_vou_name_s || collected.fromVouNameS || textOf(first?.from_vou_name_s),
    ref_id: ref_id || collected.refId || textOf(first?.trans_main_id) || textOf(first?.ref_id),
  };
}

/**
 * Quantity, price, discount and rates come from calculatedLine, while the amounts are those that
 * the line already carries. The row_index is the position in the list and starts at 0.
 */
function lineBody(
  line: DocumentLine,
  row_index: number,
  context: DocumentContext,
  values: DocumentValues,
): object {
  const { form } = context;
  // An order may have agreed on a price with more decimals than the firm writes.
  const agreed = (figure: number) => roundToNumber(figure, finestPlaces);
  const calculated = calculatedLine(line);
  // A line that has no id yet sends an empty one. The same rate goes out twice, as gst_per and as
  // tax_per.
  const common: CommonLineBody = {
    id: line.id ?? '',
    vou_name_s: '',
    row_index,
    item_id: calculated.item_id,
    item_code: textOf(line.item_code),
    item_name: textOf(line.item_name),
    qty: agreed(calculated.qty),
    price: agreed(calculated.price),
    amount: toNumber(line.amount),
    unit_id: unitId(line.unit_id),
    unit_name: textOf(line.unit_name),
    disc_per: agreed(calculated.disc_per),
    disc_amount: calculated.disc_amount,
    hsn_code: textOf(line.hsn_code),
    // Exact: the half of 0.25 % twice rounded to 0.13 would charge too much.
    gst_per: calculated.gst_per,
    tax_per: calculated.gst_per,
    tax_1_per: calculated.tax_1_per,
    tax_2_per: calculated.tax_2_per,
    tax_3_per: calculated.tax_3_per,
    tax_4_per: calculated.tax_4_per,
    taxable_amount: toNumber(line.taxable_amount),
    tax_amount: toNumber(line.tax_amount),
    net_amount: toNumber(line.net_amount),
    item_remark: textOf(line.item_remark),
    ...linkOf(line),
    ...lotsToSend(line, context),
  };
  // The form gets the original line beside common, for fields that common does not carry; its
  // result replaces common.
  return form.lines.body ? form.lines.body(line, common, context, values) : common;
}

function unitId(id: RecordId): RecordId {
  // A line without a unit sends an empty text, not a number.
  return isFilled(id) ? toNumber(id) : '';
}
