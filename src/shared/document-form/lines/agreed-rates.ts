import { firstFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { type JsonRecord, recordOf } from '@/core/json';
import type { Item } from '@/core/product';
import { type LineRates, wholeRates } from '@/core/tax';
import type { PendingItem } from '../../lines/pending-items';
import type { DocumentSource } from '../document-form';
import type { DocumentContext } from '../lookups';
import { ratesOfGoods } from './goods-rates';

/**
 * Reads with which rates each of the pending lines was agreed. One without any tax field has those of its
 * product. Where the source asks the product, a rate of 0 is in doubt too: beside a taxed line of the same
 * document it was meant.
 */
export function agreedRates(
  pending: readonly PendingItem[],
  { asksProduct }: DocumentSource,
  context: DocumentContext,
) {
  const isBesideTaxed = besideOthers(pending, (row) => isTaxed(toldRates(row)));
  return (row: JsonRecord, hsnCode: string, product: Item | undefined): LineRates => {
    const told = toldRates(row);
    const isCertain = told && (isTaxed(told) || isBesideTaxed(row));
    const asked = asksProduct && !isCertain && ratesOfGoods(hsnCode, product, context);
    return asked || told || { ...wholeRates(product), ...toldCess(row) };
  };
}

/**
 * Tells whether any pending line of the same document is such a one. Beside it, a 0 was meant: alone, it may
 * stand for what nobody has entered.
 */
export function besideOthers(
  pending: readonly PendingItem[],
  isSuch: (row: JsonRecord) => boolean,
): (row: JsonRecord) => boolean {
  const documentOf = (row: JsonRecord) => textOf(row.trans_main_id);
  const documents = new Set(
    pending
      .map(({ raw }) => raw)
      .filter(isSuch)
      .map(documentOf),
  );
  return (row) => documents.has(documentOf(row));
}

function isTaxed(rates: LineRates | undefined): boolean {
  return rates !== undefined && (rates.gst > 0 || rates.cess > 0);
}

/** The rates that a row has fields for, a 0 included. */
function toldRates(row: JsonRecord): LineRates | undefined {
  const whole = firstFilled(row, ['tax_per', 'gst_per']);
  const slots = [row, recordOf(row.taxDetails)].find((each) =>
    firstFilled(each, ['tax_1_per', 'tax_2_per', 'tax_3_per']),
  );
  if (!whole && !slots) return undefined;
  return { gst: whole ? toNumber(whole) : wholeRates(slots).gst, cess: 0, ...toldCess(row) };
}

function toldCess(row: JsonRecord): Partial<LineRates> {
  const cess =
    firstFilled(row, ['tax_4_per']) || firstFilled(recordOf(row.taxDetails), ['tax_4_per']);
  return cess ? { cess: toNumber(cess) } : {};
}
