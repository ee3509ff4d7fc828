import { countries } from '@/core/lookups/countries';
import { indianStates } from '@/core/lookups/states';
import type { Row } from './books';
import type { Desk } from './desk';
import type { DocumentRow } from './documents/kinds';
import type { PartyRow } from './sample/parties';

const india = 101;

/** A record with a `state_id`, as it is sent: the tax class of a document hangs on its state. */
export function placed<T extends Row>(row: T) {
  const state = indianStates.find(({ id }) => id === Number(row.state_id));
  const country = countries.find(({ id }) => id === Number(row.country_id ?? india));
  return {
    ...row,
    country_name: country?.name ?? '',
    state_name: state?.name ?? '',
    state_code: state?.code ?? '',
  };
}

/** Goods are supplied where they arrive. */
export function placeOfSupply(desk: Desk, { sp_type, party_id }: DocumentRow) {
  const party = desk.read<PartyRow>('parties').find(({ id }) => id === party_id);
  return placed(sp_type === 1 || !party ? desk.firm : party);
}
