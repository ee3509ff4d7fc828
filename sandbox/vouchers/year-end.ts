/*
 * Works out what the closing of a year needs, in two halves. The functions that take a desk read
 * balances, stock and ledgers, and offer figures and accounts to choose from. Those whose names
 * end in `Lines` take the fields that were sent, without a desk, and turn them into debit and
 * credit lines. In the lines for result and depreciation, the single line against the many is
 * summed from them, so that both sides agree.
 */
import { subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { addDays, financialYearOf, firstDay } from '../calendar';
import { type Desk, text } from '../desk';
import { refuse } from '../envelope';
import { groupOf } from '../parties';
import { ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import { countedStock, ledgerBalances } from './postings';

type Fields = Record<string, unknown>;

/**
 * A party without a group counts as the code '' and is left out. The result keeps the order of the
 * parties, not that of the codes, which decides what comes first in `fixedAssets`.
 */
function ledgersIn(desk: Desk, ...codes: string[]): PartyRow[] {
  return desk
    .read<PartyRow>('parties')
    .filter((party) => codes.includes(groupOf(party, desk)?.group_code ?? ''));
}

/**
 * The word must be given in lower case, because only the name is lowered before the search.
 */
const isNamed =
  (word: string) =>
  ({ party_name }: PartyRow) =>
    party_name.toLowerCase().includes(word);

/** What the stock was worth on a day: as it was counted last, else as the books began. */
function stockWorth(desk: Desk, day: string): number {
  // A count of 0 stands as the worth; only a missing count falls back to the opening stock, which
  // is summed whatever the day.
  const opening = desk.read('opening-stock').map(({ amount }) => amount);
  return countedStock(desk, day) ?? sumDecimals(opening);
}

/** The result of a period, and the accounts that it can go to. */
export function resultOf(desk: Desk, { from_date, to_date }: Fields) {
  const [from, to] = [text(from_date), text(to_date)];
  const balanceOf = ledgerBalances(desk, { from, to });
  // Credit less debit, so income comes out positive and expenses negative. An expense ledger with
  // 300 debited and 20 credited gives -280, which the minus below turns into a `total_expense` of
  // 280.
  const moved = (nature: string) =>
    sumDecimals(
      desk
        .read<PartyRow>('parties')
        .filter((party) => groupOf(party, desk)?.nature === nature)
        .map(({ id }) => balanceOf(id))
        .map(({ credit, debit }) => subtractDecimal(credit, debit)),
    );
  const total_income = moved('Income');
  const total_expense = -moved('Expenses');
  // The stock at the start is that of the evening before `from`, so that a count made on the first
  // day itself belongs to the period.
  const opening_stock_amount = stockWorth(desk, addDays(from, -1));
  const closing_stock_amount = stockWorth(desk, to);
  // With income of 1,000, expenses of 700, closing stock of 250 and opening stock of 200 the
  // result is 350. A result of exactly 0 is called a profit.
  const net_pnl_amount = sumDecimals([
    total_income,
    -total_expense,
    closing_stock_amount,
    -opening_stock_amount,
  ]);
  const ledger = desk.find<PartyRow>('parties', ledgerIds.profitAndLoss);
  return {
    net_pnl_amount,
    pnl_type: net_pnl_amount < 0 ? 'LOSS' : 'PROFIT',
    opening_stock_amount,
    closing_stock_amount,
    total_income,
    total_expense,
    pnl_account: { acc_id: ledger?.id, ledger_name: ledger?.party_name },
    capital_accounts: ledgersIn(desk, 'CP', 'RS').map((party) => ({
      acc_id: party.id,
      ledger_name: party.party_name,
      group_name: groupOf(party, desk)?.name,
    })),
  };
}

/** The fixed assets with their book values on a day, and where their depreciation may go. */
export function fixedAssets(desk: Desk, { trans_date }: Fields) {
  const to = text(trans_date);
  // Movements are taken from the first day of the financial year in which the day falls, up to
  // that day.
  const balanceOf = ledgerBalances(desk, { from: firstDay(financialYearOf(to)), to });
  const accounts = ledgersIn(desk, 'EI', 'ED').filter(isNamed('depreciation'));
  // The first account found is the default, and there is none if no name fits. The closing balance
  // changes its sign: -40,000 is shown as a book balance of 40,000.
  return {
    depreciation_accounts: accounts.map(({ id, party_name }) => ({ id, party_name })),
    default_depr_acc_id: accounts[0]?.id,
    assets: ledgersIn(desk, 'FA').map(({ id, party_name }) => ({
      acc_id: id,
      ledger_name: party_name,
      book_balance: -balanceOf(id).closing,
    })),
  };
}

export function bankInterestAccounts(desk: Desk) {
  const offered = (ledgers: readonly PartyRow[]) =>
    ledgers.map(({ id, party_name }) => ({ id, party_name }));
  // Interest and TDS accounts must fit by group and by name; a ledger in the right group without
  // the word in its name is not offered.
  return {
    bank_accounts: offered(ledgersIn(desk, 'BA', 'BOL', 'BOA', 'SL', 'UL')),
    interest_income_accounts: offered(ledgersIn(desk, 'II').filter(isNamed('interest'))),
    interest_expense_accounts: offered(ledgersIn(desk, 'EI').filter(isNamed('interest'))),
    tds_accounts: offered(ledgersIn(desk, 'CA', 'DT').filter(isNamed('tds'))),
  };
}

const line = (c_or_d: 'CR' | 'DR', acc_id: unknown, amount: unknown, remark?: unknown) => ({
  acc_id,
  c_or_d,
  amount: toNumber(amount),
  remark,
});

/**
 * Anything that is not an array counts as no items, so the callers can map over it without asking.
 */
const itemsOf = (items: unknown): Fields[] => (Array.isArray(items) ? items : []);

/** The shares stand on one side, the result on the other. */
export function resultLines({ pnl_type, net_pnl_amount, pnl_acc_id, allocations }: Fields) {
  const isProfit = pnl_type === 'PROFIT';
  const shares = itemsOf(allocations);
  const left = subtractDecimal(net_pnl_amount, sumDecimals(shares.map(({ amount }) => amount)));
  // A difference of up to 0.01 passes, as shares may not divide evenly.
  if (Math.abs(left) > 0.01) throw refuse('The shares must add up to the result.');
  const capital = shares.map(({ acc_id, amount, remark }) =>
    line(isProfit ? 'CR' : 'DR', acc_id, amount, remark),
  );
  // Summed from the shares and not taken from `net_pnl_amount`, so the lines balance even when a
  // rounding difference was let through. Three shares of 333.33 for a result of 1,000 post 999.99
  // on both sides.
  const total = sumDecimals(capital.map(({ amount }) => amount));
  return [line(isProfit ? 'DR' : 'CR', pnl_acc_id, total), ...capital];
}

/**
 * Credits the assets one by one and debits their sum to the depreciation account.
 */
export function depreciationLines({ depr_acc_id, items }: Fields) {
  const assets = itemsOf(items).map(({ acc_id, depr_amount, remark }) =>
    line('CR', acc_id, depr_amount, remark),
  );
  return [line('DR', depr_acc_id, sumDecimals(assets.map(({ amount }) => amount))), ...assets];
}

export function bankInterestLines(sent: Fields) {
  const { interest_type, bank_acc_id, interest_acc_id, amount, tds_acc_id, tds_amount } = sent;
  // Whatever is not `PAID` is treated as interest received. Tax fields play no part in interest
  // paid.
  if (interest_type === 'PAID') {
    return [line('DR', interest_acc_id, amount), line('CR', bank_acc_id, amount)];
  }
  // Of interest of 1,000 with 100 deducted, the bank is debited 900 and the tax account 100,
  // against 1,000 credited to interest. Without a deduction above 0 the tax line is left out.
  return [
    line('DR', bank_acc_id, subtractDecimal(amount, tds_amount)),
    ...(Number(tds_amount) > 0 ? [line('DR', tds_acc_id, tds_amount)] : []),
    line('CR', interest_acc_id, amount),
  ];
}
