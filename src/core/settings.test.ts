// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import type { JsonRecord } from './json';
import { clearFirmSettings, getFirmSettings, readFirmSettings, saveFirmSettings } from './settings';

// Clearing also announces a change, which makes getFirmSettings look at the storage again instead
// of returning the summary of the test before.
beforeEach(clearFirmSettings);

/**
 * The summary of an empty record; each row below names just what differs from it.
 */
const defaults = {
  amount_decimal: 2,
  qty_decimal: 2,
  percentage_decimal: 2,
  purchase_apply_round: 1,
  sales_apply_round: 1,
  expiry_wise_stock: 0,
  item_option_fields: [],
};

// Absent and null are different for the round-off: an absent apply_round gives 1, while null goes
// through Number and gives 0. Places are cut to whole numbers and held to at most 5, so '7' gives
// 5 and 1.9 gives 1.
test.each([
  ['nothing stored', null, {}],
  ['a broken record', '{"GENERAL":', {}],
  [
    'places above the limit, empty, broken',
    general({ amount_decimal: '7', qty_decimal: '' }),
    { amount_decimal: 5 },
  ],
  ['places with a fraction', general({ amount_decimal: 1.9 }), { amount_decimal: 1 }],
  [
    'round-off as text and as null',
    { PURCHASE: { apply_round: '2' }, SALES: { apply_round: null } },
    { purchase_apply_round: 2, sales_apply_round: 0 },
  ],
  [
    'option fields as a text',
    general({ item_option_fields: 'colour, , size' }),
    { item_option_fields: ['colour', 'size'] },
  ],
  ['a wrapped record', { data: general({ amount_decimal: 3 }) }, { amount_decimal: 3 }],
])('%s', (_, stored, expected) => {
  if (stored) {
    const text = typeof stored === 'string' ? stored : JSON.stringify(stored);
    // Written to the second key alone, which is read when the first is absent.
    localStorage.setItem('nv_firm_settings', text);
  }
  // These two are taken out because toEqual would fail on members that the defaults do not name.
  const { typedPlaces, offersExpiry, ...summary } = getFirmSettings();
  expect(summary).toEqual({ ...defaults, ...expected });
});

// What counts is whether GENERAL was told at all. Without it, typing gets 5 places and the expiry
// date is offered. With it, an absent qty_decimal falls back to 2, and expiry needs
// expiry_wise_stock 1.
test.each([
  ['nothing', {}, 5, true],
  ['its rounding alone', { SALES: { apply_round: 0 } }, 5, true],
  ['that stock expires, and no decimals', general({ expiry_wise_stock: 1 }), 2, true],
  ['its decimals', general({ qty_decimal: 3 }), 3, false],
])('what is typed in a firm that tells %s', (_, record, places, offersExpiry) => {
  saveFirmSettings(record);
  expect(getFirmSettings()).toMatchObject({ typedPlaces: { qty_decimal: places }, offersExpiry });
});

test('a partial change keeps the rest of its section, replaces lists, and is announced', () => {
  // Stored under one key and wrapped in data. Saving reads through the wrapper, and writes the
  // merged record without it to both keys.
  localStorage.setItem(
    'firm_settings',
    JSON.stringify({ data: { GENERAL: { qty_decimal: 4 }, financial_years: [1, 2] } }),
  );
  const announced = vi.fn();
  window.addEventListener('firm-settings-updated', announced, { once: true });

  saveFirmSettings({ GENERAL: { amount_decimal: 3 }, financial_years: [3] });

  // Sections are merged member by member, but a list replaces the stored one whole: [1, 2] becomes
  // [3].
  expect(readFirmSettings()).toEqual({
    GENERAL: { qty_decimal: 4, amount_decimal: 3 },
    financial_years: [3],
  });
  expect(getFirmSettings()).toMatchObject({ qty_decimal: 4, amount_decimal: 3 });
  expect(localStorage.getItem('nv_firm_settings')).toBe(localStorage.getItem('firm_settings'));
  expect(announced).toHaveBeenCalledOnce();
});

function general(members: JsonRecord) {
  return { GENERAL: members };
}
