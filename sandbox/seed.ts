import { type Firm, type Row, seedTable } from './books';
import { documentKinds } from './documents/kinds';
import { sampleDocuments } from './sample/documents';
import { isSampleFirm } from './sample/firms';
import { groups, systemGroups } from './sample/groups';
import { colleagues, locations, salesZones, terms, transports } from './sample/masters';
import { deliveryAddresses, parties } from './sample/parties';
import { categories, items, units } from './sample/products';
import { openingStock, sampleLots } from './sample/stock';
import { hsn, taxClasses } from './sample/taxes';

/** What any firm starts with, also one that somebody has just created. */
const everyFirms: Record<string, readonly Row[]> = {
  units,
  hsn,
  terms,
  transports,
  locations,
  'tax-classes': taxClasses,
  users: colleagues,
};

const sampleFirms: Record<string, readonly Row[]> = {
  parties,
  'party-addresses': deliveryAddresses,
  items,
  categories,
  'sales-zones': salesZones,
};

for (const [table, rows] of Object.entries(everyFirms)) seedTable(table, () => [...rows]);
for (const [table, rows] of Object.entries(sampleFirms)) {
  seedTable(table, (firm) => (isSampleFirm(firm) ? [...rows] : []));
}
seedTable('groups', (firm) => (isSampleFirm(firm) ? groups : systemGroups));
seedTable('lots', (firm, day) => (isSampleFirm(firm) ? sampleLots(day) : []));
seedTable('opening-stock', (firm, day, others) =>
  isSampleFirm(firm) ? openingStock(firm, day, others) : [],
);
for (const { path, code } of documentKinds) {
  const rows = (firm: Firm, day: string) => sampleDocuments(firm, day).get(code) ?? [];
  seedTable(path, (firm, day) => (isSampleFirm(firm) ? rows(firm, day) : []));
}
