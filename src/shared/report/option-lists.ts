/*
 * Turns the service's rows into options for choice fields. Groups and tax classes pass through
 * `readRows` and `optionOf`, parties through `partyChoices`.
 */
import { firstFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { codeOf, partyChoices, readRows } from '../choice-lists';
import type { CodeOption } from '../code-tables/options';
import type { TaxSide } from '../code-tables/tax-classes';

/**
 * The name fields are tried in their order; a row with none filled is called by noun and id, as in
 * "Tax Class #20".
 */
export function optionOf(row: JsonRecord, nameFields: readonly string[], noun: string): CodeOption {
  const value = textOf(row.id);
  return { value, label: firstFilled(row, nameFields) || `${noun} #${value}` };
}

export async function fetchGroupOptions(): Promise<CodeOption[]> {
  const rows = await readRows('groups');
  return rows.map((row) => optionOf(row, ['group_name', 'name'], 'Group'));
}

export const fetchPartyOptions = () => partyChoices({ per_page: 250 }, 'Party', codeOf);

/** The active tax classes of purchase or sales. */
export async function fetchTaxClassesForSide(side: TaxSide): Promise<CodeOption[]> {
  // A missing `is_active` counts as active and a missing `sp_type` as the wanted side, so such a
  // row is offered for both sides.
  const rows = await readRows('tax-classes');
  return rows
    .filter(
      ({ is_active, sp_type }) => Number(is_active ?? 1) === 1 && Number(sp_type ?? side) === side,
    )
    .map((row) => optionOf(row, ['tax_class_name', 'name'], 'Tax Class'));
}
