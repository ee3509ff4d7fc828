/*
 * Checks that bookingDate takes doc_date only where the form's number field is doc_no, and
 * trans_date otherwise, even though both dates are filled.
 */
import { expect, test } from 'vitest';
import type { DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';
import { bookingDate } from './sending';

test.each([
  ['trans_number', '2026-03-30'],
  ['doc_no', '2026-04-02'],
] as const)('a document whose own number is the %s is booked on %s', (field, date) => {
  const dates = { trans_date: '2026-03-30', doc_date: '2026-04-02' } as DocumentValues;
  expect(bookingDate(dates, { number: { letters: 'X', field } } as DocumentForm)).toBe(date);
});
