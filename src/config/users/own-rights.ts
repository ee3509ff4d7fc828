import { confirm } from '@/shared/feedback';
import type { ChosenUser } from './user-choice';
import type { RightsByKey } from './user-permissions';

/**
 * Asked before somebody's own rights become these. Whoever shuts himself out of the page of rights cannot
 * undo it, and there may be nobody else who can.
 */
export async function keepsAccess(
  { permission }: RightsByKey,
  { isOwner }: ChosenUser,
): Promise<boolean> {
  const canChange = isOwner || permission?.write === 1 || permission?.modify === 1;
  if (permission?.read === 1 && canChange) return true;
  const message =
    permission?.read === 1
      ? 'Without "Add" and "Edit" on "User Permission" you can no longer change any rights. Only somebody else who has them can give them back to you.'
      : 'Without "View" on "User Permission" you can no longer open this page. Only somebody else who has it can give it back to you.';
  return confirm({ title: 'Your Own Rights', message, action: 'Save', danger: true });
}
