import { firstFilled, isFilled, textOf } from '@/core/answers';
import { roundToNumber, toNumber } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Item, itemCode, itemName } from '@/core/product';
import { findById, type RecordId } from '@/core/record-id';
import { retaxLines } from '@/core/tax';
import type { PendingItem } from '../../lines/pending-items';
import { collectSourceRefs } from '../../lines/source-refs';
import { classesFor, classFields, taxTypeOf } from '../document-class';
import type { DocumentSource } from '../document-form';
import type { DocumentLine, DocumentValues } from '../document-values';
import type { DocumentContext } from '../lookups';
import { localTotals } from '../totals';
import { agreedPrices } from './agreed-prices';
import { agreedRates } from './agreed-rates';
import { partOf } from './fixed-discount';
import { isLedgerLine, ledgerType, productOf } from './ledger-lines';
import { lotsTaken, storedLots } from './line-lots';

/** The marked ones of all lines that are pending take the place of the lines that were there. */
export function takeLines(
  pending: readonly PendingItem[],
  source: DocumentSource,
  entered: DocumentValues,
  context: DocumentContext,
): DocumentValues {
  const { form, settings } = context;
  const values = { ...entered, ...classOfCorrected(pending, source, context) };
  const terms = {
    priceOf: agreedPrices(pending, source, context),
    ratesOf: agreedRates(pending, source, context),
  };
  const agreed = pending
    .filter(({ selected }) => selected)
    .map((item, row_index) => ({ ...agreedLine(item, source, context, terms), row_index }));
  const taxed = retaxLines(
    agreed,
    { tax_type: taxTypeOf(values, context) },
    settings.amount_decimal,
    settings.qty_decimal,
    settings.percentage_decimal,
  );
  const lines = taxed.map((line) => ({ ...line, ...form.lines.own?.(line, line, context) }));
  const { fromVouNameS, refId } = collectSourceRefs(lines);
  return {
    ...values,
    lines,
    taken: { source, pending },
    sourceParty: values.party_id,
    from_vou_name_s: fromVouNameS,
    ref_id: refId,
    totals: localTotals(lines, context, values),
  };
}

/** What is corrected bore the taxes of its own class: an export bears IGST, wherever its buyer sits. */
function classOfCorrected(
  [line]: readonly PendingItem[],
  { corrects }: DocumentSource,
  context: DocumentContext,
) {
  const id = corrects === undefined ? '' : line?.raw.tax_class_id;
  const taxClass = findById(classesFor(context), id);
  return taxClass && classFields(taxClass, context);
}

interface AgreedTerms {
  priceOf: ReturnType<typeof agreedPrices>;
  ratesOf: ReturnType<typeof agreedRates>;
}

/** What a pending line and its product tell about a new one: all but its tax and its amounts. */
function agreedLine(
  { raw, productName, pendingQty }: PendingItem,
  source: DocumentSource,
  context: DocumentContext,
  { priceOf, ratesOf }: AgreedTerms,
) {
  const { form, lookups, settings } = context;
  const row = form.lines.ledgers ? { ...raw, item_type: ledgerType } : raw;
  const product = productOf(row, lookups);
  const goods: JsonRecord = { ...product };
  const qty = isLedgerLine(row) ? 1 : toNumber(row.pending_qty) || pendingQty || 1;
  const sourceQty = toNumber(firstGiven(row.qty, qty));
  const disc_per = toNumber(row.disc_per);
  const unit_name = textOf(firstGiven(row.unit_name, goods.unit_name));
  const hsn_code = textOf(firstGiven(row.hsn_code, goods.hsn_code, 'N/A'));
  const { gst, cess } = ratesOf(row, hsn_code, product);
  return {
    // With an id, saving the new document would change the source line.
    id: '',
    ...referencesOf(row, source),
    item_id: firstGiven(row.item_id),
    item_type: firstGiven(row.item_type, goods.item_type),
    item_name: firstFilled(row, ['item_name', 'product_name']) || itemName(product) || productName,
    item_code: textOf(row.item_code) || itemCode(product),
    unit_id: blankIfZeroId(row.unit_id) || blankIfZeroId(goods.unit_id),
    unit_name,
    con_unit_name: textOf(firstGiven(row.con_unit_name, goods.con_unit_name, unit_name)),
    hsn_code,
    gstRate: gst,
    cessRate: cess,
    qty: asAgreed(qty),
    price: asAgreed(priceOf(row, product)),
    disc_per: asAgreed(disc_per),
    // A fixed discount was agreed on for the whole line: taken in parts, it must not be granted with each.
    disc_amount:
      disc_per > 0 ? 0 : partOf(toNumber(row.disc_amount), qty, sourceQty, settings.amount_decimal),
    box_qty: firstGiven(row.box_qty, goods.box_qty),
    // Of the whole source line; for a part of it the boxes are counted anew.
    total_box: sourceQty === qty ? firstGiven(row.total_box) : '',
    // Enquiries keep it under the second name.
    item_remark: firstFilled(row, ['item_remark', 'remark']),
    ...lotsOf(row, product, source, context, { qty, sourceQty }),
  };
}

/** The first of these values that is not blank. */
function firstGiven(...values: unknown[]): RecordId {
  return (values.find(isFilled) ?? '') as RecordId;
}

/** Whatever the firm's decimals are by now: 1.255 kg of an order are not 1.26. */
function asAgreed(figure: number): number {
  return roundToNumber(figure, finestPlaces);
}

/** The id of the line that a pending row stands for. */
export function sourceLineOf({ id, ref_id }: JsonRecord): RecordId {
  return firstGiven(id, ref_id);
}

/** The line and the document that a new line comes from. */
function referencesOf(row: JsonRecord, { sourceCode, corrects }: DocumentSource) {
  const told = corrects === undefined && firstFilled(row, ['vou_name_s', 'from_vou_name_s']);
  return {
    from_vou_name_s: told || sourceCode,
    ref_id: sourceLineOf(row),
    trans_main_id: firstGiven(row.trans_main_id, corrects),
  };
}

function lotsOf(
  row: JsonRecord,
  product: Item | undefined,
  { asksProduct }: DocumentSource,
  context: DocumentContext,
  part: { qty: number; sourceQty: number },
): Pick<DocumentLine, 'stock_eff' | 'stock_detail'> {
  const stock_eff = asksProduct ? firstGiven(product?.stock_eff, row.stock_eff) : row.stock_eff;
  const stored = storedLots({ ...row, stock_eff }, product, context);
  return { ...stored, stock_detail: lotsTaken(stored, part, context) };
}
