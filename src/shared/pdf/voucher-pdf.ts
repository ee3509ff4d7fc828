import { apiClient } from '@/core/api-client';
import { openExternalUrl } from '@/core/links';
import {
  downloadPdfOnAndroid,
  isAndroidPhone,
  isPhone,
  shareFromPhone,
  writePhoneFile,
} from '@/core/phone';
import { saveFile } from '../save-file';
import {
  type PdfActionRequest,
  pdfFileName,
  pdfHeaders,
  requestPdf,
  voucherPdfAddress,
} from './pdf-request';
import { openWaitingWindow, printFromFrame } from './pdf-window';

export interface SavedPdf {
  /** Where the file went; on the desktop the link that it was saved from. */
  path: string;
  filename: string;
}

export interface EndpointPdfRequest {
  /** Any path of the service: `ebill/eway-pdf/3910`. */
  endpoint: string;
  filename: string;
  title?: string;
}

export async function fetchVoucherPdf(request: PdfActionRequest): Promise<Blob> {
  const answer = await requestPdf(voucherPdfAddress(request));
  if ('pdf' in answer) return answer.pdf;
  throw new Error('PDF data not found in response.');
}

/** Shows the PDF in a window of its own; a phone offers the apps that can show it. */
export async function openVoucherPdf(request: PdfActionRequest): Promise<void> {
  if (isPhone()) return shareKept(request, 'View PDF Document');
  const shown = openWaitingWindow();
  try {
    const { uri } = await savePdfFile(await fetchVoucherPdf(request), fileNameOf(request));
    shown.show(uri);
  } catch (error) {
    shown.close();
    throw error;
  }
}

/** Opens the print dialog, on a phone through the apps that print. */
export async function printVoucherPdf(request: PdfActionRequest): Promise<void> {
  if (isPhone()) return shareKept(request, 'Print PDF Document');
  // Browsers that only save PDFs cannot print them either; a window leaves it to the user.
  if (!navigator.pdfViewerEnabled) return openVoucherPdf(request);
  await printFromFrame(await fetchVoucherPdf(request));
}

export async function shareVoucherPdf(request: PdfActionRequest): Promise<void> {
  const title = titleOf(request);
  if (isPhone()) return shareKept(request, 'Share PDF', `${title} PDF Document`);
  const pdf = await fetchVoucherPdf(request);
  const filename = fileNameOf(request);
  const files = [new File([pdf], filename, { type: pdf.type })];
  if (navigator.canShare?.({ files })) {
    try {
      return await navigator.share({ files, title });
    } catch (error) {
      if (error instanceof Error && error.name === 'AbortError') return;
    }
  }
  saveFile(pdf, filename);
}

export async function downloadVoucherPdf(request: PdfActionRequest): Promise<SavedPdf> {
  const filename = fileNameOf(request);
  if (isAndroidPhone()) {
    const url = voucherPdfAddress(request);
    const title = request.title || filename;
    return downloadPdfOnAndroid({ url, headers: pdfHeaders(), filename, title });
  }
  return save(await fetchVoucherPdf(request), filename);
}

/** Saves a PDF that another path of the service answers with, such as an e-way bill. */
export async function downloadPdfFromEndpoint(request: EndpointPdfRequest): Promise<void> {
  const { endpoint, filename, title = filename } = request;
  const url = apiClient.buildUrl(endpoint);
  if (isAndroidPhone()) {
    await downloadPdfOnAndroid({ url, headers: pdfHeaders(), filename, title });
    return;
  }
  const answer = await requestPdf(url);
  if ('pdf' in answer) await save(answer.pdf, filename);
  else openExternalUrl(answer.url);
}

/** Keeps a PDF for as long as it is looked at: in the phone's cache, or behind a temporary link. */
export async function savePdfFile(
  pdf: Blob,
  filename: string,
): Promise<{ uri: string; path: string }> {
  const uri = isPhone() ? await writePhoneFile('cache', filename, pdf) : URL.createObjectURL(pdf);
  return { uri, path: uri };
}

async function save(pdf: Blob, filename: string): Promise<SavedPdf> {
  const path = isPhone()
    ? await writePhoneFile('documents', filename, pdf)
    : saveFile(pdf, filename);
  return { path, filename };
}

async function shareKept(request: PdfActionRequest, dialogTitle: string, text?: string) {
  const { uri } = await savePdfFile(await fetchVoucherPdf(request), fileNameOf(request));
  await shareFromPhone({ title: titleOf(request), text, url: uri, dialogTitle });
}

function fileNameOf(request: PdfActionRequest): string {
  return request.filename || pdfFileName(request);
}

function titleOf({ title, id }: PdfActionRequest): string {
  return title || `Voucher #${id}`;
}
