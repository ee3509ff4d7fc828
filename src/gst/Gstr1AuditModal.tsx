/*
 * Shows the audit of GSTR-1 for one period in a sheet and offers the way on to the export. The
 * period goes into CorvelSheet as the question, together with the service call that answers it.
 * The result comes back through the child function to Verdict, which has the score and the counts
 * read by corvel-verdicts and gives each discrepancy a card. No state is held here: the caller
 * decides whether the sheet is open.
 */
import { aiService } from '@/assistant/ai-service';
import type { Gstr1AuditDiscrepancy, Gstr1AuditResult } from '@/assistant/ai-types';
import { CorvelResult, Headlines, listed, ResultCard } from '@/assistant/CorvelResult';
import { CorvelSheet } from '@/assistant/CorvelSheet';
import { Badge } from '@/shared/Badge';
import styles from './corvel-sheets.module.css';
import { auditCounts, auditScore } from './corvel-verdicts';

interface Gstr1AuditModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** Both YYYY-MM-DD. */
  fromDate: string;
  toDate: string;
  /** Goes on to the file for the portal, whatever Corvel has found. */
  onProceedExportJson?: () => void;
}

/** Corvel's look through the invoices of GSTR-1 before it is filed. */
export function Gstr1AuditModal({
  isOpen,
  onClose,
  fromDate,
  toDate,
  onProceedExportJson,
}: Gstr1AuditModalProps) {
  return (
    <CorvelSheet
      isOpen={isOpen}
      onClose={onClose}
      title="AI GSTR-1 Pre-Filing Audit"
      question={{ from_date: fromDate, to_date: toDate }}
      ask={aiService.auditGstr1}
      working={`Auditing GSTR-1 vouchers (${fromDate} to ${toDate})...`}
      failed="Failed to run GSTR-1 Pre-Filing Audit."
      footer={
        onProceedExportJson && (
          <button
            type="button"
            className="nv-button nv-primary"
            onClick={() => {
              // onClose runs first, so the sheet has been told to close even if the export
              // callback throws.
              onClose();
              onProceedExportJson();
            }}
          >
            Proceed to Export JSON
          </button>
        )
      }
    >
      {(result) => <Verdict result={result} />}
    </CorvelSheet>
  );
}

function Verdict({ result }: { result: Gstr1AuditResult }) {
  // Undefined when the answer has no score, and then there is no badge. A score of 0 still gets
  // one, because the check below is on the object and not on the number.
  const score = auditScore(result);
  const recommendations = listed(result.recommendations);
  // With an empty list the whole block goes, heading and count included.
  const discrepancies = listed(result.discrepancies);
  return (
    <CorvelResult>
      <Headlines figures={auditCounts(result)} />
      <ResultCard
        heading={
          <>
            AI Auditor Summary
            {score && <Badge tone={score.tone}>{score.text}</Badge>}
          </>
        }
      >
        <p>{result.summary}</p>
        {recommendations.length > 0 && (
          <ul>
            {recommendations.map((recommendation) => (
              <li key={recommendation}>{recommendation}</li>
            ))}
          </ul>
        )}
      </ResultCard>
      {discrepancies.length > 0 && (
        <>
          <h2 className={styles.heading}>Discrepancies ({discrepancies.length})</h2>
          {discrepancies.map((discrepancy, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a voucher may have several.
            <Discrepancy key={index} {...discrepancy} />
          ))}
        </>
      )}
    </CorvelResult>
  );
}

function Discrepancy({
  voucherNo,
  partyName,
  severity,
  gstin,
  issueType,
  finding,
  suggestion,
}: Gstr1AuditDiscrepancy) {
  // Blank parts are dropped before joining, so a missing party leaves no stray dot behind the
  // voucher number. Only the exact text CRITICAL turns the badge red; any other severity that is
  // not empty is a warning.
  return (
    <ResultCard
      heading={
        <>
          {[voucherNo, partyName].filter(Boolean).join(' · ')}
          {severity && (
            <Badge tone={severity === 'CRITICAL' ? 'danger' : 'warning'}>{severity}</Badge>
          )}
        </>
      }
    >
      {gstin && <p>{[`GSTIN: ${gstin}`, issueType].filter(Boolean).join(' · ')}</p>}
      <p>{finding}</p>
      {suggestion && <p>Fix: {suggestion}</p>}
    </ResultCard>
  );
}
