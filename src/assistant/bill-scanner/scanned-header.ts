import { firstFilled, isMarked, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { sumDecimals, toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { TaxType } from '@/core/tax';
import { readTypedDate } from '@/shared/form/typed-date';
import type { InvoiceScanDraft } from '../ai-types';

/**
 * Who has sent a scanned bill, its number, date and total, and how it was taxed, as the record that fills a new
 * voucher. What the bill does not tell is left out: there the voucher goes by its party.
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
    tax_type: textOf(taxTypeOfBill(draft)),
  };
  return Object.fromEntries(Object.entries(told).filter(([, text]) => text !== ''));
}

/** What the bill charges, wherever its supplier sits today. One that does not tell goes by its supplier. */
function taxTypeOfBill(draft: InvoiceScanDraft): TaxType | undefined {
  if (toNumber(draft.igstTotal) > 0) return 2;
  if (gstOfBill(draft) > 0) return 1;
  return isMarked(draft.isInterState) ? 2 : undefined;
}

/** The GST at its foot. CGST and SGST are always the same, so one of them tells the other. */
export function gstOfBill({ igstTotal, cgstTotal, sgstTotal }: InvoiceScanDraft): number {
  const cgst = toNumber(cgstTotal);
  const sgst = toNumber(sgstTotal);
  return sumDecimals([toNumber(igstTotal), cgst || sgst, sgst || cgst]);
}
