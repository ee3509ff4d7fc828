import { isFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { parseAmount } from '@/shared/report/formats';
import type { FigureTone } from '@/shared/report/report-rows';

/** The lines of a statement with two sides, and which of their amounts are shown. */

export interface StatementSide {
  /** Its fields and its total are named after it: `assetsParticular`, `total_assets`. */
  field: string;
  name: string;
  /** Over its column. */
  heading: string;
  /** Of its amounts on cards. */
  tone?: FigureTone;
}

/** One side of a line. Blank cells come as empty texts; absent, null and 0 each say something else. */
export interface StatementSideEntry {
  side: StatementSide;
  particular: string;
  ledgerAmount: unknown;
  groupAmount: unknown;
  groupId: string;
  ledgerId: string;
  isGroup: boolean;
  /** It belongs to the service's own line of totals. */
  isFooter: boolean;
}

/** A line of the table has both sides, a card has one. */
export type StatementRow = readonly [StatementSideEntry, ...StatementSideEntry[]];

export function sideEntry(row: JsonRecord, side: StatementSide): StatementSideEntry {
  const { field } = side;
  return {
    side,
    particular: textOf(row[`${field}Particular`]),
    ledgerAmount: row[`${field}LedgerAmount`],
    groupAmount: row[`${field}GroupAmount`],
    groupId: textOf(row[`${field}GroupId`]),
    ledgerId: textOf(row[`${field}LedgerId`]),
    isGroup: Number(row[`${field}IsGroup`]) === 1,
    isFooter: Number(row.is_footer) === 1,
  };
}

function isNumber(amount: unknown): boolean {
  return isFilled(amount) && Number.isFinite(Number(textOf(amount).replaceAll(',', '')));
}

/** A group has its amount in the other column, so a 0 says nothing here. */
export function showLedgerAmount(amount: unknown, isGroup: boolean): boolean {
  return isNumber(amount) && (parseAmount(amount) !== 0 || !isGroup);
}

/** Of the balance sheet, where a 0 beside a ledger says nothing. */
export function showBsGroupAmount(amount: unknown, isGroup: boolean, isFooter: boolean): boolean {
  return isNumber(amount) && (parseAmount(amount) !== 0 || isGroup || isFooter);
}
