/*
 * Checks the helpers behind cloning without a service: the texts for failures, searching and
 * ticking, the counts in an answer and the list of source firms. Most cases call pure functions
 * with made-up values. Only the last group replaces `getMe` with a spy, which is undone after each
 * test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { firmEntriesOf } from '@/core/session';
import {
  candidatesFailureText,
  chosenAfter,
  cloneCounts,
  cloneFailureText,
  cloneKindOf,
  isCloneable,
  loadSourceFirms,
  searchCandidates,
} from './clone-from-firm';

afterEach(() => vi.restoreAllMocks());

/**
 * The message is left empty, so the expected text has to come from the status or the response.
 */
const refused = (status: number, answer: object = {}) =>
  new ApiError('', { status, response: { status: false, ...answer } });

// Each row holds a failure, its text when reading and, where it differs, its text when cloning.
// For the 422 with both, reading shows "Invalid." while cloning prefers the field errors, joined
// to "Too many. Closed." without the blank one.
test.each<[unknown, string, string?]>([
  [refused(200), 'Request failed (HTTP 200).'],
  [refused(500, { message: 'Books are closed.' }), 'Books are closed.'],
  [refused(403, { message: 'No.' }), 'You do not have permission to clone from this firm (403).'],
  [refused(422), 'Validation failed for the selected records (422).'],
  [
    refused(422, {
      message: 'Invalid.',
      errors: { party_ids: ['Too many.', ''], year: 'Closed.' },
    }),
    'Invalid.',
    'Too many. Closed.',
  ],
  // A gateway answers with a page of its own.
  [
    new ApiError('HTTP error 503'),
    'Service temporarily unavailable (503). Please try again shortly.',
  ],
  [new ApiError('The user or firm was changed.'), 'The user or firm was changed.', undefined],
  [new TypeError('Failed to fetch'), 'Failed to load cloneable records.', undefined],
])('the failure %o', (failure, ofRead, ofClone = ofRead) => {
  expect(candidatesFailureText(failure)).toBe(ofRead);
  // Rows without a response, such as the gateway's page, check the text for reading alone.
  if (failure instanceof ApiError && failure.response) {
    expect(cloneFailureText(failure)).toBe(ofClone);
  }
});

test('copies that nobody has confirmed may have been made', () => {
  expect(cloneFailureText(new TypeError('Failed to fetch'))).toMatch(
    /^Failed to clone selected records\.\n.*may have saved it/,
  );
});

test('a search hides what was chosen before, and leaves it chosen', () => {
  const kind = cloneKindOf('party', 2);
  // Also narrows the type, as `cloneKindOf` may return undefined.
  if (!kind) throw new Error('Suppliers can be copied.');
  const candidates = [
    { id: 1, party_name: 'Aravalli Cables', state_name: 'Rajasthan' },
    { id: 2, party_name: 'Gokul Oil Mill', tin_no: '24AABFG4463N1ZK', already_exists: true },
    { id: 3, party_name: 'Raj Paints', state_name: 'Gujarat' },
  ];
  // Spaces and case do not count: 1 is found by its state Rajasthan, 3 by its name.
  const found = searchCandidates(candidates, ' RAJ ', kind);
  expect(found.map(({ id }) => id)).toEqual([1, 3]);
  // An empty search finds all three records, and `isCloneable` then drops 2, which exists already.
  expect(searchCandidates(candidates, '', kind).filter(isCloneable)).toEqual(found);

  // Id 7 is not among the ids being ticked and stays; 3 is not doubled, and 1 is added at the end.
  expect(chosenAfter([7, 3], [1, 3], true)).toEqual([7, 3, 1]);
  expect(chosenAfter([7, 3, 1], [1, 3], false)).toEqual([7]);
});

test('an answer without counts has copied everything', () => {
  expect(cloneCounts({ status: true }, 3)).toEqual({ cloned: 3, skipped: 0 });
  // A count of zero must be kept and not replaced by the number sent, which is only for a missing
  // count.
  const data = { cloned_count: 0, skipped_count: 3 };
  expect(cloneCounts({ status: true, data }, 3)).toEqual({ cloned: 0, skipped: 3 });
});

test.each<[string, () => Promise<unknown>, string[]]>([
  [
    'the answer',
    async () => ({ data: { firms: [{ id: 1 }, { id: '2', name: 'Branch' }, { id: 3 }] } }),
    ['Branch', 'Firm #3'],
  ],
  ['the user in the answer', async () => ({ data: { user: { firms: [{ id: 4 }] } } }), ['Firm #4']],
  ['what is known, after a failure', () => Promise.reject(new Error('Down')), ['Known']],
])('other firms come from %s', async (_, answer, names) => {
  vi.spyOn(apiClient, 'getMe').mockImplementation(answer as typeof apiClient.getMe);
  // Firm 1 is the open one and falls out of every list. The text id '2' is read as a number, and a
  // firm without a name is shown by its id, as in "Firm #3".
  const known = firmEntriesOf([{ id: 1 }, { id: 2, firm_name: 'Known' }]);
  const firms = await loadSourceFirms(1, known);
  expect(firms.map(({ firm_name }) => firm_name)).toEqual(names);
});
