import { messageOf } from '@/core/answer-signals';
import { isFilled } from '@/core/answers';
import { ApiError, type ApiResponse } from '@/core/api-types';
import { isPhone } from '@/core/phone';
import { saveFile } from '../save-file';
import { saveAndShareFile } from '../share-file';
import {
  type EBillRequest,
  eBillCancelRequest,
  eBillSyncRequest,
  eInvoiceGenerateRequest,
  eInvoiceJsonRequest,
  ewayBillGenerateRequest,
  ewayBillJsonRequest,
  type Filing,
} from './e-bill-requests';
import { type EBill, eInvoice, ewayBill } from './e-bills';

/** What the sheet can have done with its document. */
export interface EBillOperation {
  path: string;
  body: (filing: Filing) => EBillRequest;
  /** Told where the service has no words of its own. */
  done: string;
  /**
   * Milliseconds after which the sheet closes, its work being done. Without an answer, such a request may
   * have been carried out all the same.
   */
  closing?: number;
  /** The opener hears the service's own words too. */
  passesWords?: boolean;
  /** Begins the name of the file that the answer is saved as. */
  file?: string;
  /** Said, in place of sending anything, where there is no document. */
  withoutDocument?: string;
}

export const selectRecords = 'Please select records.';

const generation = {
  closing: 800,
  withoutDocument: 'No invoice selected. Please select a sales invoice record first.',
};

const generateEwayBill: EBillOperation = {
  ...generation,
  path: 'ebill/eway-generate',
  body: ewayBillGenerateRequest,
  done: 'E-Way Bill generated successfully!',
};

const generateEInvoice: EBillOperation = {
  ...generation,
  path: 'ebill/irn-generate',
  body: eInvoiceGenerateRequest,
  done: 'E-Invoice IRN generated successfully!',
};

const downloadEwayJson: EBillOperation = {
  path: 'ebill/eway-json',
  body: ewayBillJsonRequest,
  done: 'E-Way Bill JSON downloaded!',
  file: 'eway',
  withoutDocument: selectRecords,
};

const downloadEInvoiceJson: EBillOperation = {
  path: 'ebill/irn-json',
  body: eInvoiceJsonRequest,
  done: 'E-Invoice JSON downloaded!',
  file: 'einv',
  withoutDocument: selectRecords,
};

function syncOf({ syncPath, registered }: EBill): EBillOperation {
  return { path: syncPath, body: eBillSyncRequest, done: `${registered} synced successfully!` };
}

function cancellationOf(bill: EBill) {
  return (remark: string): EBillOperation => ({
    path: bill.cancelPath,
    body: (filing) => eBillCancelRequest(filing, bill, remark),
    done: `${bill.registered} cancelled successfully!`,
    closing: 700,
    passesWords: true,
  });
}

const syncEwayBill = syncOf(ewayBill);
const syncEInvoice = syncOf(eInvoice);
const cancelEwayBill = cancellationOf(ewayBill);
const cancelEInvoice = cancellationOf(eInvoice);

/** All that can be done about one of the two e-bills. */
export interface EBillOperations {
  bill: EBill;
  generate: EBillOperation;
  downloadJson: EBillOperation;
  sync: EBillOperation;
  cancel: (remark: string) => EBillOperation;
}

export const eBillOperations: Readonly<Record<EBill['tab'], EBillOperations>> = {
  eway: {
    bill: ewayBill,
    generate: generateEwayBill,
    downloadJson: downloadEwayJson,
    sync: syncEwayBill,
    cancel: cancelEwayBill,
  },
  einv: {
    bill: eInvoice,
    generate: generateEInvoice,
    downloadJson: downloadEInvoiceJson,
    sync: syncEInvoice,
    cancel: cancelEInvoice,
  },
};

/** What an answer brings to be saved. It raises where there is nothing but the words around it. */
export function jsonContentOf(answer: ApiResponse): unknown {
  const { json_data, data, status, message, errors, meta, ...others } = {
    json_data: null,
    ...answer,
  };
  const content = [json_data, data].find(holdsAnything);
  if (content !== undefined) return content;
  if (!holdsAnything(others)) throw new ApiError(`No file was sent. ${messageOf(answer)}`.trim());
  return answer;
}

function holdsAnything(value: unknown): boolean {
  const isObject = typeof value === 'object' && value !== null;
  return isObject ? Object.keys(value).length > 0 : isFilled(value);
}

/** Saves what can be uploaded to the portal by hand. What comes as a text is kept to the letter. */
export async function saveJsonFile(name: string, content: unknown): Promise<void> {
  const text = typeof content === 'string' ? content : JSON.stringify(content, null, 2);
  if (isPhone()) await saveAndShareFile(name, text, 'Export E-Bill JSON');
  else saveFile(new Blob([text], { type: 'application/json' }), name);
}
