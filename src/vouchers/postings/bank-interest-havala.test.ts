// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import {
  type BankInterestValues,
  bankInterestHavalaRequest,
  followInterestChange,
  interestLines,
  isInterestComplete,
  newBankInterest,
  noAccounts,
  withAccounts,
} from './bank-interest-havala';

/**
 * The receivable account stands second in the TDS list, so a test that gets id 60 shows that it
 * was found by its label and not by its place.
 */
const options = {
  bank_accounts: [{ id: 39, party_name: 'Current Account' }],
  interest_income_accounts: [{ id: 57, party_name: 'Interest Received' }],
  interest_expense_accounts: [{ id: 58, party_name: 'Interest Paid' }],
  tds_accounts: [
    { id: 43, party_name: 'TDS on Rent' },
    { id: 60, party_name: 'Tds receivable 26-27' },
  ],
};

/** The form after these entries, one after the other. */
function entered(...entries: Partial<BankInterestValues>[]): BankInterestValues {
  // The opening values have to exist first, because withAccounts reads the interest type and any
  // earlier choice from them. Here it fills in interest account 57 and TDS account 60.
  const start = newBankInterest({ accounts: noAccounts, tds_acc_id: '' });
  const values = { ...start, ...withAccounts(options, start) };
  for (const entry of entries) {
    Object.assign(values, entry);
    // Just the first key of an entry is followed up, so an entry should change one field, as a
    // user would.
    const [key] = Object.keys(entry) as (keyof BankInterestValues)[];
    if (key) Object.assign(values, followInterestChange(values, key));
  }
  return values;
}

const bank = { bank_acc_id: '39' };
const interest = { amount: '1000' };
const taxed = { has_tds: true };
const paid = { interest_type: 'PAID' } as const;
const lines = (values: BankInterestValues) =>
  interestLines(values).map(({ side, account, amount }) => `${side} ${account} ${amount}`);

test('interest received with tax deducted', () => {
  const values = entered(bank, interest, taxed, { tds_amount: '100' });
  // The bank gets 1000 - 100 = 900, and both debits together equal the credit of 1000.
  expect(lines(values)).toEqual([
    'DR Current Account 900',
    'DR Tds receivable 26-27 100',
    'CR Interest Received 1000',
  ]);
  expect(bankInterestHavalaRequest(values)).toMatchObject({
    trans_number: 'BINTHVL/0001',
    order_type: 'BANKINTHVL',
    interest_type: 'RECEIVED',
    bank_acc_id: 39,
    interest_acc_id: 57,
    amount: 1000,
    tds_acc_id: 60,
    tds_amount: 100,
  });
});

test('interest paid takes no tax along', () => {
  // The type changes last, when tax has already been entered. That step must clear the tax and
  // move the interest account from 57 to 58.
  const values = entered(bank, interest, taxed, { tds_amount: '100' }, paid);
  expect(lines(values)).toEqual(['DR Interest Paid 1000', 'CR Current Account 1000']);
  const request = bankInterestHavalaRequest(values);
  expect(request).toMatchObject({ interest_acc_id: 58, tds_amount: 0 });
  expect(request).not.toHaveProperty('tds_acc_id');
});

// Tax has to stay below the interest, so 1000 on 1000 is refused. An empty field counts as no tax,
// which is why that case alone stays complete without a TDS account.
test.each([
  ['1000', false],
  ['-1', false],
  ['999.99', true],
  ['', true],
])('tax of "%s" on 1000', (tds_amount, isComplete) => {
  const values = entered(bank, interest, taxed, { tds_amount });
  expect(isInterestComplete(values)).toBe(isComplete);
  expect(isInterestComplete({ ...values, tds_acc_id: '' })).toBe(tds_amount === '');
});

test('accounts that are read once more leave the chosen one', () => {
  const { interest_income_accounts, ...others } = options;
  const more = [...interest_income_accounts, { id: 59, party_name: 'Interest on Deposits' }];
  // Id 59 is not on offer yet when it is chosen; the second reading brings it, and the choice must
  // not fall back to 57.
  const chosen = entered({ interest_acc_id: '59' });
  const again = withAccounts({ ...others, interest_income_accounts: more }, chosen);
  expect(again.interest_acc_id).toBe('59');
});

test('the narration follows the choices until somebody types in it', () => {
  expect(entered(interest).remark).toBe('');
  expect(entered(bank).remark).toBe('Bank Interest credited by Current Account');
  expect(entered(bank, paid).remark).toBe('Bank Interest charged by Current Account');
  // Typing a remark sets is_remark_typed, so the later change to PAID leaves the text alone.
  expect(entered(bank, { remark: 'Q3' }, paid).remark).toBe('Q3');
});
