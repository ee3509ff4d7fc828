import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from './api-client';
import { ensureHsnRates, findHsn, splitTaxRates } from './tax-rates';

beforeEach(() => vi.restoreAllMocks());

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

test('an HSN row is found however its code is typed', () => {
  const rows = [{ hsn: '9983' }, { hsn_code: '8471A' }];
  expect(findHsn(rows, ' 8471a ')).toBe(rows[1]);
  expect(findHsn(rows, 9983)).toBe(rows[0]);
  expect(findHsn([{ hsn: '' }], ' ')).toBeUndefined();
  expect(findHsn(undefined, '9983')).toBeUndefined();
});

test('the HSN list is read once more only when it carries no rates', async () => {
  const rows = [{ hsn: '8471', gst_per: 18 }];
  const get = vi.spyOn(apiClient, 'get').mockResolvedValue({ data: { rows } });
  const rated = [{ hsn: '9983', tax_1_per: null }];
  expect(await ensureHsnRates(rated)).toBe(rated);
  expect(get).not.toHaveBeenCalled();

  expect(await ensureHsnRates([{ hsn: '8471' }])).toEqual(rows);
  expect(get).toHaveBeenCalledExactlyOnceWith('hsn', { page: 1, per_page: 500 });
});

test('without an answer the form keeps the HSN list that it has', async () => {
  const bare = [{ hsn: '8471' }];
  vi.spyOn(apiClient, 'get').mockResolvedValueOnce([]).mockRejectedValueOnce(new Error('offline'));
  expect(await ensureHsnRates(bare)).toBe(bare);
  expect(await ensureHsnRates(bare)).toBe(bare);
});
