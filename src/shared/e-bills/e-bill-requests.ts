import type { JsonRecord } from '@/core/json';
import type { EBill } from './e-bills';
import { eBillValue } from './e-documents';

/** The document that a request is about. */
export interface EBillTarget {
  record: JsonRecord;
  id: unknown;
  /** The portals' code for its kind. */
  documentType: string | undefined;
}

/** The service reads the code under either name. */
export function documentTypeFields(code: string | undefined) {
  return code ? { document_type: code, doc_type: code } : {};
}

export function eBillCancelRequest(
  { record, id, documentType }: EBillTarget,
  { reason, number, numberFields }: EBill,
  typed: string,
  fields: readonly string[] = numberFields,
) {
  const remark = typed === '' ? 'Cancelled' : typed.trim() || reason.remark;
  return {
    id,
    ref_id: id,
    gstin: eBillValue(record, 'partyGstin'),
    ...documentTypeFields(documentType),
    ...Object.fromEntries(fields.map((field) => [field, number(record)])),
    cancel_reason: reason.code,
    cnl_rsn: reason.code,
    cancel_remark: remark,
    cnl_rem: remark,
  };
}
