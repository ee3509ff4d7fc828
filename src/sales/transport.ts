import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { StoredDocument, VoucherHeader } from '@/shared/document-form/document-values';

type TransportFields = Pick<VoucherHeader, 'transport_id' | 'lr_no'>;

/** Who carries the goods, and the number of their receipt. Some answers keep both under `masterDetails`. */
export function storedTransport(record: StoredDocument): TransportFields {
  const details = recordOf(record.masterDetails);
  return {
    transport_id: blankIfZeroId(record.transport_id) || blankIfZeroId(details.i_col_1),
    lr_no: textOf(record.lr_no) || textOf(details.s_col_1),
  };
}

/** The same as it is sent; documents differ in how they say that nobody was chosen. */
export function transportToSend<None>({ transport_id, lr_no }: TransportFields, none: None) {
  return { i_col_1: transport_id ? toNumber(transport_id) : none, s_col_1: lr_no.trim() };
}
