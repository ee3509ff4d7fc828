import { messageOf } from '@/core/answer-signals';
import { isFilled } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { askService, longestWait } from '@/core/ask-service';
import { answerIn } from '@/core/http';
import { type JsonRecord, parseJson, recordOf } from '@/core/json';

/** What a failed Corvel request tells. Without a message the screen shows a text of its own. */
export interface AiFailure extends Error {
  status?: number;
  response?: unknown;
  isRouteMissing?: boolean;
}

const defaultTimeout = 60_000;
const scanTimeout = 360_000;
const emptyAnswer = 'Empty response from AI service';

/** Corvel's requests carry the headers of the REST client, but none of its copies and signals. */
export function aiHeaders(json = true): Record<string, string> {
  const { 'Content-Type': contentType, ...headers } = apiClient.getHeaders();
  return json && contentType ? { 'Content-Type': contentType, ...headers } : headers;
}

const base = () => apiClient.getBaseUrl().replace(/\/+$/, '');
const withoutSlashes = (path: string) => path.replace(/^\/+/, '');

export function aiUrl(path: string): string {
  const rest = withoutSlashes(path);
  if (rest.startsWith('http')) return rest;
  return rest.startsWith('api/v1/') ? `${base()}/${rest}` : `${base()}/api/v1/ai/${rest}`;
}

/** Where services of an earlier version answer. */
export const legacyAiUrl = (path: string) => `${base()}/${withoutSlashes(path)}`;

const failure = (message: string, details: Partial<AiFailure> = {}): AiFailure =>
  Object.assign(new Error(message), details);

interface Attempt {
  url: string;
  init: RequestInit;
  timeout: number;
}

interface Answer {
  status: number;
  body: JsonRecord | undefined;
}

/** One attempt. A lost connection or a time-out fails without the platform's wording. */
async function send({ url, init, timeout }: Attempt): Promise<Answer> {
  let status: number;
  let text: string;
  try {
    const response = await askService(url, init, timeout);
    status = response.status;
    text = await response.text();
  } catch (cause) {
    throw failure('', { cause });
  }
  if (status === 401) void apiClient.isSessionOver();
  if (status === 404 || status === 405) {
    throw failure(`Endpoint not found (${status})`, { status, isRouteMissing: true });
  }
  return { status, body: readBody(text) };
}

function readBody(text: string): JsonRecord | undefined {
  // The lines of a bill are corrected by the places under which they came. A list would close the gaps between them.
  const body: unknown = text.includes('"draftId"') ? parseJson(text) : answerIn(text);
  return typeof body === 'object' && body !== null ? (body as JsonRecord) : undefined;
}

const isRefused = ({ status, body }: Answer) =>
  status < 200 || status > 299 || body?.status === false;

const reasonOf = ({ body }: Answer, fallback: string) => messageOf(body) || fallback;

const payload = (body: JsonRecord | undefined) => body?.data ?? body;

/** Only a route that this service does not know leads to its older address. */
async function withOlderRoute(first: Attempt, older: () => Attempt): Promise<Answer> {
  try {
    return await send(first);
  } catch (error) {
    if (!(error as AiFailure).isRouteMissing) throw error;
    return send(older());
  }
}

function formEncoded(body: JsonRecord): URLSearchParams {
  const form = new URLSearchParams();
  for (const [name, value] of Object.entries(body)) {
    if (value === null || value === undefined) continue;
    form.set(name, typeof value === 'object' ? JSON.stringify(value) : String(value));
  }
  return form;
}

/** The whole of an answer that refuses nothing. */
async function post(path: string, body: JsonRecord, timeout: number): Promise<JsonRecord> {
  const answer = await withOlderRoute(
    {
      url: aiUrl(path),
      init: { method: 'POST', headers: aiHeaders(), body: JSON.stringify(body) },
      timeout,
    },
    () => ({
      url: legacyAiUrl(path),
      init: { method: 'POST', headers: aiHeaders(false), body: formEncoded(body) },
      timeout,
    }),
    // Also after a failure: Corvel may have written although its answer was lost.
  ).finally(() => apiClient.forgetReads());
  if (isRefused(answer)) {
    const { status, body: response } = answer;
    throw failure(reasonOf(answer, `Request failed (HTTP ${status})`), { status, response });
  }
  if (!answer.body) throw failure(emptyAnswer);
  return answer.body;
}

export async function postAi<T>(
  path: string,
  body: JsonRecord = {},
  timeout = defaultTimeout,
): Promise<T> {
  return payload(await post(path, body, timeout)) as T;
}

/**
 * For a question whose answer is shown as what Corvel has found out. Without content it is a failure, in the words
 * that came with it: where nothing was looked at, nothing may seem to be in order.
 */
export async function askAi<T>(path: string, body: JsonRecord, timeout: number): Promise<T> {
  const answer = await post(path, body, timeout);
  const told = recordOf(answer.data === undefined ? answer : answer.data);
  if (!hasContent(told)) throw failure(messageOf(answer) || emptyAnswer);
  return told as T;
}

/** Members of an answer that say nothing of the books. */
const marks = ['status', 'message', 'isClarification'];

function hasContent(told: unknown): boolean {
  if (typeof told !== 'object' || told === null) return isFilled(told);
  return Object.entries(told).some(([name, member]) => !marks.includes(name) && hasContent(member));
}

export async function getAi<T>(path: string): Promise<T | undefined> {
  const asked = { init: { headers: aiHeaders() }, timeout: longestWait.read };
  const answer = await withOlderRoute({ url: aiUrl(path), ...asked }, () => ({
    url: legacyAiUrl(path),
    ...asked,
  }));
  if (isRefused(answer)) throw failure(reasonOf(answer, `HTTP error ${answer.status}`));
  return payload(answer.body) as T | undefined;
}

/** Uploads a bill. Reading it may take minutes. */
export async function scanBill<T>(file: File, voucherType: string): Promise<T | undefined> {
  const form = new FormData();
  form.set('invoice_file', file);
  form.set('voucher_type', voucherType);
  const init = () => ({ method: 'POST', headers: aiHeaders(false), body: form });
  const answer = await withOlderRoute(
    { url: aiUrl('document/scan-invoice'), init: init(), timeout: scanTimeout },
    () => ({ url: legacyAiUrl('document/scanInvoice'), init: init(), timeout: scanTimeout }),
  );
  if (isRefused(answer)) throw failure(reasonOf(answer, `Scan failed (HTTP ${answer.status})`));
  return payload(answer.body) as T | undefined;
}
