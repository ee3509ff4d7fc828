// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { emptySession, selectedYearKey, sessionKey } from '@/core/session';
import { writeJson, writeText } from '@/core/storage';
import { changeElsewhere } from './other-windows';

const session = {
  ...emptySession,
  userId: 1,
  userCode: 'asha',
  firmId: 3,
  financialYear: '2026-2027',
};
/**
 * Matches `userId` and `userCode` of the session above, as the firm below matches its `firmId`, so
 * a row departs from this window's state only where it says so.
 */
const user = { id: 1, emp_code: 'asha' };
const active_firm = { id: 3 };

beforeEach(() => localStorage.clear());

// Each row gives the stored token, session and year, compared with a window that holds token `a`.
// Books count before the token: with token `b` and firm 9, the answer is `other books`. In the
// last row the id is still 1, and the code `bina` alone tells the users apart.
test.each([
  ['nothing has changed', 'a', { user, active_firm }, '2026-2027', undefined],
  ['the token has gone', '', { user, active_firm }, '2026-2027', 'signed out'],
  ['a new token, nobody told yet', 'b', {}, '', undefined],
  ['whose books are not open yet', 'b', { user, active_firm: { id: 9 } }, '', undefined],
  ['in the same books', 'b', { user, active_firm }, '2026-2027', 'signed in again'],
  ['in another firm', 'b', { user, active_firm: { id: 9 } }, '2026-2027', 'other books'],
  ['another year', 'a', { user, active_firm }, '2025-2026', 'other books'],
  ['a colleague', 'b', { user: { id: 2 } }, '', 'another user'],
  ['a user of another service', 'b', { user: { id: 1, emp_code: 'bina' } }, '', 'another user'],
])('%s', (_, token, stored, year, change) => {
  if (token) writeText('nv_auth_token', token);
  writeJson(sessionKey, stored);
  if (year) writeText(selectedYearKey, year);
  expect(changeElsewhere(session, 'a')).toBe(change);
});
