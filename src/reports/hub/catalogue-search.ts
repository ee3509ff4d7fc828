import { finding } from '@/core/typed-text';
import { type ReportCategory, reportCategories, reportCategoryIcons } from '../report-categories';
import type { ReportCatalogueEntry } from './report-catalogue';

/** Which cards the reports hub shows. */

export type ChosenCategory = (typeof reportCategories)[number]['id'];

export interface CategoryGroup<Entry> {
  category: ReportCategory;
  entries: readonly Entry[];
}

/** The groups that have a card of the category with the sought text in what is known of it. */
export function groupsOfCards<Entry extends ReportCatalogueEntry>(
  entries: readonly Entry[],
  chosen: ChosenCategory,
  search: string,
): CategoryGroup<Entry>[] {
  const isFound = finding(search);
  const found = entries.filter(
    ({ title, description, category }) =>
      (chosen === 'All' || category === chosen) && isFound([title, description, category]),
  );
  return (Object.keys(reportCategoryIcons) as ReportCategory[])
    .map((category) => ({
      category,
      entries: found.filter((entry) => entry.category === category),
    }))
    .filter((group) => group.entries.length > 0);
}

/** The chips with the number of their cards, whatever is searched. */
export function categoryChips(entries: readonly ReportCatalogueEntry[]) {
  return reportCategories
    .map((chip) => ({
      ...chip,
      count: entries.filter(({ category }) => chip.id === 'All' || category === chip.id).length,
    }))
    .filter(({ id, count }) => id === 'All' || count > 0);
}

/** "4 reports in 2 groups" */
export function summaryOfGroups(groups: readonly CategoryGroup<unknown>[]): string {
  const cards = groups.flatMap(({ entries }) => entries).length;
  return `${counted(cards, 'report')} in ${counted(groups.length, 'group')}`;
}

function counted(count: number, noun: string): string {
  return `${count} ${noun}${count === 1 ? '' : 's'}`;
}
