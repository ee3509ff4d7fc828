/*
 * Follows terms from the answers of the service onto a document and back into a save, and checks
 * the form values of a term both ways.
 */
import { expect, test } from 'vitest';
import {
  type DocumentTerm,
  termsOfNewDocument,
  termsOfStoredDocument,
  termsToSend,
  withTerm,
} from './document-terms';
import { termForm } from './term-form';

/**
 * A ticked term with id 1, of which a test names only what differs.
 */
const term = (given: Partial<DocumentTerm> = {}): DocumentTerm => ({
  term_id: 1,
  term_title: 'Payment',
  conditions: 'In 30 days.',
  selected: true,
  ...given,
});

test('a new document offers the terms of its form data, a stored one has exactly its own', () => {
  const terms = [
    { id: 1, title: 'Payment', conditions: 'In 30 days.', is_default: '1' },
    { id: 2, title: 'Returns', conditions: 'None.', is_default: 0 },
  ];
  // The mark for a default term may be a text or a number: "1" ticks the first, 0 leaves the
  // second unticked.
  const offered = termsOfNewDocument({ terms });
  expect(offered.map(({ term_id, selected }) => [term_id, selected])).toEqual([
    [1, true],
    [2, false],
  ]);
  expect(termsToSend(offered)).toEqual([
    { term_id: 1, term_title: 'Payment', conditions: 'In 30 days.' },
  ]);

  // What was sent comes back without `selected`, and is ticked because a stored document holds
  // only chosen terms.
  expect(termsOfStoredDocument({ termsData: termsToSend(offered) })).toEqual([term()]);
  for (const none of [{}, { termsData: null }, undefined]) {
    expect(termsOfStoredDocument(none)).toEqual([]);
  }
});

// Titles match without regard to case and outer blanks, so " returns " replaces the term at place
// 1. A term that matches nothing goes to the end, place 2.
test.each([
  ['id', { term_id: '2', term_title: 'Other' }, 1],
  ['title', { term_id: 'temp-5', term_title: ' returns ' }, 1],
  ['nothing', { term_id: 9, term_title: 'Freight' }, 2],
])('an added term with a known %s', (_, given, place) => {
  const terms = [term(), term({ term_id: 2, term_title: 'Returns' })];
  const added = term(given);
  expect(withTerm(terms, added).indexOf(added)).toBe(place);
});

// Sales comes first in whatever order the sides are given, and a term that names none counts as
// one for Sales.
test.each([
  ['Sales, Purchase', ['Sales', 'Purchase'], 'Sales,Purchase'],
  [['Purchase', 'Sales'], ['Sales', 'Purchase'], 'Sales,Purchase'],
  ['', ['Sales'], 'Sales'],
])('the sides of a term: %j', async (type, sides, sent) => {
  const values = termForm.start({ id: 4, title: ' A ', conditions: 'B', type, is_default: '1' });
  expect(values.sides).toEqual(sides);
  expect(await termForm.body(values, '4')).toEqual({
    id: 4,
    title: 'A',
    conditions: 'B',
    type: sent,
    is_default: 1,
  });
});
