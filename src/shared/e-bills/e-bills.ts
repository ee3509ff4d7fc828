import type { JsonRecord } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { notify } from '../feedback';
import type { RecordQuestion } from '../list/list-description';
import { onScreen, tellWork, type WorkProgress } from '../pdf/pdf-action';
import { downloadPdfFromEndpoint } from '../pdf/voucher-pdf';
import { safeFileName } from '../share-file';
import { eBillValue, hasActiveEInvoice, hasEwayBill, isEInvoiceCancelled } from './e-documents';

export type EBillTab = 'eway' | 'einv';

/** One of the two registrations of a document with the government's portals. */
export interface EBill {
  /** Where its sheet files it. */
  tab: EBillTab;
  name: string;
  /** What the portal keeps, as questions and results call it. */
  registered: string;
  isThere: (record: object) => boolean;
  wasCancelled: (record: object) => boolean;
  /** Under which the service finds its PDF. */
  pdfKey: (record: object) => string;
  noPdfKey: string;
  pdfPath: string;
  pdf: (key: string, record: JsonRecord) => { name: string; title: string };
  /** Begins the diagnostic line of a PDF that could not be had. */
  pdfLog: string;
  syncPath: string;
  cancelPath: string;
  /** The number that a cancellation names, and the fields in which the service looks for it. */
  number: (record: object) => string;
  numberFields: readonly [string, string];
  /** Why it is cancelled, in the portal's code and in words. */
  reason: { code: string; remark: string };
}

export const ewayBill: EBill = {
  tab: 'eway',
  name: 'E-Way Bill',
  registered: 'E-Way Bill',
  isThere: hasEwayBill,
  // The service forgets one that was cancelled.
  wasCancelled: () => false,
  pdfKey: (record) => eBillValue(record, 'ewayBillNumber'),
  noPdfKey: 'No E-Way Bill number found.',
  pdfPath: 'ebill/eway-pdf',
  pdf: (number) => ({ name: `EwayBill_${number}`, title: `E-Way Bill ${number}` }),
  pdfLog: 'Download E-Way PDF error:',
  syncPath: 'ebill/eway-sync',
  cancelPath: 'ebill/eway-cancel',
  number: (record) => eBillValue(record, 'ewayBillNumber'),
  numberFields: ['ewb_no', 'eway_bill_no'],
  reason: { code: '4', remark: 'Others' },
};

export const eInvoice: EBill = {
  tab: 'einv',
  name: 'E-Invoice',
  registered: 'E-Invoice IRN',
  isThere: hasActiveEInvoice,
  wasCancelled: isEInvoiceCancelled,
  pdfKey: (record) => eBillValue(record, 'eInvoiceKey'),
  noPdfKey: 'No E-Invoice IRN or Ack No found.',
  pdfPath: 'ebill/einvoice-pdf',
  pdf: (key, record) => ({
    name: `EInvoice_${key.slice(0, 15)}`,
    title: `E-Invoice ${record.trans_number || key}`,
  }),
  pdfLog: 'Download E-Invoice PDF error:',
  syncPath: 'ebill/irn-sync',
  cancelPath: 'ebill/irn-cancel',
  number: (record) => eBillValue(record, 'irn'),
  numberFields: ['irn', 'e_inv_irn'],
  reason: { code: '1', remark: 'Duplicate / Mistake' },
};

/** What the PDFs of one kind of document are called beyond "E-Way Bill" and "E-Invoice". */
export interface EBillNames {
  /** Begins their titles: "Credit Note". */
  title?: string;
  /** Begins the names of their files: "CN". */
  code?: string | ((record: JsonRecord) => string);
}

type Question = RecordQuestion<JsonRecord>;

/** How the list of one kind of document files its e-bills. */
export interface EBillKind extends EBillNames {
  /** The portals' code for it. Left out, the record tells, and a sync from the list names none. */
  documentType?: string;
  /** A cancelled IRN is not generated anew. */
  registersOnce?: boolean;
  sync: (bill: EBill) => Pick<Question, 'title' | 'message' | 'action' | 'failed'>;
  cancel: (bill: EBill) => Pick<Question, 'message' | 'failed'>;
}

/** Milliseconds for which a list tells a result. */
const noticeDuration = 2500;

/** Fetches the PDF of an e-bill and tells how it went. It never raises. */
export async function downloadEBillPdf(
  bill: EBill,
  record: JsonRecord,
  { title, code }: EBillNames = {},
  progress: WorkProgress = onScreen(noticeDuration),
): Promise<void> {
  const { name, pdfKey, noPdfKey, pdfPath, pdf, pdfLog } = bill;
  const key = pdfKey(record);
  if (!key) {
    notify(noPdfKey, { tone: 'danger', duration: noticeDuration });
    return;
  }
  const file = pdf(key, record);
  const prefix = typeof code === 'function' ? code(record) : code;
  const request = {
    endpoint: recordPath(pdfPath, key),
    filename: safeFileName(`${[prefix, file.name, Date.now()].filter(Boolean).join('_')}.pdf`),
    title: [title, file.title].filter(Boolean).join(' '),
  };
  const texts = {
    progress: `Downloading ${name} PDF...`,
    done: `${name} PDF downloaded successfully!`,
    failed: `Failed to download ${name} PDF.`,
    log: pdfLog,
  };
  await tellWork(() => downloadPdfFromEndpoint(request), texts, progress);
}
