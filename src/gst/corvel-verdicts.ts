/*
 * Turns the audit's answer into labelled counts and a coloured score, and a flag into yes or no.
 * Figures may come under a camelCase or a snake_case name, and the first counts unless it is null
 * or undefined.
 */
import type { Gstr1AuditResult } from '@/assistant/ai-types';
import type { Headline } from '@/assistant/CorvelResult';
import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import type { FigureTone } from '@/shared/report/report-rows';

/** How Corvel's verdicts on the GST returns are read. */

export function auditCounts(result: Gstr1AuditResult): Headline[] {
  const counts = {
    Total: result.totalVouchers ?? result.total_vouchers,
    Clean: result.cleanCount ?? result.clean_count,
    Warnings: result.warningCount ?? result.warning_count,
    Critical: result.criticalCount ?? result.critical_count,
  };
  return Object.entries(counts).map(([label, count]) => ({
    label,
    value: String(toNumber(count)),
  }));
}

/** Per cent from which on a return is fit to be filed. */
const goodScore = 85;

export function auditScore({
  complianceScore,
  compliance_score,
}: Gstr1AuditResult): { text: string; tone: FigureTone } | undefined {
  // Null under both names ends as undefined here; otherwise the badge would read "Score: null%".
  const score = complianceScore ?? compliance_score ?? undefined;
  return score === undefined
    ? undefined
    : { text: `Score: ${score}%`, tone: toNumber(score) >= goodScore ? 'success' : 'warning' };
}

/**
 * The number 1 and the text "true" are no hazard.
 */
export function isHazardFlag(flag: unknown): boolean {
  return flag === true || ['HAZARD', 'HIGH'].includes(textOf(flag).toUpperCase());
}
