/*
 * Offers suggested pairs of a books line and a portal line, and links those that the user
 * confirms. `CorvelSheet` asks for the suggestions of the run, and `fuzzyMatchesOf` turns the
 * reply into the list that `Pairs` draws. Each `Pair` sends its own link request behind its own
 * guard. On success it reports upwards: `Pairs` hides the pair, then the owner of the sheet hears
 * of it through `onLinked`.
 */
import { IonSpinner } from '@ionic/react';
import { useState } from 'react';
import { aiService } from '@/assistant/ai-service';
import { CorvelResult, ResultCard } from '@/assistant/CorvelResult';
import { CorvelSheet } from '@/assistant/CorvelSheet';
import { formatDate } from '@/core/dates';
import { apiErrorText } from '@/core/failure-text';
import { Badge } from '@/shared/Badge';
import { notify } from '@/shared/feedback';
import { useSaveGuard } from '@/shared/form/save-guard';
import { formatInr } from '@/shared/report/formats';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { fuzzyMatchesOf } from './answers';
import styles from './corvel-sheets.module.css';
import type { FuzzyMatchSuggestion } from './records';

interface Gstr2bFuzzyMatchModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** 0 without a run. */
  runId: number;
  onLinked: () => void;
}

/** Pairs that Corvel takes for one invoice, to be linked one by one. */
export function Gstr2bFuzzyMatchModal({
  isOpen,
  onClose,
  runId,
  onLinked,
}: Gstr2bFuzzyMatchModalProps) {
  // A run of 0 becomes `undefined`, so the sheet has no question to ask while there is no run.
  return (
    <CorvelSheet
      isOpen={isOpen}
      onClose={onClose}
      title="AI GSTR-2B Fuzzy Match"
      question={runId || undefined}
      ask={async (id) => fuzzyMatchesOf(await aiService.fuzzyMatchGstr2b(id))}
      working="Analyzing Books vs Portal candidate pairs..."
      failed="Failed to find fuzzy matches."
    >
      {(suggestions) => <Pairs {...{ runId, suggestions, onLinked }} />}
    </CorvelSheet>
  );
}

interface PairsProps {
  runId: number;
  suggestions: readonly FuzzyMatchSuggestion[];
  onLinked: () => void;
}

const keyOf = ({ books_line_id, portal_line_id }: FuzzyMatchSuggestion) =>
  `${books_line_id}-${portal_line_id}`;

function Pairs({ runId, suggestions, onLinked }: PairsProps) {
  // Linked pairs are remembered here and filtered out, so the list shrinks without asking for
  // suggestions again.
  const [linked, setLinked] = useState<readonly string[]>([]);
  const left = suggestions.filter((pair) => !linked.includes(keyOf(pair)));
  // Reached with no suggestions at all and also after the last pair has been linked; both show the
  // same text.
  if (left.length === 0) {
    return <InsteadOfRows text="No fuzzy match candidates found for this reconciliation run." />;
  }
  return (
    <CorvelResult>
      {left.map((pair) => (
        <Pair
          key={keyOf(pair)}
          runId={runId}
          pair={pair}
          onLinked={() => {
            // Builds on the state at that moment, not on `linked` from the drawing. Two cards can
            // have requests under way together, and the second to finish would otherwise bring the
            // first pair back.
            setLinked((before) => [...before, keyOf(pair)]);
            onLinked();
          }}
        />
      ))}
    </CorvelResult>
  );
}

/** Per cent from which on a pair is nearly certain. */
const nearlyCertain = 85;

interface PairProps {
  runId: number;
  pair: FuzzyMatchSuggestion;
  onLinked: () => void;
}

function Pair({ runId, pair, onLinked }: PairProps) {
  const { portal_line_id, books_line_id, confidence, rationale } = pair;
  // A failed request is reported here and the card stays, because `link` stops at the failed
  // `await` and never reaches `onLinked`. The lock covers this card only; the others can still be
  // used.
  const guard = useSaveGuard(true, {
    onFailure: (failure) =>
      notify(apiErrorText(failure, 'Failed to link lines.'), { duration: 2500 }),
  });
  const link = async () => {
    await aiService.linkGstr2bLines({ run_id: runId, portal_line_id, books_line_id });
    notify('Lines linked successfully.', { duration: 2500 });
    // Also when the sheet has been closed meanwhile.
    onLinked();
    return undefined;
  };
  // The badge changes its tone at the limit itself: 85 is already `success`, 84 is still
  // `primary`. The tone has no influence on whether the pair can be linked.
  return (
    <ResultCard
      heading={
        <>
          {pair.supplier_name}
          <Badge tone={confidence >= nearlyCertain ? 'success' : 'primary'}>
            {`${confidence}% Match`}
          </Badge>
        </>
      }
    >
      <p>{`GSTIN: ${pair.supplier_gstin}`}</p>
      <div className={styles.sides}>
        <Side
          heading="BOOKS (ERP)"
          number={pair.erp_inum}
          date={pair.erp_date}
          tax={pair.erp_tax}
        />
        <Side
          heading="PORTAL (2B)"
          number={pair.portal_inum}
          date={pair.portal_date}
          tax={pair.portal_tax}
        />
      </div>
      {rationale && <p>{rationale}</p>}
      <button
        type="button"
        className={`nv-button ${styles.link}`}
        disabled={guard.locked}
        onClick={() => guard.run(link)}
      >
        {guard.locked && <IonSpinner name="circular" aria-hidden="true" />}
        Link
      </button>
    </ResultCard>
  );
}

interface SideProps {
  heading: string;
  number: string;
  date: string;
  tax: number;
}

/**
 * One half of the comparison. An empty invoice number is written as a dash, so that the two halves
 * keep their lines level.
 */
function Side({ heading, number, date, tax }: SideProps) {
  return (
    <div>
      <small>{heading}</small>
      <b>{number || '-'}</b>
      <span>{`${formatDate(date)} · Tax: ${formatInr(tax)}`}</span>
    </div>
  );
}
