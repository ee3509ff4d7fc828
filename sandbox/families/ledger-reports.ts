/*
 * Answers the ledger reports from the postings of all vouchers. Amounts are signed inside: a
 * credit is above zero and a debit below it, and the sign is split into an absolute amount and a
 * side when an answer is built. The summary, bank book and cash book share one function over
 * different sets of ledgers, while the statement and the day book walk through single postings
 * with a running balance. Nothing is stored here, so the figures follow the vouchers at the next
 * request.
 */
import { addDecimal, sumDecimals } from '@/core/decimal';
import { type Api, type Desk, deskOf, text } from '../desk';
import { ok, refuse } from '../envelope';
import { groupOf } from '../parties';
import type { PartyRow } from '../sample/parties';
import { bankBalances } from '../vouchers/bank-clearance';
import { type LedgerBalance, ledgerBalances, ledgerPostings, postings } from '../vouchers/postings';

type Query = Record<string, string>;

const bankGroups = ['BA', 'BOL', 'BOA'];
const cashGroups = ['CS'];

/** What ledgers held, took in and gave out, and the vouchers behind it. */
export default function ledgerReports(api: Api): void {
  api.get('/reports/ledger-summary', (request) => {
    const desk = deskOf(request);
    // group_id is split off so that the rest can pass as the period. Without it, every ledger is
    // listed.
    const { group_id, ...period } = request.req.query();
    const parties = desk
      .read<PartyRow>('parties')
      .filter((party) => !group_id || text(party.group_id) === group_id);
    return ok({ ...summary(desk, parties, period), total_ledgers: parties.length });
  });
  api.get('/reports/bank-book', (request) => {
    const desk = deskOf(request);
    // The totals and dates stay in book, and the ledgers alone are widened with what the bank has,
    // as at to_date.
    const { ledgers, ...book } = summary(desk, inGroups(desk, bankGroups), request.req.query());
    const asTheBankHasIt = ledgers.map((ledger) => {
      const { bank_cl_balance } = bankBalances(desk, ledger.id, text(book.to_date));
      return {
        ...ledger,
        bank_cl_balance: Math.abs(bank_cl_balance),
        bank_cl_type: sideOf(bank_cl_balance),
      };
    });
    return ok({ ...book, ledgers: asTheBankHasIt });
  });
  api.get('/reports/cash-book', (request) => {
    const desk = deskOf(request);
    return ok(summary(desk, inGroups(desk, cashGroups), request.req.query()));
  });
  api.get('/ledger/statement', (request) => ok(statement(deskOf(request), request.req.query())));
  api.get('/reports/day-book', (request) =>
    ok(dayBook(deskOf(request), text(request.req.query('to_date')))),
  );
}

/**
 * A ledger whose group is not found gets an empty code, which is in neither list of codes, so it
 * is left out.
 */
function inGroups(desk: Desk, codes: readonly string[]): PartyRow[] {
  return desk
    .read<PartyRow>('parties')
    .filter((party) => codes.includes(groupOf(party, desk)?.group_code ?? ''));
}

/**
 * A balance of exactly zero has no side, and gets an empty text.
 */
function sideOf(amount: number): string {
  if (amount === 0) return '';
  return amount > 0 ? 'CR' : 'DR';
}

/**
 * Opening and closing are signed and get a side; debit and credit are passed on as they are. A
 * closing of -500 leaves as 500 with DR.
 */
function asSent({ opening, debit, credit, closing }: LedgerBalance) {
  return {
    op_balance: Math.abs(opening),
    op_type: sideOf(opening),
    dr_balance: debit,
    cr_balance: credit,
    cl_balance: Math.abs(closing),
    cl_type: sideOf(closing),
  };
}

function summary(desk: Desk, parties: readonly PartyRow[], { from_date, to_date }: Query) {
  // One call prepares the balances for the period, and the function it returns is then asked for
  // one ledger after another.
  const balanceOf = ledgerBalances(desk, { from: text(from_date), to: text(to_date) });
  const ledgers = parties.map((party) => {
    const group = groupOf(party, desk);
    return {
      id: party.id,
      ledger_name: party.party_name,
      contact_person: party.contact_person,
      party_mobile: party.party_mobile,
      district_name: party.district_name,
      village_name: party.village_name,
      group_id: party.group_id,
      group_name: group?.name,
      group_code: group?.group_code,
      ...asSent(balanceOf(party.id)),
    };
  });
  // Adds up the ledgers listed, so debit and credit need not match for a single group.
  const totals = {
    dr_balance: sumDecimals(ledgers.map(({ dr_balance }) => dr_balance)),
    cr_balance: sumDecimals(ledgers.map(({ cr_balance }) => cr_balance)),
  };
  return { from_date, to_date, totals, ledgers };
}

function namesOf(desk: Desk): Map<number, string> {
  return new Map(desk.read<PartyRow>('parties').map(({ id, party_name }) => [id, party_name]));
}

/**
 * Splits a signed amount for the columns of a report: -70 gives amount 70, p_or_m -1, dr_amount 70
 * and cr_amount 0, and 70 gives the reverse.
 */
function amounts(amount: number) {
  return {
    amount: Math.abs(amount),
    p_or_m: amount > 0 ? 1 : -1,
    dr_amount: Math.max(-amount, 0),
    cr_amount: Math.max(amount, 0),
  };
}

/**
 * The ledger of one party or account. party_id is query text, so ids are compared as text, and a
 * missing or unknown one ends in a 404.
 */
function statement(desk: Desk, { party_id, from_date, to_date }: Query) {
  const party = desk.read<PartyRow>('parties').find(({ id }) => text(id) === party_id);
  if (!party) throw refuse('Ledger not found.', 404);
  const period = { from: text(from_date), to: text(to_date) };
  const { opening, debit, credit, closing } = ledgerBalances(desk, period)(party.id);
  const names = namesOf(desk);
  // Runs from the opening through the postings in the order they arrive, so the map below must not
  // be reordered. With an opening of -1000, a credit of 300 leaves -700, shown as 700 DR.
  let balance = opening;
  const transactions = ledgerPostings(desk, party.id, period).map((posting) => {
    const { voucher, other_id, amount, trans_date, trans_number, vou_name_s } = posting;
    balance = addDecimal(balance, amount);
    return {
      id: voucher.id,
      trans_date,
      trans_number,
      vou_name_s,
      vou_acc_id: other_id,
      account_name: names.get(other_id),
      c_or_d: sideOf(amount),
      ...amounts(amount),
      remark: posting.remark || text(voucher.remark),
      running_balance: Math.abs(balance),
      balance_type: sideOf(balance),
    };
  });
  return {
    party: {
      id: party.id,
      party_name: party.party_name,
      party_code: party.party_code,
      gstin: party.tin_no,
      contact: party.party_mobile,
    },
    from_date,
    to_date,
    opening_balance: Math.abs(opening),
    opening_type: sideOf(opening),
    total_debit: debit,
    total_credit: credit,
    closing_balance: Math.abs(closing),
    closing_type: sideOf(closing),
    transactions,
  };
}

/**
 * The balance is the money that the firm has, so a voucher stands here without its bank or cash account:
 * what else it credits is where money came from. A transfer between two such accounts shows both.
 */
function dayBook(desk: Desk, day: string) {
  const balanceOf = ledgerBalances(desk, { from: day, to: day });
  const money = new Set(inGroups(desk, [...bankGroups, ...cashGroups]).map(({ id }) => id));
  // Money held is a debit and so negative in the ledgers; the minus turns it round. Cash at -2000
  // and a bank at -3000 make 5000.
  const moneyIn = (column: 'opening' | 'closing') =>
    -sumDecimals([...money].map((id) => balanceOf(id)[column]));

  const posted = postings(desk).filter(({ trans_date }) => trans_date === day);
  // What touches no bank or cash account. The vouchers behind these postings can be told without
  // their money side.
  const told = posted.filter(({ ledger_id }) => !money.has(ledger_id));
  // Holds the voucher objects themselves, so the lookup below relies on all postings of a voucher
  // pointing to the same object.
  const vouchers = new Set(told.map(({ voucher }) => voucher));
  const names = namesOf(desk);
  let balance = moneyIn('opening');
  const opening_balance = balance;
  // Money postings stay in only for vouchers that have nothing else to show, which are the
  // transfers.
  const lines = posted
    .filter(({ ledger_id, voucher }) => !money.has(ledger_id) || !vouchers.has(voucher))
    .map(({ id, ledger_id, amount, remark, trans_number, vou_name_s, voucher }) => {
      // The postings of a voucher cancel out, so those left after dropping the money side add up
      // to the money gained. A receipt of 500 with 10 let off credits the party 500 and debits the
      // round-off 10: the balance grows by the 490 that reached the bank.
      balance = addDecimal(balance, amount);
      return {
        id,
        trans_number,
        vou_name_s,
        party_name: names.get(ledger_id),
        remark: remark || text(voucher.remark),
        ...amounts(amount),
        running_balance: balance,
      };
    });
  // The closing comes from the ledgers and not from the last line, so the two check each other.
  return {
    lines,
    opening_balance,
    total_debit: sumDecimals(lines.map(({ dr_amount }) => dr_amount)),
    total_credit: sumDecimals(lines.map(({ cr_amount }) => cr_amount)),
    closing_balance: moneyIn('closing'),
  };
}
