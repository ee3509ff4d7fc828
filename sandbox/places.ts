import { indianStates } from '@/core/lookups/states';
import type { Row } from './books';

/** A record with a `state_id`, as it is sent: the tax class of a document hangs on its state. */
export function placed<T extends Row>(row: T) {
  const state = indianStates.find(({ id }) => id === Number(row.state_id));
  return {
    ...row,
    country_name: Number(row.country_id ?? 101) === 101 ? 'India' : '',
    state_name: state?.name ?? '',
    state_code: state?.code ?? '',
  };
}
