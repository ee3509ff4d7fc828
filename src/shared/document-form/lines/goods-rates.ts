import { firstNotZero, toNumber } from '@/core/decimal';
import { findHsn } from '@/core/hsn';
import type { Item } from '@/core/product';
import { type LineRates, tellsRate, wholeRates } from '@/core/tax';
import type { DocumentContext } from '../lookups';

export function hsnRates(row: object, { form }: DocumentContext): LineRates {
  return (form.lines.hsnRates ?? wholeRates)(row);
}

/** The rates of some goods: those of their HSN code, else their own; none when nothing tells them. */
export function ratesOfGoods(
  hsnCode: unknown,
  item: Item | undefined,
  context: DocumentContext,
): LineRates | undefined {
  const row = findHsn(context.lookups.hsn, hsnCode);
  if (row) return hsnRates(row, context);
  const { product } = context.form;
  if (!product || !item || !tellsRate(item)) return undefined;
  const own = wholeRates(item);
  const asked = toNumber(firstNotZero(item, product.rate));
  return { ...own, gst: asked || own.gst };
}
