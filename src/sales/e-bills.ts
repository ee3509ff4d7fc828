/*
 * Downloads the PDFs of an invoice's e-way bill and e-invoice and syncs both with the service.
 * What differs between the two stands in two EBill records, and the rest of the code is written
 * once against that shape. The list takes its actions from eBillActions, while a view takes
 * buttons from eBillPdfs or calls one of the two download functions. Every download ends in
 * downloadPdf.
 */
import { documentTextOutline, downloadOutline, syncOutline } from 'ionicons/icons';
import { apiClient } from '@/core/api-client';
import type { JsonRecord } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { eBillValue, hasActiveEInvoice, hasEwayBill } from '@/shared/e-documents';
import { notify } from '@/shared/feedback';
import type { ListAction } from '@/shared/list/list-description';
import { recordNumber } from '@/shared/list/list-texts';
import type { RowButton } from '@/shared/list/row-menu';
import { onScreen, tellWork } from '@/shared/pdf/pdf-action';
import { downloadPdfFromEndpoint } from '@/shared/pdf/voucher-pdf';

/** The two registrations of an invoice with the government's portals. */
interface EBill {
  name: string;
  isThere: (invoice: object) => boolean;
  /** Under which the service finds its PDF. */
  key: (invoice: object) => string;
  /**
   * Told to the user when the key comes back empty, in place of a request.
   */
  noKey: string;
  pdfPath: string;
  /**
   * The name goes into the filename and is cleaned there first; the title is used as it stands.
   */
  pdf: (key: string, invoice: object) => { name: string; title: string };
  /** As a question names what is synced. */
  synced: string;
  syncPath: string;
  /** Begins the diagnostic line of a PDF that could not be had. */
  pdfLog: string;
}

const ewayBill: EBill = {
  name: 'E-Way Bill',
  isThere: hasEwayBill,
  key: (invoice) => eBillValue(invoice, 'ewayBillNumber'),
  noKey: 'No E-Way Bill number found.',
  pdfPath: 'ebill/eway-pdf',
  pdf: (number) => ({ name: `EwayBill_${number}`, title: `E-Way Bill ${number}` }),
  synced: 'E-Way Bill',
  syncPath: 'ebill/eway-sync',
  pdfLog: 'Download E-Way PDF error:',
};

const eInvoice: EBill = {
  name: 'E-Invoice',
  isThere: hasActiveEInvoice,
  key: (invoice) => eBillValue(invoice, 'eInvoiceKey'),
  noKey: 'No E-Invoice IRN or Ack No found.',
  pdfPath: 'ebill/einvoice-pdf',
  // The filename takes just the first 15 characters of the key. The title prefers the invoice's
  // own number and falls back to the whole key when that is blank.
  pdf: (key, invoice) => ({
    name: `EInvoice_${key.slice(0, 15)}`,
    title: `E-Invoice ${(invoice as JsonRecord).trans_number || key}`,
  }),
  synced: 'E-Invoice IRN',
  syncPath: 'ebill/irn-sync',
  pdfLog: 'Download E-Invoice PDF error:',
};

const noticeDuration = 2500;

/**
 * The key is checked here and not left to isThere, because downloadEwayBill and downloadEInvoice
 * come straight here without asking it.
 */
function downloadPdf(bill: EBill, invoice: object): void {
  const { name, noKey, pdfPath, pdf, pdfLog } = bill;
  const key = bill.key(invoice);
  if (!key) {
    notify(noKey, { tone: 'danger', duration: noticeDuration });
    return;
  }
  const file = pdf(key, invoice);
  // Whatever is not a letter, digit, underscore or hyphen becomes an underscore, so EwayBill_12/3
  // turns into EwayBill_12_3, followed by the time in milliseconds.
  const request = {
    endpoint: recordPath(pdfPath, key),
    filename: `${file.name.replace(/[^\w-]/g, '_')}_${Date.now()}.pdf`,
    title: file.title,
  };
  const texts = {
    progress: `Downloading ${name} PDF...`,
    done: `${name} PDF downloaded successfully!`,
    failed: `Failed to download ${name} PDF.`,
    log: pdfLog,
  };
  // The work is handed over as a function for tellWork to start, and its promise is not awaited,
  // so the button's handler returns at once.
  void tellWork(() => downloadPdfFromEndpoint(request), texts, onScreen(noticeDuration));
}

/** Generating an e-bill joins here, before each sync, once there is a screen for it. */
function actionsOf(bill: EBill): ListAction<JsonRecord>[] {
  const { name, synced, syncPath } = bill;
  // The download depends on the bill being there; the sync sets no such condition and asks for
  // confirmation first.
  return [
    {
      text: `Download ${name} PDF`,
      icon: downloadOutline,
      when: bill.isThere,
      run: (invoice) => downloadPdf(bill, invoice),
    },
    {
      text: `Sync ${name}`,
      icon: syncOutline,
      question: {
        title: `Confirm Sync ${name}`,
        message: (invoice) =>
          `Are you sure you want to sync ${synced} for invoice #${recordNumber(invoice)}?`,
        action: 'Yes, Sync Now',
        request: (invoice) =>
          apiClient.post(syncPath, {
            gstin: eBillValue(invoice, 'partyGstin'),
            ref_id: invoice.id,
          }),
        // The service's own message is preferred; a missing or empty one gives way to the usual
        // text.
        done: (answer) =>
          (answer as { message?: string }).message || `${synced} synced successfully!`,
        failed: `Failed to sync ${synced}.`,
        log: `Sync ${name} error:`,
      },
    },
  ];
}

/** What the list of invoices does with their e-bills. */
export const eBillActions = [ewayBill, eInvoice].flatMap(actionsOf);

/** The PDFs of those e-bills that an invoice has, for a view that no list has opened. */
export function eBillPdfs(invoice: object): RowButton[] {
  // The invoice is examined when the buttons are asked for, so a changed invoice needs a new call.
  return [ewayBill, eInvoice]
    .filter((bill) => bill.isThere(invoice))
    .map((bill) => ({
      text: `Download ${bill.name} PDF`,
      icon: documentTextOutline,
      handler: () => downloadPdf(bill, invoice),
    }));
}

export const downloadEwayBill = (invoice: object) => downloadPdf(ewayBill, invoice);
export const downloadEInvoice = (invoice: object) => downloadPdf(eInvoice, invoice);
