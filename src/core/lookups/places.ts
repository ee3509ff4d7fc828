import { firstFilled, textOf, uniqueNames } from '../answers';
import { apiClient } from '../api-client';
import { readCatalogue } from '../catalogue';
import { isRecord, type JsonRecord, recordOf } from '../json';
import type { RecordId } from '../record-id';
import { type CountryOption, defaultCountryId, fallbackCountries } from './countries';
import { fallbackStates, type StateOption } from './states';

// Lookups fill the choices of a form, and no form should stop for them: whatever goes wrong, there is
// a list. Only what creates a record tells its failure.
type MaybeId = RecordId | null | undefined;

function isPresent(value: unknown): boolean {
  return value !== null && value !== undefined;
}

/**
 * The rows that have an id and a name, the first of each id. Later name fields stand in for an
 * absent one only: a row whose `name` is empty has none.
 */
function namedRows(list: unknown[], idField: string, nameFields: readonly string[]) {
  const found = new Map<string, { id: RecordId; name: string; row: JsonRecord }>();
  for (const row of list.filter(isRecord)) {
    const id = (row.id ?? row[idField]) as MaybeId;
    const name = textOf(nameFields.map((field) => row[field]).find(isPresent));
    const key = textOf(id);
    if (key && name && !found.has(key)) found.set(key, { id: id as RecordId, name, row });
  }
  return [...found.values()];
}

function stateCode(value: unknown): Pick<StateOption, 'code'> {
  const code = textOf(value);
  return code && code !== '0' ? { code } : {};
}

export async function loadCountries(search = ''): Promise<readonly CountryOption[]> {
  try {
    const list = await readCatalogue('statutory/countries', { search: search.trim() });
    const rows = namedRows(list, 'country_id', ['name', 'country_name', 'title']);
    if (rows.length > 0) return rows.map(({ id, name }) => ({ id, name }));
  } catch {}
  return fallbackCountries;
}

export async function loadStates(countryId: MaybeId, search = ''): Promise<readonly StateOption[]> {
  if (!countryId) return [];
  try {
    const list = await readCatalogue('statutory/states', {
      country_id: countryId,
      search: search.trim(),
    });
    const rows = namedRows(list, 'state_id', ['name', 'state_name', 'title']);
    if (rows.length > 0) {
      return rows.map(({ id, name, row }) => ({
        id,
        name,
        ...stateCode(row.state_code ?? row.code),
      }));
    }
  } catch {}
  return String(countryId) === defaultCountryId ? fallbackStates : [];
}

/** The record that a creating request answered with, named as sent when the answer has no name. */
function createdRecord(answer: unknown, kind: 'country' | 'state', sentName: string) {
  const envelope = recordOf(answer);
  const row = isRecord(envelope.data) ? envelope.data : envelope;
  const id = (row.id ?? row[`${kind}_id`]) as MaybeId;
  const name = firstFilled(row, ['name', `${kind}_name`]) || sentName;
  return textOf(id) && name ? { id: id as RecordId, name, row } : undefined;
}

/** Resolves to nothing when the service does not tell what it created: read the list again then. */
export async function addCountry(name: string): Promise<CountryOption | undefined> {
  const sentName = name.trim();
  const answer = await apiClient.post('statutory/countries', { name: sentName });
  const created = createdRecord(answer, 'country', sentName);
  return created && { id: created.id, name: created.name };
}

export async function addState(
  countryId: RecordId,
  name: string,
  code = '',
): Promise<StateOption | undefined> {
  const sentName = name.trim();
  const sentCode = code.trim();
  const answer = await apiClient.post('statutory/states', {
    country_id: Number(countryId) || countryId,
    name: sentName,
    ...(sentCode && { state_code: sentCode }),
  });
  const created = createdRecord(answer, 'state', sentName);
  if (!created) return undefined;
  const { id, row } = created;
  const answeredCode = firstFilled(row, ['state_code', 'code']) || sentCode;
  return { id, name: created.name, ...stateCode(answeredCode) };
}

export async function searchDistricts(
  stateId: MaybeId,
  search = '',
  countryId?: MaybeId,
): Promise<string[]> {
  if (!stateId) return [];
  try {
    const answer = await apiClient.get('statutory/districts', {
      state_id: stateId,
      country_id: countryId,
      search: search.trim(),
    });
    return uniqueNames(answer, ['district_name', 'name', 'district', 'title']);
  } catch {
    return [];
  }
}

/** Villages, towns and cities. */
export async function searchVillages(
  stateId: MaybeId,
  search = '',
  page = 1,
  perPage = 25,
  countryId?: MaybeId,
): Promise<string[]> {
  if (!stateId) return [];
  try {
    const answer = await apiClient.get('statutory/villages', {
      state_id: stateId,
      page,
      per_page: perPage,
      country_id: countryId,
      search: search.trim(),
    });
    return uniqueNames(answer, ['village_name', 'name', 'village', 'city_name', 'title']);
  } catch {
    return [];
  }
}
