import { addDecimal, divideDecimal, multiplyDecimal } from '@/core/decimal';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import type {
  ItemHistoryEntry,
  ItemHistoryReport,
  StockQtySummary,
  UnitConversion,
} from './store-data';

/** The movements of one product, counted in any of its units. */

export interface ProductMovements extends ItemHistoryReport {
  conversions: readonly UnitConversion[];
  /** It lies in the store by batch or serial number. */
  hasLots: boolean;
}

export interface MovementRow extends ItemHistoryEntry {
  /** Counts all movements from 1, whatever is searched. */
  rowIndex: number;
  inQty: number;
  outQty: number;
  runningBalance: number;
}

export function keepsLots(stock_eff: unknown): boolean {
  return parseStockEffect(stock_eff) > stockEffect.quantity;
}

/** None for the product's own unit. */
function conversionOf({ conversions }: ProductMovements, unit: string): UnitConversion | undefined {
  return conversions.find(({ id }) => unit !== '' && id === unit);
}

export function unitLabel(movements: ProductMovements, unit: string): string {
  return conversionOf(movements, unit)?.unit_name || movements.item.unit_name || '-';
}

/** More places than are ever shown. */
const places = 8;

/** How much a quantity of the product is in a unit. */
function counterIn(movements: ProductMovements, unit: string): (qty: number) => number {
  const factor = conversionOf(movements, unit)?.std_qty;
  return factor === undefined ? (qty) => qty : (qty) => divideDecimal(qty, factor, places);
}

/** What the service has summed up. The search changes none of it. */
export function summaryIn(movements: ProductMovements, unit: string): StockQtySummary {
  const { opening_qty, in_qty, out_qty, balance_qty } = movements.summary;
  const counted = counterIn(movements, unit);
  return {
    opening_qty: counted(opening_qty),
    in_qty: counted(in_qty),
    out_qty: counted(out_qty),
    balance_qty: counted(balance_qty),
  };
}

/** Every movement with what lies there after it. */
export function movementRows(movements: ProductMovements, unit: string): MovementRow[] {
  const counted = counterIn(movements, unit);
  let balance = movements.summary.opening_qty;
  return movements.transactions.map((entry, position) => {
    const { qty, p_or_m } = entry;
    balance = addDecimal(balance, multiplyDecimal(qty, p_or_m));
    return {
      ...entry,
      rowIndex: position + 1,
      inQty: p_or_m > 0 ? counted(qty) : 0,
      outQty: p_or_m < 0 ? counted(qty) : 0,
      runningBalance: counted(balance),
    };
  });
}
