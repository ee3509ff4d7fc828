/*
 * Turns transfers, adjustments, kit assemblies and physical counts into stock journals. The three
 * that book build lines with a sign and a list of lots, then hand them to `post`, which has
 * `stockJournalFrom` check them and adds the journal to the books. Goods that leave get their lots
 * from `lotsTaken`, goods that arrive from `lotOf` or from the lots just taken. `verify` books
 * nothing itself; its proposals have the form that `adjust` accepts as lines.
 */
import { multiplyDecimal, subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { nextId } from '../books';
import { requireUnlocked } from '../books-lock';
import { type Desk, text } from '../desk';
import { refuse, refuseFields } from '../envelope';
import type { ItemRow } from '../sample/products';
import { batchKey, type Lot, lotsAfter, movements } from './stock';
import { type StockJournalRow, stockJournalFrom } from './stock-journal';

type Fields = Record<string, unknown>;

/**
 * A lot as a journal line names it. `unique_id` is there only when the lot was found in stock; a
 * lot that is merely named, or brought to a new place, goes without.
 */
interface LotOfLine {
  unique_id?: number;
  location_id: number | undefined;
  batch_no: string;
  expiry_date: string | null;
  batch_qty: number;
}

/** Carries goods from place to place: each line goes out here and comes in there. */
export function transfer(desk: Desk, { transfers, ...sent }: Fields): StockJournalRow {
  const itemData = listOf(transfers).flatMap(({ from_location_id, to_location_id, ...line }) => {
    // A place given on the line goes before the one given for the whole transfer.
    const from = from_location_id ?? sent.from_location_id;
    const to = to_location_id ?? sent.to_location_id;
    if (!toNumber(from) || !toNumber(to) || toNumber(from) === toNumber(to)) {
      throw refuse('Goods go from one location to another.');
    }
    const taken = lotsTaken(desk, { ...line, location_id: from });
    // The batch number and expiry date travel with the goods, but `unique_id` belongs to the lot
    // in the old place and would tie the arrival to it.
    const brought = taken.map(({ unique_id, ...lot }) => ({ ...lot, location_id: toNumber(to) }));
    return [
      { ...line, p_or_m: -1, stock_detail: taken },
      { ...line, p_or_m: 1, stock_detail: brought },
    ];
  });
  return post(desk, sent, itemData, 'Stock transfer');
}

/** Books what is missing or too much, as it was entered or as a count has proposed it. */
export function adjust(desk: Desk, { adjustments, ...sent }: Fields): StockJournalRow {
  // A line that takes goods out is spread over lots that have stock. One that brings goods in
  // names its lot, which need not exist yet.
  const itemData = listOf(adjustments).map((line) => ({
    ...line,
    stock_detail: toNumber(line.p_or_m) < 0 ? lotsTaken(desk, line) : [lotOf(desk, line)],
  }));
  return post(desk, sent, itemData, 'Stock adjustment');
}

/** Puts a kit together out of its components, or takes it apart. */
export function assembleKit(desk: Desk, sent: Fields): StockJournalRow {
  const { kit_item_id, action, qty, batch_no, expiry_date, ...header } = sent;
  const kit = desk.find<ItemRow>('items', kit_item_id);
  const components = kit?.kit_items ?? [];
  if (!kit || components.length === 0) throw refuse('This kit has no components.');
  // Put as "not greater" so that NaN is refused as well, which a test for `<= 0` would let
  // through.
  if (!(toNumber(qty) > 0)) throw refuseFields({ qty: 'Quantity must be greater than 0.' });
  // The kit must stay first: the direction of each line is told by its position below.
  const goods = [
    { item_id: kit.id, qty: toNumber(qty), batch_no, expiry_date },
    ...components.map((component) => ({
      item_id: component.component_item_id,
      qty: multiplyDecimal(component.qty, qty),
    })),
  ];
  // Lots are picked automatically here, which will not do for serial numbers, so one such product
  // among the goods refuses the whole kit.
  const isSerial = goods.some(
    ({ item_id }) => desk.find<ItemRow>('items', item_id)?.stock_eff === 3,
  );
  if (isSerial) throw refuse('Serial numbers must be chosen in a stock journal.');
  const itemData = goods.map((line, at) => {
    // When assembling, the kit at position 0 comes in and the rest goes out; `disassemble` turns
    // both round. Any other action counts as assembling.
    const isIn = (at === 0) === (action !== 'disassemble');
    const placed = { ...line, location_id: header.location_id };
    const stock_detail = isIn ? [lotOf(desk, placed)] : lotsTaken(desk, placed);
    return { ...line, p_or_m: isIn ? 1 : -1, stock_detail };
  });
  return post(desk, header, itemData, `Kit ${action}: ${kit.item_name}`);
}

/** Compares what was counted with what should have lain there at the end of that day. */
export function verify(desk: Desk, { items, verification_date }: Fields) {
  const lines = listOf(items).map(({ item_id, location_id, batch_no, physical_qty }) => {
    // The batch `GB` stands in where none is named, as in `lotOf`, so that a proposed adjustment
    // reaches the same lot.
    const place = { item_id: toNumber(item_id), batch_no: text(batch_no) || 'GB' };
    const lots = lotsAt(desk, { ...place, location_id }, text(verification_date));
    const system_qty = sumDecimals(lots.map((lot) => lot.qty));
    // Counted less booked: 98 counted against 100 gives -2, a shortage, which is proposed as
    // quantity 2 with `p_or_m` -1.
    const variance_qty = subtractDecimal(physical_qty, system_qty);
    return {
      ...place,
      item_name: desk.find<ItemRow>('items', item_id)?.item_name,
      location_id: toNumber(location_id) || lots[0]?.location_id,
      status: variance_qty === 0 ? 'MATCHED' : variance_qty > 0 ? 'EXCESS' : 'SHORTAGE',
      system_qty,
      physical_qty: toNumber(physical_qty),
      variance_qty,
    };
  });
  const count = (status: string) => lines.filter((line) => line.status === status).length;
  const total = (field: 'system_qty' | 'physical_qty' | 'variance_qty') =>
    sumDecimals(lines.map((line) => line[field]));
  return {
    matched_count: count('MATCHED'),
    excess_count: count('EXCESS'),
    shortage_count: count('SHORTAGE'),
    total_system_qty: total('system_qty'),
    total_physical_qty: total('physical_qty'),
    net_variance_qty: total('variance_qty'),
    lines,
    proposed_adjustments: lines
      .filter(({ variance_qty }) => variance_qty !== 0)
      .map(({ item_id, location_id, batch_no, status, variance_qty }) => ({
        item_id,
        location_id,
        batch_no,
        type: status,
        p_or_m: Math.sign(variance_qty),
        qty: Math.abs(variance_qty),
      })),
  };
}

/**
 * An empty list is refused too, so no journal is posted without lines.
 */
function listOf(lines: unknown): Fields[] {
  if (!Array.isArray(lines) || lines.length === 0) throw refuse('There are no lines.');
  return lines;
}

/**
 * Only the date, remark and `skip_stock_check` are taken over from the header. The journal is
 * added after `stockJournalFrom` has returned, so one that is refused leaves no trace in the
 * books.
 */
function post(desk: Desk, sent: Fields, itemData: Fields[], deed: string): StockJournalRow {
  const { trans_date, remark, skip_stock_check } = sent;
  requireUnlocked(desk, trans_date);
  const journals = desk.rows<StockJournalRow>('stock-journal');
  const header = { trans_date, remark: text(remark) || deed, skip_stock_check };
  const journal = stockJournalFrom({ ...header, itemData, id: nextId(journals) }, undefined, desk);
  journals.push(journal);
  return journal;
}

/** The lots of a product, as far as place and number are named; the one that expires first leads. */
function lotsAt(
  desk: Desk,
  { item_id, location_id, batch_no, unique_id }: Fields,
  day = '',
): Lot[] {
  // Movements of the day itself count. Without a day all of them do.
  const moved = movements(desk, item_id).filter(({ trans_date }) => !day || trans_date <= day);
  return lotsAfter(moved)
    .filter(
      (lot) =>
        (!toNumber(location_id) || lot.location_id === toNumber(location_id)) &&
        (!text(unique_id) || text(lot.unique_id) === text(unique_id)) &&
        (!text(batch_no) || batchKey(lot.batch_no) === batchKey(batch_no)),
    )
    .sort((a, b) => text(a.expiry_date || '9999').localeCompare(text(b.expiry_date || '9999')));
}

/** Where the goods of a line come from. The last lot is asked for what the others lack, and may refuse. */
function lotsTaken(desk: Desk, line: Fields): LotOfLine[] {
  // With lots of 40 and 120, a line of 50 takes 40 and 10. A line of 200 takes 40 and 160, more
  // than the second lot holds, so that the stock check of the journal sees the lack instead of the
  // line being cut short. Lots that give nothing are dropped, and where none has stock the lot
  // named by the line is asked for everything.
  const lots = lotsAt(desk, line).filter(({ qty }) => qty > 0);
  let left = toNumber(line.qty);
  const taken = lots.map(({ qty, ...lot }, at) => {
    const batch_qty = at === lots.length - 1 ? left : Math.min(qty, left);
    left = subtractDecimal(left, batch_qty);
    return { ...lot, batch_qty };
  });
  return taken.length > 0 ? taken.filter(({ batch_qty }) => batch_qty > 0) : [lotOf(desk, line)];
}

/** The lot that a line names, whether there is one or not. */
function lotOf(desk: Desk, { location_id, batch_no, expiry_date, qty }: Fields): LotOfLine {
  // Without a place the goods belong to the first location.
  return {
    location_id: toNumber(location_id) || desk.read('locations')[0]?.id,
    batch_no: text(batch_no) || 'GB',
    expiry_date: text(expiry_date) || null,
    batch_qty: toNumber(qty),
  };
}
