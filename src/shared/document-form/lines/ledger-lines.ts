import type { Item } from '@/core/product';
import { findById } from '@/core/record-id';
import type { DocumentLookups } from '../lookups';

/** The `item_type` of a line that names an account in place of a product. */
export const ledgerType = -1;

interface AnyLine {
  item_id?: unknown;
  item_type?: unknown;
}

export function isLedgerLine({ item_type }: AnyLine): boolean {
  return Number(item_type) === ledgerType;
}

/** The product of a line. An account may have the id of some product, which tells nothing about it. */
export function productOf(
  line: AnyLine,
  { items }: Pick<DocumentLookups, 'items'>,
): Item | undefined {
  return isLedgerLine(line) ? undefined : findById(items, line.item_id);
}
