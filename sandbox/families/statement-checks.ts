/*
 * Registers three diagnostic routes, one for each statement, that answer with a headline of their
 * own followed by a verdict common to all. The headline is worked out from the trial balance, the
 * balance sheet or the margins. The verdict runs the same four checks for the period whichever
 * statement was asked from, so suspense can be named even when the headline shows no difference.
 * Nothing is written to the desk.
 */
import { divideDecimal, multiplyDecimal, subtractDecimal } from '@/core/decimal';
import { formatInr } from '@/core/rupees';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok } from '../envelope';
import { ledgerIds } from '../sample/ledgers';
import { ledgerBalances } from '../vouchers/postings';
import {
  balanceSheet,
  type Heading,
  type Period,
  profitAndLoss,
  totalOf,
  trialBalance,
} from '../vouchers/statements';

/** What Corvel finds wrong with the books when somebody asks from one of the three statements. */
export default function statementChecks(api: Api): void {
  // The name becomes part of the path. Verdict fields are spread last and would replace headline
  // fields of the same name, so a new headline must avoid names such as findings or aiSummary.
  const check = (name: string, headline: (desk: Desk, period: Period) => object) => {
    api.post(`/ai/accounting/${name}-diagnostic`, (request) => {
      const desk = deskOf(request);
      const { from_date, to_date } = bodyOf(request);
      const period = { from: text(from_date), to: text(to_date) };
      return ok({ ...headline(desk, period), ...verdict(desk, period) });
    });
  };

  check('tb', (desk, { to }) => {
    const { debit: totalDebit, credit: totalCredit } = trialBalance(desk, to).total;
    // The variance is debit less credit: 1200 against 1000 gives 200 and UNBALANCED, and the
    // reverse gives -200. The status asks for exactly 0, so the subtraction must not leave a
    // binary rounding remainder.
    const netVariance = subtractDecimal(totalDebit, totalCredit);
    const status = netVariance === 0 ? 'BALANCED' : 'UNBALANCED';
    return { status, netVariance, totalDebit, totalCredit };
  });
  check('bs', (desk, period) => {
    const sheet = balanceSheet(desk, period);
    const [totalAssets, totalLiabilities] = [totalOf(sheet.assets), totalOf(sheet.liabilities)];
    const difference = subtractDecimal(totalAssets, totalLiabilities);
    // This also yields 'Liabilities' when both sides are equal, so the test for 0 below has to
    // come first.
    const largerSide = difference > 0 ? 'Assets' : 'Liabilities';
    return {
      imbalanceSide: difference === 0 ? 'None' : largerSide,
      totalDiffAmount: Math.abs(difference),
      totalAssets,
      totalLiabilities,
    };
  });
  check('pnl', (desk, period) => {
    const figures = margins(desk, period);
    const { grossProfit, netProfit } = figures;
    // The gross result counts only once the net result is a loss. Gross 300 with net -50 is
    // MODERATE_RISK, gross -20 with net -50 is CRITICAL_RISK, and gross -20 with net 10 is still
    // HEALTHY.
    const atLeastGross = grossProfit < 0 ? 'CRITICAL_RISK' : 'MODERATE_RISK';
    return { financialHealth: netProfit < 0 ? atLeastGross : 'HEALTHY', ...figures };
  });
}

/**
 * Gross profit is taken from the trading headings alone, net profit from the whole statement. Both
 * percentages are shares of sales.
 */
function margins(desk: Desk, period: Period) {
  const { expense, income, net: netProfit } = profitAndLoss(desk, period);
  const traded = (side: readonly Heading[]) => side.filter(({ isTrading }) => isTrading);
  const grossProfit = subtractDecimal(totalOf(traded(income)), totalOf(traded(expense)));
  // A trading heading without ledgers counts towards gross profit but not towards sales. With
  // ledger income of 1000, a ledgerless heading of 200 and trading expenses of 900, gross profit
  // is 300 and its margin 30 percent, not 25.
  const sales = totalOf(traded(income).filter(({ ledgers }) => ledgers.length > 0));
  const percent = (amount: number) => multiplyDecimal(divideDecimal(amount, sales), 100);
  return {
    grossProfit,
    grossMarginPct: percent(grossProfit),
    netProfit,
    netMarginPct: percent(netProfit),
  };
}

/**
 * One rule with its result. The title states what holds when the rule is met, and the severity is
 * fixed for the rule, however large the amount.
 */
interface Check {
  checkCode: string;
  title: string;
  /** 0 where nothing was found. */
  amount: number;
  severity: string;
  details: string;
  /** What to do about it. */
  step: string;
}

function checksOf(desk: Desk, period: Period): Check[] {
  const { assets, liabilities } = balanceSheet(desk, period);
  // The first call prepares the balances for the period and returns a lookup, which is then asked
  // for the suspense ledger. The closing balance is signed, so the check below takes its absolute
  // value.
  const suspense = ledgerBalances(desk, period)(ledgerIds.suspense).closing;
  const { grossProfit, netProfit } = margins(desk, period);
  // The order here is the order of findings and of the action plan. Each rule is reduced to an
  // amount that is never negative: a gross loss of -250 becomes 250, while a profit of 400 becomes
  // 0 and counts as nothing found.
  return [
    {
      checkCode: 'SIDES',
      title: 'Both sides of the books agree',
      amount: Math.abs(subtractDecimal(totalOf(assets), totalOf(liabilities))),
      severity: 'CRITICAL',
      details: 'What the firm owns and what it owes are compared.',
      step: 'Look for a voucher that stands on one side alone.',
    },
    {
      checkCode: 'SUSPENSE',
      title: 'Nothing is left on the suspense account',
      amount: Math.abs(suspense),
      severity: 'WARNING',
      details: 'Amounts lie on Suspense A/c until somebody knows where they belong.',
      step: `Move ${formatInr(Math.abs(suspense), 2)} from Suspense A/c to the ledgers where it belongs.`,
    },
    {
      checkCode: 'GROSS_MARGIN',
      title: 'Goods are sold for more than they cost',
      amount: Math.max(-grossProfit, 0),
      severity: 'CRITICAL',
      details: 'Sales and closing stock are compared with purchases and opening stock.',
      step: 'Compare the closing stock with what lies in the store, and selling prices with purchase prices.',
    },
    {
      checkCode: 'NET_MARGIN',
      title: 'The firm earns more than it spends',
      amount: Math.max(-netProfit, 0),
      severity: 'INFO',
      details: 'All income of the period is compared with all its expenses.',
      step: 'Begin with the largest group of expenses.',
    },
  ];
}

/** Plain rules find it here, and the answer says so. */
function verdict(desk: Desk, period: Period) {
  const checks = checksOf(desk, period);
  const found = checks.filter(({ amount }) => amount !== 0);
  const hasSuspense = found.some(({ checkCode }) => checkCode === 'SUSPENSE');
  // Findings list the clean checks too, so a reader sees what was looked at. The step is taken out
  // of them and sent only in actionPlan, for checks that found something.
  return {
    isAiGenerated: false,
    primarySuspect: hasSuspense ? 'Suspense A/c' : '',
    aiSummary:
      found.length === 0
        ? 'The books are in order.'
        : `${found.length} of ${checks.length} checks found something to look at.`,
    actionPlan: found.map(({ step }) => step),
    findings: checks.map(({ amount, step: _, ...check }) => ({
      ...check,
      status: amount === 0 ? 'CLEAN' : 'FOUND',
      discrepancyAmount: amount,
    })),
  };
}
