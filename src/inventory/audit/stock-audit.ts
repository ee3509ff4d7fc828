import { textOf } from '@/core/answers';
import { addDecimal, normalizeDecimal, toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { generalBatch, type Location, type LocationStockRow } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { stockEffect } from '@/core/stock-effect';
import { type Check, missing } from '@/shared/form/checks';
import type { Figure } from '@/shared/report/report-rows';
import { lotNumbered, numberMissing, numberOf } from '../lots';
import { goodsOf, stockPrice } from '../products';

export interface AuditValues {
  /** Of the count, or of what is adjusted by hand. */
  trans_date: string;
  /** Where things lie that name no place of their own; empty for none in particular. */
  location_id: string;
  remark: string;
  skip_stock_check: boolean;
  counted: readonly PhysicalCountLine[];
  adjusted: readonly StockAdjustmentLine[];
  /** The lines that are being entered. */
  count: CountEntry;
  adjustment: AdjustmentEntry;
}

interface Goods {
  item_id: string;
  item_name: string;
  stock_eff: number;
  /** On an entry, empty for the default location; a line keeps the place that it was given. */
  location_id: string;
  batch_no: string;
}

export interface CountEntry extends Goods {
  qty: string;
}

export interface PhysicalCountLine extends Goods {
  physical_qty: number;
}

export type AdjustmentType = 'SHORTAGE' | 'EXCESS';

export interface AdjustmentEntry extends Goods {
  type: AdjustmentType;
  qty: string;
  price: string;
  remark: string;
}

export interface StockAdjustmentLine extends Goods {
  type: AdjustmentType;
  qty: number;
  price?: number;
  remark: string;
}

/** The places last chosen for single lines, which outlive the sheet. */
export interface LinePlaces {
  count: string;
  adjustment: string;
}

export const noPlaces: LinePlaces = { count: '', adjustment: '' };

const noGoods = {
  item_id: '',
  item_name: '',
  stock_eff: stockEffect.quantity,
  batch_no: generalBatch,
  qty: '',
};
const noMoney = { price: '', remark: '' };

export function newAudit(
  [first]: readonly Location[],
  { count, adjustment }: LinePlaces,
): AuditValues {
  return {
    trans_date: newVoucherDate(),
    location_id: textOf(first?.id),
    remark: '',
    skip_stock_check: false,
    counted: [],
    adjusted: [],
    count: { ...noGoods, location_id: count },
    adjustment: { ...noGoods, ...noMoney, location_id: adjustment, type: 'SHORTAGE' },
  };
}

export function chooseGoods(item: Item) {
  const goods = goodsOf(item);
  return { ...goods, batch_no: numberOf('', goods.stock_eff) };
}

export function chooseAdjusted(item: Item) {
  return { ...chooseGoods(item), price: stockPrice(item) };
}

const goodsChecks: readonly Check<Goods>[] = [
  missing('item_id', 'Please select a product.'),
  {
    key: 'batch_no',
    message: ({ stock_eff }) => numberMissing(stock_eff),
    fails: ({ batch_no, stock_eff }) => !numberOf(batch_no, stock_eff),
  },
];

export const countChecks: readonly Check<CountEntry>[] = [
  ...goodsChecks,
  {
    key: 'qty',
    message: 'Physical Qty must be 0 or greater.',
    fails: ({ qty }) => !/\d/.test(qty) || toNumber(qty) < 0,
  },
];

/** `lots` is what lies at the place of the line. */
export function adjustmentChecks(
  { skip_stock_check }: Pick<AuditValues, 'skip_stock_check'>,
  lots: readonly LocationStockRow[],
): readonly Check<AdjustmentEntry>[] {
  const lotOf = ({ batch_no, stock_eff }: AdjustmentEntry) =>
    lotNumbered(numberOf(batch_no, stock_eff), lots);
  return [
    ...goodsChecks,
    {
      key: 'qty',
      message: 'Adjustment quantity must be greater than 0.',
      fails: ({ qty }) => !(toNumber(qty) > 0),
    },
    {
      key: 'qty',
      message(entry) {
        const [asked, held] = [toNumber(entry.qty), lotOf(entry)?.qty].map(normalizeDecimal);
        return `Shortage qty (${asked}) exceeds available stock (${held}).`;
      },
      fails(entry) {
        const held = lotOf(entry)?.qty;
        const isChecked = entry.type === 'SHORTAGE' && !skip_stock_check;
        return isChecked && held !== undefined && toNumber(entry.qty) > held;
      },
    },
  ];
}

/** Takes the counted goods over, and makes room for the next ones at the same place. */
export function addCountLine({ counted, count, location_id }: AuditValues): Partial<AuditValues> {
  const { qty, ...goods } = count;
  const line = { ...placed(goods, location_id), physical_qty: toNumber(qty) };
  return { counted: [...counted, line], count: { ...count, ...noGoods } };
}

export function addAdjustmentLine(values: AuditValues): Partial<AuditValues> {
  const { adjusted, adjustment, location_id } = values;
  const { qty, price, remark, ...goods } = adjustment;
  const line: StockAdjustmentLine = {
    ...placed(goods, location_id),
    qty: toNumber(qty),
    ...(price !== '' && { price: toNumber(price) }),
    remark: remark.trim(),
  };
  return {
    adjusted: [...adjusted, line],
    adjustment: { ...adjustment, ...noGoods, ...noMoney },
  };
}

function placed<Entry extends Goods>(goods: Entry, usual: string): Entry {
  return {
    ...goods,
    location_id: goods.location_id || usual,
    batch_no: numberOf(goods.batch_no, goods.stock_eff),
  };
}

const remarkOf = ({ remark }: AuditValues) => remark.trim() || 'Physical audit adjustment';

const placeOf = ({ location_id }: { location_id: string }) =>
  location_id ? { location_id: Number(location_id) } : {};

/**
 * What was found of a batch in several corners of one place counts together. Line by line, each part would
 * be compared with all that the books know of, and the rest be booked as missing.
 */
function countedByLot(lines: readonly PhysicalCountLine[]): readonly PhysicalCountLine[] {
  const lots = new Map<string, PhysicalCountLine>();
  for (const line of lines) {
    const lot = JSON.stringify([line.item_id, line.location_id, line.batch_no]);
    const physical_qty = addDecimal(lots.get(lot)?.physical_qty, line.physical_qty);
    lots.set(lot, { ...line, physical_qty });
  }
  return [...lots.values()];
}

/** Asks what differs from the books or, with `isPosted`, has the service book the difference itself. */
export function verificationBody(values: AuditValues, isPosted: boolean) {
  return {
    verification_date: values.trans_date,
    ...placeOf(values),
    auto_adjust: isPosted,
    ...(isPosted && { remark: remarkOf(values) }),
    items: countedByLot(values.counted).map((line) => ({
      item_id: Number(line.item_id),
      ...placeOf(line),
      batch_no: line.batch_no,
      physical_qty: line.physical_qty,
    })),
  };
}

/** Books what a preview has proposed, as it came, or what was entered by hand. */
export function adjustmentBody(values: AuditValues, proposed?: readonly unknown[]) {
  return {
    trans_date: values.trans_date,
    ...placeOf(values),
    remark: remarkOf(values),
    skip_stock_check: values.skip_stock_check,
    adjustments:
      proposed ??
      values.adjusted.map(({ item_id, qty, type, location_id, batch_no, price, remark }) => ({
        item_id: Number(item_id),
        qty,
        p_or_m: type === 'EXCESS' ? 1 : -1,
        type,
        location_id: Number(location_id || values.location_id),
        batch_no,
        ...(price !== undefined && { price }),
        ...(remark && { remark }),
      })),
  };
}

/** How a count compares with the books. Figures are shown as the service sent them. */
export interface PhysicalVerificationResult {
  matched: number;
  excess: number;
  shortage: number;
  totals: readonly Figure[];
  lines: readonly VarianceLine[];
  /** In the service's own form. */
  proposed: readonly unknown[];
}

export interface VarianceLine {
  name: string;
  status: string;
  system: string;
  physical: string;
  variance: string;
}

export function readVerification(answer: unknown): PhysicalVerificationResult {
  const { data } = recordOf(answer);
  const result = isRecord(data) ? data : recordOf(answer);
  const { lines, proposed_adjustments: proposed } = result;
  const figure = (value: unknown) => textOf(value) || '0';
  return {
    matched: toNumber(result.matched_count),
    excess: toNumber(result.excess_count),
    shortage: toNumber(result.shortage_count),
    totals: [
      { label: 'System', value: figure(result.total_system_qty) },
      { label: 'Physical', value: figure(result.total_physical_qty) },
      { label: 'Net Variance', value: figure(result.net_variance_qty) },
    ],
    lines: (Array.isArray(lines) ? lines.filter(isRecord) : []).map((line: JsonRecord) => ({
      name: `${textOf(line.item_name) || `Item #${line.item_id}`} (${textOf(line.batch_no) || generalBatch})`,
      status: textOf(line.status),
      system: figure(line.system_qty),
      physical: figure(line.physical_qty),
      variance: figure(line.variance_qty ?? line.variance),
    })),
    proposed: Array.isArray(proposed) ? proposed : [],
  };
}
