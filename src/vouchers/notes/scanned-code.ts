import { textOf } from '@/core/answers';
import { type Item, itemCode, itemName } from '@/core/product';
import { findById } from '@/core/record-id';
import { isSameText } from '@/core/typed-text';
import type { FoundProduct } from '@/shared/document-form/lines/LineEditor';
import { chooseSerial } from '@/shared/lots/lot-choice';
import { type AvailableLot, findLots } from '@/shared/lots/lot-records';

export interface ScannedGoods extends FoundProduct {
  /** What the code turned out to be, in words. */
  message: string;
}

/** The product or the lot in stock that a code stands for. */
export async function lookupScanCode(
  code: string,
  items: readonly Item[],
): Promise<ScannedGoods | undefined> {
  const isCode = (text: unknown) => isSameText(textOf(text), code);
  const item = items.find((each) => [itemCode(each), barcodeOf(each), itemName(each)].some(isCode));
  if (item) {
    return { item, lots: [], message: `Matched product: ${itemName(item) || itemCode(item)}` };
  }
  const lots = await lotsNumbered(code);
  const lot = lots.find(({ batch_no }) => isCode(batch_no)) ?? lots[0];
  if (!lot || !textOf(lot.item_id)) return undefined;
  const { entries = [] } = chooseSerial([], { ...lot, batch_no: lot.batch_no || code }, true);
  const product = findById(items, lot.item_id) ?? { id: lot.item_id };
  // The service also finds numbers that only contain the code: the user must see which one it is.
  const found = isCode(lot.batch_no) ? code : lot.batch_no || code;
  return { item: product, lots: entries, message: `Matched serial/batch: ${found}` };
}

function barcodeOf({ barcode, qr_code }: Item & { barcode?: unknown; qr_code?: unknown }): string {
  return textOf(barcode) || textOf(qr_code);
}

async function lotsNumbered(code: string): Promise<AvailableLot[]> {
  try {
    return await findLots(code);
  } catch {
    return [];
  }
}
