import { messageOf } from '@/core/answer-signals';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { longestWait } from '@/core/ask-service';
import { isWebPage } from '@/core/http';
import { isRecord, parseJson, recordOf } from '@/core/json';
import { isPhone } from '@/core/phone';
import { saveFile } from '@/shared/save-file';
import { safeFileName, saveAndShareFile } from '@/shared/share-file';
import type { GstReturnKind } from './gst-api';

/** The returns as files that the tax portal takes. The service writes them; here they are only saved. */

export interface ReturnFileOptions {
  from_date: string;
  to_date: string;
  /** These two serve the file's name alone. */
  gstin?: string;
  /** MMYYYY, for a return that does not name its period itself. */
  fp?: string;
}

/** Answers what has become of the file, in words. Without a file it fails. */
export async function downloadGstrJson(
  kind: GstReturnKind,
  options: ReturnFileOptions,
): Promise<string> {
  const asked = { strict: true, wait: longestWait.work };
  const answer = await apiClient.get(`gst/${kind}/json`, queryOf(options), asked);
  const document = documentIn(answer);
  if (isEmpty(document)) throw noReturn(kind);
  const isText = typeof document === 'string';
  const content = isText ? document : JSON.stringify(document, null, 2);
  const file = new Blob([content], { type: 'application/json;charset=utf-8' });
  const told = textOf(recordOf(isText ? parseJson(document) : document).fp);
  const name = nameOf(kind, told ? { ...options, fp: told } : options, 'json');
  return deliver(file, safeFileName(name), `${returnName(kind)} JSON`);
}

export async function downloadGstrExcel(
  kind: GstReturnKind,
  options: ReturnFileOptions,
): Promise<string> {
  const { blob, contentDisposition } = await apiClient.getBlob(
    `gst/${kind}/excel`,
    queryOf(options),
  );
  if (blob.type.includes('json')) {
    // A refusal may come with status 200 as well.
    const answer = recordOf(parseJson(await blob.text()));
    throw noReturn(kind, answer.status === false ? messageOf(answer) : '');
  }
  const isPage = blob.type.includes('html') && isWebPage(await blob.slice(0, 100).text());
  if (isPage || blob.size === 0) throw noReturn(kind);
  const [, named] = /filename="?([^";\r\n]+)/i.exec(contentDisposition) ?? [];
  return deliver(blob, named ?? nameOf(kind, options, 'xlsx'), `${returnName(kind)} Excel`);
}

function queryOf({ from_date, to_date }: ReturnFileOptions) {
  return { from_date, to_date, download: 1 };
}

function returnName(kind: GstReturnKind): string {
  return kind === 'gstr-1' ? 'GSTR1' : 'GSTR2';
}

function nameOf(kind: GstReturnKind, options: ReturnFileOptions, extension: string): string {
  const { gstin, fp, from_date } = options;
  return `${returnName(kind)}_${gstin || 'FIRM'}_${fp || from_date}.${extension}`;
}

/** What the envelope tells of itself and of pages stands beside the return, and the portal refuses it. */
function documentIn(answer: unknown): unknown {
  const document = unwrapData(answer);
  if (!isRecord(document)) return document;
  const { status, message, errors, meta, ...members } = document;
  return members;
}

function isEmpty(document: unknown): boolean {
  return typeof document === 'string'
    ? document.trim() === ''
    : Object.keys(Object(document)).length === 0;
}

function noReturn(kind: GstReturnKind, message = ''): ApiError {
  return new ApiError(
    message || `There is nothing to save: the service has sent no ${returnName(kind)} return.`,
  );
}

async function deliver(file: Blob, name: string, title: string): Promise<string> {
  if (isPhone()) {
    const { fileName, exported } = await saveAndShareFile(name, file, `Export ${title}`);
    return `${exported ? 'Exported' : 'Saved'} ${fileName}`;
  }
  saveFile(file, name);
  return `Downloaded ${name}`;
}
