import type { RecordId } from '../record-id';

export interface CountryOption {
  id: RecordId;
  name: string;
}

export interface KnownCountry extends CountryOption {
  id: number;
}

/** The countries that the client knows without asking, under the service's ids. */
export const countries: readonly KnownCountry[] = [
  { id: 101, name: 'India' },
  { id: 231, name: 'United Arab Emirates' },
  { id: 232, name: 'United Kingdom' },
  { id: 233, name: 'United States' },
  { id: 39, name: 'Canada' },
  { id: 14, name: 'Australia' },
  { id: 199, name: 'Singapore' },
  { id: 45, name: 'China' },
  { id: 82, name: 'Germany' },
  { id: 19, name: 'Bangladesh' },
  { id: 154, name: 'Nepal' },
  { id: 208, name: 'Sri Lanka' },
];

export const defaultCountryId = '101';

function countriesByName(...names: string[]): KnownCountry[] {
  return names.flatMap((name) => countries.filter((country) => country.name === name));
}

/** What `loadCountries` offers while the service is silent. */
export const fallbackCountries: readonly KnownCountry[] = countriesByName(
  'India',
  'United States',
  'United Arab Emirates',
  'United Kingdom',
  'Canada',
  'Australia',
  'Singapore',
);

/** The country choices of the party form. */
export const countryOptions: readonly KnownCountry[] = [
  ...fallbackCountries,
  ...countriesByName('China', 'Germany'),
];

export const supplierFormCountries = countryOptions;

export const firmFormCountries = countries;

/** In the form of the e-bill endpoints, whose ids are texts. */
export const ebillCountries: readonly { id: string; name: string }[] = countriesByName(
  'India',
  'United States',
  'United Kingdom',
  'United Arab Emirates',
  'Australia',
  'Canada',
  'Germany',
  'Singapore',
).map(({ id, name }) => ({ id: String(id), name }));
