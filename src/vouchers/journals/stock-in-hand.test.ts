import { expect, test } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import { closingStockBody, closingStockChecks, closingStockValues } from './stock-in-hand';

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
  expect(JSON.stringify(closingStockBody({ ...values, remark: ' Counted ' }, '7'))).toBe(
    '{"trans_date":"2026-05-01","closing_amount":0,"remark":"Counted","id":7}',
  );
  expect(closingStockValues({ closing_amount: '1250.50' }, '2027-03-31')).toMatchObject({
    trans_date: '2027-03-31',
    closing_amount: '1250.50',
  });
});
