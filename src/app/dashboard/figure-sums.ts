import { recordsIn, textOf } from '@/core/answers';
import { monthNumbers, parseDate, toIsoDate } from '@/core/dates';
import { subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import type { YearBounds } from '@/core/financial-years';
import type { JsonRecord } from '@/core/json';
import { billsOf, daysOf, dueTotal, isOverdue } from '@/reports/due-bills';
import type { LedgerSummary } from '@/reports/ledger-reports';
import { monthName, monthsOf } from '@/reports/summary-months';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { signedBySide } from '@/shared/report/formats';
import { addDaysYmd } from '@/shared/report/periods';

/** The handful of sums that is left of a long report. */

export interface PartyDues {
  id: string;
  name: string;
  amount: number;
  /** Since the oldest of the bills was due; 0 and less until the first one is. */
  days: number;
}

export interface Dues {
  total: number;
  overdue: number;
  /** Within seven days. */
  soon: number;
  /** Since the oldest bill was due. */
  oldest: number;
  /** The largest, and how many there are. */
  late: readonly PartyDues[];
  lateCount: number;
  /** What falls due soon by its day, then the largest of those overdue. */
  next: readonly PartyDues[];
}

const shown = 5;

/** From the bills that are open on a day, under their parties. */
export function duesOf(answer: ReportAnswer, day: string): Dues {
  const inAWeek = addDaysYmd(day, 7);
  const late: PartyDues[] = [];
  const coming: PartyDues[] = [];
  for (const party of recordsIn(answer, ['parties'])) {
    const bills = billsOf(party);
    const overdue = bills.filter(({ due_days }) => isOverdue(due_days));
    const soon = bills.filter((bill) => !isOverdue(bill.due_days) && dueDay(bill, day) <= inAWeek);
    if (overdue.length > 0) late.push(duesOfParty(party, overdue, daysOf));
    if (soon.length > 0) {
      coming.push(duesOfParty(party, soon, (bill) => daysBetween(dueDay(bill, day), day)));
    }
  }
  late.sort((one, other) => other.amount - one.amount);
  coming.sort((one, other) => other.days - one.days || other.amount - one.amount);
  return {
    total: dueTotal(answer, 'due_amount'),
    overdue: sumDecimals(late.map(({ amount }) => amount)),
    soon: sumDecimals(coming.map(({ amount }) => amount)),
    oldest: largest([0, ...late.map(({ days }) => days)]),
    late: late.slice(0, shown),
    lateCount: late.length,
    next: [...coming, ...late].slice(0, shown),
  };
}

function duesOfParty(
  party: JsonRecord,
  bills: readonly JsonRecord[],
  daysSince: (bill: JsonRecord) => number,
): PartyDues {
  return {
    id: textOf(party.party_id),
    name: textOf(party.party_name) || '-',
    amount: sumDecimals(bills.map(({ due_amount }) => due_amount)),
    days: largest(bills.map(daysSince)),
  };
}

/** Of some at least; there may be too many to be handed over as arguments. */
const largest = (values: readonly number[]) =>
  values.reduce((most, value) => Math.max(most, value));

/** Of a bill that is not overdue; without a date, the service's count of days tells it. */
function dueDay(bill: JsonRecord, day: string): string {
  const due = toIsoDate(bill.due_date) || addDaysYmd(day, -daysOf(bill));
  return due < day ? day : due;
}

function daysBetween(from: string, to: string): number {
  return (Date.parse(to) - Date.parse(from)) / 86_400_000;
}

export interface Money {
  /** What the firm has; below 0 where it owes the bank more. */
  balance: number;
  accounts: number;
}

export function moneyOf({ ledgers }: LedgerSummary): Money {
  const credit = sumDecimals(ledgers.map((each) => signedBySide(each.cl_balance, each.cl_type)));
  return { balance: subtractDecimal(0, credit), accounts: ledgers.length };
}

/** The months of a year, as YYYY-MM. */
export function monthsIn({ fyStart, fyEnd }: YearBounds): string[] {
  const months: string[] = [];
  let month = fyStart.slice(0, 7);
  while (month <= fyEnd.slice(0, 7) && months.length < 24) {
    months.push(month);
    month = addDaysYmd(`${month}-01`, 31).slice(0, 7);
  }
  return months;
}

/** What was sold or bought in each of these months, without tax. The service may leave some of them out. */
export function taxableByMonth(answer: ReportAnswer, months: readonly string[]): number[] {
  const amounts = months.map(() => 0);
  for (const [at, month] of monthsOf(answer).entries()) {
    const number = monthNumber(monthName(month));
    const place = number ? months.findIndex((each) => Number(each.slice(5)) === number) : at;
    if (place in amounts) amounts[place] = toNumber(month.taxable_amount);
  }
  return amounts;
}

/** Of "April 2026", "Apr-26", "2026-04" or "4". */
function monthNumber(name: string): number | undefined {
  const named = monthNumbers[name.slice(0, 3).toLowerCase()] ?? parseDate(name)?.month;
  return named ?? (/^(\d|1[0-2])$/.test(name) ? Number(name) : undefined);
}
