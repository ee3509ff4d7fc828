import { firstFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { readTypedDate } from '@/shared/form/typed-date';
import type { InvoiceScanDraft } from '../ai-types';

/**
 * Who has sent a scanned bill, its number, date and total, as the record that fills a new voucher. What the
 * bill does not tell is left out: there the voucher goes by its party.
 */
export function scannedHeader(draft: InvoiceScanDraft): JsonRecord {
  const file = textOf(draft.originalFileName);
  const told = {
    trans_number: textOf(draft.invoiceNo),
    // Read from a picture, it may be no day of the calendar.
    trans_date: readTypedDate(toIsoDate(draft.invoiceDate)) ?? '',
    party_id: blankIfZeroId(draft.matchedPartyId),
    party_name: firstFilled(draft, ['matchedPartyName', 'supplierName']),
    tin_no: textOf(draft.supplierGstin),
    state_code: textOf(draft.supplierStateCode),
    remark: file && `Scanned from ${file}`,
    bill_total: textOf(draft.grandTotal),
  };
  return Object.fromEntries(Object.entries(told).filter(([, text]) => text !== ''));
}
