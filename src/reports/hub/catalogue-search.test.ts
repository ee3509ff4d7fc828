/*
 * Checks the catalogue search against the real report catalogue: the groups a chip and a search
 * text leave, the number on each chip, and that a card has either an endpoint or a route. The
 * expected numbers are those of that catalogue, so adding or removing a report changes them.
 */
import { expect, test } from 'vitest';
import {
  type ChosenCategory,
  categoryChips,
  groupsOfCards,
  summaryOfGroups,
} from './catalogue-search';
import { reportCatalogue, reportHubRoutes } from './report-catalogue';

test.each<[chosen: ChosenCategory, search: string, summary: string]>([
  ['All', '', '35 reports in 6 groups'],
  ['All', '  ', '35 reports in 6 groups'],
  ['All', ' Vendor ', '4 reports in 2 groups'],
  ['Store', 'store', '5 reports in 1 group'],
  ['Sales', 'register', '1 report in 1 group'],
  ['Sales', 'stock', '0 reports in 0 groups'],
])('the chip %s with the search "%s" leaves %s', (chosen, search, summary) => {
  expect(summaryOfGroups(groupsOfCards(reportCatalogue, chosen, search))).toBe(summary);
});

test('chips count the cards that may be read; a category without any has none', () => {
  const counts = (entries = reportCatalogue) => categoryChips(entries).map(({ count }) => count);
  // The All chip comes first and is the sum of the rest: 4 + 4 + 5 + 16 + 4 + 2 = 35. Without the
  // four gst cards one category is empty, so its chip goes instead of showing 0.
  expect(counts()).toEqual([35, 4, 4, 5, 16, 4, 2]);
  expect(counts(reportCatalogue.filter(({ id }) => !id.startsWith('gst')))).toEqual([
    31, 4, 4, 5, 16, 2,
  ]);
});

test('each card has a screen or runs in the viewer', () => {
  for (const entry of reportCatalogue) {
    // The id is given as the message, so a failure names the card.
    expect('endpoint' in entry, entry.id).toBe(!(entry.id in reportHubRoutes));
  }
});
