import { useMemo } from 'react';
import { textOf } from '@/core/answers';
import type { CountryOption } from '@/core/lookups/countries';
import { loadCountries, loadStates } from '@/core/lookups/places';
import type { StateOption } from '@/core/lookups/states';
import type { DeliveryAddress } from '@/core/party';
import { useLookup } from '@/shared/reads';

/**
 * The countries, and the states of the chosen one. What the stored address names is among them, even
 * when the service's lists have lost it.
 */
export function usePlaces(countryId: string, stored: DeliveryAddress | undefined) {
  const countries = useLookup('statutory/countries', loadCountries);
  const states = useLookup(`statutory/states?${countryId}`, () => loadStates(countryId));
  return useMemo(() => {
    const country: CountryOption = {
      id: textOf(stored?.country_id),
      name: textOf(stored?.country_name),
    };
    const state: StateOption = {
      id: textOf(stored?.state_id),
      name: textOf(stored?.state_name),
      code: textOf(stored?.state_code),
    };
    return {
      countries: withOwn(countries ?? [], country),
      /** Absent while they are read. */
      states: country.id === countryId && states ? withOwn(states, state) : states,
    };
  }, [countries, states, stored, countryId]);
}

function withOwn<Place extends CountryOption>(places: readonly Place[], own: Place) {
  const isMissing = own.id && own.name && !places.some(({ id }) => String(id) === own.id);
  return isMissing ? [...places, own] : places;
}
