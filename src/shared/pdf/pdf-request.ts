import { messageOf } from '@/core/answer-signals';
import { apiClient } from '@/core/api-client';
import { ApiError, type ApiResponse } from '@/core/api-types';
import { askService, longestWait } from '@/core/ask-service';
import { answerOf } from '@/core/http';
import { isRecord, recordOf } from '@/core/json';
import { readLink } from '@/core/links';
import type { RecordId } from '@/core/record-id';

const notFound = 'PDF data not found in response.';

/** Names a voucher whose printable form the service draws. */
export interface PdfActionRequest {
  /** The path below `print/`; made from code and id when absent. */
  endpoint?: string;
  voucherCode: string;
  id: RecordId;
  title?: string;
  filename?: string;
}

/** `Sale_42_` and the time, so that two downloads of one voucher lie side by side. */
export function pdfFileName({ voucherCode, id }: PdfActionRequest): string {
  const plainId = String(id).replace(/[^\w-]/g, '_');
  return `${voucherCode || 'Voucher'}_${plainId}_${Date.now()}.pdf`;
}

/** The path of a voucher below `print/`. */
export function voucherPath({ voucherCode, id }: Pick<PdfActionRequest, 'voucherCode' | 'id'>) {
  return `voucher/${encodeURIComponent(voucherCode)}/${encodeURIComponent(id)}`;
}

export function voucherPdfAddress(request: PdfActionRequest): string {
  const { endpoint, id } = request;
  if (!endpoint) return apiClient.buildUrl(`print/${voucherPath(request)}`);
  const path = endpoint.replace(/^\//, '');
  const segment = encodeURIComponent(id);
  const namesVoucher = path.includes(segment) || path.includes(String(id));
  return apiClient.buildUrl(
    `print/${namesVoucher ? path : `${path.replace(/\/+$/, '')}/${segment}`}`,
  );
}

export function pdfHeaders(): Record<string, string> {
  return {
    Accept: 'application/pdf, application/json, */*',
    ...apiClient.getIdentityHeaders(),
  };
}

/** The service sends a PDF as it is, as text within an answer, or tells where it lies. */
export type PdfAnswer = { pdf: Blob } | { url: string };

/** Asks for a PDF. A refusal is raised in the service's words and never taken for a file. */
export async function requestPdf(address: string): Promise<PdfAnswer> {
  const sender = apiClient.sender();
  const response = await askService(address, { headers: pdfHeaders() }, longestWait.work);
  if (response.status === 401) void apiClient.isSessionOver();
  const isJson = response.headers.get('Content-Type')?.includes('application/json');
  if (response.ok && !isJson) {
    const content = await response.blob();
    if (await isPdf(content)) return { pdf: pdfOf(content) };
    throw new ApiError(notFound);
  }

  const answer = await answerOf(response);
  const endsWork = apiClient.speaksFor(sender) && (await actOnSignals(answer));
  if (!response.ok) throw failure(answer, `Server error (HTTP ${response.status})`, response);
  if (endsWork || answer?.status === false) {
    throw failure(answer, 'Failed to download PDF.', response);
  }
  const found = pdfWithin(answer);
  if (found) return found;
  throw failure(answer, notFound, response);
}

async function actOnSignals(answer: unknown): Promise<boolean> {
  const isReplaced = await apiClient.handleSessionReplacedResponse(answer);
  return isReplaced || apiClient.handlePasswordChangeResponse(answer);
}

function failure(answer: ApiResponse | undefined, otherwise: string, { status }: Response) {
  const message: unknown = answer?.message;
  const text = typeof message === 'object' && message ? JSON.stringify(message) : messageOf(answer);
  return new ApiError(text || otherwise, { status, response: answer });
}

function pdfWithin(answer: unknown): PdfAnswer | undefined {
  if (!isRecord(answer)) return undefined;
  const data = recordOf(answer.data);
  const base64 = data.base64 || answer.base64 || answer.pdf;
  if (typeof base64 === 'string') {
    const bytes = atob(base64.slice(base64.indexOf(',') + 1));
    return { pdf: pdfOf(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))) };
  }
  const link = readLink(String(data.url || answer.url || ''));
  return link?.kind === 'outside' ? { url: link.url } : undefined;
}

/** A network that asks for a sign-in of its own answers with its page in place of the file. */
async function isPdf(content: Blob): Promise<boolean> {
  return (await content.slice(0, 1024).text()).includes('%PDF');
}

function pdfOf(content: BlobPart): Blob {
  return new Blob([content], { type: 'application/pdf' });
}
