import { textOf } from '@/core/answers';
import type { DecimalInput } from '@/core/decimal';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { RecordId } from '@/core/record-id';
import { purchaseSide, salesSide } from '@/shared/code-tables/tax-classes';
import type { OfferedList } from '@/shared/form/offered-lists';

/** What taxes and expenses, the charges of a document, have in common. Tax classes join them. */
export interface Charge {
  id: RecordId;
  acc_id?: RecordId | null;
  ledger_name?: string | null;
  /** In percent, until a document says otherwise. */
  def_per?: DecimalInput;
  /** 1 adds to the amount of the document, -1 deducts from it. */
  add_or_deduct?: number | string | null;
  add_or_deduct_name?: string | null;
  is_active?: number | string | null;
  created_at?: string | null;
}

/** What the forms of both hold for it. */
export interface ChargeEntries {
  acc_id: string;
  /** Belongs to the stored ledger, which the list of ledgers may lack. */
  ledger_name: string;
  def_per: string;
  add_or_deduct: string;
  is_active: string;
}

export function chargeEntries(charge: Charge | undefined): ChargeEntries {
  return {
    acc_id: blankIfZeroId(charge?.acc_id),
    ledger_name: textOf(charge?.ledger_name),
    def_per: textOf(charge?.def_per),
    add_or_deduct: textOf(charge?.add_or_deduct) || '1',
    is_active: textOf(charge?.is_active) || '1',
  };
}

export function followLedger(_: ChargeEntries, changed: string): Partial<ChargeEntries> {
  return changed === 'acc_id' ? { ledger_name: '' } : {};
}

export const sideOptions = [
  { value: String(purchaseSide), label: 'Purchase' },
  { value: String(salesSide), label: 'Sales' },
];

/** The service's own label comes first. */
export function sideName(side: unknown, label: unknown): string {
  return textOf(label) || (textOf(side) === String(purchaseSide) ? 'Purchase' : 'Sales');
}

export function effectName({ add_or_deduct, add_or_deduct_name }: Charge): string {
  return textOf(add_or_deduct_name) || (textOf(add_or_deduct) === '1' ? 'Add' : 'Deduct');
}

export function ledgerName(id: unknown, name: unknown): string {
  return textOf(name) || blankIfZeroId(id) || '-';
}

export function statusName({ is_active }: { is_active?: unknown }): string {
  return textOf(is_active) === '1' ? 'Active' : 'Inactive';
}

/** The ledgers of some account groups. The service takes the first by itself, the others as a list. */
export function ledgersIn(
  [first, ...others]: readonly string[],
  unread: string,
): OfferedList<unknown> {
  const groups = [`group_code=${first}`, ...others.map((code) => `group_code[]=${code}`)];
  return {
    path: `parties?party_category=4&${groups.join('&')}`,
    names: ['party_name', 'name'],
    noun: 'Ledger',
    unread,
  };
}
