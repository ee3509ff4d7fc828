/*
 * Turns the two e-bills into actions for a list and buttons for a view. `eBillActions` makes one
 * sheet for a kind of document and lets `actionsOf` describe downloading, generating, syncing and
 * cancelling for each bill. The conditions and requests run later, with the record of the chosen
 * row. `eBillPdfs` gives only the downloads and needs no list.
 */
import {
  closeCircleOutline,
  cloudUploadOutline,
  documentTextOutline,
  downloadOutline,
  syncOutline,
} from 'ionicons/icons';
import type { ComponentType } from 'react';
import { messageOf } from '@/core/answer-signals';
import { apiClient } from '@/core/api-client';
import type { JsonRecord } from '@/core/json';
import type { ListAction, ListDialogProps, RecordQuestion } from '../list/list-description';
import type { RowButton } from '../list/row-menu';
import { fetchedSheet } from '../SheetOnDemand';
import { eBillCancelRequest, eBillSyncRequest } from './e-bill-requests';
import {
  downloadEBillPdf,
  type EBill,
  type EBillKind,
  type EBillNames,
  type EBillTab,
  eInvoice,
  ewayBill,
} from './e-bills';
import { eBillDocumentType } from './e-documents';

/**
 * The import sits inside the function, so the sheet's code is not loaded along with the list.
 */
const EBillModal = fetchedSheet(async () => (await import('./EBillModal')).EBillModal);

type Sheet = ComponentType<ListDialogProps<JsonRecord> & { initialTab?: EBillTab }>;

/** What the list of one kind of document does with their e-bills. */
export function eBillActions(kind: EBillKind): ListAction<JsonRecord>[] {
  // `list` is taken out of the props because the modal does not know it; only its `reload` is
  // passed on, to refresh the rows after a success.
  const sheet: Sheet = ({ record, list, ...props }) => (
    <EBillModal
      {...props}
      invoice={record}
      defaultDocType={kind.documentType}
      onSuccess={list.reload}
    />
  );
  return [ewayBill, eInvoice].flatMap((bill) => actionsOf(bill, kind, sheet));
}

function actionsOf(bill: EBill, kind: EBillKind, sheet: Sheet): ListAction<JsonRecord>[] {
  const { tab, name, registered, isThere, wasCancelled, syncPath, cancelPath, numberFields } = bill;
  const { documentType, registersOnce, sync, cancel } = kind;
  // The service's own message comes first; the fallback is built from the bill, as in "E-Invoice
  // IRN cancelled successfully!".
  const toldBy = (done: string) => (answer: unknown) =>
    messageOf(answer) || `${registered} ${done} successfully!`;
  const syncQuestion: RecordQuestion<JsonRecord> = {
    ...sync(bill),
    // A kind with its own type sends the id twice: record 5 gives `ref_id: 5` and `id: 5`. Without
    // a type the spread adds nothing, and only `ref_id` goes out.
    request: (record) =>
      apiClient.post(syncPath, {
        ...eBillSyncRequest({ record, id: record.id, documentType }),
        ...(documentType && { id: record.id }),
      }),
    done: toldBy('synced'),
    log: `Sync ${name} error:`,
  };
  const cancelQuestion: RecordQuestion<JsonRecord> = {
    ...cancel(bill),
    title: `Cancel ${registered}`,
    action: 'Confirm Cancel',
    cancel: 'Back',
    danger: true,
    // The text that the user leaves or changes here arrives as `remark` in `request`.
    prompt: () => ({ value: 'Cancelled by user', placeholder: 'Cancellation remark' }),
    request: (record, remark) => {
      // Unlike the sync, cancelling falls back on the type read from the record when the kind has
      // none.
      const type = documentType ?? eBillDocumentType(record);
      const target = { record, id: record.id, documentType: type };
      // Only the first of the bill's number fields is passed on to name the number in the request.
      const [numberField] = numberFields;
      return apiClient.post(cancelPath, eBillCancelRequest(target, bill, remark, [numberField]));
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
    {
      text: `Generate ${name}`,
      icon: cloudUploadOutline,
      // After a cancelled e-invoice, a kind with `registersOnce` is not offered another, while
      // other kinds may generate anew.
      when: (record) => !isThere(record) && !(registersOnce && wasCancelled(record)),
      // Both bills open the same sheet; `initialTab` decides which form comes first.
      run: (record, list) => list.openDialog(sheet, record, { initialTab: tab }),
    },
    { text: `Sync ${name}`, icon: syncOutline, question: syncQuestion },
    {
      text: `Cancel ${registered}`,
      icon: closeCircleOutline,
      when: isThere,
      question: cancelQuestion,
    },
  ];
}

/** The PDFs of those e-bills that a document has, for a view that no list has opened. */
export function eBillPdfs(names?: EBillNames) {
  // The names are bound first and the record comes later; a record with neither bill gives an
  // empty list.
  return (record: JsonRecord): RowButton[] =>
    [ewayBill, eInvoice]
      .filter((bill) => bill.isThere(record))
      .map((bill) => ({
        text: `Download ${bill.name} PDF`,
        icon: documentTextOutline,
        handler: () => void downloadEBillPdf(bill, record, names),
      }));
}
