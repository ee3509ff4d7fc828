/*
 * Runs the lookup loaders, the built-in lists and the form helpers against a fake `apiClient`.
 * Each test sets what `get` or `post` answers, then checks the rows that come out or the request
 * that went in. Before each test the fakes are reset and `get` answers with an empty list, so a
 * test that sets nothing sees a service that has no rows.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { normalizeLocations, responseRows, unwrapData } from '../answers';
import { apiClient } from '../api-client';
import { accountGroups, tdsDeducteeTypes, tdsNatureOfPayments } from './catalogues';
import { fallbackCountries } from './countries';
import { blankIfZero, blankIfZeroId, gstinPattern } from './form-values';
import { loadAccountGroups, loadTdsClasses } from './ledgers';
import { fetchLocationsCatalog, loadLocationStock, loadLocations } from './locations';
import {
  addCountry,
  addState,
  loadCountries,
  loadStates,
  searchDistricts,
  searchVillages,
} from './places';
import {
  ebillStates,
  fallbackStates,
  firmFormStates,
  firmWizardStates,
  stateOptions,
} from './states';

// Vitest lifts this call above the imports, so the loaders already receive the fake client when
// they are loaded.
vi.mock('../api-client', () => ({ apiClient: { get: vi.fn(), post: vi.fn() } }));

const get = vi.mocked(apiClient.get);
const post = vi.mocked(apiClient.post);

/**
 * Answers the given paths and raises for all others, which drives a loader on to its second path.
 * Called without arguments, it makes every read fail.
 */
function answer(...paths: [path: string, rows: unknown][]): void {
  const answers = new Map(paths);
  get.mockImplementation(async (path) => {
    if (!answers.has(path)) throw new Error('Unauthorized');
    return answers.get(path);
  });
}

beforeEach(() => {
  vi.resetAllMocks();
  // Has to follow the reset, which would wipe this answer as well.
  get.mockResolvedValue([]);
});

describe('countries and states', () => {
  test.each([
    ['24', 4030],
    ['34', 4011],
    ['11', 4034],
  ])('GST code %s is state %i on every screen', (code, id) => {
    expect(firmWizardStates.find((state) => state.code === code)?.id).toBe(id);
    expect(stateOptions.find((state) => state.code === code)?.id).toBe(id);
    // The e-bill list keeps its ids as texts, hence the conversion.
    expect(ebillStates.find((state) => state.gst_statecode === code)?.id).toBe(String(id));
    expect(firmFormStates.map((state) => state.id)).toContain(id);
  });

  test('every state can be chosen for a party, once', () => {
    expect(new Set(stateOptions.map((state) => state.id)).size).toBe(37);
    expect(stateOptions.slice(0, 3).map((state) => state.name)).toEqual([
      'Gujarat',
      'Maharashtra',
      'Rajasthan',
    ]);
  });

  // The id must work as text and as number. India, 101, has 13 built-in states; 233 has none, so
  // its list stays empty.
  test.each([
    ['101', 13],
    [101, 13],
    [233, 0],
  ])('a silent service leaves country %j with %i states', async (country, count) => {
    // The empty answer brings the built-in states unfiltered: `guj` does not narrow the 13.
    expect(await loadStates(country, 'guj')).toHaveLength(count);
    get.mockRejectedValue(new Error('Unauthorized'));
    expect(await loadStates(country)).toHaveLength(count);
    expect(fallbackStates.find((state) => state.code === '08')?.id).toBe(4014);
  });

  test.each([undefined, '', 0])('no request goes out for the id %j', async (id) => {
    const found = [await loadStates(id), await searchDistricts(id), await searchVillages(id)];
    expect(found).toEqual([[], [], []]);
    expect(get).not.toHaveBeenCalled();
  });

  test('rows are read under each of their names, doubles and nameless ones dropped', async () => {
    // Ids 7 and '7' are the same record, so Chile is dropped. An empty `name` drops row 8 although
    // `country_name` is filled, while a null `name` lets `country_name` step in for row 9.
    get.mockResolvedValue({
      rows: [
        { id: 7, name: ' Chad ' },
        { id: '7', name: 'Chile' },
        { id: 8, name: '', country_name: 'X' },
        { country_id: 9, name: null, country_name: 'Cuba' },
        { name: 'No id' },
        null,
      ],
    });
    expect(await loadCountries('c')).toEqual([
      { id: 7, name: 'Chad' },
      { id: 9, name: 'Cuba' },
    ]);
    // The rows may also lie under `data`, and a code of 0 counts as no code.
    get.mockResolvedValue({ data: { rows: [{ state_id: 5, state_name: 'Bagmati', code: 0 }] } });
    expect(await loadStates(154)).toEqual([{ id: 5, name: 'Bagmati' }]);
  });

  test('a search without a hit offers all built-in countries', async () => {
    // `toBe` asks for the built-in array itself, not for an equal one.
    expect(await loadCountries('zz')).toBe(fallbackCountries);
  });

  test('a created record comes back ready to be selected', async () => {
    post.mockResolvedValueOnce({ status: true, data: { state_id: 77 } });
    // The country goes out as the number 154 and both texts are trimmed. The new id is taken from
    // `state_id` in the answer.
    expect(await addState('154', ' Koshi ', ' 97 ')).toEqual({ id: 77, name: 'Koshi', code: '97' });
    expect(post).toHaveBeenCalledWith('statutory/states', {
      country_id: 154,
      name: 'Koshi',
      state_code: '97',
    });
    // An answer without an id gives undefined, as there is nothing to select. A refusal is passed
    // on to the caller, unlike a failed read.
    post.mockResolvedValueOnce({ status: true, data: [] });
    expect(await addCountry('Peru')).toBeUndefined();
    post.mockRejectedValueOnce(new Error('Exists already'));
    await expect(addCountry('Peru')).rejects.toThrow('Exists already');
  });

  test('place names come once, in the first spelling', async () => {
    // The blank `district_name` gives way to `name`. ` SURAT ` then repeats Surat but for case and
    // spaces, and the last row has no member that is read as a name.
    get.mockResolvedValue([
      { district_name: ' ', name: 'Surat' },
      ' SURAT ',
      { district_name: 'Tapi' },
      { other: 'Anand' },
    ]);
    expect(await searchDistricts(4030, 's')).toEqual(['Surat', 'Tapi']);
  });
});

describe('TDS classes and account groups', () => {
  test('only a read that raises brings the built-in classes', async () => {
    expect(await loadTdsClasses('D')).toEqual([]);
    get.mockRejectedValue(new Error('Unauthorized'));
    expect(await loadTdsClasses('D')).toBe(tdsDeducteeTypes);
    expect(await loadTdsClasses('N')).toBe(tdsNatureOfPayments);
    expect([tdsDeducteeTypes.length, tdsNatureOfPayments.length]).toEqual([10, 26]);
  });

  test('classes of the other type are left out', async () => {
    // The small `n` matches, row 2 takes the type asked for and a name made from its id, and row 3
    // is of the other type.
    get.mockResolvedValue([
      { id: 1, class_type: 'n', class_name: 'Rent' },
      { id: 2 },
      { id: 3, class_type: 'D', class_name: 'Company' },
    ]);
    const names = (await loadTdsClasses('N')).map((row) => `${row.class_name} ${row.class_type}`);
    expect(names).toEqual(['Rent N', 'Class #2 N']);
  });

  test('the groups of customers and suppliers are never offered', async () => {
    // Unlike the classes, an empty list of groups already brings the built-in ones.
    expect(await loadAccountGroups()).toBe(accountGroups);
    expect(accountGroups).toHaveLength(29);
    const parties = [
      { id: 27, group_code: 'sd' },
      { id: 19, code: 'SC' },
    ];
    get.mockResolvedValue(parties);
    // Both rows are filtered out, yet the built-in groups do not step in: that is decided on the
    // rows as they arrive.
    expect(await loadAccountGroups()).toEqual([]);
    get.mockResolvedValue([
      ...parties,
      { id: '40', group_name: 'Vans', group_code: 'fa' },
      { id: 0 },
    ]);
    // The text id becomes a number, and the row with id 0 is dropped.
    expect(await loadAccountGroups()).toEqual([{ id: 40, name: 'Vans', code: 'FA' }]);
  });
});

describe('locations', () => {
  const main = { location_id: 3, name: 'Main', parent_id: 1 };

  test('each lookup has a second path', async () => {
    // `loadLocations` asks `stock-journal/locations` first, fails and goes on to `locations`;
    // `fetchLocationsCatalog` asks in the opposite order. Only the former adds the parent.
    answer(['locations', { items: [main, { name: 'No id' }], locations: [main] }]);
    expect(await loadLocations()).toEqual([{ id: 3, location_name: 'Main', parent_id: 1 }]);
    expect(await fetchLocationsCatalog()).toEqual([{ id: 3, location_name: 'Main' }]);
    // Now the catalogue is the one that needs its second path. A location without a name is called
    // by its id.
    answer(['stock-journal/locations', [{ id: 4 }]]);
    expect(await loadLocations()).toEqual([
      { id: 4, location_name: 'Location #4', parent_id: null },
    ]);
    expect(await fetchLocationsCatalog()).toEqual([{ id: 4, location_name: 'Location #4' }]);
  });

  test('neither fails when both paths do', async () => {
    answer();
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    expect([await loadLocations(), await fetchLocationsCatalog()]).toEqual([[], []]);
    // Only `fetchLocationsCatalog` reports its failure, hence one warning for two failed lookups.
    expect(warn).toHaveBeenCalledOnce();
  });

  test('stock without batch or location is general stock of the store', async () => {
    // The grouped text is read as 1005.5 and the blank batch becomes `GB`. The rows with 0 and -1
    // hold nothing that could be taken out, so they are left out.
    get.mockResolvedValue([
      { qty: '1,005.500', batch_no: '  ' },
      { qty: 0 },
      { available_qty: -1 },
    ]);
    expect(await loadLocationStock({ item_id: 12 })).toEqual([
      {
        item_id: 12,
        item_code: '',
        item_name: '',
        location_id: '0',
        location_name: 'N/A (Store)',
        batch_no: 'GB',
        unique_id: '',
        qty: 1005.5,
        expiry_date: null,
      },
    ]);
    // A failed stock read must reach the caller, since an empty list would look like an item
    // without stock.
    get.mockRejectedValue(new Error('Unauthorized'));
    await expect(loadLocationStock({ item_id: 12 })).rejects.toThrow('Unauthorized');
  });
});

test('rows are found where each reader looks first', () => {
  const nested = { data: { items: [1], data: [2] }, rows: [3] };
  // `data.items` wins over both `data.data` and the outer `rows`.
  expect(responseRows(nested)).toEqual([1]);
  // An id of 0 is kept here, and `title` can serve as the name.
  expect(normalizeLocations({ data: { rows: [{ id: 0, title: 'Yard' }] } })).toEqual([
    { id: 0, location_name: 'Yard' },
  ]);
  // A `data` member counts even when it is null; an answer without one comes back whole.
  expect([unwrapData({ data: null }), unwrapData({ rows: 1 }), unwrapData(null)]).toEqual([
    null,
    { rows: 1 },
    null,
  ]);
});

// An id is blank only when its trimmed text is exactly `0`, so `0.00` stays. A number field goes
// by the value, which blanks `0.00`, but it returns the text, so `12.50` keeps its last zero.
test.each([
  [0, '', ''],
  [null, '', ''],
  [' 0 ', '', ''],
  ['0.00', '0.00', ''],
  ['12.50', '12.50', '12.50'],
  [' 17 ', '17', '17'],
  ['abc', 'abc', ''],
])('%j fills an id field with %j, a number field with %j', (value, id, number) => {
  expect(blankIfZeroId(value)).toBe(id);
  expect(blankIfZero(value)).toBe(number);
});

// Each bad one differs from the first in one respect: a 0 in the 13th place, no Z in the 14th, or
// small letters.
test.each([
  ['24ABCDE1234F1Z5', true],
  ['24ABCDE1234F0Z5', false],
  ['24ABCDE1234F1Y5', false],
  ['24abcde1234f1z5', false],
])('GSTIN %s', (gstin, valid) => {
  expect(gstinPattern.test(gstin)).toBe(valid);
});
