import { sumDecimals, toNumber } from '@/core/decimal';
import { type JsonRecord, recordOf } from '@/core/json';
import type { DocumentValues, StoredDocument } from './document-values';

/**
 * The expenses of a document: freight, packing and the like. The form neither shows nor changes them, and
 * sends them back as they came. The first one is the round-off, which is worked out anew.
 */
export function storedExpenses({ expenseData }: StoredDocument): JsonRecord {
  const { exp_1_amount, ...expenses } = recordOf(expenseData);
  return expenses;
}

export function storedRoundOff({ expenseData, round_off_amount }: StoredDocument): number {
  return toNumber(recordOf(expenseData).exp_1_amount ?? round_off_amount);
}

export function expensesToSend({ expenses, totals }: Pick<DocumentValues, 'expenses' | 'totals'>) {
  return { ...expenses, exp_1_amount: totals.roundOff };
}

export function hasExpenses(expenses: JsonRecord): boolean {
  return amountsOf(expenses).some((amount) => amount !== 0);
}

/** What they add to the document; one that is deducted is negative. */
export function sumOfExpenses(expenses: JsonRecord): number {
  return sumDecimals(amountsOf(expenses));
}

function amountsOf(expenses: JsonRecord): number[] {
  const names = Object.keys(expenses).filter((name) => /^exp_\d+_amount$/.test(name));
  return names.map((name) => toNumber(expenses[name]));
}
