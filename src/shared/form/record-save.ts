import { apiClient } from '@/core/api-client';
import type { ApiResponse } from '@/core/api-types';
import { isRecord } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { mergeSavedVoucher } from '@/core/saved-voucher';
import { invalidate } from '../remembered';
import { wantsSaveAnyway } from './already-there';

/** False when the user was asked and said no; nothing when there is nothing more to try. */
type Resent = object | false | undefined;

export interface RecordSaving {
  /** Of the list; `/id` is added for one record. */
  path: string;
  /** Takes what the first path has refused. */
  otherPath?: string;
  /** Given a failure and what was sent, what to send once more: the same again, or something else. */
  resend?: (failure: unknown, body: object) => Resent | Promise<Resent>;
  /**
   * Heads the list of what was saved, where neither a number nor a name tells a record from its double. After a lost
   * answer the user is asked to look there before the next one goes out.
   */
  foundIn?: string | undefined;
}

/** Where new records were sent whose answer was lost. Any of them may be stored all the same. */
const lost: string[] = [];

/** How many of them belong to the list of a path. */
export function lostSaves(path: string): number {
  return lost.filter((each) => `${each}/`.startsWith(`${path}/`)).length;
}

/** Where the last one of those that nothing tells apart was sent, if its answer was lost. */
const unconfirmed = new Set<string>();

interface Sent {
  answer: ApiResponse;
  body: object;
}

/** Creates the record or, with an id, changes it. None when the user has given the save up. */
export async function saveRecord(
  saving: RecordSaving,
  body: object,
  id: string,
): Promise<Sent | undefined> {
  const { path, otherPath, resend, foundIn } = saving;
  // The next user, who signs in to the same page, knows nothing of it.
  const doubt = `${apiClient.users} ${path}`;
  if (foundIn && unconfirmed.has(doubt)) {
    if (!(await wantsSaveAnyway(foundIn))) return undefined;
    unconfirmed.delete(doubt);
  }
  const send = async (to: string, body: object): Promise<Sent> => {
    try {
      const answer = id
        ? await apiClient.put(recordPath(to, id), body)
        : await apiClient.post(to, body);
      return { answer, body };
    } catch (failure) {
      if (isUnanswered(failure)) {
        if (!id) lost.push(path);
        if (foundIn) unconfirmed.add(doubt);
        // Whoever looks whether it was saved all the same finds it, also in a choice that is open beneath.
        void invalidate(path);
      }
      throw failure;
    }
  };
  try {
    return await send(path, body);
  } catch (failure) {
    if (!id && isUnanswered(failure)) throw failure;
    if (otherPath) return send(otherPath, body);
    const next = await resend?.(failure, body);
    if (next === undefined) throw failure;
    return next ? send(path, next) : undefined;
  }
}

/** What was saved: some answers hold the whole record, some its id alone, some neither. */
export function savedRecord({ answer, body }: Sent, id: string, member = ''): object {
  const { status, message, data, errors, meta, ...rest } = answer;
  const told = data ?? rest;
  const inner = isRecord(told) && isRecord(told[member]) ? told[member] : told;
  const sent = { ...body, ...(id && { id }) };
  return mergeSavedVoucher(inner, sent) ?? sent;
}
