/*
 * Shows the open entries of a party or its settled history, depending on the status. The parent
 * supplies the data and the permissions; kept here are the chip chosen as filter and the id of the
 * entry being settled. A click on a pending card stores that id, which opens the settlement sheet,
 * and closing the sheet drops it again. Both lists are drawn through Cards, which puts out the
 * first rows and whatever is needed to get more.
 */
import { IonSpinner } from '@ionic/react';
import { memo, type ReactNode, useMemo, useState } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { FailedRead, NotRefreshed } from '@/shared/FailedRead';
import { useFirstRows } from '@/shared/first-rows';
import { FormSection } from '@/shared/form/FormFields';
import { ChoiceChips } from '../ChoiceChips';
import { BillSettlementModal } from './BillSettlementModal';
import type { BillSettlementEntry } from './bill-settlement';
import styles from './PartyEntries.module.css';
import { PendingEntryCard } from './PendingEntryCard';
import {
  type BillSettlementRecord,
  type EntryFilter,
  entriesOf,
  type SettlementStatus,
  summaryOf,
} from './party-bills';
import { SettledRecordCard } from './SettledRecordCard';
import type { PartyBills } from './use-party-bills';

interface PartyEntriesProps {
  hasParty: boolean;
  status: SettlementStatus;
  bills: PartyBills;
  mayWrite: boolean;
  /**
   * Undefined where the user may not undo settlements.
   */
  unsettle: ((record: BillSettlementRecord) => void) | undefined;
}

/**
 * One shared array for data that is not there yet. A literal [] as the default would be a new
 * array at each render, and the memos that depend on items would run every time.
 */
const none: never[] = [];

/** What is open with the chosen party, or what has been settled. Mounted anew for each party. */
export function PartyEntries(props: PartyEntriesProps) {
  const { hasParty, status, bills, mayWrite, unsettle } = props;
  const { items = none, settlements = none, isLoading, error, isOld, again } = bills;
  const [filter, setFilter] = useState<EntryFilter>('all');
  // Also says whether the sheet is open: undefined means closed.
  const [settling, setSettling] = useState<BillSettlementEntry['id']>();
  const isPending = status === 'pending';
  // Keeps the same array while filter and items are unchanged, which OpenEntries needs to skip a
  // redraw.
  const shown = useMemo(() => entriesOf(filter, items), [filter, items]);
  // Counted over all items and not over the filtered ones, so the numbers on the chips stay put
  // when another chip is chosen.
  const { settleableCount, drCount, crCount } = useMemo(() => summaryOf(items), [items]);

  // The order matters. An empty list means that nothing was found only after a missing party, a
  // running read and a failure have been ruled out.
  const content = (): ReactNode => {
    if (!hasParty) {
      return (
        <Notice title="Select a Party Above">
          Pick an SD/SC party to load open Debit & Credit entries
        </Notice>
      );
    }
    if (isLoading) {
      return (
        <Notice>
          <IonSpinner name="circular" aria-label="Loading entries" />
        </Notice>
      );
    }
    if (error) {
      return (
        <FailedRead error={error} again={again}>
          {apiErrorText(error, 'Failed to load bill settlements.')}
        </FailedRead>
      );
    }
    if (isPending && shown.length === 0) {
      return <Notice>No pending unsettled entries found.</Notice>;
    }
    // The state setter is passed as it is because React keeps it the same between renders; an
    // arrow function written here would be new each time and defeat the memo.
    if (isPending) return <OpenEntries entries={shown} {...{ mayWrite, settle: setSettling }} />;
    if (settlements.length === 0) return <Notice>No settled records found.</Notice>;
    return (
      <Cards
        rows={settlements}
        card={(record) => <SettledRecordCard key={record.id} {...{ record, unsettle }} />}
      />
    );
  };

  const heading = isPending ? 'Pending Entries' : 'Settled History';
  const count = isPending ? `${shown.length} entries` : `${settlements.length} settled`;
  // Until the data is known the heading goes without a count, as 0 entries would read like a
  // result.
  const isKnown = hasParty && !isLoading && !error;
  return (
    <FormSection title={isKnown ? `${heading} • ${count}` : heading}>
      {isPending && items.length > 0 && (
        <ChoiceChips<EntryFilter>
          label="Entries"
          options={[
            { value: 'all', label: `All (${items.length})` },
            { value: 'settleable', label: `Settleable (${settleableCount})` },
            { value: 'dr', label: `Dr (${drCount})` },
            { value: 'cr', label: `Cr (${crCount})` },
          ]}
          value={filter}
          choose={setFilter}
        />
      )}
      {isOld && (
        <div className={styles.old}>
          <NotRefreshed again={() => again(true)} />
        </div>
      )}
      {content()}
      <BillSettlementModal
        isOpen={settling !== undefined}
        entryId={settling}
        onClose={() => setSettling(undefined)}
      />
    </FormSection>
  );
}

interface OpenEntriesProps {
  entries: readonly BillSettlementEntry[];
  mayWrite: boolean;
  settle: (id: BillSettlementEntry['id']) => void;
}

/** There may be hundreds, and somebody types into the filters meanwhile. */
const OpenEntries = memo(({ entries, mayWrite, settle }: OpenEntriesProps) => (
  <Cards
    rows={entries}
    card={(entry) => <PendingEntryCard key={entry.id} {...{ entry, mayWrite, settle }} />}
  />
));

interface CardsProps<Row> {
  rows: readonly Row[];
  /**
   * Must give its element a key, because Cards maps the rows without adding one.
   */
  card: (row: Row) => ReactNode;
}

function Cards<Row>({ rows, card }: CardsProps<Row>) {
  const { first, more } = useFirstRows(rows);
  return (
    <>
      <ul className={styles.cards}>{first.map(card)}</ul>
      {more}
    </>
  );
}

function Notice({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <div className={styles.notice}>
      {title && <h3>{title}</h3>}
      {children}
    </div>
  );
}
