/*
 * Describes the delivery address form as a list of fields for `FormFields` to draw. The custom
 * fields depend on each other through the form's values: a state can be chosen once there is a
 * country and its states are read, and districts and villages are searched within the chosen
 * state. The lists and the callbacks for adding a place come from the caller, so nothing is read
 * or stored here.
 */
import type { CountryOption } from '@/core/lookups/countries';
import type { StateOption } from '@/core/lookups/states';
import type { Field } from '@/shared/form/fields';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import type { AddressEntries } from './delivery-address';
import { PlaceInput } from './PlaceInput';

export interface AddressChoices {
  countries: readonly CountryOption[];
  /** Of the chosen country; absent while they are read. */
  states: readonly StateOption[] | undefined;
  addCountry: (name: string) => void;
  addState: (name: string) => void;
}

export function addressFields(choices: AddressChoices): readonly Field<AddressEntries>[] {
  const countries = choices.countries.map(({ id, name }) => ({ value: id, label: name }));
  // Undefined has to survive this mapping, since it means "still being read": the field then shows
  // "Loading..." and is disabled. An empty list leaves it usable, so that the first state of a
  // country can be added.
  const states = choices.states?.map(({ id, name, code }) => ({
    value: id,
    label: name,
    badge: code,
  }));
  return [
    {
      kind: 'text',
      key: 'ship_to',
      label: 'Ship To Name',
      required: true,
      placeholder: 'Warehouse / Site name',
    },
    {
      kind: 'text',
      key: 'tin_no',
      label: 'GSTIN / TIN',
      placeholder: 'Optional (15-char)',
      maxLength: 15,
      capitals: true,
    },
    {
      kind: 'custom',
      key: 'country_id',
      label: 'Country',
      required: true,
      // The picker passes the searched text to `addCountry`, which can offer it as the new name.
      render: ({ id, values, change, disabled }) => (
        <SearchableSelect
          id={id}
          options={countries}
          value={values.country_id}
          onSelect={(country) => change('country_id', country)}
          placeholder="Select Country"
          headerTitle="Select Country"
          onCreateNew={choices.addCountry}
          createNewLabel="Add New Country"
          disabled={disabled}
        />
      ),
    },
    {
      kind: 'custom',
      key: 'state_id',
      label: 'State',
      required: true,
      hint: states ? '' : 'Loading...',
      // Without a country a state can be neither chosen nor added, because a new one would belong
      // nowhere. The value may be null, which means that nobody has chosen yet.
      render: ({ id, values, change, disabled }) => (
        <SearchableSelect
          id={id}
          options={states}
          value={values.state_id}
          onSelect={(state) => change('state_id', state)}
          placeholder={values.country_id ? 'Select State' : 'Select Country first'}
          headerTitle="Select State"
          onCreateNew={values.country_id ? choices.addState : undefined}
          createNewLabel="Add New State"
          disabled={disabled || !states || !values.country_id}
        />
      ),
    },
    {
      kind: 'custom',
      key: 'district_name',
      label: 'District',
      // A null state becomes the empty text, for which `PlaceInput` asks the service nothing.
      // Typing still works, as the entry is a plain name and not an id.
      render: ({ id, values, change, disabled }) => (
        <PlaceInput
          id={id}
          kind="district"
          stateId={values.state_id ?? ''}
          countryId={values.country_id}
          placeholder="Search or enter district"
          value={values.district_name}
          change={(name) => change('district_name', name)}
          disabled={disabled}
        />
      ),
    },
    {
      kind: 'custom',
      key: 'village_name',
      label: 'Village / Area',
      // Also kept as a name, so a village that the service does not know can be entered. The state
      // and the country narrow down what is suggested.
      render: ({ id, values, change, disabled }) => (
        <PlaceInput
          id={id}
          kind="village"
          stateId={values.state_id ?? ''}
          countryId={values.country_id}
          placeholder="Search or enter village / city"
          value={values.village_name}
          change={(name) => change('village_name', name)}
          disabled={disabled}
        />
      ),
    },
    {
      kind: 'digits',
      key: 'party_pincode',
      label: 'Pincode',
      required: true,
      placeholder: '360021',
      maxLength: 10,
    },
    { kind: 'number', key: 'distance', label: 'Distance (Km)', placeholder: '0' },
    {
      kind: 'long-text',
      key: 'party_address',
      label: 'Address',
      required: true,
      placeholder: 'Street address, area, landmark',
      rows: 3,
      width: 'full',
    },
  ];
}
