import { clampDecimals } from '@/core/decimal';
import { recordOf } from '@/core/json';
import type { Desk } from './desk';

/** The decimals with which the open firm writes its amounts and quantities. */
export function firmDecimals(desk: Desk) {
  const [settings] = desk.read('firm/settings');
  const { amount_decimal, qty_decimal } = recordOf(settings?.GENERAL);
  return { amount: clampDecimals(amount_decimal), qty: clampDecimals(qty_decimal) };
}
