import { firstFilled, responseRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { toIsoDate } from '@/core/dates';
import { firstNotZero, toNumber } from '@/core/decimal';
import { firstFilledList, isRecord, type JsonRecord, recordOf } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { pickVoucherRecord } from '@/core/saved-voucher';
import type { DocumentValues } from '@/shared/document-form/document-values';
import type { PendingItem } from '@/shared/lines/pending-items';
import type { Reference } from './note-changes';

/** An invoice of the party, or a GST voucher, as a search finds it. */
export function referenceOf(invoice: JsonRecord): Reference {
  return {
    doc_no: firstFilled(invoice, ['trans_number', 'doc_no', 'voucher_no']),
    doc_date: toIsoDate(firstFilled(invoice, ['trans_date', 'doc_date'])),
    ref_id: firstFilled(invoice, ['id', 'ref_id']),
    from_vou_name_s: firstFilled(invoice, ['vou_name_s', 'from_vou_name_s']),
  };
}

/** Where the vouchers live that a note can correct, by their code. */
const vouchers: Readonly<Record<string, string>> = {
  SALE: 'sales-invoices',
  SALES: 'sales-invoices',
  PURINV: 'purchase-invoices',
  PURCHASE: 'purchase-invoices',
  GINC: 'gst-income',
  GEXP: 'gst-expense',
};

/** The lines of the voucher that a note refers to; none when notes cannot correct it. */
export async function loadReferenceLines(
  reference: Pick<DocumentValues, keyof Reference>,
): Promise<PendingItem[]> {
  const { ref_id, from_vou_name_s, doc_no, doc_date } = reference;
  const path = vouchers[from_vou_name_s.toUpperCase()];
  if (!path || !ref_id) return [];
  const [pending, { lines, tax_class_id }] = await Promise.all([
    path.startsWith('gst-') ? pendingOf(path, ref_id) : [],
    readVoucher(path, ref_id),
  ]);
  const rows = pending.length > 0 ? pending : lines;
  return rows.map((row, at) => ({
    key: firstFilled(row, ['id', 'ref_id']) || `${at}-${textOf(row.item_id)}`,
    docNo: doc_no,
    docDate: doc_date,
    productName:
      firstFilled(row, ['item_name', 'party_name', 'ledger_name']) ||
      `Item #${textOf(row.item_id) || at + 1}`,
    pendingQty: toNumber(firstNotZero(row, ['pending_qty', 'qty'])) || 1,
    selected: true,
    raw: { ...row, tax_class_id },
  }));
}

/** Lines of a GST voucher that no note has taken yet. When they cannot be had, the voucher tells all of them. */
async function pendingOf(path: string, id: string): Promise<JsonRecord[]> {
  try {
    const answer = await apiClient.post(`${path}/pending-items`, { id: Number(id) || id });
    return responseRows(answer).filter(isRecord);
  } catch {
    return [];
  }
}

async function readVoucher(path: string, id: string) {
  const answer = await apiClient.get(recordPath(path, id), {}, { strict: true });
  const { itemList, itemData, items, tax_class_id } = recordOf(pickVoucherRecord(answer));
  const lines = firstFilledList(itemList, itemData, items);
  const rows = lines.length > 0 ? lines : responseRows(answer);
  return { lines: rows.filter(isRecord), tax_class_id };
}
