/*
 * Asks the assistant's service to compare the tax and the credit declared in different returns for
 * one period, and shows its verdict in a sheet. The sheet gets the question and the function that
 * answers it, and hands the result to a child function. From there the verdict is laid out as two
 * comparisons side by side, advice if there is some, and a draft reply that can be copied. The
 * amounts and variances are shown as the service sent them; nothing is recalculated here.
 */
import { IonIcon } from '@ionic/react';
import { shieldCheckmarkOutline, warningOutline } from 'ionicons/icons';
import { aiService } from '@/assistant/ai-service';
import type { DrcShieldResult } from '@/assistant/ai-types';
import { CopyButton } from '@/assistant/CopyButton';
import { CorvelResult, ResultCard } from '@/assistant/CorvelResult';
import { CorvelSheet } from '@/assistant/CorvelSheet';
import type { DecimalInput } from '@/core/decimal';
import { Badge } from '@/shared/Badge';
import { formatInr } from '@/shared/report/formats';
import styles from '../corvel-sheets.module.css';
import { isHazardFlag } from '../corvel-verdicts';

interface DrcShieldModalProps {
  /**
   * The caller owns whether the sheet is open. Closing it merely calls onClose, and the sheet
   * stays until this turns false.
   */
  isOpen: boolean;
  onClose: () => void;
  /** Both YYYY-MM-DD. */
  fromDate: string;
  toDate: string;
  /** YYYY-MM */
  period: string;
}

/** Whether a notice of difference is to be feared, and what to answer to it. */
export function DrcShieldModal({ isOpen, onClose, fromDate, toDate, period }: DrcShieldModalProps) {
  // The question is renamed to the snake_case fields of the service. The ask function is handed
  // over without its object, so it has to work without being called as a method of aiService.
  return (
    <CorvelSheet
      isOpen={isOpen}
      onClose={onClose}
      title="DRC-01B / 01C Notice Shield"
      question={{ period, from_date: fromDate, to_date: toDate }}
      ask={aiService.runDrcShield}
      working="Checking Rules 88C & 88D variances..."
      failed="Failed to run DRC-01B / 01C Notice Shield."
    >
      {(result) => <Verdict {...result} />}
    </CorvelSheet>
  );
}

/**
 * The whole result is spread into the props, so its fields are read straight from the one
 * argument.
 */
function Verdict(result: DrcShieldResult) {
  const { complianceAdvice } = result;
  // A missing explanation becomes an empty text. The read-only field and the copy button then
  // always have a string to work with, and the field stays controlled.
  const draft = result.aiLegalExplanation ?? '';
  return (
    <CorvelResult>
      <div className={styles.beside}>
        <Comparison
          heading="Outward Tax (Rule 88C / DRC-01B)"
          flag={result.drc01bHazard}
          amounts={{
            'GSTR-1': result.outwardTaxGstr1,
            'GSTR-3B': result.outwardTaxGstr3b,
            Variance: result.outwardVariance,
          }}
        />
        <Comparison
          heading="ITC Claim (Rule 88D / DRC-01C)"
          flag={result.drc01cHazard}
          amounts={{
            'GSTR-3B ITC': result.itcGstr3b,
            'GSTR-2B ITC': result.itcGstr2b,
            Variance: result.itcVariance,
          }}
        />
      </div>
      {complianceAdvice && (
        <ResultCard heading="Compliance Advice">
          <p>{complianceAdvice}</p>
        </ResultCard>
      )}
      <ResultCard
        heading={
          <>
            AI Legal Counsel Statutory Reply Draft
            <CopyButton text={draft} label="Copy Draft" />
          </>
        }
      >
        <textarea className="nv-input" aria-label="Reply draft" rows={8} readOnly value={draft} />
      </ResultCard>
    </CorvelResult>
  );
}

interface ComparisonProps {
  heading: string;
  /**
   * Passed on just as the service sent it. What counts as a hazard is decided in isHazardFlag
   * alone, for both comparisons.
   */
  flag: unknown;
  /**
   * The keys are the visible labels and also the React keys, so they must differ within one card.
   * Lines appear in the order in which the object was written.
   */
  amounts: Readonly<Record<string, DecimalInput>>;
}

function Comparison({ heading, flag, amounts }: ComparisonProps) {
  // One boolean picks the tone, the icon and the word, so the three cannot contradict each other.
  // The icon is hidden from screen readers because the word beside it says the same.
  const isHazard = isHazardFlag(flag);
  return (
    <ResultCard
      heading={
        <>
          {heading}
          <Badge tone={isHazard ? 'danger' : 'success'}>
            <IonIcon
              icon={isHazard ? warningOutline : shieldCheckmarkOutline}
              className={styles.flag}
              aria-hidden="true"
            />
            {isHazard ? 'HAZARD' : 'SAFE'}
          </Badge>
        </>
      }
    >
      {Object.entries(amounts).map(([label, amount]) => (
        <p key={label}>{`${label}: ${formatInr(amount)}`}</p>
      ))}
    </ResultCard>
  );
}
