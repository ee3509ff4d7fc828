import type { ListDescription } from '@/shared/list/list-description';

/**
 * For records that must stay as they are: Edit and Delete are offered, and say why not. `name` is how
 * they are called then, "System unit".
 */
export function locked<R extends object>(
  isLocked: (record: R) => boolean,
  title: string,
  name: string,
): Required<Pick<ListDescription<R>, 'canEdit' | 'canDelete'>> {
  const unlessLocked = (message: string) => (record: R) => !isLocked(record) || { title, message };
  return {
    canEdit: unlessLocked(`${name} cannot be edited.`),
    canDelete: unlessLocked(`${name} cannot be deleted.`),
  };
}
