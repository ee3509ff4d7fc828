import { collection } from '../collection';
import type { Api } from '../desk';
import { refuse, refuseFields } from '../envelope';
import { type GroupRow, inherited } from '../sample/groups';

/** The groups that ledgers are classed in. */
export default function groups(api: Api): void {
  collection<GroupRow>(api, {
    path: 'groups',
    search: ['name', 'group_code', 'nature'],
    perPage: Number.POSITIVE_INFINITY,
    save: (sent, old, desk) => {
      if (old?.is_default === 1) throw refuse('System group cannot be edited.');
      const parent = desk.find<GroupRow>('groups', sent.under_group_id);
      if (!parent) throw refuseFields({ under_group_id: 'Parent Group is required.' });
      return { ...sent, ...inherited(parent), under_group_id: parent.id, is_default: 0 };
    },
  });
}
