/*
 * Lists the records of another firm so that they can be ticked for cloning. A failed read, a
 * running one and a search without matches each end in a message of their own; otherwise the
 * matching rows are drawn in growing portions, and those that cannot be cloned get no checkbox.
 * The ticks belong to the caller and change only through setChosen, while the number of rows drawn
 * is the only state kept here.
 */
import { useState } from 'react';
import { listRows, textOf } from '@/core/answers';
import { Badge } from '@/shared/Badge';
import { FailedRead } from '@/shared/FailedRead';
import { NextPage } from '@/shared/NextPage';
import type { RecordRead } from '@/shared/reads';
import styles from './CloneFromFirmModal.module.css';
import {
  type CloneCandidate,
  type CloneKind,
  candidatesFailureText,
  chosenAfter,
  isCloneable,
  searchCandidates,
} from './clone-from-firm';

interface CloneCandidatesProps {
  kind: CloneKind;
  read: RecordRead<unknown>;
  search: string;
  /**
   * Ids as numbers; the id of a record goes through Number before it is compared with these.
   */
  chosen: readonly number[];
  setChosen: (ids: readonly number[]) => void;
}

/** Rows drawn at a time: a firm may have thousands of records. */
const step = 100;

/** The records of the source firm, to be ticked. */
export function CloneCandidates({ kind, read, search, chosen, setChosen }: CloneCandidatesProps) {
  // Stands before the early returns because hooks must run in the same order on each render. A new
  // search does not reset it, so a list grown to 300 goes on drawing up to 300 rows.
  const [drawn, setDrawn] = useState(step);
  if (read.error) {
    return <FailedRead again={read.again}>{candidatesFailureText(read.error)}</FailedRead>;
  }
  if (read.isLoading) {
    return (
      <p role="status" className={styles.state}>
        Loading records from source firm...
      </p>
    );
  }
  const shown = searchCandidates(listRows<CloneCandidate>(read.data), search, kind);
  if (shown.length === 0) {
    return (
      <p role="status" className={styles.state}>
        No matching records found.
      </p>
    );
  }
  // Taken from all matches, not just the drawn ones: with 250 matches and 100 rows drawn, "Select
  // All" also ticks the cloneable ones among the other 150.
  const available = shown.filter(isCloneable).map(({ id }) => Number(id));
  const isChosen = new Set(chosen);
  // A single row and "Select All" share this path; a row passes a list of one id.
  const tick = (ids: readonly number[], isTicked: boolean) =>
    setChosen(chosenAfter(chosen, ids, isTicked));
  return (
    <>
      <div className={styles.all}>
        <label>
          <input
            type="checkbox"
            className="nv-tick"
            disabled={available.length === 0}
            checked={available.length > 0 && available.every((id) => isChosen.has(id))}
            onChange={(event) => tick(available, event.currentTarget.checked)}
          />
          Select All ({available.length} available)
        </label>
        <span>{shown.length} shown</span>
      </div>
      <ul className={styles.candidates}>
        {shown.slice(0, drawn).map((candidate) => (
          <li key={candidate.id}>
            <Candidate
              {...{ kind, candidate }}
              isChosen={isChosen.has(Number(candidate.id))}
              tick={(isTicked) => tick([Number(candidate.id)], isTicked)}
            />
          </li>
        ))}
      </ul>
      {shown.length > drawn && (
        <NextPage
          load={async () => setDrawn(drawn + step)}
          loadingText="Loading more records..."
          warning="Infinite scroll error:"
        />
      )}
    </>
  );
}

interface CandidateProps {
  kind: CloneKind;
  candidate: CloneCandidate;
  isChosen: boolean;
  tick: (isTicked: boolean) => void;
}

function Candidate({ kind, candidate, isChosen, tick }: CandidateProps) {
  // An empty text shows as '-', also in the lines that the kind builds with this function.
  const text = (field: string) => textOf(candidate[field]) || '-';
  const isNew = isCloneable(candidate);
  // A label lets a click anywhere on the row tick its checkbox. A row that already exists has no
  // checkbox, so it is a plain div.
  const Row = isNew ? 'label' : 'div';
  return (
    <Row className={styles.candidate} data-exists={!isNew || undefined}>
      {isNew && (
        <input
          type="checkbox"
          className="nv-tick"
          checked={isChosen}
          onChange={(event) => tick(event.currentTarget.checked)}
        />
      )}
      <span className={styles.texts}>
        <strong>{text(kind.name)}</strong>
        {kind.lines(text).map((line) => (
          <span key={line}>{line}</span>
        ))}
      </span>
      <Badge tone={isNew ? 'success' : 'warning'}>{isNew ? 'New' : 'Already Exists'}</Badge>
    </Row>
  );
}
