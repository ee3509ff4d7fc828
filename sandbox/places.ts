import { countries } from '@/core/lookups/countries';
import { indianStates } from '@/core/lookups/states';
import type { Row } from './books';
import type { Desk } from './desk';
import type { DocumentRow } from './documents/kinds';
import type { PartyRow } from './sample/parties';

const india = 101;

/** GST's code for every place outside India. */
export const abroad = '96';

/**
 * A record with a `state_id`, as it is sent: the tax class of a document hangs on its state. Forms ask for one of
 * India's wherever somebody sits.
 */
export function placed<T extends Row>(row: T) {
  const country = countries.find(({ id }) => id === Number(row.country_id ?? india));
  const isAbroad = country !== undefined && country.id !== india;
  const state = indianStates.find(({ id }) => !isAbroad && id === Number(row.state_id));
  return {
    ...row,
    country_name: country?.name ?? '',
    state_name: state?.name ?? '',
    state_code: isAbroad ? abroad : (state?.code ?? ''),
  };
}

/** Goods are supplied where they arrive. */
export function placeOfSupply(desk: Desk, { sp_type, party_id }: DocumentRow) {
  const party = desk.read<PartyRow>('parties').find(({ id }) => id === party_id);
  return placed(sp_type === 1 || !party ? desk.firm : party);
}
