import { firstFilled, textOf, unwrapData } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { readCatalogue } from '@/core/catalogue';
import { isRecord, type JsonRecord } from '@/core/json';
import type { TaxSide } from '../code-tables/tax-classes';

/** The choices that the filters of reports offer. */
export interface ReportOption {
  id: string;
  name: string;
}

/** The choices of a list, after one that stands for all of them where that has a name. */
export function choicesOf(options: readonly ReportOption[] = [], all?: string) {
  const choices = options.map(({ id, name, ...rest }) => ({ value: id, label: name, ...rest }));
  return all === undefined ? choices : [{ value: '', label: all }, ...choices];
}

export interface PartyOption extends ReportOption {
  code: string;
}

/** The rows of a whole list, which older paths send under a name of their own. */
export function readRows(
  path: string,
  ownName: string,
  query?: QueryParams,
): Promise<JsonRecord[]> {
  return readCatalogue(path, query, {
    rowsOf(answer) {
      const list = unwrapData(answer);
      const members = isRecord(list) ? [list.rows, list[ownName]] : [list];
      return (members.find(Array.isArray) ?? []).filter(isRecord);
    },
  });
}

export function optionOf(
  row: JsonRecord,
  nameFields: readonly string[],
  noun: string,
): ReportOption {
  const id = textOf(row.id);
  return { id, name: firstFilled(row, nameFields) || `${noun} #${id}` };
}

export async function fetchGroupOptions(): Promise<ReportOption[]> {
  const rows = await readRows('groups', 'groups');
  return rows.map((row) => optionOf(row, ['group_name', 'name'], 'Group'));
}

export async function fetchPartyOptions(): Promise<PartyOption[]> {
  const rows = await readRows('parties', 'parties', { per_page: 250 });
  return rows.map((row) => ({
    ...optionOf(row, ['party_name', 'name'], 'Party'),
    code: firstFilled(row, ['party_code', 'code']),
  }));
}

/** The active tax classes of purchase or sales. */
export async function fetchTaxClassesForSide(side: TaxSide): Promise<ReportOption[]> {
  const rows = await readRows('tax-classes', 'tax_classes');
  return rows
    .filter(
      ({ is_active, sp_type }) => Number(is_active ?? 1) === 1 && Number(sp_type ?? side) === side,
    )
    .map((row) => optionOf(row, ['tax_class_name', 'name'], 'Tax Class'));
}
