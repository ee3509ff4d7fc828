import { firstFilled, textOf } from '@/core/answers';
import {
  type DecimalInput,
  divideDecimal,
  multiplyDecimal,
  roundToNumber,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { Location } from '@/core/lookups/locations';
import { type Item, itemCode, itemName } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import { getFirmSettings } from '@/core/settings';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import {
  computeTotals,
  type DocumentTotals,
  overlay,
  type RetaxedLine,
  retaxLines,
  setLineRates,
  type TaxClass,
  taxTypeOfClass,
  type VoucherLine,
} from '@/core/tax';
import { isLedgerVoucher } from '../code-tables/notes';
import { parseStockDetail, type StockLotEntry, tracksLots } from '../lots/lot-records';
import { agreedRates, type RatesOfGoods } from './agreed-rates';
import type { PendingItem } from './pending-items';
import { collectSourceRefs, type SourceRefs } from './source-refs';

/** What a credit or debit note says about the document that it corrects. */
export interface NoteContext {
  noteType: 'credit' | 'debit';
  /** The kind of the note, such as "Sales Return". */
  orderType: string;
  fromVouNameS: string;
  refId: RecordId;
}

/** The document for which lines are taken over. */
export interface LineTarget {
  /** Its voucher type code. */
  targetVouNameS: string;
  /** The code of the documents that the lines come from, for rows that don't tell. */
  defaultFromVouNameS: string;
  taxClassObj?: TaxClass | null | undefined;
  fallbackTaxType?: DecimalInput;
  fallbackTaxClass?: string | null | undefined;
  /** Round-off mode; the firm's own for the price side when left out. */
  applyRound?: DecimalInput;
  itemCatalog?: readonly Item[] | undefined;
  /** Names the places of stock lots. */
  locations?: readonly Location[] | undefined;
  /** Which price of the product a line without one takes. */
  defaultPriceSide?: 'purchase' | 'sales' | undefined;
  /** Takes the stock lots of the source lines along. */
  includeStockDetails?: boolean | undefined;
  /**
   * For a source that may not know what its goods are taxed with, nor how they are kept in stock: its lines
   * ask this for a rate of 0, and the product for the stock effect.
   */
  ratesOfGoods?: RatesOfGoods | undefined;
  noteContext?: NoteContext | undefined;
}

/** What a pending row tells about a new line; its other fields come along as they are. */
interface NewLine extends VoucherLine {
  /** Empty, or saving the new document would change the source line. */
  id: '';
  vou_name_s: '';
  row_index: number;
  item_id: RecordId;
  item_name: string;
  item_code: string;
  /** -1 for a ledger in place of a product. */
  item_type?: number | string;
  unit_id: RecordId;
  unit_name: string;
  hsn_code: string;
  item_remark: string;
  from_vou_name_s: string;
  /** The line that this one was made from. */
  ref_id: RecordId;
  /** The document that this one was made from. */
  trans_main_id: RecordId;
  /** Whether the line adds to the books or takes away. */
  p_or_m?: 1 | -1;
  stock_eff?: number;
  /** A list while the document is edited; saving makes a text of it. */
  stock_detail?: StockLotEntry[];
}

export type TakenLine = RetaxedLine<NewLine>;

export interface PendingItemsResult extends SourceRefs {
  items: TakenLine[];
  summary: DocumentTotals;
}

/**
 * The lines of a new document made from the selected ones of all that is pending, with its totals and
 * source references.
 */
export function takeLines(pending: readonly PendingItem[], target: LineTarget): PendingItemsResult {
  const taxType = taxTypeOfClass(
    target.taxClassObj,
    target.fallbackTaxType,
    target.fallbackTaxClass,
  );
  const products = productsById(target);
  const rows = pending.map(({ raw }) => raw);
  const ratesOf = agreedRates(rows, target.ratesOfGoods);
  const lines = pending
    .filter(({ selected }) => selected)
    .map((item, position) => {
      const product = products.get(textOf(item.raw.item_id));
      const line = newLine(item, position, product, target);
      return setLineRates(line, ratesOf(item.raw, line.hsn_code, product), taxType);
    });
  const items: TakenLine[] = retaxLines(lines, { tax_type: taxType });

  const refs = collectSourceRefs(items);
  const note = target.noteContext;
  return {
    items,
    summary: computeTotals({ items, applyRound: target.applyRound ?? firmRound(target) }),
    fromVouNameS: refs.fromVouNameS || note?.fromVouNameS || target.defaultFromVouNameS,
    refId: refs.refId || textOf(note?.refId),
  };
}

function firmRound({ defaultPriceSide }: LineTarget): number {
  const firm = getFirmSettings();
  return defaultPriceSide === 'purchase' ? firm.purchase_apply_round : firm.sales_apply_round;
}

/** Lines of ledgers carry the id of an account, which some product may have too. */
function productsById({ itemCatalog = [], noteContext }: LineTarget): Map<string, Item> {
  const products = isLedgerSource(noteContext) ? [] : itemCatalog;
  return new Map(
    products.filter(({ id }) => textOf(id) !== '').map((item) => [textOf(item.id), item]),
  );
}

/** Everything about a new line but its tax and its amounts. */
function newLine(
  { raw: row, productName, pendingQty }: PendingItem,
  row_index: number,
  product: Item | undefined,
  target: LineTarget,
): NewLine {
  const isLedger = isLedgerSource(target.noteContext);
  const quantity = isLedger ? 1 : toNumber(firstGiven(row.pending_qty, pendingQty)) || 1;
  const discount = toNumber(row.disc_per);
  const sourceQuantity = toNumber(firstGiven(row.qty, quantity));
  const goods: JsonRecord = { ...product };
  const itemType = isLedger ? -1 : textOf(firstGiven(row.item_type, goods.item_type));
  const unitName = textOf(firstGiven(row.unit_name, goods.unit_name));

  const { pending_qty, p_or_m, stock_detail, stockDetail, stock_trans, ...carried } = row;
  return overlay<object, NewLine>(carried, {
    id: '',
    vou_name_s: '',
    row_index,
    ...referencesOf(row, target),
    item_id: firstGiven(row.item_id),
    item_name: firstFilled(row, ['item_name', 'product_name']) || itemName(product) || productName,
    item_code: textOf(row.item_code) || itemCode(product),
    ...(itemType !== '' && { item_type: itemType }),
    unit_id: firstGiven(...[row.unit_id, goods.unit_id].filter(blankIfZeroId)),
    unit_name: unitName,
    con_unit_name: textOf(firstGiven(row.con_unit_name, goods.con_unit_name, unitName)),
    hsn_code: textOf(firstGiven(row.hsn_code, goods.hsn_code, 'N/A')),
    qty: asAgreed(quantity),
    price: priceOf(row, goods, target),
    disc_per: asAgreed(discount),
    disc_amount: discount > 0 ? 0 : partOf(row.disc_amount, quantity, sourceQuantity),
    box_qty: firstGiven(row.box_qty, goods.box_qty),
    // Of the whole source line; for a part of it the boxes are counted anew.
    total_box: sourceQuantity === quantity ? firstGiven(row.total_box) : '',
    // Enquiries keep it under the second name.
    item_remark: firstFilled(row, ['item_remark', 'remark']),
    ...signOf(target),
    ...stockOf(row, goods, target, { quantity, sourceQuantity }),
  });
}

/** The first of these values that is not blank. */
function firstGiven(...values: unknown[]): RecordId {
  return (values.find((value) => textOf(value) !== '') ?? '') as RecordId;
}

/** Whatever the firm's decimals are by now: 1.255 kg of an order are not 1.26. */
function asAgreed(figure: number): number {
  return roundToNumber(figure, finestPlaces);
}

/** A fixed discount was agreed on for the whole line: taken in parts, it must not be granted with each. */
function partOf(discount: unknown, quantity: number, sourceQuantity: number): number {
  if (sourceQuantity <= quantity) return toNumber(discount);
  const { amount_decimal } = getFirmSettings();
  return divideDecimal(multiplyDecimal(discount, quantity), sourceQuantity, amount_decimal);
}

function priceOf(
  row: JsonRecord,
  goods: JsonRecord,
  { defaultPriceSide, noteContext }: LineTarget,
): number {
  const usual = defaultPriceSide === 'purchase' ? goods.purchase_price : goods.sales_price;
  const told = firstGiven(row.price, row.rate);
  const agreed = toNumber(told);
  // What was given free of charge is not credited at its price.
  const wasFree = noteContext !== undefined && told !== '';
  if (agreed > 0 || wasFree) return asAgreed(agreed);
  const price = toNumber(firstGiven(usual, goods.price, goods.mrp));
  return roundToNumber(price, getFirmSettings().amount_decimal);
}

function referencesOf(row: JsonRecord, { noteContext: note, defaultFromVouNameS }: LineTarget) {
  const stated = firstFilled(row, ['vou_name_s', 'from_vou_name_s']);
  const namesLine = !note || (isStockReturn(note) && !isLedgerSource(note));
  return {
    from_vou_name_s: note ? note.fromVouNameS || stated : stated || defaultFromVouNameS,
    ref_id: namesLine ? firstGiven(row.id, row.ref_id) : '',
    trans_main_id: firstGiven(row.trans_main_id, note?.refId),
  };
}

function signOf({ noteContext, defaultPriceSide, targetVouNameS }: LineTarget): {
  p_or_m?: 1 | -1;
} {
  if (noteContext) return { p_or_m: noteContext.noteType === 'credit' ? 1 : -1 };
  const receives = targetVouNameS === 'Grn' || targetVouNameS === 'PurInv';
  return defaultPriceSide === 'purchase' && receives ? { p_or_m: 1 } : {};
}

function stockOf(
  row: JsonRecord,
  goods: JsonRecord,
  { noteContext: note, includeStockDetails, ratesOfGoods, targetVouNameS, locations }: LineTarget,
  part: Part,
): Pick<NewLine, 'stock_eff' | 'stock_detail'> {
  if (note ? isStockReturn(note) && !isLedgerSource(note) : includeStockDetails) {
    const [first, second] = ratesOfGoods ? [goods, row] : [row, goods];
    const effect = parseStockEffect(
      firstGiven(first.stock_eff, second.stock_eff, stockEffect.quantity),
    );
    const lots = parseStockDetail(row.stock_detail || row.stockDetail, row.stock_trans, locations);
    return { stock_eff: effect, stock_detail: tracksLots(effect) ? lotsOfPart(lots, part) : [] };
  }
  if (note) return { stock_eff: stockEffect.none, stock_detail: [] };
  return targetVouNameS === 'Grn' ? { stock_eff: stockEffect.quantity } : {};
}

interface Part {
  quantity: number;
  sourceQuantity: number;
}

/** Where the whole source line lay in one batch, a part of it does too, and nobody has to type the batch anew. */
function lotsOfPart(lots: StockLotEntry[], { quantity, sourceQuantity }: Part): StockLotEntry[] {
  const [lot, ...others] = lots;
  const isFromOne = lot?.batch_qty === sourceQuantity && others.length === 0;
  return lot && isFromOne && quantity < sourceQuantity ? [{ ...lot, batch_qty: quantity }] : lots;
}

function isLedgerSource(note: NoteContext | undefined): boolean {
  return isLedgerVoucher(note?.fromVouNameS);
}

/** Goods that come back carry the lots with which they left. */
function isStockReturn({ noteType, orderType }: NoteContext): boolean {
  return orderType === (noteType === 'credit' ? 'Sales Return' : 'Purchase Return');
}
