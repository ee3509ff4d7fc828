import { firstFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { type AccountGroup, usualSide } from '@/core/lookups/catalogues';
import { blankIfZero, blankIfZeroId } from '@/core/lookups/form-values';
import {
  type BalanceSide,
  balanceType,
  enteredBalance,
  type Party,
  partyCategory,
  partyText,
} from '@/core/party';
import { findById, type RecordId } from '@/core/record-id';
import { type Check, missing } from '@/shared/form/checks';
import { noTds, type TaxEntries, taxBody } from '../parties/tax-settings';

/** What the ledger form holds. The rate, limit and class of TDS are a tax ledger's own. */
export interface LedgerEntries extends TaxEntries {
  party_name: string;
  group_id: RecordId;
  /** Of the stored group, for when the offered groups lack it. */
  group_code: string;
  side: BalanceSide;
  /** By hand; until then the side of a new ledger is that of its group. */
  isSideChosen: boolean;
  op_balance: string;
  tax_type: string;
}

const noTaxes: TaxEntries & Pick<LedgerEntries, 'tax_type'> = {
  tax_type: '',
  tds_applicable: 'NO',
  ...noTds,
  tcs_applicable: 'NO',
  tcs_per: '',
  tcs_limit: '',
};

export function ledgerEntries(ledger: Party, groups: readonly AccountGroup[]): LedgerEntries {
  const text = (field: keyof Party) => firstFilled(ledger, [field]);
  const { amount, side } = enteredBalance(ledger);
  const isStored = blankIfZeroId(ledger.id) !== '';
  return {
    party_name: partyText(ledger, 'name'),
    group_id: blankIfZeroId(ledger.group_id),
    group_code: text('group_code').toUpperCase(),
    side: isStored ? side : usualSide(findById(groups, ledger.group_id)),
    isSideChosen: isStored,
    op_balance: blankIfZero(amount),
    tax_type: text('tax_type'),
    tds_applicable: text('tds_applicable') || 'NO',
    tds_per: blankIfZero(ledger.tds_per),
    tds_limit: blankIfZero(ledger.tds_limit),
    tds_acc_id: blankIfZeroId(ledger.tds_acc_id),
    tds_class_id: blankIfZeroId(ledger.tds_class_id),
    tcs_applicable: text('tcs_applicable') || 'NO',
    tcs_per: blankIfZero(ledger.tcs_per),
    tcs_limit: blankIfZero(ledger.tcs_limit),
  };
}

/** Whether the ledger takes a tax itself, as those of duties and taxes do. */
export function isTaxLedger(
  { group_id, group_code }: LedgerEntries,
  groups: readonly AccountGroup[],
): boolean {
  return (findById(groups, group_id)?.code ?? group_code) === 'DT';
}

/** What changes along with a field. The taxes of one group mean nothing in another. */
export function followLedgerChange(
  entries: LedgerEntries,
  changed: keyof LedgerEntries,
  groups: readonly AccountGroup[],
): Partial<LedgerEntries> {
  // One balance: its side must not be that which a colleague has given to another amount meanwhile.
  if (changed === 'op_balance') return { side: entries.side };
  if (changed === 'side') return { op_balance: entries.op_balance, isSideChosen: true };
  if (changed === 'group_id') {
    const side = usualSide(findById(groups, entries.group_id));
    return { ...noTaxes, group_code: '', ...(!entries.isSideChosen && { side }) };
  }
  if (changed === 'tds_applicable' && entries.tds_applicable === 'NO') return noTds;
  if (changed === 'tcs_applicable' && entries.tcs_applicable === 'NO') {
    return { tcs_per: '', tcs_limit: '' };
  }
  return {};
}

export const ledgerChecks: readonly Check<LedgerEntries>[] = [
  missing('party_name', 'Ledger Name is required.'),
  missing('group_id', 'Group Name is required.'),
];

/** The record to send; `id` is empty for a new one. */
export function ledgerBody(entries: LedgerEntries, id: string, groups: readonly AccountGroup[]) {
  const isTax = isTaxLedger(entries, groups);
  return {
    id: id && Number(id),
    party_category: partyCategory.ledger,
    party_name: entries.party_name.trim(),
    group_id: Number(entries.group_id),
    balance_type: entries.side === 'Dr' ? balanceType.debit : balanceType.credit,
    op_balance: toNumber(entries.op_balance),
    tax_type: isTax ? textOf(entries.tax_type) : '',
    ...taxBody(isTax ? noTaxes : entries),
    ...(isTax && {
      tds_per: toNumber(entries.tds_per),
      tds_limit: toNumber(entries.tds_limit),
      tds_class_id: Number(entries.tds_class_id),
    }),
  };
}
