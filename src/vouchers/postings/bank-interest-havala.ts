/*
 * Keeps the state of a form that books bank interest received or paid, and turns it into preview
 * lines and a request. The functions that react to loaded accounts, created accounts or a changed
 * field return partial values, which the caller merges into the form before going on. Preview,
 * completeness check and request take their figures from the same amount calculation, so they
 * agree on what counts as tax. Tax plays a part for received interest alone. The check has to pass
 * before the request is built, since the request converts ids without testing them.
 */
import { textOf } from '@/core/answers';
import { bookedAmount, subtractDecimal } from '@/core/decimal';
import type { Check } from '@/shared/form/checks';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { journalCode } from '../journals/journal-entry';
import type { Side } from '../journals/ledger-lines';
import {
  accountOptions,
  type HavalaAccount,
  type HavalaValues,
  newHavala,
  numberPart,
} from './havala';

/**
 * A list that is null or absent becomes an empty list of options.
 */
type AccountList = readonly HavalaAccount[] | null;

/** The accounts that interest can move between. */
export interface BankInterestOptions {
  bank_accounts?: AccountList;
  interest_income_accounts?: AccountList;
  interest_expense_accounts?: AccountList;
  tds_accounts?: AccountList;
}

type Options = readonly SearchableSelectOption[];

export interface InterestAccounts {
  banks: Options;
  income: Options;
  expense: Options;
  tds: Options;
}

/**
 * One shared object serves as the starting value, so lists are replaced by copies and not changed
 * in place.
 */
export const noAccounts: InterestAccounts = { banks: [], income: [], expense: [], tds: [] };

export interface BankInterestValues extends HavalaValues {
  interest_type: 'RECEIVED' | 'PAID';
  accounts: InterestAccounts;
  bank_acc_id: string;
  interest_acc_id: string;
  amount: string;
  has_tds: boolean;
  tds_acc_id: string;
  tds_amount: string;
  /** From then on the narration follows the choices no longer. */
  is_remark_typed: boolean;
}

export const bankInterestKey = 'BINTHVL';

/** What an earlier opening has left: it serves until the accounts have been read anew. */
export type KnownAccounts = Pick<BankInterestValues, 'accounts' | 'tds_acc_id'>;

/**
 * The bank and the interest account start blank even when earlier accounts are known; of the ids,
 * just the TDS account is carried over.
 */
export function newBankInterest(known: KnownAccounts): BankInterestValues {
  return {
    ...newHavala(bankInterestKey),
    interest_type: 'RECEIVED',
    ...known,
    bank_acc_id: '',
    interest_acc_id: '',
    amount: '',
    has_tds: false,
    tds_amount: '',
    is_remark_typed: false,
  };
}

const firstId = ([first]: Options) => textOf(first?.value);

export function interestAccounts({ interest_type, accounts }: BankInterestValues): Options {
  return interest_type === 'RECEIVED' ? accounts.income : accounts.expense;
}

/**
 * Needs the current values, because the interest type decides which list the default comes from
 * and an existing choice takes precedence.
 */
export function withAccounts(
  options: BankInterestOptions,
  values: BankInterestValues,
): Partial<BankInterestValues> {
  const accounts: InterestAccounts = {
    banks: accountOptions(options.bank_accounts, 'Bank'),
    income: accountOptions(options.interest_income_accounts, 'Account'),
    expense: accountOptions(options.interest_expense_accounts, 'Account'),
    tds: accountOptions(options.tds_accounts, 'TDS'),
  };
  // The label is compared in capitals, so "Tds receivable 26-27" matches although another TDS
  // account may come before it.
  const receivable = accounts.tds.find(({ label }) =>
    label.toUpperCase().includes('TDS RECEIVABLE'),
  );
  // The two ids follow opposite rules: a chosen interest account outlasts a new reading, while the
  // TDS account is set anew from the list and the earlier one stays just when the list yields no
  // id.
  return {
    accounts,
    // A choice among the accounts that served meanwhile stands.
    interest_acc_id: values.interest_acc_id || firstId(interestAccounts({ ...values, accounts })),
    tds_acc_id: textOf(receivable?.value) || firstId(accounts.tds) || values.tds_acc_id,
  };
}

/** An account that was created here is offered with the others of its field. */
export function withCreatedAccount(
  { accounts, interest_type }: BankInterestValues,
  key: string,
  account: SearchableSelectOption,
): Partial<BankInterestValues> {
  const interest = interest_type === 'RECEIVED' ? 'income' : 'expense';
  // Any key other than the bank and TDS fields is taken for the interest field, whose list depends
  // on the type.
  const list = key === 'bank_acc_id' ? 'banks' : key === 'tds_acc_id' ? 'tds' : interest;
  // The new account goes to the front of a copied list, so it also becomes the default when
  // firstId next reads that list.
  return { accounts: { ...accounts, [list]: [account, ...accounts[list]] } };
}

/**
 * Option values are turned into text for the comparison, because the form holds ids as strings.
 */
const nameOf = (id: string, options: Options, otherwise: string) =>
  options.find(({ value }) => String(value) === id)?.label ?? otherwise;

/** What else changes with a choice. */
export function followInterestChange(
  values: BankInterestValues,
  changed: keyof BankInterestValues,
): Partial<BankInterestValues> {
  if (changed === 'remark') return { is_remark_typed: true };
  // The tick survives for received interest alone. Without it the amount is emptied too, so an old
  // figure cannot return when the tick is set again.
  const has_tds = values.has_tds && values.interest_type === 'RECEIVED';
  // Spreading false adds nothing, so fields that need no change are absent from the result. A new
  // type needs a new interest account, since income and expense have separate lists.
  return {
    ...(changed === 'interest_type' && { interest_acc_id: firstId(interestAccounts(values)) }),
    ...(!has_tds && { has_tds, tds_amount: '' }),
    ...(!values.is_remark_typed && { remark: usualRemark(values) }),
  };
}

/**
 * Without a bank the narration is empty, even if an interest account is already set.
 */
function usualRemark({ bank_acc_id, interest_type, accounts }: BankInterestValues): string {
  if (!bank_acc_id) return '';
  const done = interest_type === 'RECEIVED' ? 'credited' : 'charged';
  return `Bank Interest ${done} by ${nameOf(bank_acc_id, accounts.banks, 'Bank Account')}`;
}

export function interestAmounts(values: BankInterestValues) {
  const { interest_type, has_tds } = values;
  const amount = bookedAmount(values.amount);
  const tds = interest_type === 'RECEIVED' && has_tds ? bookedAmount(values.tds_amount) : 0;
  // Tax above the interest gives a net of 0 and not a negative line: 1200 on 1000 shows 0, while
  // isInterestComplete refuses the entry.
  return { amount, tds, net: Math.max(0, subtractDecimal(amount, tds)) };
}

export function isInterestComplete(values: BankInterestValues): boolean {
  const { trans_date, bank_acc_id, interest_acc_id, tds_acc_id } = values;
  const { amount, tds } = interestAmounts(values);
  // A TDS account matters just when there is tax to book.
  const hasTdsAccount = tds === 0 || tds_acc_id !== '';
  const isChosen = Boolean(trans_date && bank_acc_id && interest_acc_id);
  // Tax must be strictly smaller than the interest: 999.99 on 1000 passes, 1000 does not, so the
  // bank line keeps an amount.
  return isChosen && amount > 0 && tds >= 0 && tds < amount && hasTdsAccount;
}

export interface PreviewLine {
  side: Side;
  account: string;
  amount: number;
}

/** The lines that the journal is to have; none while anything that they need is missing. */
export function interestLines(values: BankInterestValues): PreviewLine[] {
  const { interest_type, accounts, bank_acc_id, interest_acc_id, tds_acc_id } = values;
  const { amount, tds, net } = interestAmounts(values);
  // A missing date or TDS account does not hold the preview back; the tax line then carries a
  // general name.
  if (!bank_acc_id || !interest_acc_id || amount <= 0) return [];
  const bank = nameOf(bank_acc_id, accounts.banks, 'Bank Account');
  const interest = nameOf(interest_acc_id, interestAccounts(values), 'Interest Account');
  // Interest paid has no tax line, so both sides carry the full amount.
  if (interest_type === 'PAID') {
    return [
      { side: 'DR', account: interest, amount },
      { side: 'CR', account: bank, amount },
    ];
  }
  const tdsLine: PreviewLine = {
    side: 'DR',
    account: nameOf(tds_acc_id, accounts.tds, 'TDS Receivable'),
    amount: tds,
  };
  // Net and tax add up to the credit as long as the tax lies between zero and the interest, for
  // example 900 + 100 = 1000.
  return [
    { side: 'DR', account: bank, amount: net },
    ...(tds > 0 ? [tdsLine] : []),
    { side: 'CR', account: interest, amount },
  ];
}

export const interestChecks: readonly Check<BankInterestValues>[] = [
  {
    message: 'Please complete all required fields and verify TDS < Interest Amount.',
    fails: (values) => !isInterestComplete(values),
  },
];

/**
 * An empty id would become 0 here, so interestChecks must have passed. The TDS account is sent
 * along with tax alone, whereas tds_amount is sent even when it is 0.
 */
export function bankInterestHavalaRequest(values: BankInterestValues) {
  const { amount, tds } = interestAmounts(values);
  return {
    vou_name_s: journalCode,
    trans_date: values.trans_date,
    ...numberPart(values, bankInterestKey),
    order_type: 'BANKINTHVL',
    interest_type: values.interest_type,
    bank_acc_id: Number(values.bank_acc_id),
    interest_acc_id: Number(values.interest_acc_id),
    amount,
    ...(tds > 0 && { tds_acc_id: Number(values.tds_acc_id) }),
    tds_amount: tds,
    remark: values.remark.trim(),
  };
}
