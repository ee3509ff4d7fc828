import type { BadgeTone } from '@/shared/Badge';
import { reconStatuses } from './records';

/** What the lines of a run can be narrowed to; an empty key shows all of them. */
export const runLinesStatusTabs = [
  { key: '', label: 'All' },
  ...Object.entries(reconStatuses).map(([key, { label }]) => ({ key, label })),
];

/** Also for the statuses of older runs, which are words of the service's own. */
export function runLineStatusColor(status: string): BadgeTone {
  const text = status.toLowerCase();
  if (text.includes('match') && !text.includes('mis')) return 'success';
  if (text.includes('missing')) return 'danger';
  return text.includes('mis') ? 'warning' : 'medium';
}
