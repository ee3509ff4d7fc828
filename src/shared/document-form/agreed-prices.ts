import { firstFilled } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import type { Item } from '@/core/product';
import type { PendingItem } from '../lines/pending-items';
import { besideOthers } from './agreed-rates';
import type { DocumentSource } from './document-form';
import type { DocumentContext } from './lookups';

/**
 * Reads for how much each of the pending lines was agreed on. A price of 0 beside a priced line of the same
 * document is one, and so is that of goods that are credited; else the product tells its own.
 */
export function agreedPrices(
  pending: readonly PendingItem[],
  { corrects }: DocumentSource,
  { form }: DocumentContext,
) {
  const toldPrice = (row: JsonRecord) => firstFilled(row, ['price', 'rate']);
  const isBesidePriced = besideOthers(pending, (row) => toNumber(toldPrice(row)) > 0);
  const usual = form.side === 'purchase' ? 'purchase_price' : 'sales_price';
  return (row: JsonRecord, product: Item | undefined): number => {
    const told = toldPrice(row);
    const mayBeFree = corrects !== undefined || isBesidePriced(row);
    const isAgreed = toNumber(told) > 0 || (mayBeFree && told !== '');
    return toNumber(isAgreed ? told : firstFilled(product, [usual, 'price', 'mrp']));
  };
}
