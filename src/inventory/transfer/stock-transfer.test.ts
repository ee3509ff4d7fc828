/*
 * Tests the rules of a stock transfer without drawing anything: why an entry is refused, which
 * batch it takes, what other lines leave in stock, what is sent, and why a whole transfer is
 * refused. The fixtures are built with the tested functions themselves, so a fault in one of those
 * can show in many cases. The tables lay small overrides over the fixtures and compare the message
 * of the first failing check, which puts the order of the checks to the test too.
 */
import { expect, test } from 'vitest';
import type { LocationStockRow } from '@/core/lookups/locations';
import { firstFailure } from '@/shared/form/checks';
import {
  batchAt,
  batchOfLot,
  chooseProduct,
  entryChecks,
  lineOf,
  lotsLeft,
  newEntry,
  newTransfer,
  type TransferEntry,
  type TransferValues,
  transferBody,
  transferChecks,
} from './stock-transfer';

const godown = { id: 1, location_name: 'Main Godown' };
const showroom = { id: 2, location_name: 'Showroom' };
const oil = { id: 45, item_name: 'Oil', purchase_price: 1840 };
/**
 * The number follows from the id: lot(17, 40) is batch B17 at place 1, holding 40.
 */
const lot = (unique_id: number, qty: number): LocationStockRow => ({
  ...{ item_id: 45, item_code: 'P045', item_name: 'Oil', location_id: 1, location_name: '' },
  ...{ batch_no: `B${unique_id}`, unique_id, qty, expiry_date: null },
});

/**
 * The first two locations become the defaults, so goods go from '1' to '2' unless a case says
 * otherwise.
 */
const transfer: TransferValues = newTransfer([godown, showroom]);
const entry: TransferEntry = { ...chooseProduct(newEntry, oil), qty: '1' };
/**
 * Only the number and id of the lot are kept, so the 40 here has no bearing on the checks; those
 * use the rows of each case.
 */
const chosen: TransferEntry = { ...entry, batch: batchOfLot(lot(17, 40), '1') };
/**
 * Without a named batch and without lots, the line gets the number that stands for none, 'GB' in
 * the expectations below.
 */
const lineFrom = (entry: TransferEntry, lots: LocationStockRow[] = []) =>
  lineOf(entry, batchAt('1', entry, lots));

const none =
  'No available stock at the selected source location (enable "Skip Stock Check" to force).';
/**
 * The case enters 40.50, but the message shows the normalized 40.5.
 */
const more = 'Transfer qty (40.5) exceeds available stock (40) for batch "B17".';
const unread = { error: new Error('No connection') };
/**
 * Shares id 17 with the chosen lot but holds 99. Matched by id alone, it would let 40.5 pass.
 */
const namesake = { ...lot(17, 99), batch_no: 'B18' };

// A row holds its name, overrides for the chosen entry, the lots at the source, overrides for the
// stock read, and the message expected, undefined where the entry passes.
test.each<[string, object, LocationStockRow[], object, string | undefined]>([
  ['no product', { item_id: '' }, [], {}, 'Please select a product.'],
  [
    'one place for both',
    { from_location_id: '2' },
    [],
    {},
    'Source and destination locations cannot be the same.',
  ],
  ['no quantity', { qty: '' }, [], {}, 'Transfer quantity must be greater than 0.'],
  ['all that a batch holds', { qty: '40' }, [lot(17, 40), lot(18, 99)], {}, undefined],
  ['more than that', { qty: '40.50' }, [lot(17, 40), lot(18, 99)], {}, more],
  [
    'more than that, of two batches with one id',
    { qty: '40.5' },
    [namesake, lot(17, 40)],
    {},
    more,
  ],
  [
    'a batch typed in small letters',
    { batch: { location_id: '1', batch_no: ' b17 ' }, qty: '40.5' },
    [lot(17, 40), lot(18, 99)],
    {},
    more,
  ],
  [
    'a batch that is not listed',
    { batch: { location_id: '1', batch_no: 'X' }, qty: '99' },
    [lot(17, 40), lot(18, 99)],
    {},
    undefined,
  ],
  ['nothing in stock', {}, [], {}, none],
  ['stock that could not be read', {}, [], unread, undefined],
  [
    'one of several batches, and none named',
    { batch: undefined, stock_eff: 2 },
    [lot(17, 40), lot(18, 99)],
    {},
    'Batch No. is required.',
  ],
])('"Done" with %s', (_, given, rows, stock, message) => {
  const checks = entryChecks(transfer, { rows, error: null, ...stock });
  // Some cases fail several checks. Without a quantity and without lots, the quantity is told, as
  // its check comes first.
  expect(firstFailure(checks, { ...chosen, ...given })?.message).toBe(message);
  const unchecked = entryChecks({ ...transfer, skip_stock_check: true }, { rows, error: null });
  const isOfStock = message === more || message === none;
  // The other refusals do not depend on the switch, so only the two about stock are tried with it
  // on.
  if (isOfStock) expect(firstFailure(unchecked, { ...chosen, ...given })).toBeUndefined();
});

test('another source has lots of its own', () => {
  const others = [lot(21, 5), lot(22, 5)];
  // A batch named for the place asked about is returned as it is, even when it is not among the
  // lots.
  expect(batchAt('1', chosen, others)).toEqual({
    location_id: '1',
    batch_no: 'B17',
    unique_id: '17',
  });
  // The lot chosen at place 1 stays behind, and with two lots at place 2 neither is taken by
  // itself.
  expect(batchAt('2', chosen, others)).toEqual({ location_id: '2', batch_no: 'GB' });
  expect(batchAt('2', chosen, [lot(21, 5)])).toMatchObject({ batch_no: 'B21', unique_id: '21' });
  const typed = { ...entry, batch: { location_id: '1', batch_no: 'X' } };
  // A typed number comes along because two lots lie there; batchAt would prefer a sole lot to it.
  expect(batchAt('2', typed, others)).toEqual({ location_id: '2', batch_no: 'X' });
});

test('what other lines carry away is no longer there', () => {
  const lots = [lot(17, 40), lot(18, 99)];
  // The overrides go onto the finished line, which takes 30 of lot 17 from the default source.
  const left = (given: object) => {
    const lines = [{ ...lineFrom({ ...chosen, qty: '30' }), ...given }];
    return lotsLeft(lots, entry, '1', { ...transfer, lines }).map(({ qty }) => qty);
  };
  expect(left({})).toEqual([10, 99]);
  // 40 less 40 leaves 0, and a lot with nothing left drops out of the list.
  expect(left({ qty: 40 })).toEqual([99]);
  expect(left({ from_location_id: '2' })).toEqual([40, 99]);
  expect(left({ item_id: '3' })).toEqual([40, 99]);
});

test('a line is sent with what is its own, and its lot only from where that lies', () => {
  // An empty price is left out of what is sent, while the '0' of the second line is sent as 0.
  const own = { ...chosen, to_location_id: '3', price: '', remark: ' two cracked ' };
  const lines = [lineFrom(own), lineFrom({ ...entry, price: '0' })];
  const sent = { ...transfer, trans_date: '2026-06-01', remark: ' For the fair ', lines };
  const [first, second] = [
    {
      item_id: 45,
      qty: 1,
      batch_no: 'B17',
      unique_id: '17',
      to_location_id: 3,
      remark: 'two cracked',
    },
    { item_id: 45, qty: 1, batch_no: 'GB', price: 0 },
  ];
  expect(transferBody(sent)).toEqual({
    trans_date: '2026-06-01',
    from_location_id: 1,
    to_location_id: 2,
    remark: 'For the fair',
    skip_stock_check: false,
    transfers: [first, second],
  });
  // The line has no source of its own and so follows the new default, 4. Its lot was chosen at
  // place 1, so the id is dropped and the number stays.
  const { unique_id, ...elsewhere } = first ?? {};
  expect(transferBody({ ...sent, from_location_id: '4' }).transfers[0]).toEqual(elsewhere);
});

/**
 * With a source of its own, the line stays at place 1 when a case changes the default, and only
 * its destination follows the transfer.
 */
const line = { ...lineFrom(entry), from_location_id: '1' };
test.each<[string, Partial<TransferValues>, string | undefined]>([
  [
    'one location in the store',
    newTransfer([godown]),
    'Default From and To Locations are required.',
  ],
  [
    'one place for both',
    { to_location_id: '1' },
    'From Location and To Location cannot be the same.',
  ],
  ['no lines', { lines: [] }, 'Please add at least one transfer line.'],
  [
    'a line whose own source became the default destination',
    { from_location_id: '3', to_location_id: '1' },
    'Line "Oil" cannot transfer to the same location.',
  ],
  ['a line that leads somewhere', {}, undefined],
])('a transfer with %s', (_, given, message) => {
  // The overrides come last, so a case can replace the line as well. The one with a single
  // location has no lines either, yet its missing destination is told first.
  expect(firstFailure(transferChecks, { ...transfer, lines: [line], ...given })?.message).toBe(
    message,
  );
});
