import { messageOf, saysPasswordChangeRequired, saysSessionReplaced } from '@/core/answer-signals';
import { firstFilled, responseRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { askService, longestWait } from '@/core/ask-service';
import { noteNetworkError } from '@/core/connectivity';
import { toNumber } from '@/core/decimal';
import { addressWith, answerIn } from '@/core/http';
import { isRecord, type JsonRecord, parseJson, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { OutdatedReadError } from '@/core/request-failures';

/** A line of an earlier document that no later one has taken over yet. */
export interface PendingItem {
  /** Tells rows apart for people and logs; two lines made from one source may share it. */
  key: string;
  docNo: string;
  /** As the service writes it. */
  docDate: string;
  productName: string;
  pendingQty: number;
  selected: boolean;
  /** The service's row, from which the new line is made. */
  raw: JsonRecord;
}

/** Earlier documents of a party that may have lines pending. */
export interface PendingSource {
  /** Where these lines are listed, unless it brings them itself. */
  endpoint?: string;
  customLoader?: () => Promise<PendingItem[]>;
  /** Stands before the number of each document. */
  docNumberLabel: string;
}

const numberFields = ['trans_number', 'enq_no', 'quot_no', 'order_no', 'challan_no'];
const dateFields = ['trans_date', 'enq_date', 'quot_date', 'order_date', 'challan_date'];

export const loadFailedText = 'Failed to load pending items.';

/**
 * What is still pending with a party. A refusal is raised: shown as "nothing pending", it would have
 * the user type the lines again and leave the order open to be billed twice. Some lists name lines too of
 * which nothing is left.
 */
export async function loadPendingItems(
  endpoint: string,
  partyId: RecordId,
): Promise<PendingItem[]> {
  const address = addressWith(apiClient.buildUrl(endpoint), { party_id: partyId });
  const items = await readItems(address);
  return items.filter(({ pendingQty }) => pendingQty > 0);
}

async function readItems(address: string): Promise<PendingItem[]> {
  const { status, isRefusal, text } = await readText(address);
  const answer = answerIn(text);
  await raiseSignals(answer);
  if (isRefusal || (isRecord(answer) && answer.status === false)) {
    throw new ApiError(messageOf(answer) || loadFailedText, { status });
  }
  const page = answer === undefined ? text : pageIn(answer);
  if (/<t(r|able)/i.test(page)) return parsePendingRows(page);
  // A whole page without a list is that of a sign-in, or of a proxy.
  if (/<html/i.test(page)) throw new ApiError(loadFailedText);
  return responseRows<unknown>(answer).filter(isRecord).map(itemOfRow);
}

/** The text of an answer, as long as it is still meant for who is signed in. */
async function readText(address: string) {
  const sender = apiClient.sender();
  try {
    const response = await askService(address, { headers: pendingHeaders() }, longestWait.read);
    const text = await response.text();
    if (!apiClient.speaksFor(sender)) throw new OutdatedReadError();
    if (response.status === 401) void apiClient.isSessionOver();
    return { status: response.status, isRefusal: !response.ok, text };
  } catch (error) {
    noteNetworkError(error);
    throw error;
  }
}

function pendingHeaders(): Record<string, string> {
  return {
    Accept: 'application/json, text/html, */*',
    'X-Requested-With': 'XMLHttpRequest',
    ...apiClient.getIdentityHeaders(),
  };
}

async function raiseSignals(answer: unknown): Promise<void> {
  if (saysSessionReplaced(answer)) {
    await apiClient.handleSessionReplaced(answer);
    throw new ApiError(messageOf(answer) || 'Session replaced', { sessionReplaced: true });
  }
  if (saysPasswordChangeRequired(answer)) {
    apiClient.triggerPasswordChangeRequired(answer);
    throw new ApiError(messageOf(answer) || 'Password change required', {
      passwordChangeRequired: true,
    });
  }
}

/** Some lists come as the rendered table of an older screen, inside the answer or instead of it. */
function pageIn(answer: unknown): string {
  const { data, html } = recordOf(answer);
  const places = [answer, data, html, isRecord(data) ? data.html : undefined];
  return places.find((place) => typeof place === 'string') ?? '';
}

function itemOfRow(row: JsonRecord, position: number): PendingItem {
  const itemId = textOf(row.item_id);
  return {
    key: firstFilled(row, ['ref_id', 'id']) || `${position}-${itemId}`,
    docNo: firstFilled(row, numberFields),
    docDate: firstFilled(row, dateFields),
    productName:
      firstFilled(row, ['item_name', 'product_name']) || `Item #${itemId || position + 1}`,
    pendingQty: toNumber(firstFilled(row, ['pending_qty', 'qty']) || 1),
    selected: true,
    raw: row,
  };
}

/**
 * The rows of a rendered table. The text comes from outside: it is read in a document of its own that
 * loads and runs nothing, and no part of it reaches the page.
 */
export function parsePendingRows(page: string): PendingItem[] {
  // Rows that come without their table are no rows to a parser, which keeps their text alone.
  const whole = /<table/i.test(page) ? page : `<table>${page}</table>`;
  const table = new DOMParser().parseFromString(whole, 'text/html');
  const bodyRows = table.querySelectorAll('tbody tr');
  const rows = bodyRows.length > 0 ? bodyRows : table.querySelectorAll('tr');
  return [...rows].map(itemOfTableRow).filter((item) => item !== undefined);
}

function itemOfTableRow(element: Element, position: number): PendingItem | undefined {
  const box = element.querySelector('input[type="checkbox"]');
  const cells = [...element.querySelectorAll('td')].map((cell) => textOf(cell.textContent));
  if (!box && cells.length === 0) return undefined;

  const stated = parseJson(box?.getAttribute('data-row') ?? null);
  const raw = recordOf(stated);
  const [, docNo, docDate, name, quantity] = cells;
  const productName = name || firstFilled(raw, ['item_name']);
  if (!productName && !textOf(raw.item_id)) return undefined;
  return {
    key: firstFilled(raw, ['ref_id', 'id']) || `${position}-${productName}`,
    docNo: docNo || firstFilled(raw, numberFields),
    docDate: docDate || firstFilled(raw, dateFields),
    productName,
    pendingQty: toNumber(quantity || firstFilled(raw, ['pending_qty', 'qty']) || 1),
    selected: true,
    raw,
  };
}
