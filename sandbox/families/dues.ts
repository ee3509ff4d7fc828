/*
 * Answers two reports on open entries: balances per party split by age, and the single bills still
 * to be paid. Both go through `debtors`, which picks the parties of one side and joins them with
 * their open postings from `openOn`. The outstandings then take the pending sum from the ledger
 * balances and use the open postings only to spread it over the age buckets, while the due
 * payments turn each open posting into a bill row. Nothing here writes to the books.
 */
import { subtractDecimal, sumDecimals } from '@/core/decimal';
import { partyCategory } from '@/core/party';
import { ageBucketLabels, defaultAgeDays, parseAgeDays } from '@/reports/age-days';
import { addDays } from '../calendar';
import { type Api, type Desk, deskOf, text } from '../desk';
import { ok } from '../envelope';
import { groupsOf } from '../grouped';
import type { PartyRow } from '../sample/parties';
import { ledgerBalances, type Posting, postings } from '../vouchers/postings';
import type { SettlementRow } from '../vouchers/settlements';

/** What customers owe and what suppliers are owed, and since when. */
export default function dues(api: Api): void {
  api.get('/reports/outstandings', (request) =>
    ok(outstandings(deskOf(request), request.req.query())),
  );
  api.get('/reports/due-payments', (request) =>
    ok(duePayments(deskOf(request), request.req.query())),
  );
}

type Query = Record<string, string>;

/** An entry that is not settled in full, with what is left of it: less than 0 where it lowers the dues. */
interface Due extends Posting {
  due: number;
}

/** Customers, or suppliers, with what is open on a day. */
function debtors(desk: Desk, isReceivable: boolean, day: string, { group_id, party_id }: Query) {
  const own = isReceivable
    ? [partyCategory.customer]
    : [partyCategory.supplier, partyCategory.vendor];
  // A customer's debt is a negative posting and a supplier's claim a positive one, so the side is
  // -1 for receivables and 1 for payables.
  const open = groupsOf(openOn(desk, day, isReceivable ? -1 : 1), ({ ledger_id }) =>
    text(ledger_id),
  );
  // Postings carry the party's id as `ledger_id`, which is what joins the two. A party without
  // open postings stays in the result with an empty list, because it may still have a balance from
  // before the books began.
  const dues = new Map<number, Due[]>(open.map((ofParty) => [ofParty[0].ledger_id, ofParty]));
  return desk
    .read<PartyRow>('parties')
    .filter(({ party_category }) => own.some((category) => category === party_category))
    .filter((party) => !group_id || text(party.group_id) === group_id)
    .filter(({ id }) => !party_id || text(id) === party_id)
    .map((party) => ({ party, dues: dues.get(party.id) ?? [] }));
}

/** Settlements count from the day on which both entries stood in the books. */
function openOn(desk: Desk, day: string, side: 1 | -1): Due[] {
  // Dates are compared as text, which works while they are written year first. The day itself is
  // included.
  const booked = postings(desk).filter(({ trans_date }) => trans_date <= day);
  const ids = new Set(booked.map(({ id }) => id));
  const settled = new Map<number, number[]>();
  for (const { debit_id, credit_id, amount } of desk.read<SettlementRow>('settlements')) {
    // A receipt dated after the cutoff must not reduce a bill in a report for an earlier day, so a
    // settlement with either entry outside the cutoff is skipped.
    if (!ids.has(debit_id) || !ids.has(credit_id)) continue;
    // One settlement uses up the same amount of both its entries.
    for (const id of [debit_id, credit_id]) settled.set(id, [...(settled.get(id) ?? []), amount]);
  }
  return booked
    .map((posting) => {
      // For a customer (side -1), an invoice of -500 with 200 settled leaves a due of 300. A
      // receipt of 300 with nothing settled gives -300, and an entry settled in full comes to 0
      // and is dropped.
      const left = subtractDecimal(
        Math.abs(posting.amount),
        sumDecimals(settled.get(posting.id) ?? []),
      );
      return { ...posting, due: Math.sign(posting.amount) === side ? left : -left };
    })
    .filter(({ due }) => due !== 0);
}

function outstandings(desk: Desk, query: Query) {
  const { from_date = '', to_date = '', days_range = '' } = query;
  // Anything but '2' means receivables, also when the parameter is absent.
  const isReceivable = query.report_type !== '2';
  const edges = parseAgeDays(days_range);
  const days = edges.length > 0 ? edges : parseAgeDays(defaultAgeDays);
  const balanceOf = ledgerBalances(desk, { from: from_date, to: to_date });
  // Turns the sign so that a positive number means money owed, whichever side is asked for.
  const owed = (balance: number) => (isReceivable ? -balance : balance);
  const rows = debtors(desk, isReceivable, to_date, query)
    .map(({ party, dues }) => {
      const { opening, debit, credit, closing } = balanceOf(party.id);
      const pending = owed(closing);
      return {
        party_id: party.id,
        party_name: party.party_name,
        village_name: party.village_name,
        contact_person: party.contact_person,
        party_mobile: party.party_mobile,
        pending_amount: pending,
        op_balance: owed(opening),
        dr_balance: debit,
        cr_balance: credit,
        ages: agesOf(dues, pending, to_date, days),
      };
    })
    .filter(({ pending_amount }) => pending_amount > 0);
  // The totals are summed from the rows that are left, so parties with nothing pending count in
  // neither. The extra 0 only makes room for the open-ended last bucket; its value is not used.
  return {
    rows,
    ranges: ageBucketLabels(days.join(',')),
    days_total: [...days, 0].map((_, at) => sumDecimals(rows.map(({ ages }) => ages[at]))),
    total_outstanding: sumDecimals(rows.map(({ pending_amount }) => pending_amount)),
  };
}

/** By the day of the bill. What was owed before the books began is older than everything in them. */
function agesOf(dues: readonly Due[], pending: number, day: string, days: readonly number[]) {
  // Each bucket runs from just above the limit before it up to its own limit. With limits 30, 60
  // and Infinity, an age of 30 falls in the first, 45 in the second and 61 in the last.
  const ages = [...days, Infinity].map((limit, at, limits) => {
    const isOfAge = (age: number) => age <= limit && (at === 0 || age > Number(limits[at - 1]));
    const ofAge = dues.filter(({ trans_date }) => isOfAge(daysBetween(trans_date, day)));
    return sumDecimals(ofAge.map(({ due }) => due));
  });
  // The ages must add up to the pending sum. With 800 pending and buckets of 0, 500 and 0, the
  // remaining 300 has no open posting behind it and goes into the last bucket.
  const older = subtractDecimal(pending, sumDecimals(ages));
  return ages.with(-1, sumDecimals([ages.at(-1), older]));
}

function daysBetween(from: string, to: string): number {
  // Dates without a time parse as UTC, so daylight saving cannot produce fractions. The result is
  // negative when `to` is the earlier day.
  return (Date.parse(to) - Date.parse(from)) / 86_400_000;
}

function duePayments(desk: Desk, query: Query) {
  const { to_date = desk.day, report_type, due_type, os_type } = query;
  const parties = debtors(desk, report_type !== 'Payable', to_date, query)
    .map(({ party, dues }) => {
      // Entries that lower the dues, such as unsettled receipts, are no bills and are left out
      // here, although they do count in the ages of the other report.
      const rows = dues
        .filter(({ due }) => due > 0)
        .map((due) => billRow(due, party, to_date))
        .filter(({ due_days }) => due_type !== 'over_due' || due_days > 0)
        .filter(({ due_days }) => due_type !== 'under_due' || due_days <= 0)
        .sort((a, b) => a.due_date.localeCompare(b.due_date));
      const { party_name, party_mobile } = party;
      return { party_id: party.id, party_name, mobile: party_mobile, ...sumsOf(rows), rows };
    })
    .filter(({ rows }) => rows.length > 0);
  const bills = parties.flatMap(({ rows }) => rows);
  const totals = sumsOf(bills);
  if (os_type === 'P') return { parties, totals };
  // Each party's rows are sorted already, but joining them puts party after party, so the flat
  // list is sorted again.
  return { bills: bills.sort((a, b) => a.due_date.localeCompare(b.due_date)), totals };
}

function billRow(
  { id, voucher, trans_number, trans_date, amount, due }: Due,
  party: PartyRow,
  day: string,
) {
  // A voucher without its own due date falls due after the party's credit days. `due_days` counts
  // from there to the report day: 1 for a bill due the day before, negative for one not yet due.
  const due_date = text(voucher.due_date) || addDays(trans_date, party.credit_days);
  // With a net amount of 500 and 200 still due, `rop_amount` is 300.
  const net_amount = Math.abs(amount);
  return {
    id,
    party_name: party.party_name,
    contact_no: party.party_mobile,
    trans_number,
    trans_date,
    due_date,
    due_days: daysBetween(due_date, day),
    net_amount,
    rop_amount: subtractDecimal(net_amount, due),
    due_amount: due,
  };
}

function sumsOf(bills: readonly ReturnType<typeof billRow>[]) {
  return {
    net_amount: sumDecimals(bills.map(({ net_amount }) => net_amount)),
    rop_amount: sumDecimals(bills.map(({ rop_amount }) => rop_amount)),
    due_amount: sumDecimals(bills.map(({ due_amount }) => due_amount)),
  };
}
