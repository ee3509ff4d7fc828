import { allAccountGroups } from '@/core/lookups/catalogues';
import { collection } from '../collection';
import type { Api } from '../desk';

export default function groups(api: Api): void {
  collection(api, {
    path: 'groups',
    rows: () => allAccountGroups.map(({ id, name, code }) => ({ id, name, group_code: code })),
    search: ['name', 'group_code'],
  });
}
