/*
 * Checks how rates stored under various names become four slots, and when typed slots outrank the
 * tax type.
 */
import { expect, test } from 'vitest';
import { chargedSlots, splitTaxRates } from './tax-rates';

// Both arrays run IGST, CGST, SGST, CESS, first within the state, then between states. The rounded
// halves would add up to 0.26, so the total of 0.25 has to be read before them.
test.each([
  ['one total', { gst_per: '18' }, [0, 9, 9, 0], [18, 0, 0, 0]],
  ['an empty slot before the total', { tax_1_per: '', gst_per: 18 }, [0, 9, 9, 0], [18, 0, 0, 0]],
  ['two halves', { tax_2_per: 6, tax_3_per: 6 }, [0, 6, 6, 0], [12, 0, 0, 0]],
  ['CGST alone', { cgst_per: 6 }, [0, 6, 6, 0], [12, 0, 0, 0]],
  ['CESS beside IGST', { igst_per: 28, cess_per: 12 }, [0, 14, 14, 12], [28, 0, 0, 12]],
  [
    'halves that were rounded',
    { cgst_per: 0.13, sgst_per: 0.13, gst_per: 0.25 },
    [0, 0.125, 0.125, 0],
    [0.25, 0, 0, 0],
  ],
  ['no record', undefined, [0, 0, 0, 0], [0, 0, 0, 0]],
])('%s is split for the tax class', (_, record, local, central) => {
  expect(Object.values(splitTaxRates(record, 'local'))).toEqual(local);
  expect(Object.values(splitTaxRates(record, 'central'))).toEqual(central);
  expect(Object.values(splitTaxRates(record, 'none'))).toEqual([0, 0, 0, 0]);
});

// The slots are IGST, CGST, SGST. 18 equals 9 + 9, so the tax type decides; 5 does not, so the
// halves are dropped.
test.each([
  ['IGST beside halves of another rate', [5, 9, 9], [5, 0, 0], [5, 0, 0]],
  ['IGST alone', [5, 0, 0], [5, 0, 0], [5, 0, 0]],
  ['unequal halves alone', [0, 9, 2.5], [0, 9, 2.5], [0, 9, 2.5]],
  ['one rate named twice', [18, 9, 9], [0, 9, 9], [18, 0, 0]],
  ['a total alone', [0, 0, 0], [0, 6, 6], [12, 0, 0]],
])('%s is charged as it stands, else by the tax type', (_, slots, local, central) => {
  const [tax_1_per = 0, tax_2_per = 0, tax_3_per = 0] = slots;
  // The total of 12 counts only where all three slots are 0.
  const line = { tax_1_per, tax_2_per, tax_3_per, tax_4_per: 1, gst_per: 12 };
  expect(Object.values(chargedSlots(line, 1))).toEqual([...local, 1]);
  expect(Object.values(chargedSlots(line, 2))).toEqual([...central, 1]);
});
