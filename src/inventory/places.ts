import type { Location } from '@/core/lookups/locations';
import { findById } from '@/core/record-id';
import type { Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';

/** The places of the store to choose from. */
export function placeOptions(locations: readonly Location[]): readonly Option[] {
  return locations.map(({ id, location_name }) => ({ value: String(id), label: location_name }));
}

/** The same after one that means none in particular. A place that was kept may have gone meanwhile. */
export function placesOr(
  none: string,
  locations: readonly Location[],
  chosen = '',
): readonly Option[] {
  const options = [{ value: '', label: none }, ...placeOptions(locations)];
  return withChosen(options, chosen, `Location #${chosen}`);
}

export function nameOfPlace(id: string, locations: readonly Location[], unnamed = 'N/A'): string {
  return findById(locations, id)?.location_name ?? unnamed;
}
