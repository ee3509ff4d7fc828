/*
 * Checks the way of a bank statement from the sheet to remembered rules. Sheets with differing
 * headings must come out as the same kind of lines, each with its side and a positive amount.
 * Suggestions are then laid over those lines, and the last test picks out the lines that become
 * rules. Lines are told apart by `rowIndex`, which counts dropped rows too.
 */
import { expect, test } from 'vitest';
import type { Cell } from '@/shared/spreadsheet';
import {
  readStatementRows,
  rulesToSave,
  type StatementPreviewRow,
  withLedger,
  withSuggestions,
} from './statement-preview';

const paid = (amount: number) => ({ type: 'BCPmt', amount });
const received = (amount: number) => ({ type: 'BCRct', amount });

// A case holds its name, the heading row, and pairs of a sheet row with the fields expected of its
// line. A lone letter is read by its heading: 'D' under 'Dr/Cr' finds "dr" and is paid, but under
// 'Withdrawal/Deposit' it finds "deposit" and is received. 'Address' is no debit column, as "dr"
// counts only as a whole word. 'Txn No.' serves as the date column where no heading says "date";
// since 'S40211' is no date, the lines are then kept undated.
test.each<[string, Cell[], [Cell[], object][]]>([
  [
    'withdrawals and deposits',
    ['Date', 'Narration', 'Withdrawal Amt.', 'Deposit Amt.'],
    [
      [['03/04/2026', ' UPI/ASHA ', '1,25,000.00', ''], { ...paid(125_000), date: '03/04/2026' }],
      [['03/04/2026', 'NEFT', 0, 250.5], received(250.5)],
    ],
  ],
  [
    'a description, which is no credit',
    ['Txn Date', 'Description', 'Ref No', 'Debit', 'Credit'],
    [
      [['1-4-26', 'UPI', 436_500, '', '70'], { ...received(70), ref_no: '436500', date: '1-4-26' }],
      [['1-4-26', 'NEFT', '', 80, ''], { ...paid(80), narration: 'NEFT', ref_no: '' }],
    ],
  ],
  [
    'short words, each with its column',
    ['Address', 'Amount (Cr.)', 'Amount DR', 'Particulars'],
    [
      [['CR road', 5, '', 'UPI'], received(5)],
      [['', '', 6, 'UPI'], paid(6)],
    ],
  ],
  ['one amount', ['Amount', 'Details'], [[[-500, 'ATM'], received(500)]]],
  [
    'one amount and its side',
    ['Narration', 'Amount', 'Dr / Cr', 'Balance'],
    [
      [['ATM', '500.00', 'DR', 900], paid(500)],
      [['UPI', 70, 'Cr.', 970], received(70)],
    ],
  ],
  [
    'both sides in one column',
    ['Narration', 'Withdrawal (Dr)/ Deposit (Cr)', 'Balance'],
    [
      [['ATM', '500.00(Dr)', '900.00(Cr)'], paid(500)],
      [['UPI', '70.00(Cr)', '970.00(Cr)'], received(70)],
    ],
  ],
  [
    'numbered transactions',
    ['Txn No.', 'Txn Date', 'Value Date', 'Description', 'Chq./Ref.No.', 'Dr/Cr', 'Amount'],
    [
      [
        ['S40211', '03-04-2026', '04-04-2026', 'ATM', '000417', 'D', '500.00'],
        { ...paid(500), date: '03-04-2026', ref_no: '000417' },
      ],
      [['S40212', '03-04-2026', '04-04-2026', 'UPI', '', 'C', '70.00'], received(70)],
    ],
  ],
  [
    'no dates beside their numbers',
    ['Txn No.', 'Particulars', 'Withdrawal (Dr)', 'Deposit (Cr)'],
    [
      [['S40211', 'ATM', '500.00', ''], { ...paid(500), date: 'S40211' }],
      [['S40212', 'UPI', '', '70.00'], received(70)],
    ],
  ],
  [
    'sides in full',
    ['Value Date', 'Narration', 'Dr/Cr', 'Amount (INR)'],
    [
      [['03/04/26', 'ATM', 'Withdrawal', '500.00'], paid(500)],
      [['03/04/26', 'UPI', 'Deposit', '70.00'], received(70)],
      [['03/04/26', 'Fee', 'DEBIT', '5.90'], paid(5.9)],
    ],
  ],
  [
    'sides by the first letters of their heading',
    ['Value Date', 'Narration', 'Amount', 'Withdrawal/Deposit'],
    [
      [['03/04/26', 'ATM', '500.00', 'W'], paid(500)],
      [['03/04/26', 'UPI', '70.00', 'D'], received(70)],
    ],
  ],
  [
    'a side that is that of the balance',
    ['Txn Date', 'Narration', 'Withdrawal Amt.', 'Deposit Amt.', 'Balance', 'Dr/Cr'],
    [
      [['03/04/26', 'ATM', '500.00', '', '900.00', 'Cr'], paid(500)],
      [['03/04/26', 'UPI', '', '70.00', '830.00', 'Dr'], received(70)],
    ],
  ],
])('a sheet with %s, below what a bank writes above it', (_, head, lines) => {
  // None of these may pass for the heading row. 'Amounts in INR' does name an amount, but no
  // narration stands beside it.
  const above = [['State Bank', ''], [], ['Account', 123_456], ['Amounts in INR', '']];
  const rows = readStatementRows([...above, head, ...lines.map(([row]) => row)]);
  expect(rows).toMatchObject(lines.map(([, line]) => line));
});

const head = ['Date', 'Narration', 'Amount'];
/**
 * A new reading at each call, so that two calls can stand for two files.
 */
const read = () => {
  // The opening balance goes for want of an amount. The total has both narration and amount, and
  // goes because it has no date while other lines do. That leaves rows 1 and 3.
  const lines = readStatementRows([
    head,
    ['01-04-2026', 'Opening balance', ''],
    ['01-04-2026', 'UPI/ASHA', 10],
    ['Total', 'of the page', 20],
    ['2 Apr 2026', 'UPI/KAVERI', 30],
  ]);
  return { reading: lines, lines };
};
const suggest = (rowIndex: number, keyword: string, confidence: number | null = 91) => ({
  ...{ rowIndex, keyword, suggestedAccId: '2', suggestedAccName: 'Asha Traders' },
  ...{ confidence, suggestedMode: 'UPI' },
});

test('rows that are no lines are counted and dropped', () => {
  expect(read().lines.map(({ rowIndex }) => rowIndex)).toEqual([1, 3]);
  expect(readStatementRows([])).toEqual([]);
  expect(readStatementRows([head])).toEqual([]);
});

test('a suggestion fills its line, and one that comes late changes neither a choice nor another file', () => {
  const asked = read();
  const [, second] = asked.lines;
  // 'AT' still fills the keyword, but with two letters it is not ticked to be remembered.
  const { lines } = withSuggestions(asked, asked, [suggest(1, 'ASHA'), suggest(3, 'AT', null)]);
  const matched = { acc_id: 2, acc_name: 'Asha Traders', source: 'matched', checked: true };
  expect(lines).toMatchObject([
    { ...matched, mode: 'UPI', keyword: 'ASHA', rememberRule: true, confidence: 91 },
    { ...matched, keyword: 'AT', rememberRule: false, confidence: undefined },
  ]);

  const chosen = asked.lines.map((line) =>
    line === second ? withLedger(line, 12, 'Kaveri Projects') : line,
  );
  // The reading is still the one asked about, but its second line has been given ledger 12 since,
  // so the answer for row 3 must not replace that choice.
  const late = withSuggestions({ ...asked, lines: chosen }, asked, [suggest(3, 'ASHA')]);
  expect(late.lines).toEqual(chosen);
  expect(withSuggestions(read(), asked, [suggest(1, 'ASHA')])).toEqual(read());
});

test('a rule needs its tick, a ledger and three letters', () => {
  const [line] = read().lines as [StatementPreviewRow];
  const ready = { ...withLedger(line, 2, 'Asha Traders'), rememberRule: true, keyword: ' ASHA ' };
  // Only the first and the last make a rule. '   A' has four characters but one letter once
  // trimmed, and the equal rules at both ends are not merged.
  const lines = [
    ready,
    { ...ready, keyword: '   A' },
    { ...ready, rememberRule: false },
    withLedger(ready, undefined, ''),
    ready,
  ];
  const rule = { keyword: 'ASHA', acc_id: 2 };
  expect(rulesToSave(lines)).toEqual([rule, rule]);
});
