import { firstFilled, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { firstNotZero, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord } from '@/core/json';
import { answerInTime, fewSeconds } from '@/core/patience';
import type { Item } from '@/core/product';
import { recordPath } from '@/core/record-id';
import { pickVoucherRecord } from '@/core/saved-voucher';
import type { PendingItem } from '../../lines/pending-items';
import type { DocumentSource } from '../document-form';
import type { DocumentContext } from '../lookups';
import { storedEntries } from '../stored-entries';
import { besideOthers } from './agreed-rates';

function toldPrice(row: JsonRecord): string {
  return firstFilled(row, ['price', 'rate']);
}

function isPriced(row: JsonRecord): boolean {
  return toNumber(toldPrice(row)) > 0;
}

/**
 * Reads for how much each of the pending lines was agreed on. A price of 0 beside a priced line of the same
 * document is one, unless that is an enquiry, and so is that of goods that are credited; else the product tells
 * its own. Its other prices are for enquiries and for lines that tell none: elsewhere, 0 may mean free of charge.
 */
export function agreedPrices(
  pending: readonly PendingItem[],
  { corrects, asksPrices }: DocumentSource,
  { form }: DocumentContext,
) {
  const isBesidePriced = besideOthers(pending, isPriced);
  const usual = form.side === 'purchase' ? 'purchase_price' : 'sales_price';
  return (row: JsonRecord, product: Item | undefined): number => {
    const told = toldPrice(row);
    const mayBeFree = corrects !== undefined || (!asksPrices && isBesidePriced(row));
    const isAgreed = isPriced(row) || (mayBeFree && told !== '');
    const prices = asksPrices || told === '' ? [usual, 'price', 'mrp'] : [usual];
    return toNumber(isAgreed ? told : firstNotZero(product ?? {}, prices));
  };
}

/**
 * The priced lines of a document may have been taken before, and what was free of charge is left. Where nothing
 * pending tells whether a marked price of 0 was meant, all lines of its document stand beside it, unmarked.
 */
export async function withWholeDocuments(
  pending: readonly PendingItem[],
  { endpoint, asksPrices }: DocumentSource,
): Promise<readonly PendingItem[]> {
  const isBesidePriced = besideOthers(pending, isPriced);
  const isInDoubt = ({ selected, raw }: PendingItem) =>
    selected && toldPrice(raw) !== '' && !isPriced(raw) && !isBesidePriced(raw);
  const ids = new Set(pending.filter(isInDoubt).map(({ raw }) => textOf(raw.trans_main_id)));
  const path = endpoint?.replace(/\/pending$/, '');
  if (!path || asksPrices) return pending;
  const documents = await Promise.all([...ids].filter(Boolean).map((id) => linesOf(path, id)));
  return [...pending, ...documents.flat()];
}

async function linesOf(path: string, id: string): Promise<PendingItem[]> {
  try {
    const read = apiClient.get(recordPath(path, id), {}, { strict: true });
    const entries = storedEntries(pickVoucherRecord(await answerInTime(read, fewSeconds)) ?? {});
    const unmarked = { key: '', docNo: '', docDate: '', productName: '', pendingQty: 0 };
    return entries
      .filter(isRecord)
      .map((line) => ({ ...unmarked, selected: false, raw: { ...line, trans_main_id: id } }));
  } catch {
    return [];
  }
}
