/*
 * Shows in a sheet what a party still has pending, lets the user mark rows and hands the list on.
 * The rows and their marks live in `usePendingItems`; the rows drawn here hold no state and report
 * a tick by position. The read of the products is joined with that of the rows, so that both must
 * be there before a row appears. Creating runs through one save guard: the caller's handler first,
 * then the note of an entry, then the dismissal.
 */
import { IonSpinner } from '@ionic/react';
import { useContext } from 'react';
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { useFirstRows } from '../first-rows';
import { FormSheet, type SheetRead } from '../form/FormSheet';
import { onEnter } from '../form/on-enter';
import { afresh } from '../form/opening';
import { SheetSavingContext } from '../form/SaveButton';
import { useSaveGuard } from '../form/save-guard';
import styles from './PendingItemsPicker.module.css';
import { loadPendingItems, type PendingItem, type PendingSource } from './pending-items';
import { usePendingItems } from './use-pending-items';

interface PendingItemsPickerProps {
  isOpen: boolean;
  onDismiss: () => void;
  /**
   * When empty, no request goes to the endpoint and the list comes out empty.
   */
  partyId: string;
  partyName: string;
  /**
   * When undefined, a default label stands in and there is neither endpoint nor loader, so the
   * list is empty, not failed.
   */
  source: PendingSource | undefined;
  /** The list of products, where nothing can be taken before it is there. */
  products: SheetRead | undefined;
  onError: (message: string) => void;
  onNoSelection: (message: string) => void;
  /** Takes all that is pending, of which some is marked. The picker closes when that is done. */
  onConfirmCreate: (pending: readonly PendingItem[]) => Promise<void>;
}

/** Offers what is pending with a party. */
export const PendingItemsPicker = afresh(
  Picker,
  ({ partyId, source }) => `${partyId} ${source?.endpoint}`,
);

/**
 * One array for all renders: a fresh one each time would look like a new list to whatever compares
 * by reference.
 */
const none: readonly PendingItem[] = [];

function Picker({
  isOpen,
  onDismiss,
  partyId,
  partyName,
  source: { endpoint, customLoader, docNumberLabel } = { docNumberLabel: 'Vou#:' },
  products,
  onError,
  onNoSelection,
  onConfirmCreate,
}: PendingItemsPickerProps) {
  // Shared by the sheet, both buttons and the Enter key, so that they go through the same lock.
  const guard = useSaveGuard(isOpen);
  const { noteEntry } = useContext(SheetSavingContext);
  const pending = usePendingItems(isOpen, {
    load: async () => {
      // A loader of the source's own goes before its endpoint.
      if (customLoader) return customLoader();
      return partyId && endpoint ? loadPendingItems(endpoint, partyId) : [];
    },
    onError,
  });
  const { mark, markAll } = pending;
  // A picker without `products` has nothing to wait for: undefined compares as false here.
  const isLoading = pending.isLoading || products?.isLoading === true;
  const unread = pending.failure || (products?.error ? 'The products could not be read.' : '');
  // Withheld while either read runs, so that a retry shows the spinner and not the old message.
  const failure = isLoading ? '' : unread;
  // With no rows nothing is marked either, which disables the create button during loading and
  // after a failure.
  const items = isLoading || failure ? none : pending.items;
  // Repeats just the read that failed; if both did, both start again.
  const again = () => {
    if (pending.failure) pending.again();
    if (products?.error) products.again();
  };
  // `mark` is given the position in `first`, which is right as long as `first` is the leading part
  // of `items`.
  const { first, more } = useFirstRows(items);
  // Counted over the whole list, including rows that are not drawn yet.
  const marked = items.filter(({ selected }) => selected);
  const allMarked = marked.length === items.length;

  const create = () =>
    guard.run(async () => {
      // The buttons are disabled at zero, but Enter on a checkbox comes here too and needs an
      // answer.
      if (marked.length === 0) {
        onNoSelection('Please mark at least one item to add.');
        return undefined;
      }
      // If this rejects, the entry is not noted and the dismissal is not handed over.
      await onConfirmCreate(items);
      noteEntry();
      return onDismiss;
    });
  const createButton = (label: string) => (
    <button
      type="button"
      className="nv-button nv-primary"
      disabled={marked.length === 0 || guard.locked}
      onClick={create}
    >
      {label}
    </button>
  );

  // The sheet is told of no error, because the body shows the failure itself, with its own button
  // to try again.
  return (
    <FormSheet
      isOpen={isOpen}
      title={`Create Entry [ Party Name : ${partyName || '-'} ]`}
      onClose={onDismiss}
      guard={guard}
      losesNothing
      read={{ isLoading, error: null, again }}
      actions={createButton('Create')}
      footer={
        items.length > 0 && (
          <div className={styles.create}>{createButton(`Create (${marked.length})`)}</div>
        )
      }
    >
      {items.length > 0 ? (
        <>
          <div className={styles.bar}>
            <span role="status">{`${marked.length} of ${items.length} selected`}</span>
            <button type="button" className="nv-button" onClick={() => markAll(!allMarked)}>
              {allMarked ? 'Unmark All' : 'Mark All'}
            </button>
          </div>
          <ul className={styles.list}>
            {first.map((item, position) => (
              <PendingRow
                // biome-ignore lint/suspicious/noArrayIndexKey: rows keep their places, and two may share a key.
                key={`${position} ${item.key}`}
                item={item}
                docNumberLabel={docNumberLabel}
                onMark={(selected) => mark(position, selected)}
                onCreate={create}
              />
            ))}
          </ul>
          {more}
        </>
      ) : (
        <div className={styles.state}>
          {isLoading && (
            <>
              <IonSpinner name="circular" aria-hidden="true" />
              <span role="status">Loading pending items...</span>
            </>
          )}
          {failure && (
            <>
              <span role="alert">{failure}</span>
              <button type="button" className="nv-button" data-autofocus onClick={again}>
                Try again
              </button>
            </>
          )}
          {!isLoading && !failure && (
            <span role="status">No pending items available for this party.</span>
          )}
        </div>
      )}
    </FormSheet>
  );
}

interface PendingRowProps {
  item: PendingItem;
  docNumberLabel: string;
  onMark: (selected: boolean) => void;
  onCreate: () => void;
}

/**
 * The label wraps the whole row, so a click on any of its texts ticks the box. The unit is read
 * from `raw`, as the item has no field for it.
 */
function PendingRow({ item, docNumberLabel, onMark, onCreate }: PendingRowProps) {
  const { productName, docNo, docDate, pendingQty, selected, raw } = item;
  return (
    <li>
      <label className={styles.row}>
        <input
          type="checkbox"
          className="nv-tick"
          checked={selected}
          onChange={(event) => onMark(event.currentTarget.checked)}
          onKeyDown={onEnter(onCreate)}
        />
        <span className={styles.texts}>
          <span className={styles.name}>{productName}</span>
          <span className={styles.source}>
            {docNo && <span>{`${docNumberLabel} ${docNo}`}</span>}
            {docDate && <span>{`Date: ${formatDate(docDate)}`}</span>}
          </span>
        </span>
        <span className={styles.quantity}>
          <span className={styles.caption}>Pending Qty</span>
          <span>{`${pendingQty} ${textOf(raw.unit_name)}`}</span>
        </span>
      </label>
    </li>
  );
}
