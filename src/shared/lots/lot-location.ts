/*
 * Holds only the id the user picked and derives the location from it on each render, so the
 * default follows the list when that arrives late.
 */
import { useState } from 'react';
import type { Location } from '@/core/lookups/locations';
import type { Option } from '../form/fields';
import type { LotLocation } from './lot-choice';
import { locationName } from './lot-records';

/** Where new lots go: the first location of the firm until the user says otherwise. */
export function useLotLocation(locations: readonly Location[]) {
  const [chosen, choose] = useState<string>();
  const location_id = chosen ?? String(locations[0]?.id ?? '0');
  const location: LotLocation = {
    location_id,
    location_name: locationName(location_id, locations),
  };
  return { location, choose };
}

export function locationOptions(locations: readonly Location[]): Option[] {
  const options = locations.map(({ id, location_name }) => ({
    value: String(id),
    label: location_name,
  }));
  // A list that has its own location with id 0 keeps that one, so the value '0' is not offered
  // twice.
  const hasNone = options.some(({ value }) => value === '0');
  return hasNone ? options : [{ value: '0', label: 'N/A' }, ...options];
}
