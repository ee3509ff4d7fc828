/*
 * Checks ledger entries from end to end: a stored or new ledger is opened, fields are changed one
 * at a time with what follows from them, and the body to be sent is compared. The helper `sent`
 * plays the part of the form, so the rules for groups, sides and taxes are tested together rather
 * than function by function.
 */
import { expect, test } from 'vitest';
import { accountGroups } from '@/core/lookups/catalogues';
import type { Party } from '@/core/party';
import {
  followLedgerChange,
  type LedgerEntries,
  ledgerBody,
  ledgerEntries,
} from './ledger-entries';

/** The body after a ledger was opened and these fields were filled one by one. */
function sent(ledger: Party, changes: Partial<LedgerEntries> = {}) {
  let entries = ledgerEntries(ledger, accountGroups);
  // The changes apply in the order they are written, which matters where a side is chosen before
  // the group.
  for (const [key, value] of Object.entries(changes)) {
    entries = { ...entries, [key]: value };
    const changed = key as keyof LedgerEntries;
    // Follows after the new value is in, since the rule reads the new group or switch from the
    // entries.
    entries = { ...entries, ...followLedgerChange(entries, changed, accountGroups) };
  }
  // A ledger without id yields an empty text, which the body keeps as the mark of a new record.
  return ledgerBody(entries, String(ledger.id ?? ''), accountGroups);
}

const dutiesAndTaxes = 28;
const expenses = 13;
const tdsOnRent = {
  id: 43,
  party_name: 'TDS on Rent',
  group_id: dutiesAndTaxes,
  tax_type: 'TDS',
  tds_applicable: 'NO',
  tds_per: '2.00',
  tds_limit: 30000,
  tds_class_id: 26,
};
/**
 * Taxes that do not apply are sent as zeros, not left out.
 */
const noTds = { tds_per: 0, tds_limit: 0, tds_acc_id: 0, tds_class_id: 0 };
const noTcs = { tcs_applicable: 'NO', tcs_per: 0, tcs_limit: 0 };

test('a tax ledger keeps its rate, and applies no tax itself', () => {
  // `toEqual` also rules out further fields. The typed TCS rate of 5 comes out as 0, because a tax
  // ledger sends the blank settings in place of its entries.
  expect(sent(tdsOnRent, { tcs_per: '5' })).toEqual({
    id: 43,
    party_category: 4,
    party_name: 'TDS on Rent',
    group_id: dutiesAndTaxes,
    balance_type: 1,
    op_balance: 0,
    tax_type: 'TDS',
    tds_applicable: 'NO',
    tds_per: 2,
    tds_limit: 30000,
    tds_acc_id: 0,
    tds_class_id: 26,
    ...noTcs,
  });
});

// Each row holds a name, the ledger as opened, the changes and the part of the body that matters.
// A stored balance of -500 opens as 500 on the debit side and is sent as 500 with type -1, whereas
// a typed -500 keeps its sign and the credit side. Group 99 is not offered, so its own code "dt"
// makes it a tax ledger until group 98 is chosen, which clears the code.
test.each<[string, Party, Partial<LedgerEntries>, object]>([
  [
    'another group drops the taxes and keeps the rest',
    { ...tdsOnRent, op_balance: -500 },
    { group_id: expenses },
    { party_name: 'TDS on Rent', op_balance: 500, balance_type: -1, tax_type: '', ...noTds },
  ],
  [
    'so does another group of taxes',
    { ...tdsOnRent, group_id: 99, group_code: 'DT' },
    { group_id: dutiesAndTaxes },
    { tax_type: '', ...noTds },
  ],
  [
    'a group that is not offered is known by its own code',
    { ...tdsOnRent, group_id: 99, group_code: 'dt' },
    {},
    { group_id: 99, tax_type: 'TDS', tds_per: 2 },
  ],
  [
    'whose code means nothing for the next group',
    { ...tdsOnRent, group_id: 99, group_code: 'dt' },
    { group_id: 98, tax_type: 'GST' },
    { group_id: 98, tax_type: '' },
  ],
  [
    'TDS without a rate',
    { group_id: expenses },
    { tds_applicable: 'YES-FROM-LIMIT', tds_limit: '1000' },
    { id: '', tax_type: '', tds_applicable: 'YES-FROM-LIMIT', tds_per: 0, tds_limit: 1000 },
  ],
  [
    'TDS and TCS switched off again',
    { group_id: expenses, tds_applicable: 'YES-FROM-START', tds_acc_id: 43, tcs_per: 1 },
    { tds_applicable: 'NO', tcs_applicable: 'NO' },
    { ...noTds, ...noTcs },
  ],
  ['what the firm owns, on the debit side', {}, { group_id: 23 }, { balance_type: -1 }],
  ['what it owes, on the credit side', { group_id: 23 }, { group_id: 21 }, { balance_type: 1 }],
  [
    'a side that was chosen by hand, in whatever group',
    { group_id: expenses },
    { side: 'Dr', group_id: 21 },
    { balance_type: -1 },
  ],
  ['a balance without sign', { opening_balance: 500 }, {}, { op_balance: 500, balance_type: 1 }],
  [
    'a typed minus sign goes along with the side',
    {},
    { op_balance: '-500' },
    { op_balance: -500, balance_type: 1 },
  ],
])('%s', (_, ledger, changes, body) => {
  // Compares only the fields a row names, so the rest of the body may differ.
  expect(sent(ledger, changes)).toMatchObject(body);
});
