import { textOf } from '@/core/answers';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { indianStates } from '@/core/lookups/states';
import { isSameText, officialCode } from '@/core/typed-text';
import type { InvoiceScanDraft, InvoiceScanLine } from '../ai-types';

const amounts = ['taxableValue', 'cgstTotal', 'sgstTotal', 'igstTotal', 'grandTotal'];
const lineAmounts = ['rate', 'taxable_amount', 'total_amount'];

/** Amounts may come as they are printed: "₹1,000.00", "Rs. 1,000.00" or "INR 1,000.00". */
function unprinted(record: JsonRecord, fields: readonly string[]): JsonRecord {
  const printed = fields.filter((field) => typeof record[field] === 'string');
  const plain = (field: string) => textOf(record[field]).replace(/(₹|rs\.?|inr)\s*/i, '');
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
  const supplierGstin = officialCode(textOf(answer.supplierGstin));
  const supplierStateCode = stateCodeOf(textOf(answer.supplierStateCode), supplierGstin);
  const bill = { ...unprinted(answer, amounts), supplierGstin, supplierStateCode, items };
  return bill as unknown as InvoiceScanDraft;
}

/** Bills tell the state by its code or by its name; a GSTIN begins with the code. */
function stateCodeOf(told: string, gstin: string): string {
  const named = indianStates.find(({ name }) => isSameText(name, told));
  return /\b\d{1,2}\b/.exec(told)?.[0] ?? named?.code ?? /^\d\d/.exec(gstin)?.[0] ?? '';
}

export function isLinked({ matched_item_id }: InvoiceScanLine): boolean {
  return blankIfZeroId(matched_item_id) !== '';
}
