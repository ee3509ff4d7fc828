/*
 * Checks the rules behind the assembly form without rendering it: what stops a save, how much
 * moves, when a batch number is made up or withdrawn, and what is sent. Each case starts from a
 * complete batch-wise assembly and changes only what it is about.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import {
  isSerialWise,
  type KitValues,
  kitBody,
  kitChecks,
  kitMovements,
  newAssembly,
  withKitNumber,
} from './kit-assembly';

// Months count from 0, so this is 1 April 2026, 02:05. Both the voucher date and the made-up
// number KIT-20260401-0205 depend on it.
beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 3, 1, 2, 5) }));
afterEach(() => vi.useRealTimers());

/**
 * A quantity of 1.005 has no exact binary form; 200 of them must still give 201.
 */
const tea = { component_item_id: 43, qty: 1.005, stock_eff: 2, unit_name: 'KGS' };
const values = (given: Partial<KitValues> = {}): KitValues => ({
  ...newAssembly(),
  kit_id: '64',
  kit: { item: { stock_eff: 2 }, kit_items: [tea] },
  ...given,
});

test.each<[string, Partial<KitValues>, RegExp | undefined]>([
  ['no kit', { kit_id: '' }, /select a Product Kit/],
  ['a kit that could not be read', { kit: undefined }, /could not be read/],
  [
    'serial numbers',
    { kit: { item: {}, kit_items: [tea, { stock_eff: '3' }] } },
    /Serial No. Wise tracking/,
  ],
  ['a quantity below zero', { qty: '-2' }, /Kit Qty must be greater than 0/],
  ['no date', { trans_date: '' }, /JV Date is required/],
  ['all it needs', {}, undefined],
])('a kit with %s', (_, given, message) => {
  const failed = firstFailure(kitChecks, values(given));
  if (message) expect(failed?.message).toMatch(message);
  else expect(failed).toBeUndefined();
  // The pattern doubles as the expectation: only the row whose pattern contains "Serial" may be
  // serial-wise.
  expect(isSerialWise(values(given))).toBe(String(message).includes('Serial'));
});

test.each([
  ['1', 1.005],
  ['200', 201],
  ['-2', 0],
  ['', 0],
])('%s kits move exactly so much', (qty, total) => {
  expect(kitMovements(values({ qty }))).toMatchObject([{ name: 'Item #43', perKit: 1.005, total }]);
});

test('a batch number fills itself anew where one is needed', () => {
  expect(withKitNumber(values())).toMatchObject({ batch_no: 'KIT-20260401-0205' });
  expect(withKitNumber(values({ batch_no: 'T-1' }))).toEqual({});
  expect(withKitNumber(values({ action: 'disassemble' }))).toEqual({});
  expect(withKitNumber(values({ kit: { item: { stock_eff: 1 } } }))).toEqual({});
});

test('a number that was made up for a new batch is none to take a kit from', () => {
  // Imitates the form: the action changes first, then `withKitNumber` is told which field it was.
  const turn = (given: KitValues, action: KitValues['action']) => {
    const turned = { ...given, action };
    return { ...turned, ...withKitNumber(turned, 'action') };
  };
  const made = { ...values(), ...withKitNumber(values()) };
  const apart = turn(made, 'disassemble');
  expect(kitBody(apart)).not.toHaveProperty('batch_no');
  // The clock stands still, so turning back makes up the same number and restores the values
  // exactly.
  expect(turn(apart, 'assemble')).toEqual(made);
  // A typed number differs from `made_up` and therefore survives the change of action.
  expect(turn({ ...made, batch_no: 'T-1' }, 'disassemble').batch_no).toBe('T-1');
  // It may be the number of a kit that was put together a moment ago.
  const typed = { ...apart, batch_no: made.batch_no };
  // Only a change of the action clears the number, so one that equals `made_up` can still be typed
  // in for a disassembly.
  expect(withKitNumber(typed, 'batch_no')).toEqual({});
});

test('batch and expiry date go with a batch-wise kit alone', () => {
  const typed = { batch_no: ' T-1 ', expiry_date: '2027-01-31', location_id: '2', remark: ' ' };
  const sent = {
    kit_item_id: 64,
    action: 'assemble',
    qty: 1,
    trans_date: '2026-04-01',
    location_id: 2,
  };
  // Spaces around the batch number are cut off, and a remark of spaces alone is left out.
  expect(kitBody(values(typed))).toEqual({ ...sent, batch_no: 'T-1', expiry_date: '2027-01-31' });
  expect(kitBody(values({ ...typed, kit: { item: { stock_eff: 1 } } }))).toEqual(sent);
});
