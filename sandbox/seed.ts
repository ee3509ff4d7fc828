/*
 * Tells the books how to fill each table, as a side effect of being imported. Each call of
 * `seedTable` hands over a table name and a function that gets the firm, the day and the firm's
 * other tables. Sample firms get full data, while another firm gets the common masters and ledgers
 * and otherwise mostly empty tables. Some tables are worked out from others, such as settlements
 * from payments and journal entries, and read them through the last argument.
 */
import { type Firm, type Row, seedTable } from './books';
import { documentKinds } from './documents/kinds';
import { gstPaymentPath } from './gst/gst-payments';
import { withBranchRows } from './sample/branch';
import { sampleClosingStock } from './sample/closing-stock';
import { sampleDocuments } from './sample/documents';
import { isSampleFirm } from './sample/firms';
import { groups, systemGroups } from './sample/groups';
import { sampleGstPayments } from './sample/gst-payments';
import { journalSettlements, sampleJournals } from './sample/journals';
import { everyFirmsLedgers, withOpeningBalances } from './sample/ledgers';
import { locations, printFormats, salesZones, terms, transports } from './sample/masters';
import { sampleNotes } from './sample/notes';
import { deliveryAddresses, parties } from './sample/parties';
import { samplePayments, sampleSettlements } from './sample/payments';
import { samplePriceEffects } from './sample/price-effects';
import { categories, items, units } from './sample/products';
import { openingStock, sampleLots } from './sample/stock';
import { sampleStockJournals } from './sample/stock-journals';
import { sampleTaxPayments, sampleTaxSettlements } from './sample/tax-payments';
import { expenses, hsn, taxClasses, taxes } from './sample/taxes';
import { sampleTransportBills } from './sample/transport-bills';
import { taxPaymentPath } from './vouchers/tax-payments';
import { startingSeries } from './vouchers/voucher-series';
import { voucherTypes } from './vouchers/voucher-types';

/** What any firm starts with, also one that somebody has just created. */
const everyFirms: Record<string, readonly Row[]> = {
  units,
  hsn,
  locations,
  taxes,
  expenses,
  'tax-classes': taxClasses,
  'print-formats': printFormats,
};

/**
 * These tables exist for other firms as well, but start empty there.
 */
const sampleFirms: Record<string, readonly Row[]> = {
  'party-addresses': deliveryAddresses,
  items,
  categories,
  terms,
  transports,
  'sales-zones': salesZones,
};

/** Masters were entered on the day on which the firm began to work with the service. */
function dated<T extends Row>(row: T): T {
  // The default stands before the spread, so a row that brings its own `created_at` keeps it. The
  // result is a new object, and the shared constant is left alone.
  return { created_at: '2025-04-01 09:00:00', ...row };
}

for (const [table, rows] of Object.entries(everyFirms)) {
  seedTable(table, (firm) => withBranchRows(firm, table, rows).map(dated));
}
for (const [table, rows] of Object.entries(sampleFirms)) {
  seedTable(table, (firm) =>
    isSampleFirm(firm) ? withBranchRows(firm, table, rows).map(dated) : [],
  );
}
// The rows of the branch are put in before the opening balances, so that these are worked out over
// the complete list. Any other firm gets just the ledgers that everyone needs.
seedTable('parties', (firm, _, others) =>
  isSampleFirm(firm)
    ? withOpeningBalances(withBranchRows(firm, 'parties', parties), others)
    : everyFirmsLedgers,
);
seedTable('voucher-series', () => startingSeries(voucherTypes()).map(dated));
seedTable('groups', (firm) => (isSampleFirm(firm) ? groups : systemGroups).map(dated));
seedTable('lots', (firm, day) => (isSampleFirm(firm) ? sampleLots(day) : []));
seedTable('price-effects', (firm, day) => (isSampleFirm(firm) ? samplePriceEffects(day) : []));
seedTable('opening-stock', (firm, day, others) =>
  isSampleFirm(firm) ? openingStock(firm, day, others) : [],
);
for (const { path, code } of documentKinds) {
  // A kind of document is looked up by its code among the documents first and then among the
  // notes. One that neither knows gets an empty table instead of undefined.
  const rows = (firm: Firm, day: string) =>
    sampleDocuments(firm, day).get(code) ?? sampleNotes(firm, day).get(code) ?? [];
  seedTable(path, (firm, day) => (isSampleFirm(firm) ? rows(firm, day) : []));
}
seedTable('payments', (firm, day) => (isSampleFirm(firm) ? samplePayments(firm, day) : []));
seedTable('stock-journal', (firm, day) =>
  isSampleFirm(firm) ? sampleStockJournals(firm, day) : [],
);
seedTable('stock-in-hand', (firm, day, others) =>
  isSampleFirm(firm) ? sampleClosingStock(firm, day, others) : [],
);
seedTable('journal-entries', (firm, day, others) => {
  if (!isSampleFirm(firm)) return [];
  // The transporter's bills need the finished list, because their ids go on after it: behind 30
  // journals the first bill gets 31. They must also stay behind the journals in the table for ids
  // to rise.
  const journals = sampleJournals(firm, day, others);
  return [...journals, ...sampleTransportBills(firm, others, journals)];
});
seedTable(gstPaymentPath, (firm, day, others) =>
  isSampleFirm(firm) ? sampleGstPayments(day, others) : [],
);
seedTable(taxPaymentPath, (firm, day, others) =>
  isSampleFirm(firm) ? sampleTaxPayments(firm, day, others) : [],
);
seedTable('tax-settlements', (firm, day, others) =>
  isSampleFirm(firm) ? sampleTaxSettlements(firm, day, others) : [],
);
seedTable('settlements', (_, __, others) => {
  // The firm is not asked about here, as the rows follow from whatever the two source tables hold.
  // Settlements of payments come first, and those of journals are numbered from the next id: after
  // 12 of them, from 13.
  const ofPayments = sampleSettlements(others.rows('payments'));
  return [
    ...ofPayments,
    ...journalSettlements(others.rows('journal-entries'), ofPayments.length + 1),
  ];
});
