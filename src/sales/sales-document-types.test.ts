// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { salesDocTypes } from './sales-document-types';

const { quotation } = salesDocTypes;

test.each([
  [{ revision_no: 0 }, '0'],
  [{ quote_rev_no: 2 }, '2'],
  [{ revision_no: null }, ''],
])('revision of %o', (record, shown) => {
  const revision = quotation.facts.find(({ label }) => label === 'Revision No');
  expect(revision?.value(record, quotation)).toBe(shown);
});
