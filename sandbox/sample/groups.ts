import { allAccountGroups } from '@/core/lookups/catalogues';
import type { Row } from '../books';

/** An account group. The firm's own stand under a parent and share its code, nature and statement. */
export interface GroupRow extends Row {
  name: string;
  group_code: string;
  nature: 'Assets' | 'Liabilities' | 'Income' | 'Expenses';
  /** The statement that its ledgers stand in. */
  bs_type_name: 'Balance Sheet' | 'Trading Account' | 'Profit & Loss';
  /** 0 for a group of the system. */
  under_group_id: number;
  /** 1 marks a group of the system. */
  is_default: number;
}

const trading = [8, 9, 10, 11, 29];
const profitAndLoss = [12, 13];
const income = [9, 10, 12, 29];
const liabilities = [1, 2, 3, 15, 16, 17, 18, 19, 20, 21, 22, 28];

function natureOf(id: number): GroupRow['nature'] {
  if (income.includes(id)) return 'Income';
  if (trading.includes(id) || profitAndLoss.includes(id)) return 'Expenses';
  return liabilities.includes(id) ? 'Liabilities' : 'Assets';
}

function statementOf(id: number): GroupRow['bs_type_name'] {
  if (trading.includes(id)) return 'Trading Account';
  return profitAndLoss.includes(id) ? 'Profit & Loss' : 'Balance Sheet';
}

/** The groups that every firm starts with. */
export const systemGroups: GroupRow[] = allAccountGroups.map(({ id, name, code }) => ({
  id,
  name,
  group_code: code,
  nature: natureOf(id),
  bs_type_name: statementOf(id),
  under_group_id: 0,
  is_default: 1,
}));

/** What a group takes over from the one that it stands under. */
export function inherited({ group_code, nature, bs_type_name }: GroupRow) {
  return { group_code, nature, bs_type_name };
}

const ownGroups: [id: number, name: string, parentId: number][] = [
  [32, 'Vehicles', 4],
  [33, 'Staff Welfare', 13],
];

export const groups: GroupRow[] = [
  ...systemGroups,
  ...ownGroups.flatMap(([id, name, under_group_id]) =>
    systemGroups
      .filter((parent) => parent.id === under_group_id)
      .map((parent) => ({ id, name, ...inherited(parent), under_group_id, is_default: 0 })),
  ),
];
