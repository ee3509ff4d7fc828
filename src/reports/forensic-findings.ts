/*
 * Maps the loosely typed fields of a diagnostic result to labels, amounts, tones and icons. A
 * finding goes through findingHead, which lets a clean status overrule the severity. The figures
 * at the top come from headlines, with one function for each mode. Nothing here keeps state, and
 * missing fields are turned into text or a fallback tone.
 */
import {
  alertCircleOutline,
  checkmarkCircleOutline,
  informationCircleOutline,
  warningOutline,
} from 'ionicons/icons';
import type { DiagnosticFinding, DiagnosticResult } from '@/assistant/ai-types';
import type { Headline } from '@/assistant/CorvelResult';
import { textOf } from '@/core/answers';
import { roundDecimal } from '@/core/decimal';
import { formatInr, parseAmount } from '@/shared/report/formats';
import type { Figure, FigureTone } from '@/shared/report/report-rows';

/** How the findings of Corvel about a statement of the books are put into words and colours. */

export type ForensicMode = 'bs' | 'tb' | 'pnl';

export const diagnosticTitles: Readonly<Record<ForensicMode, string>> = {
  bs: 'Balance Sheet Forensic Finder',
  tb: 'Trial Balance Forensic Finder',
  pnl: 'P&L Margin & Health Diagnostic',
};

/**
 * Makes the comparisons below blind to case, so "critical" and "CRITICAL" are one severity.
 */
const capitals = (word: unknown) => textOf(word).toUpperCase();
const isClean = (status: unknown) => capitals(status) === 'CLEAN';

export function severityTone(severity: unknown): FigureTone {
  const tones: Readonly<Record<string, FigureTone>> = {
    CRITICAL: 'danger',
    WARNING: 'warning',
    INFO: 'primary',
  };
  // A severity that is missing or unlisted counts as success here, whereas an unlisted health in
  // headlines counts as danger.
  return tones[capitals(severity)] ?? 'success';
}

export function findingIcon(status: unknown, severity: unknown): string {
  if (isClean(status)) return checkmarkCircleOutline;
  const icons: Readonly<Record<string, string>> = {
    CRITICAL: alertCircleOutline,
    WARNING: warningOutline,
  };
  // INFO has no entry of its own and shares the information icon with unknown severities.
  return icons[capitals(severity)] ?? informationCircleOutline;
}

/** What is written on a finding while it is folded. */
export function findingHead({ status, severity, discrepancyAmount }: DiagnosticFinding) {
  // An amount of zero, or one that is not told, is left out of the note along with its separator:
  // "FOUND" alone, but "FOUND · ₹5,000.00" for 5000.
  const amount = parseAmount(discrepancyAmount) === 0 ? [] : [formatInr(discrepancyAmount)];
  return {
    icon: findingIcon(status, severity),
    tone: isClean(status) ? 'success' : severityTone(severity),
    badge: isClean(status) ? 'CLEAN' : textOf(severity),
    note: [textOf(status), ...amount].join(' · '),
  };
}

/**
 * Looked up by exact spelling, without capitals. Whatever is not listed becomes danger in
 * headlines.
 */
const healthTones: Readonly<Record<string, FigureTone>> = {
  HEALTHY: 'success',
  MODERATE_RISK: 'warning',
};

/**
 * Takes a share that is already in percent: 12.34 gives "12.3%", and a missing one "0.0%".
 */
const percent = (share: unknown) => `${roundDecimal(parseAmount(share), 1)}%`;
const good = (isGood: boolean): FigureTone => (isGood ? 'success' : 'danger');

/** The figures that stand above everything else; the first one tells whether there is trouble. */
export const headlines: Readonly<Record<ForensicMode, (result: DiagnosticResult) => Headline[]>> = {
  bs: ({ imbalanceSide, totalDiffAmount, primarySuspect, totalAssets, totalLiabilities }) => [
    {
      label: `Discrepancy (${textOf(imbalanceSide)})`,
      value: formatInr(totalDiffAmount),
      // An amount that is not told gives no all-clear.
      tone: good(textOf(totalDiffAmount) !== '' && parseAmount(totalDiffAmount) === 0),
    },
    suspect(primarySuspect),
    {
      label: 'Assets vs Liabilities',
      value: `${formatInr(totalAssets)} / ${formatInr(totalLiabilities)}`,
    },
  ],
  // The tone follows the status word, which must be exactly BALANCED; the variance is shown but
  // does not decide.
  tb: ({ status, netVariance, primarySuspect, totalDebit, totalCredit }) => [
    {
      label: `Net Variance (${textOf(status)})`,
      value: formatInr(netVariance),
      tone: good(status === 'BALANCED'),
    },
    suspect(primarySuspect),
    { label: 'Debit vs Credit', value: `${formatInr(totalDebit)} / ${formatInr(totalCredit)}` },
  ],
  // A net profit of exactly 0 still counts as good. The gross profit carries no tone.
  pnl: ({ financialHealth, grossMarginPct, grossProfit, netMarginPct, netProfit }) => [
    {
      label: 'Financial Health',
      value: textOf(financialHealth),
      tone: healthTones[textOf(financialHealth)] ?? 'danger',
      isBadge: true,
    },
    { label: `Gross Margin (${percent(grossMarginPct)})`, value: formatInr(grossProfit) },
    {
      label: `Net Profit (${percent(netMarginPct)})`,
      value: formatInr(netProfit),
      tone: good(parseAmount(netProfit) >= 0),
    },
  ],
};

/**
 * A missing name reads "None", so the figure keeps its place in the row.
 */
function suspect(name: unknown): Figure {
  return { label: 'Primary Suspect', value: textOf(name) || 'None' };
}
