/*
 * Checks how a tax class yields its tax type and mode, and which class is picked for a party. One
 * list of classes serves the picking tests, first with the firm's state passed in, then with that
 * state read from a stubbed localStorage. Because of that stub, a cleanup follows each test.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { pickTaxClassForParty, resolveTaxMode, type TaxClass, taxTypeOfClass } from './tax-class';
import { userData } from './user-storage';

afterEach(() => {
  vi.unstubAllGlobals();
  userData.forget();
});

// After the class come the fallback type, the fallback code and the expected type. SALESGSTACC
// matches neither code pattern, so there the fallback '3' decides.
test.each<[string, TaxClass | undefined, string | undefined, string | undefined, number]>([
  ['its type, whatever its code', { tax_type: '2', tax_class: 'SALESGSTACC' }, '1', undefined, 2],
  ['its code without a type', { tax_type: '', tax_class: 'SalesIGSTAcc' }, '1', undefined, 2],
  ['its code without tax', { tax_class: 'EXPORTTFACC' }, '1', undefined, 3],
  ['an export with tax', { tax_class: 'EXPORTGSTACC' }, '1', undefined, 2],
  ['the fallback for a plain code', { tax_class: 'SALESGSTACC' }, '3', undefined, 3],
  ['the code of the form while the class loads', undefined, '1', 'EXEMPTACC', 3],
  ['local when nothing is known', undefined, undefined, undefined, 1],
])('a tax class is judged by %s', (_, taxClass, fallback, code, type) => {
  expect(taxTypeOfClass(taxClass, fallback, code)).toBe(type);
});

test('the mode of a document follows the class chosen by id', () => {
  const classes: TaxClass[] = [{ id: 7, tax_type: 2 }];
  expect(resolveTaxMode(classes, '7')).toBe('central');
  // No class has the id 8, so the fallback type '3' decides.
  expect(resolveTaxMode(classes, 8, '3')).toBe('none');
  expect(resolveTaxMode(undefined, 7, undefined, 'SALESGSTACC')).toBe('local');
});

/**
 * The order matters: the URP class stands first, so a registered party reaches 'gst' by its name,
 * not by its position.
 */
const classes: TaxClass[] = [
  { id: 'urp', tax_class: 'SALESURPACC', name: 'Sales to unregistered', tax_type: 1, sp_type: 2 },
  { id: 'gst', tax_class: 'SALESGSTACC', tax_type: 1, sp_type: 2, is_default: 1 },
  { id: 'igst', tax_class: 'SALESIGSTACC', tax_type: 2, sp_type: 2 },
  { id: 'buy', tax_class: 'PURGSTACC', tax_type: 1, sp_type: '1' },
];

// A state_code of 0 or an empty one gives way to the first two digits of the GSTIN: 27 against the
// firm's 24 picks 'igst'.
test.each([
  ['registered in another state', { tin_no: '27AAAAA0000A1Z5' }, 'igst'],
  ['registered in the same state', { gstin: '24aaaaa0000a1z5', state_code: '' }, 'gst'],
  ['unregistered in the same state', { state_code: '24' }, 'urp'],
  ['URP for a number, another state', { tin_no: 'urp', state_code: 9 }, 'igst'],
  ['whose state is written as 0', { tin_no: '27AAAAA0000A1Z5', state_code: 0 }, 'igst'],
  ['known by the id of its state alone', { state_id: '4008' }, 'igst'],
  ['nothing known', {}, 'urp'],
])('a party %s gets its class', (_, party, id) => {
  const choice = { party, taxClasses: classes, firmStateCode: '24', spType: 2 };
  expect(pickTaxClassForParty(choice)?.id).toBe(id);
});

test('only classes of the side asked for are chosen', () => {
  const party = { state_code: 24 };
  const choice = { party, taxClasses: classes, firmStateCode: 24 };
  expect(pickTaxClassForParty({ ...choice, spType: 1 })?.id).toBe('buy');
  // These classes tell their sides, so an unmatched side leaves nothing instead of offering them
  // all.
  expect(pickTaxClassForParty({ ...choice, spType: 3 })).toBeUndefined();
  expect(pickTaxClassForParty({ ...choice, party: null })).toBeUndefined();
  expect(pickTaxClassForParty({ ...choice, taxClasses: [] })).toBeUndefined();
});

describe("the firm's state", () => {
  const session = (value: object) => ({ nv_user_session: value });

  // The first row would end in 'igst' if the session's 7 came before the open firm's 24.
  test.each([
    ['of the open firm', session({ active_firm: { state_code: 24 }, state_code: 7 }), 'gst'],
    ['of its GSTIN', session({ firm: { firm_gstin: '24AAAAA0000A1Z5' } }), 'gst'],
    [
      'of its GSTIN where the code is 0',
      session({ active_firm: { state_code: '0', gstin: '27AAAAA0000A1Z5' } }),
      'igst',
    ],
    ['of the settings', { firm_settings: { FIRM: { state_code: '24' } } }, 'gst'],
    ['of another firm', session({ firm: { state_code: '27' } }), 'igst'],
    ['unknown counts as the same', {}, 'gst'],
  ])('%s decides', (_, stored: Record<string, object>, id) => {
    vi.stubGlobal('localStorage', {
      getItem: (key: string) => (key in stored ? JSON.stringify(stored[key]) : null),
    });
    const party = { tin_no: '24AAAAA0000A1Z5' };
    // Without firmStateCode the stub has to supply the state; without spType 'buy' stays in the
    // list, but 'gst' comes before it.
    expect(pickTaxClassForParty({ party, taxClasses: classes })?.id).toBe(id);
  });
});
