// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { salesDocTypes } from './sales-document-types';

const { quotation, order, invoice, challan } = salesDocTypes;

// A revision of 0 is a real one and must be shown, while null leaves the fact blank.
test.each([
  [{ revision_no: 0 }, '0'],
  [{ quote_rev_no: 2 }, '2'],
  [{ revision_no: null }, ''],
])('revision of %o', (record, shown) => {
  const revision = quotation.facts.find(({ label }) => label === 'Revision No');
  expect(revision?.value(record, quotation)).toBe(shown);
});

test.each([
  [quotation, 'Ref No'],
  [order, 'PO No'],
  [invoice, 'PO No'],
  [challan, undefined],
])('the customer’s reference on %o', (document, ...label) => {
  // Just one field is filled, so whatever shows PO-9 reads it. A second such fact would lengthen
  // the list and fail the case.
  const told = document.facts.filter(
    (fact) => fact.value({ challan_no: 'PO-9' }, document) === 'PO-9',
  );
  expect([told[0]?.label, ...told.slice(1)]).toEqual(label);
});
