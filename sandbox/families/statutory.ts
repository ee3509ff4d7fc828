/*
 * Serves lists of countries, states, districts, villages and tax deduction classes, each
 * registered as a collection with a function that builds its rows from constants. Districts and
 * villages are kept here by state name and turned into numbered rows by placesOf. The classes join
 * two catalogues and get a code and a section worked out from their ids.
 */
import {
  fallbackDistricts,
  tdsDeducteeTypes,
  tdsNatureOfPayments,
} from '@/core/lookups/catalogues';
import { countries } from '@/core/lookups/countries';
import { indianStates } from '@/core/lookups/states';
import type { Row } from '../books';
import { collection } from '../collection';
import type { Api } from '../desk';

/**
 * Goes into country_id of the states, districts and villages alike.
 */
const india = 101;

/**
 * Keys must match the names in indianStates exactly, or their places are left out. Gujarat takes
 * what stands before 'Mumbai' in the fallback list, so it depends on that name being there and on
 * the order of the list.
 */
const districts: Record<string, readonly string[]> = {
  Gujarat: fallbackDistricts.slice(0, fallbackDistricts.indexOf('Mumbai')),
  Maharashtra: ['Mumbai', 'Pune', 'Thane', 'Nagpur', 'Nashik'],
  Rajasthan: ['Jaipur', 'Udaipur', 'Jodhpur'],
  'Madhya Pradesh': ['Indore', 'Bhopal'],
  Karnataka: ['Bengaluru Urban', 'Mysuru'],
  'Tamil Nadu': ['Chennai', 'Coimbatore'],
};

const villages: Record<string, readonly string[]> = {
  Gujarat: ['Bardoli', 'Gondal', 'Kalol', 'Olpad', 'Sanand', 'Sihor', 'Vapi', 'Viramgam'],
  Maharashtra: ['Baramati', 'Kalyan', 'Lonavala', 'Sinnar'],
  Rajasthan: ['Amber', 'Osian', 'Phalodi'],
  'Madhya Pradesh': ['Mhow', 'Sehore'],
  Karnataka: ['Hosakote', 'Nanjangud'],
  'Tamil Nadu': ['Pollachi', 'Sriperumbudur'],
};

/**
 * Goes through the states in their catalogue order and skips those without places. Ids are counted
 * across the whole result: two places in one state and three in the next get 1 to 5. Adding or
 * moving a place therefore shifts the ids of those after it.
 */
function placesOf(states: Record<string, readonly string[]>, field: string): Row[] {
  return indianStates
    .flatMap(({ id, name }) => (states[name] ?? []).map((place) => ({ state_id: id, place })))
    .map(({ state_id, place }, index) => ({
      id: index + 1,
      [field]: place,
      state_id,
      country_id: india,
    }));
}

// Sections of the Income-tax Act, in the order of the natures of payment.
const sections = [
  ...['193', '193', '194', '194A', '194B', '194BB', '194C', '194C', '194C', '194D', '194E'],
  ...['194EE', '194F', '194G', '194H', '194I(b)', '194I(a)', '194J', '194LA', '195', '196A'],
  ...['196B', '196C', '196D', '194Q', '192'],
];

/** Places and classes that the law or the map gives, not the firm. */
export default function statutory(api: Api): void {
  collection(api, {
    path: 'statutory/countries',
    // The rows are copies, so a change to a field of one does not reach the shared catalogue.
    rows: () => countries.map((country) => ({ ...country })),
    search: ['name'],
    perPage: Number.POSITIVE_INFINITY,
    unique: { name: 'This country exists already.' },
  });
  collection(api, {
    path: 'statutory/states',
    // The code is sent in two forms: '07' stays '07' in state_code and becomes '7' in
    // gst_statecode.
    rows: () =>
      indianStates.map(({ id, name, code }) => ({
        id,
        name,
        state_code: code,
        gst_statecode: String(Number(code)),
        country_id: india,
      })),
    search: ['name'],
    perPage: Number.POSITIVE_INFINITY,
    unique: { name: 'This state exists already.' },
  });
  collection(api, {
    path: 'statutory/districts',
    rows: () => placesOf(districts, 'district_name'),
    search: ['district_name'],
    perPage: Number.POSITIVE_INFINITY,
  });
  collection(api, {
    path: 'statutory/villages',
    rows: () => placesOf(villages, 'village_name'),
    search: ['village_name'],
  });
  collection(api, {
    path: 'tds-classes',
    // Type and id make the code, so N with id 11 gives N11 and an id of 3 is padded to 03.
    // Sections belong to type N alone and are found by position: id 11 takes the first, '193', and
    // id 36 the last, '192'. An id beyond the list gets an empty section, so the list must keep
    // its order.
    rows: () =>
      [...tdsDeducteeTypes, ...tdsNatureOfPayments].map((row) => ({
        ...row,
        id: Number(row.id),
        class_code: `${row.class_type}${String(row.id).padStart(2, '0')}`,
        section_code: row.class_type === 'N' ? (sections[Number(row.id) - 11] ?? '') : '',
      })),
  });
}
