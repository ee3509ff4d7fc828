/*
 * Gives a statement's report a button that opens a sheet with Corvel's findings on the books
 * behind it. The mode chosen at the button runs through everything: it picks the service call, the
 * title and the headline figures. The sheet asks with the mode and the period, and once an answer
 * is there, it is split into headlines, a verdict and the single findings. No answer is kept here;
 * CorvelSheet hands it to the function given as its child.
 */
import { IonIcon } from '@ionic/react';
import { sparklesOutline } from 'ionicons/icons';
import { aiService } from '@/assistant/ai-service';
import type { DiagnosticFinding, DiagnosticResult } from '@/assistant/ai-types';
import { CorvelResult, Headlines, listed, ResultCard } from '@/assistant/CorvelResult';
import { CorvelSheet } from '@/assistant/CorvelSheet';
import { Badge } from '@/shared/Badge';
import type { ReportButton } from '@/shared/report/report-controls';
import type { ReportPeriod } from '@/shared/report/report-filters';
import styles from './ForensicDiagnosticModal.module.css';
import { diagnosticTitles, type ForensicMode, findingHead, headlines } from './forensic-findings';
import { booksUntil } from './statement-filters';

/**
 * One entry for each ForensicMode. The service methods are stored by reference and called through
 * the entry, so they have to work without aiService as their this.
 */
const checks = {
  bs: {
    text: 'AI Forensic Check',
    corvelTask: 'BS_DIAGNOSTIC',
    run: aiService.runBsDiagnostic,
  },
  tb: {
    text: 'AI Forensic Check',
    corvelTask: 'TB_DIAGNOSTIC',
    run: aiService.runTbDiagnostic,
  },
  pnl: {
    text: 'AI Margin Analyzer',
    corvelTask: 'PNL_DIAGNOSTIC',
    run: aiService.runPnlDiagnostic,
  },
};

/** The button of a statement that has Corvel look through the books behind it. */
export function forensicCheck<Filters extends ReportPeriod, Answer, Row>(
  mode: ForensicMode,
): ReportButton<Filters, Answer, Row> {
  const { text, corvelTask } = checks[mode];
  return {
    text,
    corvelTask,
    icon: sparklesOutline,
    // The report's own check decides alone; no further condition is added for Corvel.
    mayOpen: ({ check }) => check(),
    sheet: ({ isOpen, onClose, filters }) => {
      // The period asked about is the one booksUntil makes of the filters, which need not be the
      // one they hold themselves.
      const { from_date, to_date } = booksUntil(filters);
      return (
        <ForensicDiagnosticModal
          {...{ isOpen, onClose, mode }}
          fromDate={from_date}
          toDate={to_date}
        />
      );
    },
  };
}

interface ForensicDiagnosticModalProps {
  isOpen: boolean;
  onClose: () => void;
  mode: ForensicMode;
  /** Both YYYY-MM-DD. */
  fromDate: string;
  toDate: string;
}

/** Corvel's check of one statement: whether it adds up, and where to look first if not. */
export function ForensicDiagnosticModal({
  isOpen,
  onClose,
  mode,
  fromDate,
  toDate,
}: ForensicDiagnosticModalProps) {
  // The mode travels inside the question, so ask takes both the mode and the period from its
  // argument and an answer belongs to the question it was asked with.
  return (
    <CorvelSheet
      isOpen={isOpen}
      onClose={onClose}
      title={diagnosticTitles[mode]}
      question={{ mode, period: { from_date: fromDate, to_date: toDate } }}
      ask={({ mode, period }) => checks[mode].run(period)}
      working={
        <>
          <strong>Running 5-Point Forensic Accounting Checks...</strong>
          <span className={styles.working}>
            Inspecting ledger balances, suspense entries, unposted vouchers, and margin anomalies
            for <time>{fromDate}</time> to <time>{toDate}</time>.
          </span>
        </>
      }
      failed="Failed to run AI forensic diagnostic."
      retryLabel="Retry Diagnostic"
      hasRefresh
    >
      {(result) => <Result mode={mode} result={result} />}
    </CorvelSheet>
  );
}

function Result({ mode, result }: { mode: ForensicMode; result: DiagnosticResult }) {
  // Without findings the whole card is left out, so its heading never counts zero.
  const findings = listed(result.findings);
  return (
    <CorvelResult>
      <Headlines figures={headlines[mode](result)} />
      <Verdict {...result} />
      {findings.length > 0 && (
        <ResultCard heading={`5-Point Forensic Checks (${findings.length})`}>
          <div className={styles.findings}>
            {findings.map((finding, place) => (
              <Finding key={finding.checkCode ?? place} {...finding} />
            ))}
          </div>
        </ResultCard>
      )}
    </CorvelResult>
  );
}

/**
 * Only an explicit false marks the verdict as coming from the rule engine. An answer that leaves
 * isAiGenerated out is shown with the Corvel badge. The action plan appears only if it has steps.
 */
function Verdict({ isAiGenerated, aiSummary, actionPlan }: DiagnosticResult) {
  const steps = listed(actionPlan);
  return (
    <ResultCard
      heading={
        <>
          AI Auditor Verdict
          {isAiGenerated === false ? (
            <Badge>Rule Engine</Badge>
          ) : (
            <Badge tone="success">Corvel Auditor</Badge>
          )}
        </>
      }
    >
      <p>{aiSummary}</p>
      {steps.length > 0 && (
        <>
          <h3>Rectification / Action Plan</h3>
          <ul>
            {steps.map((step) => (
              <li key={step}>{step}</li>
            ))}
          </ul>
        </>
      )}
    </ResultCard>
  );
}

function Finding(finding: DiagnosticFinding) {
  // Icon, tone, badge and note are all derived from the finding in one place, so the frame and the
  // badge share one tone.
  const { icon, tone, badge, note } = findingHead(finding);
  return (
    <details className={styles.finding} data-tone={tone}>
      <summary>
        <IonIcon icon={icon} aria-hidden="true" />
        <span>
          {finding.title}
          <small>{note}</small>
        </span>
        <Badge tone={tone}>{badge}</Badge>
      </summary>
      <p>{finding.details}</p>
    </details>
  );
}
