import {
  closeCircleOutline,
  documentTextOutline,
  downloadOutline,
  syncOutline,
} from 'ionicons/icons';
import { apiClient } from '@/core/api-client';
import { type JsonRecord, recordOf } from '@/core/json';
import type { ListAction, RecordQuestion } from '../list/list-description';
import type { RowButton } from '../list/row-menu';
import { documentTypeFields, eBillCancelRequest } from './e-bill-requests';
import {
  downloadEBillPdf,
  type EBill,
  type EBillKind,
  type EBillNames,
  eInvoice,
  ewayBill,
} from './e-bills';
import { eBillValue } from './e-documents';

/** What the list of one kind of document does with their e-bills. */
export function eBillActions(kind: EBillKind): ListAction<JsonRecord>[] {
  return [ewayBill, eInvoice].flatMap((bill) => actionsOf(bill, kind));
}

function actionsOf(bill: EBill, kind: EBillKind): ListAction<JsonRecord>[] {
  const { name, registered, isThere, syncPath, cancelPath, numberFields } = bill;
  const { documentType, sync, cancel } = kind;
  const toldBy = (done: string) => (answer: unknown) =>
    String(recordOf(answer).message || `${registered} ${done} successfully!`);
  const syncQuestion: RecordQuestion<JsonRecord> = {
    ...sync(bill),
    request: (record) =>
      apiClient.post(syncPath, {
        gstin: eBillValue(record, 'partyGstin'),
        ref_id: record.id,
        ...(documentType && { id: record.id, ...documentTypeFields(documentType) }),
      }),
    done: toldBy('synced'),
    log: `Sync ${name} error:`,
  };
  const cancelQuestion: RecordQuestion<JsonRecord> | undefined = cancel && {
    ...cancel(bill),
    cancel: 'Back',
    danger: true,
    prompt: () => ({ value: 'Cancelled by user', placeholder: 'Cancellation remark' }),
    request: (record, remark) => {
      const target = { record, id: record.id, documentType };
      return apiClient.post(
        cancelPath,
        eBillCancelRequest(target, bill, remark, numberFields.slice(0, 1)),
      );
    },
    done: toldBy('cancelled'),
    log: `Cancel ${name} error:`,
  };
  return [
    {
      text: `Download ${name} PDF`,
      icon: downloadOutline,
      when: isThere,
      run: (record) => void downloadEBillPdf(bill, record, kind),
    },
    { text: `Sync ${name}`, icon: syncOutline, question: syncQuestion },
    ...(cancelQuestion
      ? [
          {
            text: `Cancel ${registered}`,
            icon: closeCircleOutline,
            when: isThere,
            question: cancelQuestion,
          },
        ]
      : []),
  ];
}

/** The PDFs of those e-bills that a document has, for a view that no list has opened. */
export function eBillPdfs(names?: EBillNames) {
  return (record: JsonRecord): RowButton[] =>
    [ewayBill, eInvoice]
      .filter((bill) => bill.isThere(record))
      .map((bill) => ({
        text: `Download ${bill.name} PDF`,
        icon: documentTextOutline,
        handler: () => void downloadEBillPdf(bill, record, names),
      }));
}
