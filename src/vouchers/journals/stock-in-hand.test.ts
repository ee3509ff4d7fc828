/*
 * Checks the closing stock form's logic: which amounts are refused, how a stored entry becomes
 * form values and then a request body, and when a second entry for one day raises a question. Only
 * the last part needs the service, and its client is replaced there.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { firstFailure } from '@/shared/form/checks';
import {
  closingStockBody,
  closingStockChecks,
  closingStockValues,
  countedBefore,
} from './stock-in-hand';

// Zero is a valid stock. A lone minus sign has no digit and so counts as missing, not as negative.
test.each([
  ['0', undefined],
  ['-0.01', 'Amount cannot be negative.'],
  ['', 'Closing Stock Amount is required.'],
  ['-', 'Closing Stock Amount is required.'],
])('a closing stock of "%s"', (closing_amount, message) => {
  const values = { trans_date: '2026-06-30', closing_amount, remark: '' };
  expect(firstFailure(closingStockChecks, values)?.message).toBe(message);
});

test('a stored entry keeps its day and its zero; without a day it is that of the year end', () => {
  const stored = { trans_date: '2026-05-01 10:30:00', closing_amount: 0, remark: null };
  const values = closingStockValues(stored, '2027-03-31');
  expect(values).toEqual({ trans_date: '2026-05-01', closing_amount: '0', remark: '' });
  // Comparing the JSON text also fixes the types: the amount goes out as the number 0 and the id
  // as 7, although both were text. The remark loses its outer spaces.
  expect(JSON.stringify(closingStockBody({ ...values, remark: ' Counted ' }, '7'))).toBe(
    '{"trans_date":"2026-05-01","closing_amount":0,"remark":"Counted","id":7}',
  );
  expect(closingStockValues({ closing_amount: '1250.50' }, '2027-03-31')).toMatchObject({
    trans_date: '2027-03-31',
    closing_amount: '1250.50',
  });
});

test.each([
  ['a second one for its day', '2026-03-31', '', '31-03-2026 is entered already: ₹98,500.00'],
  ['the same one, changed', '2026-03-31', '4', undefined],
  ['one for another day', '2026-06-30', '', undefined],
])('a closing stock that is %s', async (_, trans_date, id, told) => {
  const stored = { id: 4, trans_date: '2026-03-31 00:00:00', closing_amount: '98500' };
  // The spy sits on the client, below `readCatalogue`, so reading the catalogue is exercised too.
  // The stored day carries a time, which must not keep it from matching.
  vi.spyOn(apiClient, 'get').mockResolvedValue([stored]);
  const values = { trans_date, closing_amount: '1', remark: '' };
  const question = await countedBefore(values, id);
  if (told) expect(question?.message).toContain(told);
  else expect(question).toBeUndefined();
});
