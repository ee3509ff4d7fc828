/*
 * Checks how challanLedgersIn binds ledgers to the cells of a challan, and how a line finds its
 * cell by ledger or by name. The expected numbers of the first three tests run in column order:
 * amount, interest, penalty, fees, other.
 */
import { expect, test } from 'vitest';
import { cellOfLedger, cellOfName, challanLedgersIn } from './challan-grid';

interface Ledger {
  id: number;
  system_code?: string;
}

const boundTo = (lists: Record<string, readonly Ledger[]>) => {
  const ledgers = challanLedgersIn({ data: { lookups: lists } });
  return (row: string) =>
    ledgers.filter(({ head }) => head === row).map(({ ledgerId }) => ledgerId);
};

test('the cells of a tax take its ledgers in their order, then those of a new firm', () => {
  const ledgersOf = boundTo({ igst_ledgers: [{ id: 201 }, { id: 202 }, { id: 203 }] });
  expect(ledgersOf('igst')).toEqual([201, 202, 203, 86, 88]);
  expect(ledgersOf('cess')).toEqual([100, 102, 104, 101, 103]);
});

test('a system code goes before the order, and its ledger stands in no other cell', () => {
  // Ledger 300 stands second among the IGST ledgers, but its code names the fees of CGST. So IGST
  // interest falls back to 87, and 300 takes the CGST fees before 304, which is fourth there. The
  // id 0 counts as no ledger, which leaves 90 for the CGST amount.
  const ledgersOf = boundTo({
    igst_ledgers: [{ id: 201 }, { id: 300, system_code: 'CLCGSTFEESACC' }, { id: 203 }],
    cgst_ledgers: [{ id: 0 }, { id: 302 }, { id: 303 }, { id: 304 }],
  });
  expect(ledgersOf('igst')).toEqual([201, 87, 203, 86, 88]);
  expect(ledgersOf('cgst')).toEqual([90, 302, 303, 300, 93]);
});

test('no built-in ledger serves two cells', () => {
  // The firm's list already uses 86, the usual ledger for fees, so fees take the first free one of
  // the same tax, 89.
  const ledgersOf = boundTo({ igst_ledgers: [{ id: 85 }, { id: 86 }, { id: 87 }] });
  expect(ledgersOf('igst')).toEqual([85, 86, 87, 89, 88]);
});

test('a line leads back to the cell of its ledger', () => {
  const ledgers = challanLedgersIn({ lookups: { sgst_ledgers: [{ id: 7 }, { id: 8 }] } });
  expect(cellOfLedger({ vou_acc_id: 0, acc_id: '8' }, ledgers)).toMatchObject({
    head: 'sgst',
    column: 'interest',
  });
  expect(cellOfLedger({ vou_acc_id: 999 }, ledgers)).toBeUndefined();
});

// Column words must stand alone and are tried with interest first, so "Penalty and Interest" is
// interest and "Integrated" is no INT. IGST, CGST and SGST are also found inside a longer word.
test.each([
  ['CGST Interest', 'cgst interest'],
  ['IGST Penalty and Interest', 'igst interest'],
  ['IGST - Integrated Tax', 'igst amount'],
  ['SGST Pen.', 'sgst penalty'],
  ['IGST Penal Charges', 'igst penalty'],
  ['Late fee (Cgst)', 'cgst fees'],
  ['GST Cess Others', 'cess other'],
  ['GSTCESS', 'cess amount'],
  ['OUTPUTIGST18', 'igst amount'],
  ['Processing Fee', undefined],
])('a line on "%s" is shown as %s', (acc_name, cell) => {
  const found = cellOfName({ acc_name });
  expect(found && `${found.head} ${found.column}`).toBe(cell);
});
