import { expect, test } from 'vitest';
import { dayBookLine } from './day-book';

test.each([
  [{ p_or_m: 1, amount: 0, dr_amount: 0, cr_amount: 250 }, true, 250],
  [{ p_or_m: 1, dr_amount: 0, cr_amount: 250 }, true, 250],
  [{ p_or_m: 1, debit: 0, credit: 500 }, true, 500],
  [{ p_or_m: -1, debit: '1,250.50', cr_amount: 3 }, false, 1250.5],
  [{ dr_amount: 80 }, false, 80],
  [{ amount: 'none' }, false, 0],
])('%j is a credit: %s, of %d', (line, isCredit, amount) => {
  expect(dayBookLine(line)).toMatchObject({ isCredit, amount });
});
