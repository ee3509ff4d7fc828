import { confirm } from '@/shared/feedback';
import type { RightsByKey } from './user-permissions';

/**
 * Asked before somebody's own rights become these. Whoever shuts himself out of the page of rights cannot
 * undo it, and there may be nobody else who can.
 */
export async function keepsAccess(rights: RightsByKey): Promise<boolean> {
  return (
    rights.permission?.read === 1 ||
    confirm({
      title: 'Your Own Rights',
      message:
        'Without "View" on "User Permission" you can no longer open this page. Only somebody else who has it can give it back to you.',
      action: 'Save',
      danger: true,
    })
  );
}
