import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import type { EBillEntries, EBillValues, Side } from './e-bill-entries';
import type { EBill } from './e-bills';
import { eBillValue } from './e-documents';

/** The document that a request is about. */
export interface EBillTarget {
  record: JsonRecord;
  id: unknown;
  /** The portals' code for its kind. */
  documentType: string | undefined;
}

/** A document with what the sheet says of it, each state by the id that the service knows it by. */
export interface Filing extends EBillTarget {
  values: EBillValues;
}

/** The service reads the code under either name. */
function documentTypeFields(code: string | undefined) {
  return code ? { document_type: code, doc_type: code } : {};
}

function headOf({ record, id, documentType }: EBillTarget) {
  return { id, ref_id: id, party_id: record.party_id, ...documentTypeFields(documentType) };
}

function vehicleOf({ vehicle_no }: EBillEntries): string {
  return vehicle_no.trim().toUpperCase();
}

function transporterOf(values: EBillValues) {
  const { transport_name, transport_id, transport_doc_no, transport_doc_date } = values;
  return {
    transport_name: transport_name.trim(),
    transport_id: transport_id.trim().toUpperCase(),
    transport_doc_no: transport_doc_no.trim(),
    transport_doc_date,
  };
}

/** The requests know the side that goods leave from by two names. */
function addressOf(values: EBillEntries, side: Side, name: string = side) {
  return {
    [`${name}_state`]: values[`${side}_state`],
    [`${name}_village_name`]: values[`${side}_village_name`].trim(),
    [`${name}_pincode`]: values[`${side}_pincode`].trim(),
    [`${name}_address`]: values[`${side}_address`].trim(),
  };
}

function addressAbroadOf(values: EBillEntries, side: Side, name: string = side) {
  return { [`${name}_country`]: values[`${side}_country`], ...addressOf(values, side, name) };
}

export function ewayBillGenerateRequest({ values, ...target }: Filing) {
  return {
    ...headOf(target),
    supply_type: values.supply_type,
    sub_supply_type: values.sub_supply_type,
    trans_mode: values.trans_mode,
    trans_distance: toNumber(values.trans_distance),
    vehicle_no: vehicleOf(values),
    vehicle_type: values.vehicle_type,
    transaction_type: values.transaction_type,
    ...transporterOf(values),
    ...addressOf(values, 'from'),
    ...addressOf(values, 'ship'),
  };
}

export function eInvoiceGenerateRequest({ values, ...target }: Filing) {
  return {
    ...headOf(target),
    type_of_transaction: values.type_of_transaction,
    ewb_status: toNumber(values.ewb_status),
    trans_mode: values.trans_mode,
    trans_distance: toNumber(values.trans_distance),
    vehicle_no: vehicleOf(values),
    vehicle_type: values.vehicle_type,
    ...transporterOf(values),
    ...addressAbroadOf(values, 'from', 'dispatch'),
    ...addressAbroadOf(values, 'billing'),
    ...addressAbroadOf(values, 'ship'),
  };
}

/** One of these takes a list of documents, the other a single one. */
export function ewayBillJsonRequest({ id, documentType, values }: Filing) {
  return {
    ref_id: [id],
    doc_type: documentType,
    supply_type: values.supply_type,
    sub_supply_type: toNumber(values.sub_supply_type) || 1,
    trans_distance: toNumber(values.trans_distance),
    vehicle_no: vehicleOf(values),
  };
}

export function eInvoiceJsonRequest({ id, values }: Filing) {
  return {
    ref_id: id,
    ewb_status: toNumber(values.ewb_status),
    ...addressAbroadOf(values, 'billing'),
    ...addressAbroadOf(values, 'ship'),
  };
}

export function eBillSyncRequest({ record, id, documentType }: EBillTarget) {
  return {
    gstin: eBillValue(record, 'partyGstin'),
    ref_id: id,
    ...documentTypeFields(documentType),
  };
}

/** The number goes along under all the names that the service may look for, or only some of them. */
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

type EWayBillGenerateRequest = ReturnType<typeof ewayBillGenerateRequest>;
type EInvoiceGenerateRequest = ReturnType<typeof eInvoiceGenerateRequest>;
type EBillJsonRequest = ReturnType<typeof ewayBillJsonRequest | typeof eInvoiceJsonRequest>;
type EBillSyncRequest = ReturnType<typeof eBillSyncRequest>;
type EBillCancelRequest = ReturnType<typeof eBillCancelRequest>;

/** All that is sent about an e-bill. */
export type EBillRequest =
  | EWayBillGenerateRequest
  | EInvoiceGenerateRequest
  | EBillJsonRequest
  | EBillSyncRequest
  | EBillCancelRequest;
