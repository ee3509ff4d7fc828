// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import { continued, type Numbering, renumbered } from '@/shared/voucher-number/voucher-number';
import { entryModes, modeOfEntry } from './entry-modes';
import { closingLine } from './gst-closing';
import {
  entryBody,
  evenChecks,
  type JournalValues,
  newJournalEntry,
  otherDayQuestion,
  setOffBody,
  setOffChecks,
  storedJournalEntry,
  wholeEntry,
} from './journal-entry';
import { type LedgerLine, newEntry, type Side, signedAmount, totalsOf } from './ledger-lines';

// The chosen financial year has to be set before the tests run: where no series fits, the expected
// prefix "GSTHVL/26-27/" contains it.
localStorage.setItem('nv_selected_fy', '2026-2027');

const { standard, 'gst-havala': havala } = entryModes;

/**
 * A valid line with only side and amount to give. Whatever a test cares about beyond that goes
 * into `more`, which is spread last and so wins.
 */
const line = (c_or_d: Side, amount: number, more: Partial<LedgerLine> = {}): LedgerLine => ({
  id: '',
  acc_id: '40',
  ledger_name: 'Office Rent',
  party_category: 4,
  system_code: '',
  c_or_d,
  amount,
  remark: '',
  lockedAcc: false,
  ...more,
});

/**
 * A free entry on a fixed day, made without any series or proposed number.
 */
const values = (...lines: LedgerLine[]): JournalValues => ({
  ...newJournalEntry(standard, { series: [], next: {} }),
  trans_date: '2026-06-30',
  lines,
});

// The cases lie close around the tolerance: a gap of 0.001 still counts as even, one of 0.002 does
// not, although both sides then read 100.00.
test.each([
  [100.0005, undefined],
  [100.001, undefined],
  [100.002, 'Total DR: 100.00, Total CR: 100.00, Diff: -0.00'],
  [90, 'Total DR: 100.00, Total CR: 90.00, Diff: 10.00'],
])('a debit of 100 against a credit of %d', (credit, difference) => {
  const failure = firstFailure(evenChecks(2), values(line('DR', 100), line('CR', credit)));
  // `&&` passes an expected `undefined` through unchanged, so the even cases assert that there is
  // no failure.
  expect(failure?.message).toBe(difference && `The difference amount must be zero. ${difference}`);
});

test('an entry keeps a number', () => {
  const even = values(line('DR', 100), line('CR', 100));
  // Clearing the number by way of `renumbered` also settles the fields that hang together with it,
  // as the form would.
  const emptied = renumbered(even, { trans_no: '' }, standard.number, []);
  expect(firstFailure(evenChecks(2), even)).toBeUndefined();
  expect(firstFailure(evenChecks(2), { ...even, ...emptied })?.message).toBe(
    'Voucher Number is required.',
  );
});

// The same single line is refused by the checks of a free entry and accepted by those of a
// set-off, which still refuse an entry with no lines.
test('a single line is enough only where the service adds the opposite one', () => {
  const single = values(line('DR', 100));
  expect(firstFailure(evenChecks(2), single)?.message).toMatch(/at least two ledger lines/);
  expect(firstFailure(setOffChecks, single)).toBeUndefined();
  expect(firstFailure(setOffChecks, values())?.message).toMatch(/load or add at least one/);
});

test('a new line proposes what is missing, unless the service adds it', () => {
  const rules = { isEven: true, places: 2, remark: '' };
  // Puts side and amount into one text, so that an empty amount shows up as a side followed by a
  // blank.
  const propose = (...lines: LedgerLine[]) => {
    const { c_or_d, amount } = newEntry(lines, rules);
    return `${c_or_d} ${amount}`;
  };
  // Debits of 750.50 against a credit of 600 leave 150.50 missing on the credit side.
  expect(propose(line('DR', 500), line('DR', 250.5), line('CR', 600))).toBe('CR 150.50');
  expect(propose(line('CR', 600), line('DR', 500))).toBe('DR 100.00');
  // As floating-point numbers 0.1 and 0.2 add up to slightly more than 0.3. That remainder must
  // not be proposed as an amount.
  expect(propose(line('CR', 0.3), line('DR', 0.1), line('DR', 0.2))).toBe('DR ');

  const setOff = { isEven: false, places: 2, remark: 'GST HAVALA' };
  // `as const` keeps "CR" as a side; otherwise it would widen to a plain string and not fit the
  // type.
  const last = { ...newEntry([], setOff), c_or_d: 'CR', amount: '5' } as const;
  // The side of the last line is kept, but its amount of 5 is not, and the remark comes from the
  // rules.
  expect(newEntry([line('CR', 5)], setOff, last)).toMatchObject({
    c_or_d: 'CR',
    amount: '',
    remark: 'GST HAVALA',
  });
});

test('the sign of a difference is that of its exact value', () => {
  // The exact difference is -0.002. It rounds to 0.00 and still keeps its minus, which shows on
  // which side the excess lies.
  const { difference } = totalsOf([line('DR', 100), line('CR', 100.002)]);
  expect(signedAmount(difference, 2, '₹')).toBe('-₹0.00');
});

test('each mode has a series of its own', () => {
  // Each row is found in another way: the first by prefix and type, the second by "JV" regardless
  // of case, and the third by its type alone, as its prefix says nothing of GST.
  const series = [
    { vou_prefix: 'GSTJRNL/26-27/', order_type: 'GSTJRNL' },
    { vou_prefix: 'jv/26-27/' },
    { vou_prefix: 'SET/', order_type: 'GSTHVL' },
  ];
  // The proposed number belongs to the prefix of the free series. The other modes take over the 7
  // but put their own prefix before it.
  const numbering = { series, next: { trans_prefix: 'jv/26-27/', trans_no: 7 } };
  const numberOf = (mode: keyof typeof entryModes, from: Numbering = numbering) =>
    newJournalEntry(entryModes[mode], from).trans_number;
  expect(numberOf('standard')).toBe('jv/26-27/7');
  expect(numberOf('gst-havala')).toBe('SET/7');
  expect(numberOf('gst-journal')).toBe('GSTJRNL/26-27/7');
  // The only series is neither default nor named JV. The free mode still falls back to it, while
  // the GST mode makes a prefix from its letters and the year.
  const others = { ...numbering, series: [{ vou_prefix: 'X/' }] };
  expect([numberOf('standard', others), numberOf('gst-havala', others)]).toEqual([
    'X/7',
    'GSTHVL/26-27/7',
  ]);

  // A ready-made number is kept as it stands only where its prefix is that of the mode. For the
  // other series it is put together anew, without the padding.
  const whole = { ...numbering.next, trans_number: 'jv/26-27/0007' };
  expect(numberOf('standard', { series, next: whole })).toBe('jv/26-27/0007');
  expect(numberOf('gst-havala', { series, next: whole })).toBe('SET/7');
  // The default series wins over the one named JV, even though it comes later. With nothing
  // proposed, counting begins at 1.
  const usual = [...series, { vou_prefix: 'GEN/', is_default: 1 }];
  expect(numberOf('standard', { series: usual, next: {} })).toBe('GEN/1');

  const { trans_prefix, trans_no, trans_number } = newJournalEntry(standard, numbering);
  const chosen = renumbered(
    { trans_prefix, trans_no, trans_number },
    { trans_prefix: 'SET/' },
    standard.number,
    series,
  );
  // A proposed or typed number is not padded, but one that the service answers is filled up to
  // four digits, so 7 becomes 0007.
  expect(chosen.trans_number).toBe('SET/7');
  expect(continued(chosen, { trans_no: 7 }, standard.number, series).trans_number).toBe('SET/0007');
});

test('a stored entry is sent with all its lines, under whichever names they came', () => {
  // The two lines name their account and ledger differently, and the second has an account id of
  // 0, which must give way to `party_id`.
  const stored = {
    id: 9,
    trans_prefix: 'GSTHVL/26-27/',
    trans_no: 3,
    trans_number: 'GSTHVL/26-27/0003',
    trans_date: '2026-06-30 00:00:00',
    order_type: 'GSTHVL',
    ledgerList: [
      { id: 1, vou_acc_id: 90, acc_name: 'CGST Tax', p_or_m: -1, amount: '3000.00' },
      { id: 2, acc_id: 0, party_id: 62, party_name: 'CGST Output', p_or_m: 1, amount: '3000.00' },
    ],
  };
  // The record is unwrapped from `data`, and its `order_type` leads back to the mode it was made
  // in.
  const entry = wholeEntry({ data: stored });
  expect(entry && modeOfEntry(entry)).toBe(havala);
  const body = entryBody(storedJournalEntry(entry ?? {}));
  expect(body).toMatchObject({ trans_number: 'GSTHVL/26-27/0003', trans_date: '2026-06-30' });
  // The side is derived from `p_or_m`, where -1 is DR and 1 is CR. Ids become texts, the amount
  // becomes a number, and the time is cut off the date.
  expect(body.itemData).toEqual([
    {
      id: '1',
      row_index: 0,
      acc_id: '90',
      ledger_name: 'CGST Tax',
      party_category: 4,
      c_or_d: 'DR',
      p_or_m: -1,
      amount: 3000,
      remark: '',
    },
    expect.objectContaining({ acc_id: '62', ledger_name: 'CGST Output', p_or_m: 1 }),
  ]);
  // An answer without any list of lines does not count as a whole entry, so it cannot be sent back
  // with its lines lost.
  expect(wholeEntry({ data: { id: 9, trans_no: 3 } })).toBeUndefined();
  // A posting type that no GST mode claims is edited like a free entry.
  expect(modeOfEntry({ order_type: 'PNLHVL' })).toBe(standard);
});

test('closing balances become locked lines that belong to their day', () => {
  // The set-off is optional in the type of a mode, though this mode has one.
  const gst = havala.gst as NonNullable<typeof havala.gst>;
  const row = { acc_id: 90, ledger_name: 'CGST Tax', system_code: 'CLCGSTACC', cl_balance: 3000 };
  // A side given in the row beats the one that the positive balance would suggest, and the amount
  // loses its sign and the fraction beyond two decimals.
  const loaded = closingLine({ ...row, amount: '-3000.004', c_or_d: 'DR' }, gst);
  expect(loaded).toMatchObject({ amount: 3000, c_or_d: 'DR', lockedAcc: true });
  // With neither side nor amount in the row, both follow from the balance.
  expect(closingLine(row, gst)).toMatchObject({ amount: 3000, c_or_d: 'CR' });
  expect(closingLine({ ...row, cl_balance: -5, amount: '0.00' }, gst)).toMatchObject({
    amount: 5,
    c_or_d: 'DR',
  });

  // One locked line from the loading and one free line, with balances from another day than the
  // entry's date.
  const setOff = { ...values(loaded, line('CR', 1)), balances_of: '2026-05-31' };
  expect(otherDayQuestion(setOff)).toBe(
    'The GST closing balances are those of 31-05-2026. Save all the same?',
  );
  // The question goes away once the dates agree, and likewise when no loaded line is left, since
  // free lines belong to no day.
  expect(otherDayQuestion({ ...setOff, trans_date: '2026-05-31' })).toBe('');
  expect(otherDayQuestion({ ...setOff, lines: [line('CR', 1)] })).toBe('');

  // The exact set of keys is asserted, so neither the number nor the day of the balances slips
  // into the request for a new entry.
  const body = setOffBody({ ...setOff, trans_prefix: '' }, gst);
  expect(Object.keys(body)).toEqual([
    'vou_name_s',
    'trans_date',
    'trans_prefix',
    'order_type',
    'remark',
    'itemData',
  ]);
  // An emptied prefix is replaced by the order type and a slash.
  expect(body).toMatchObject({ trans_prefix: 'GSTHVL/', order_type: 'GSTHVL' });
  // Both lines end up with the remark of the set-off: the loaded one carried it already, and the
  // free one had none.
  expect(body.itemData).toMatchObject([
    { c_or_d: 'DR', p_or_m: -1, remark: 'GST HAVALA' },
    { c_or_d: 'CR', p_or_m: 1, remark: 'GST HAVALA' },
  ]);
});
