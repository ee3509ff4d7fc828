/*
 * Turns the headings worked out by the voucher statements into rows for three reports. The trial
 * balance is one list of groups with their ledgers beneath, built by balanceRows. Profit and loss
 * and the balance sheet have two sides each, which cellsOf breaks into lines and twoSided sets
 * next to each other. Totals are taken from the headings, not from the rows, so a summary shows
 * the same ones.
 */
import { type Api, deskOf, type Request, text } from '../desk';
import { ok } from '../envelope';
import {
  balanceSheet,
  type Heading,
  type Period,
  profitAndLoss,
  sidesOf,
  totalOf,
  trialBalance,
} from '../vouchers/statements';

/** Trial balance, profit and loss, and balance sheet. A summary leaves the ledgers out. */
export default function statements(api: Api): void {
  api.get('/reports/trial-balance', (request) => {
    // Only the end date is read from the query; the start date in the answer is the one that
    // trialBalance gives back.
    const balance = trialBalance(deskOf(request), text(request.req.query('to_date')));
    const { debit: debit_amount, credit: credit_amount } = balance.total;
    const total = { particular: 'Total', is_group: 0, is_footer: 1, debit_amount, credit_amount };
    return ok({
      from_date: balance.from,
      rows: [...balance.groups.flatMap((group) => balanceRows(group, isSummary(request))), total],
      total_debit: debit_amount,
      total_credit: credit_amount,
    });
  });

  api.get('/reports/profit-loss', (request) => {
    // Only a negative net is a LOSS, so a result of exactly 0 is reported as PROFIT.
    const { expense, income, net } = profitAndLoss(deskOf(request), periodOf(request));
    return ok({
      rows: twoSided({ expense, income }, isSummary(request)),
      total_expense: totalOf(expense),
      total_income: totalOf(income),
      net_pnl_amount: net,
      status: net < 0 ? 'LOSS' : 'PROFIT',
    });
  });

  api.get('/reports/balance-sheet', (request) => {
    const { liabilities, assets } = balanceSheet(deskOf(request), periodOf(request));
    return ok({
      rows: twoSided({ liabilities, assets }, isSummary(request)),
      total_liabilities: totalOf(liabilities),
      total_assets: totalOf(assets),
    });
  });
}

function periodOf(request: Request): Period {
  const { from_date, to_date } = request.req.query();
  return { from: text(from_date), to: text(to_date) };
}

const isSummary = (request: Request) => request.req.query('is_consolidated') === '1';

function balanceRows({ group_id, name, amount, ledgers }: Heading, isShort: boolean) {
  // Credit balances are positive: -2500 is sent as 2500 DR and 2500 as 2500 CR. A balance of 0
  // comes out as DR.
  const closing = (balance: number) => ({
    cl_balance: Math.abs(balance),
    cl_type: balance > 0 ? 'CR' : 'DR',
  });
  // The group's debit and credit are summed from its ledgers before these are left out, so the
  // group row is the same in a summary.
  const { debit: debit_amount, credit: credit_amount } = sidesOf(ledgers);
  const sides = { debit_amount, credit_amount };
  return [
    { particular: name, is_group: 1, group_id, ledger_id: 0, ...sides, ...closing(amount) },
    ...(isShort ? [] : ledgers).map((ledger) => ({
      particular: ledger.name,
      is_group: 0,
      group_id,
      ledger_id: ledger.id,
      ...closing(ledger.amount),
    })),
  ];
}

/** Cells by the ends of their names; those of the side stand before them. */
type Cells = Record<string, string | number>;

/**
 * Each row starts from this, so it has the full set of cells even where a side has nothing to
 * show. Unused amounts are empty text, which keeps them apart from a real 0.
 */
const blank: Cells = {
  Particular: '',
  LedgerAmount: '',
  GroupAmount: '',
  GroupId: '',
  LedgerId: '',
  IsGroup: 0,
};

/**
 * The heading's amount goes into GroupAmount and those of its ledgers into LedgerAmount, so the
 * two levels never share a column.
 */
function cellsOf({ group_id, name, amount, ledgers }: Heading, isShort: boolean): Cells[] {
  return [
    { ...blank, Particular: name, GroupAmount: amount, GroupId: group_id ?? '', IsGroup: 1 },
    ...(isShort ? [] : ledgers).map((ledger) => ({
      ...blank,
      Particular: ledger.name,
      LedgerAmount: ledger.amount,
      LedgerId: ledger.id,
    })),
  ];
}

/** Both sides line by line beside each other, the shorter one filled up, and their totals. */
function twoSided(sides: Record<string, readonly Heading[]>, isShort: boolean): Cells[] {
  // The keys of sides become the beginnings of the cell names: liabilities and Particular give
  // liabilitiesParticular. Renaming a key renames the fields in the answer.
  const columns = Object.entries(sides).map(([side, headings]) => ({
    side,
    lines: headings.flatMap((heading) => cellsOf(heading, isShort)),
    total: { ...blank, Particular: 'Total', GroupAmount: totalOf(headings) },
  }));
  // With five lines on one side and three on the other there are five rows, the last two blank on
  // the shorter side. If both are empty, only the total row remains.
  const length = Math.max(...columns.map(({ lines }) => lines.length));
  // Builds one row out of one line from each side. The side's name in front keeps the second side
  // from overwriting the first.
  const rowOf = (cellsIn: (column: (typeof columns)[number]) => Cells) =>
    Object.fromEntries(
      columns.flatMap((column) =>
        Object.entries(cellsIn(column)).map(([end, value]) => [column.side + end, value]),
      ),
    );
  return [
    ...Array.from({ length }, (_, at) => ({
      ...rowOf(({ lines }) => lines[at] ?? blank),
      is_footer: 0,
    })),
    { ...rowOf(({ total }) => total), is_footer: 1 },
  ];
}
