import { IonIcon } from '@ionic/react';
import { add } from 'ionicons/icons';
import { type KeyboardEvent, memo, useEffect, useId, useRef } from 'react';
import { formatDate } from '@/core/dates';
import { rowKey, sameId } from '@/core/record-id';
import { Badge, type BadgeTone } from '../Badge';
import { useIdleKeys } from '../keys/idle-keys';
import { MenuButton } from '../page-header/MenuButton';
import { ListRows } from './ListRows';
import { ListSearch } from './ListSearch';
import type { TransactionListItem } from './row';
import styles from './SplitList.module.css';
import type { ListLayoutProps } from './TransactionList';

/** The list with the selected record beside it. Up and down walk through the records. */
export function SplitList<R extends object>(props: ListLayoutProps<R>) {
  const { title, shown, search, changeSearch, selectedItemId, onSelectItem, onAdd } = props;
  const { canAdd = true, addText = 'Add New' } = props;
  const listId = useId();
  const list = useRef<HTMLDivElement>(null);
  const selectedRow = shown.findIndex((row) => sameId(row.id, selectedItemId));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another selection is to be seen.
  useEffect(() => {
    list.current?.querySelector('[aria-selected="true"]')?.scrollIntoView({ block: 'nearest' });
  }, [selectedItemId]);

  const onKeyDown = (event: Pick<KeyboardEvent, 'key' | 'preventDefault'>) => {
    const last = shown.length - 1;
    const target = {
      ArrowDown: Math.min(selectedRow + 1, last),
      ArrowUp: Math.max(selectedRow - 1, 0),
      Home: 0,
      End: last,
    }[event.key];
    if (target === undefined) return;
    event.preventDefault();
    list.current?.focus({ preventScroll: true });
    const row = shown[target];
    if (row) onSelectItem?.(row);
  };
  useIdleKeys(onKeyDown);

  return (
    <div className={styles.page}>
      <section className={styles.list} aria-label={title}>
        <header className="nv-title-bar">
          <MenuButton />
          <h1>{title}</h1>
        </header>
        <ListSearch text={search} change={changeSearch} placeholder={props.searchPlaceholder} />
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the fields inside take the keys. */}
        <div
          className={styles.top}
          // Left and right go on to another tab, up and down into its rows.
          onKeyDown={(event) =>
            (event.target as HTMLElement).matches('[type=radio]') && onKeyDown(event)
          }
        >
          {props.topActions}
        </div>
        <ListRows {...props} isEmpty={shown.length === 0}>
          <div
            ref={list}
            role="listbox"
            aria-label={title}
            aria-activedescendant={selectedRow >= 0 ? `${listId}-${selectedRow}` : undefined}
            tabIndex={0}
            className={styles.rows}
            onKeyDown={onKeyDown}
          >
            {shown.map((row, index) => (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the list takes the keys.
              // biome-ignore lint/a11y/useFocusableInteractive: it keeps the focus and names the row.
              <div
                key={rowKey(row.id, index)}
                id={`${listId}-${index}`}
                role="option"
                aria-selected={index === selectedRow}
                className={styles.row}
                onClick={() => onSelectItem?.(row)}
              >
                <SplitRow row={row} />
              </div>
            ))}
          </div>
        </ListRows>
        <div className={styles.add}>
          {props.floating}
          {canAdd && onAdd && (
            <button
              type="button"
              className="nv-button nv-primary"
              onClick={onAdd}
              // Where the focus is after a record has been added.
              onKeyDown={onKeyDown}
            >
              <IonIcon icon={add} aria-hidden="true" />
              {addText}
            </button>
          )}
        </div>
      </section>
      <main className={styles.detail}>{props.tabletDetail}</main>
    </div>
  );
}

const SplitRow = memo(function SplitRow({ row }: { row: TransactionListItem<object> }) {
  const due = dueText(row);
  const date = formatDate(row.date, '');
  const badge = row.badge && <Badge tone={paymentTone(row)}>{row.badge}</Badge>;
  return (
    <>
      <span className={styles.line}>
        <strong>{row.subtitle || row.title}</strong>
        <span className={styles.amount}>{row.amount}</span>
      </span>
      <span className={styles.line}>
        <span className={styles.number}>{date ? `${date} • ${row.title}` : row.title}</span>
        {due || badge}
      </span>
      {due && badge && <span className={styles.line}>{badge}</span>}
    </>
  );
});

/** Only a list that tells payments owes an answer here: a quotation's amount is not due. */
function dueText<R extends object>({
  dueAmount,
  statusType,
  amount,
}: TransactionListItem<R>): string | undefined {
  if (dueAmount) return `Due: ${dueAmount}`;
  if (!statusType || !amount) return undefined;
  return statusType === 'paid' ? 'Due: ₹0.00' : `Due: ${amount}`;
}

function paymentTone<R extends object>(row: TransactionListItem<R>): BadgeTone {
  // The list knows what its word means: an invoice that is "Paid", or money that was.
  if (row.badgeColor) return row.badgeColor;
  const badge = row.badge?.toUpperCase() ?? '';
  if (row.statusType === 'paid' || badge === 'PAID') return 'success';
  if (row.statusType === 'overdue' || badge.includes('OVERDUE')) return 'danger';
  return 'primary';
}
