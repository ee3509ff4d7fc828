import { addDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import { addDays, financialYearOf, firstDay } from '../calendar';
import type { Desk } from '../desk';
import { groupOf } from '../parties';
import type { GroupRow } from '../sample/groups';
import { ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import { countedStock, ledgerBalances } from './postings';

/** What the firm owns, owes and earns, laid out by the groups of its ledgers. */

export interface Period {
  from: string;
  to: string;
}

/** A group with its ledgers, or a figure that no ledger holds. */
export interface Heading {
  group_id?: number;
  name: string;
  ledgers: { id: number; name: string; amount: number }[];
  amount: number;
  /** It counts towards the gross profit. */
  isTrading?: boolean;
}

const suspenseGroup = 15;
const stockGroup = 25;

/** The groups of one nature, or all, without ledgers that hold nothing. */
function headings(
  desk: Desk,
  nature: GroupRow['nature'] | undefined,
  amountOf: (ledgerId: number) => number,
): Heading[] {
  const parties = desk
    .read<PartyRow>('parties')
    .map((party) => ({ party, group: groupOf(party, desk)?.id ?? suspenseGroup }));
  return desk
    .read<GroupRow>('groups')
    .filter((group) => nature === undefined || group.nature === nature)
    .map(({ id, name, bs_type_name }) => {
      const ledgers = parties
        .filter(({ group }) => group === id)
        .map(({ party }) => ({ id: party.id, name: party.party_name, amount: amountOf(party.id) }))
        .filter(({ amount }) => amount !== 0);
      return {
        group_id: id,
        name,
        ledgers,
        amount: totalOf(ledgers),
        isTrading: bs_type_name === 'Trading Account',
      };
    })
    .filter(({ ledgers }) => ledgers.length > 0);
}

export function totalOf(entries: readonly { amount: number }[]): number {
  return sumDecimals(entries.map(({ amount }) => amount));
}

/** What ledgers hold on the debit side and what on the credit side, both without a sign. */
export function sidesOf(ledgers: Heading['ledgers']): { debit: number; credit: number } {
  const credit = totalOf(ledgers.filter(({ amount }) => amount > 0));
  return { credit, debit: subtractDecimal(credit, totalOf(ledgers)) };
}

/** On a day, since the year began. Credit is positive. */
export function trialBalance(desk: Desk, to: string) {
  const from = firstDay(financialYearOf(to));
  const balanceOf = ledgerBalances(desk, { from, to });
  const groups = headings(desk, undefined, (id) => balanceOf(id).closing);
  return { from, groups, total: sidesOf(groups.flatMap(({ ledgers }) => ledgers)) };
}

export function profitAndLoss(desk: Desk, period: Period) {
  const balanceOf = ledgerBalances(desk, period);
  const earned = (id: number) => subtractDecimal(balanceOf(id).credit, balanceOf(id).debit);
  const booked = balanceOf(ledgerIds.stock);
  const stock = {
    before: countedStock(desk, addDays(period.from, -1)) ?? -booked.opening,
    after: countedStock(desk, period.to) ?? -booked.closing,
  };
  const ofStock = { group_id: stockGroup, ledgers: [], isTrading: true };
  // What vouchers have put on the account of the stock was bought for it.
  const opening = subtractDecimal(stock.before, earned(ledgerIds.stock));
  const expense: Heading[] = [
    { ...ofStock, name: 'Opening Stock', amount: opening },
    ...headings(desk, 'Expenses', (id) => -earned(id)),
  ];
  const income: Heading[] = [
    ...headings(desk, 'Income', earned),
    { ...ofStock, name: 'Closing Stock', amount: stock.after },
  ];
  return { expense, income, net: subtractDecimal(totalOf(income), totalOf(expense)), stock };
}

/** At the end of a period, whose result is that of `profitAndLoss`. */
export function balanceSheet(desk: Desk, period: Period) {
  const balanceOf = ledgerBalances(desk, period);
  const { net, stock } = profitAndLoss(desk, period);
  const opening = (id: number) => balanceOf(id).opening;
  const earlier = [...headings(desk, 'Income', opening), ...headings(desk, 'Expenses', opening)];
  const stockGained = addDecimal(stock.before, opening(ledgerIds.stock));
  const figures = [
    { name: 'Results before the Period', amount: addDecimal(totalOf(earlier), stockGained) },
    { name: net < 0 ? 'Net Loss' : 'Net Profit', amount: net },
  ];
  const liabilities: Heading[] = [
    ...headings(desk, 'Liabilities', (id) => balanceOf(id).closing),
    ...figures.map((each) => ({ ...each, ledgers: [] })),
  ];
  const assets = headings(desk, 'Assets', (id) =>
    id === ledgerIds.stock ? stock.after : -balanceOf(id).closing,
  );
  return { liabilities, assets };
}
