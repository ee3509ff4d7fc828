/*
 * Checks when `keepsAccess` lets rights pass at once and when it asks. The mocked `confirm` says
 * no, so `true` can only come from the path without a question.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { confirm } from '@/shared/feedback';
import { keepsAccess } from './own-rights';
import { firstUser } from './user-choice';

vi.mock('@/shared/feedback', () => ({ confirm: vi.fn(async () => false) }));

// Forgets earlier calls, so that `lastCall` belongs to the current row. The mocked answer stays.
beforeEach(() => void vi.mocked(confirm).mockClear());

/**
 * `remove` is on in each row and must not count as a right to change anything.
 */
const right = (change: object) =>
  ({ read: 0, write: 0, modify: 0, remove: 1, approve: 0, ...change }) as const;

test.each([
  ['all that is needed', { read: 1, modify: 1 }, false, undefined],
  ['the same by the other right', { read: 1, write: 1 }, false, undefined],
  ['no way into the page', { write: 1, modify: 1 }, false, 'Without "View"'],
  ['nothing but the way in', { read: 1 }, false, 'Without "Add" and "Edit"'],
  ['nothing but the way in, as an owner', { read: 1 }, true, undefined],
])('somebody leaves himself %s', async (_, rights, isOwner, asked) => {
  const user = { ...firstUser, isOwner };
  expect(await keepsAccess({ permission: right(rights) }, user)).toBe(asked === undefined);
  if (asked) expect(vi.mocked(confirm).mock.lastCall?.[0].message).toContain(asked);
});
