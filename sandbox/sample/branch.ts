/*
 * Holds the sample parties, goods, category and unit that only the branch firm has, and puts them
 * behind the rows common to both firms. The tuples become full rows once, when the module loads,
 * and withBranchRows adds them by table name.
 */
import type { Firm, Row } from '../books';
import { type PartyTuple, parties, trader } from './parties';
import { type ItemTuple, itemFrom, items } from './products';

/**
 * Must stay the id of the Mumbai firm in sampleFirms.
 */
const branchId = 2;

const customers: PartyTuple[] = [
  [
    'Arnala Fisheries',
    'AAGFA3318P',
    '27',
    'Virar',
    '401303',
    'Arnala Beach Road',
    'Sachin Koli',
    15,
  ],
  [
    'Konkan Cold Storage',
    'AAHCK5527J',
    '27',
    'Ratnagiri',
    '415612',
    'Mirkar Wada',
    'Amol Surve',
    30,
  ],
  ['Matunga Flower Stall', '', '27', 'Mumbai', '400019', 'Bhandarkar Road', 'Lata Shinde', 0],
  [
    'Sahyadri Trekking Gear',
    'AAKFS9146D',
    '27',
    'Pune',
    '411004',
    'Deccan Gymkhana',
    'Tanvi Bhide',
    30,
  ],
];

/**
 * Customers and suppliers are numbered in one run above the highest shared party id, so the two
 * suppliers follow directly on the four customers.
 */
const suppliers: PartyTuple[] = [
  [
    'Bhiwandi Rope Works',
    'AADFB7083C',
    '27',
    'Bhiwandi',
    '421302',
    'Kalher Village',
    'Yusuf Ansari',
    30,
  ],
  [
    'Sassoon Dock Chandlers',
    'AAECS2264V',
    '27',
    'Mumbai',
    '400005',
    'Colaba',
    'Xerxes Batliwala',
    21,
  ],
];

/**
 * This id and the one of the tin are used by the goods and again by the category and unit rows
 * below; both places must agree.
 */
const marineSupplies = 12;
const tin = 10;

/**
 * Their positions start at items.length, so they carry on the count of the shared items.
 */
const goods: ItemTuple[] = [
  ['Hull Paint Red 5 L', marineSupplies, tin, '3208', 1640, 1990],
  ['Deck Light 30 W', marineSupplies, 1, '8539', 780, 960],
  ['Bilge Pump Switch', marineSupplies, 1, '8536', 305, 420],
];

/** What only the branch knows, behind everything that both firms have. */
const ofBranch: Record<string, readonly Row[]> = {
  parties: [
    ...customers.map((tuple, at) => trader(tuple, 1, 28 + at)),
    ...suppliers.map((tuple, at) => trader(tuple, 2, 11 + at)),
  ].map((party, at) => ({ ...party, id: Math.max(...parties.map(({ id }) => id)) + 1 + at })),
  items: goods.map((tuple, at) => itemFrom(tuple, items.length + at)),
  categories: [{ id: marineSupplies, category_name: 'Marine Supplies', parent_id: 0 }],
  units: [{ id: tin, unit_name: 'TIN', description: 'Tins' }],
};

/** The rows of a table that both sample firms have, in the branch with its own behind them. */
export function withBranchRows<T extends Row>(
  { id }: Firm,
  table: string,
  rows: readonly T[],
): T[] {
  // The result is a new array either way, but its row objects are the shared ones. A table without
  // branch rows is merely copied.
  return id === branchId ? [...rows, ...((ofBranch[table] ?? []) as T[])] : [...rows];
}
