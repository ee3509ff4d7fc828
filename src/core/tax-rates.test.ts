import { expect, test } from 'vitest';
import { splitTaxRates } from './tax-rates';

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
