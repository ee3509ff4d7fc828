import { textOf } from '@/core/answers';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { InvoiceScanDraft, InvoiceScanLine } from '../ai-types';

const amounts = ['taxableValue', 'cgstTotal', 'sgstTotal', 'igstTotal', 'grandTotal'];
const lineAmounts = ['rate', 'taxable_amount', 'total_amount'];

/** Amounts may come as they are printed: "₹1,000.00" or "Rs. 1,000.00". */
function unprinted(record: JsonRecord, fields: readonly string[]): JsonRecord {
  const printed = fields.filter((field) => typeof record[field] === 'string');
  const plain = (field: string) => textOf(record[field]).replace(/^(₹|rs\.?)\s*/i, '');
  return { ...record, ...Object.fromEntries(printed.map((field) => [field, plain(field)])) };
}

/**
 * The bill in an answer; the service may say that all went well, and send none. Its lines may be missing, be
 * kept by their places, or have empty ones among them, which leave the others where they are.
 */
export function billIn(answer: unknown): InvoiceScanDraft | undefined {
  if (!isRecord(answer) || (textOf(answer.draftId) === '' && !answer.items)) return undefined;
  const items = Object.entries(Object(answer.items))
    .filter(([, line]) => isRecord(line) && Object.keys(line).length > 0)
    .map(([place, line]) => ({
      ...unprinted(recordOf(line), lineAmounts),
      item_index: Number(place),
    }));
  return { ...unprinted(answer, amounts), items } as unknown as InvoiceScanDraft;
}

export function isLinked({ matched_item_id }: InvoiceScanLine): boolean {
  return blankIfZeroId(matched_item_id) !== '';
}
