import type { BadgeTone } from '../Badge';

export interface ReportHubGroup {
  /** A hub with a single group needs none. */
  title?: string;
  items: readonly ReportHubCard[];
}

export interface ReportHubCard {
  title: string;
  subtitle?: string;
  /** Whoever may open it sees the card. */
  route: string;
  /** The key of a read right that the card asks besides. */
  permissionKey?: string;
  icon: string;
  /** Of the icon. */
  tone?: BadgeTone;
}

/** The cards that somebody may read, in the groups that have any. */
export function readableGroups(
  groups: readonly ReportHubGroup[],
  mayRead: (card: ReportHubCard) => boolean,
): readonly ReportHubGroup[] {
  return groups
    .map((group) => ({ ...group, items: group.items.filter(mayRead) }))
    .filter(({ items }) => items.length > 0);
}
