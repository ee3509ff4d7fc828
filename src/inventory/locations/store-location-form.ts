/*
 * Describes the sheet for adding or changing a store location and has masterForm make the
 * component from it. The locations are declared once under lists, and sections gets them together
 * with the id of the record, to build the choice of a parent. Between start and body the top level
 * is written as "0", so that it can be chosen like any other place.
 */
import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { readLocations } from '@/core/lookups/locations';
import { missing } from '@/shared/form/checks';
import { masterForm } from '@/shared/form/master-form';
import { withChosen } from '@/shared/form/options';
import type { StoreLocation } from './store-location-list';

interface LocationEntries {
  location_name: string;
  /** "0" at the top level. */
  parent_id: string;
}

/** Adds a place of the store, or changes one. */
export const StoreLocationForm = masterForm<LocationEntries, StoreLocation, 'locations'>({
  noun: 'Location',
  path: 'stock-journal/locations',
  otherPath: 'locations',
  name: 'location_name',
  // There is no record when a location is added, hence the optional access; such a location starts
  // at the top level, as does one whose parent is missing or zero.
  start: (location) => ({
    location_name: textOf(location?.location_name),
    parent_id: blankIfZeroId(location?.parent_id) || '0',
  }),
  lists: {
    locations: {
      path: 'stock-journal/locations',
      read: () => readLocations({ strict: true }),
      names: ['location_name'],
      noun: 'Location',
      unread: 'Failed to load parent locations:',
    },
  },
  sections: ({ locations }, id) => [
    {
      title: 'Location Information',
      fields: [
        {
          kind: 'text',
          key: 'location_name',
          label: 'Location Name',
          required: true,
          placeholder: 'e.g. Main Store, Godown A',
          width: 'half',
        },
        {
          kind: 'choice',
          key: 'parent_id',
          label: `Parent Location${locations.isLoading ? ' (Loading...)' : ''}`,
          placeholder: 'Select Parent Location',
          options({ parent_id }) {
            const top = { value: '0', label: 'None (Top Level)' };
            // Leaves out the location that is being changed, as it cannot be its own parent. Text
            // is compared with text here, so id has to be written exactly as the value of the
            // option.
            const others = locations.options().filter(({ value }) => value !== id);
            return withChosen([top, ...others], parent_id, `Parent #${parent_id}`);
          },
          width: 'half',
        },
      ],
    },
  ],
  checks: [missing('location_name', 'Location Name is required.')],
  // Without an id the body has no id field at all. A parent of "0" is sent as the number 0.
  body: ({ location_name, parent_id }, id) => ({
    ...(id && { id: Number(id) }),
    vou_name_s: 'StoLoc',
    location_name: location_name.trim(),
    parent_id: Number(parent_id),
  }),
  texts: {
    alert: 'Validation Error',
    failed: 'Failed to save location. Please try again.',
  },
});
