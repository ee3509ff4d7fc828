/*
 * Shows the sheet in which a store location is added or changed. The outer component draws nothing
 * until there has been an opening, and uses the number of the opening as key, so a new number
 * mounts the inner form with fresh state. The inner form takes its first entries, checks and
 * request body from one constant description. It reads the locations itself, to offer them as
 * parents.
 */
import { useMemo } from 'react';
import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type RecordId, sameId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { useOpening } from '@/shared/form/opening';
import { withChosen } from '@/shared/form/options';
import { type RecordForm, type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useFailureLog } from '@/shared/reads';
import { placeOptions } from '../places';
import { useLocations } from '../store-reads';
import type { StoreLocation } from './store-location-list';

interface LocationEntries {
  location_name: string;
  /** "0" at the top level. */
  parent_id: RecordId;
}

const locationForm: RecordForm<LocationEntries, StoreLocation> = {
  path: 'stock-journal/locations',
  otherPath: 'locations',
  listsAll: true,
  // Also runs without a record, for a new location. A missing or zero parent becomes "0", which is
  // the value of the top-level choice; a blank would match none of the choices.
  start: (location) => ({
    location_name: textOf(location?.location_name),
    parent_id: blankIfZeroId(location?.parent_id) || '0',
  }),
  checks: [missing('location_name', 'Location Name is required.')],
  // The id is sent only when there is one, since spreading an undefined value adds nothing. The
  // ids are turned into numbers, so the top level goes out as 0.
  body: ({ location_name, parent_id }, id) => ({
    ...(id && { id: Number(id) }),
    vou_name_s: 'StoLoc',
    location_name: location_name.trim(),
    parent_id: Number(parent_id),
  }),
  texts: {
    alert: 'Validation Error',
    created: 'Location created successfully!',
    updated: 'Location updated successfully!',
    failed: 'Failed to save location. Please try again.',
  },
  notice: 1500,
  closing: 500,
};

/** Adds a place of the store, or changes one. */
export function StoreLocationForm(props: RecordFormProps<StoreLocation>) {
  const opening = useOpening(props.isOpen, props.initialData?.id);
  return opening > 0 && <LocationForm key={opening} {...props} />;
}

function LocationForm(props: RecordFormProps<StoreLocation>) {
  const form = useRecordForm(locationForm, props);
  const { rows, isLoading, error } = useLocations();
  useFailureLog('Failed to load parent locations:', error);
  // The label depends on isLoading, the hint on error and the choices on rows and form.id. If rows
  // were left out of the dependencies, the choices would stay as they were before the locations
  // arrived.
  const fields = useMemo<readonly Field<LocationEntries>[]>(
    () => [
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
        label: `Parent Location${isLoading ? ' (Loading...)' : ''}`,
        placeholder: 'Select Parent Location',
        options: ({ parent_id }) => {
          // A location cannot lie within itself, so its own row is left out.
          const others = placeOptions(rows.filter(({ id }) => !sameId(id, form.id)));
          const choices = [{ value: '0', label: 'None (Top Level)' }, ...others];
          // The parent at hand is passed along with a label of its own, such as "Parent #4", for
          // when it is not among the choices: they may still be loading, or it may be gone.
          return withChosen(choices, parent_id, `Parent #${parent_id}`);
        },
        hint: error ? 'The other locations could not be read.' : '',
        width: 'half',
      },
    ],
    [rows, isLoading, error, form.id],
  );
  return (
    <FormSheet {...form.sheet} title={form.id ? 'Update Location' : 'Add Location'}>
      <FormSection title="Location Information">
        <FormFields fields={fields} {...form.fields} />
      </FormSection>
    </FormSheet>
  );
}
