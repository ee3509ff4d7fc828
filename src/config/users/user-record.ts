import { textOf } from '@/core/answers';
import { isRecord, parseJson } from '@/core/json';
import type { RecordId } from '@/core/record-id';

/** Somebody who may sign in. Older records have some fields under other names. */
export interface User {
  id: RecordId;
  emp_code?: string | null;
  biomatric_id?: number | string | null;
  emp_name?: string | null;
  emp_email?: string | null;
  emp_contact?: string | null;
  emp_alt_contact?: string | null;
  emp_gender?: string | null;
  marital_status?: string | null;
  emp_role?: number | string | null;
  emp_address?: string | null;
  /** A list of ids or of records, or the same as a text. */
  firm_access?: unknown;
  firms?: unknown;
  emp_profile?: unknown;
  is_owner?: number | string | boolean | null;
  is_active?: number | string | boolean | null;
  created_at?: string | null;
  [member: string]: unknown;
}

export const superAdmin = '-1';
export const admin = '1';
export const employee = '5';

export function isOwner({ is_owner }: Pick<User, 'is_owner'>): boolean {
  return is_owner === true || Number(is_owner) === 1;
}

export function isActive({ is_active }: Pick<User, 'is_active'>): boolean {
  return is_active === undefined || is_active === null || Number(is_active) === 1;
}

/** The ids of the firms that a user may open. */
export function firmIdsOf({ firm_access, firms }: Pick<User, 'firm_access' | 'firms'>): string[] {
  const access = firm_access ?? firms;
  const text = typeof access === 'string' ? access.trim() : '';
  const told = text.startsWith('[') ? parseJson(text) : access;
  const ids = Array.isArray(told) ? told.map(firmIdOf) : text.split(',').map(textOf);
  return ids.filter(Boolean);
}

function firmIdOf(firm: unknown): string {
  return textOf(isRecord(firm) ? (firm.firm_id ?? firm.id) : firm);
}

/** An id as it is sent: a number wherever it is one. */
export function sentId(id: string): number | string {
  const number = Number(id);
  return Number.isFinite(number) && String(number) === id ? number : id;
}
