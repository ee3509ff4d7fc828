import { collection } from '../collection';
import type { Api } from '../desk';

export default function groups(api: Api): void {
  collection(api, { path: 'groups', search: ['name', 'group_code'] });
}
