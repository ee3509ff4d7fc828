import type { ApiResponse, QueryParams } from './api-types';
import { isRecord, parseJson } from './json';
import { leavePage } from './leave-page';

/**
 * Null, undefined and "" stand for "no such condition" and are not sent. Whatever signs a letter of Hindi was
 * typed with, the service is asked for it in the one composed form.
 */
export function addressWith(address: string, params: QueryParams): string {
  const url = new URL(address);
  for (const [name, value] of Object.entries(params)) {
    if (value !== null && value !== undefined && value !== '') {
      url.searchParams.set(name, String(value).normalize('NFC'));
    }
  }
  return url.href;
}

export function pathAndQueryOf(address: string): string {
  const { pathname, search } = new URL(address);
  return pathname + search;
}

/** A form goes with its files, and names its own content type; anything else goes as JSON. */
export function contentOf(body: unknown, headers: Record<string, string>) {
  if (!(body instanceof FormData)) return { headers, body: JSON.stringify(body) };
  const { 'Content-Type': _, ...others } = headers;
  return { headers: others, body };
}

/** None when the body is not JSON. A connection that breaks on the way is raised. */
export async function answerOf(response: Response): Promise<ApiResponse | undefined> {
  return answerIn(await response.text());
}

/** Reading value by value takes its time, and a long list seldom needs it. */
const mayHoldKeyedList = /"\d+"\s*:\s*\{/;

export function answerIn(body: string): ApiResponse | undefined {
  const answer = parseJson(body, mayHoldKeyedList.test(body) ? listOfKeyed : undefined);
  return (answer as ApiResponse | null) ?? undefined;
}

/** The service sends some lists as objects, in which each record stands under its id or its place. */
function listOfKeyed(_: string, value: unknown): unknown {
  if (!isRecord(value)) return value;
  const members = Object.entries(value);
  const isList =
    members.length > 0 && members.every(([key, member]) => /^\d+$/.test(key) && isRecord(member));
  return isList ? members.map(([, member]) => member) : value;
}

/** Proxies and sign-in pages of a network answer in place of the service, with status 200. */
export function isWebPage(body: string): boolean {
  return body.trimStart().startsWith('<');
}

export function announce(name: string, detail?: unknown): void {
  dispatchEvent(new CustomEvent(name, { detail }));
}

/** Loads the client anew, so that nothing of the signed-out user stays in memory. */
export function openSignInUnlessAt(...paths: string[]): void {
  const here = location.pathname.replace(/\/+$/, '');
  if (!paths.includes(here)) leavePage('/login');
}
