import { firstFilled, listRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { readCatalogue } from '@/core/catalogue';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { defaultCountryId, ebillCountries } from '@/core/lookups/countries';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { defaultStateId, ebillStates } from '@/core/lookups/states';
import { readStoredSession } from '@/core/session';
import { readFirmSettings } from '@/core/settings';

// An e-bill must not wait for the lists of a map: whatever goes wrong, there is one.

export type EBillCountry = (typeof ebillCountries)[number];
export type EBillState = (typeof ebillStates)[number];

export async function loadEbillCountries(): Promise<readonly EBillCountry[]> {
  try {
    const rows = await readCatalogue<unknown>('statutory/countries', { per_page: 250, all: 1 });
    if (rows.length > 0) {
      return rows.filter(isRecord).map((row) => ({
        id: textOf(row.id),
        name: firstFilled(row, ['name', 'country_name']),
      }));
    }
  } catch {}
  return ebillCountries;
}

/** India has more states than a service may send on the first page, whatever it was asked for. */
const statesOfIndia = 35;

/** A country that the service knows no states of gets those of India. */
export async function loadEbillStates(country_id: string): Promise<readonly EBillState[]> {
  const path = 'statutory/states';
  let rows: unknown[] = [];
  try {
    rows = await readCatalogue(path, { country_id, per_page: 100, limit: 100, all: 1 });
    const isCut = rows.length > 0 && rows.length < statesOfIndia;
    if (isCut && country_id === defaultCountryId) {
      const more = await apiClient.get(path, { country_id, page: 2, per_page: 25 }).catch(() => []);
      rows = [...rows, ...listRows(more)];
    }
  } catch {
    const answer = await apiClient.post('ebill/getStates', { country_id }).catch(() => []);
    rows = listRows(answer);
  }
  const states = new Map(rows.filter(isRecord).map((row) => [textOf(row.id), stateOf(row)]));
  return states.size > 0 ? [...states.values()] : ebillStates;
}

function stateOf(row: JsonRecord): EBillState {
  return {
    id: textOf(row.id),
    name: firstFilled(row, ['name', 'state_name']),
    gst_statecode: firstFilled(row, ['gst_statecode', 'code']),
    country_name: firstFilled(row, ['country_name']) || 'India',
  };
}

/**
 * The id of the state that a record or an answer means, which may name it by its id, its GST code or in
 * words. What names none of them is answered as it is, so that no state seems to be chosen.
 */
export function resolveStateId(value: unknown, states: readonly EBillState[]): string {
  const text = value === false ? '' : textOf(value);
  if (text === '') return states[0]?.id ?? defaultStateId;
  const named =
    states.find(({ id }) => id === text) ??
    states.find(({ gst_statecode: code }) => code && isSameCode(code, text)) ??
    states.find(({ name }) => name.toLowerCase() === text.toLowerCase());
  return named?.id ?? text;
}

function isSameCode(code: string, other: string): boolean {
  return code.replace(/^0+/, '') === other.replace(/^0+/, '');
}

/** The country that the firm's goods leave from. */
export function readFirmCountryId(): string {
  const settings = readFirmSettings();
  const { user, active_firm, firm } = readStoredSession();
  const general = recordOf(settings.GENERAL);
  const told = [
    general.country_id,
    settings.country_id,
    general.country,
    ...[settings.firm, user, active_firm, firm].map((each) => recordOf(each).country_id),
  ];
  return told.map(blankIfZeroId).find(Boolean) ?? defaultCountryId;
}
