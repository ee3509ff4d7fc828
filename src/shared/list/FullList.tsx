import { IonIcon } from '@ionic/react';
import {
  add,
  arrowBack,
  ellipsisVertical,
  listOutline,
  reorderFourOutline,
  searchOutline,
} from 'ionicons/icons';
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { formatDate } from '@/core/dates';
import { readText, writeText } from '@/core/storage';
import { Badge } from '../Badge';
import { IconButton } from '../IconButton';
import { useGoBack } from '../use-go-back';
import styles from './FullList.module.css';
import { ListRows } from './ListRows';
import { ListSearch } from './ListSearch';
import type { TransactionListItem } from './row';
import { tapOf } from './row-menu';
import { openRowSheet } from './row-sheet';
import type { ListLayoutProps } from './TransactionList';

/** The list over the whole window: on a phone, and wherever no record stands beside it. */
export function FullList<R extends object>(props: ListLayoutProps<R>) {
  const { title, moduleCode, shown, totalCount = 0, search, changeSearch } = props;
  const { enableViewToggle = true, hideBack = false, canAdd = true, onAdd, onBack } = props;
  const { openQuickAction } = useApp();
  const goBack = useGoBack();
  const [isSearchOpen, setSearchOpen] = useState(false);
  const [isCompact, toggleCompact] = useViewMode(moduleCode);
  const toggleText = isCompact ? 'Switch to Detailed View' : 'Switch to Compact View';

  return (
    <div className={styles.page}>
      <header className="nv-title-bar">
        {!hideBack && <IconButton icon={arrowBack} label="Back" onClick={onBack ?? goBack} />}
        <h1>{totalCount > 0 ? `${title} (${totalCount})` : title}</h1>
        {enableViewToggle && (
          <IconButton
            icon={isCompact ? listOutline : reorderFourOutline}
            label={toggleText}
            onClick={toggleCompact}
          />
        )}
        <IconButton
          icon={searchOutline}
          label="Search"
          aria-expanded={isSearchOpen}
          onClick={() => {
            if (isSearchOpen) changeSearch('');
            setSearchOpen(!isSearchOpen);
          }}
        />
      </header>
      {/* Before the rows, for the tab key: more of them come when their end is near. */}
      {canAdd && (
        <button
          type="button"
          className="nv-button nv-primary nv-add"
          title="Add"
          aria-label="Add"
          onClick={() => (onAdd ? onAdd() : openQuickAction(moduleCode))}
        >
          <IonIcon icon={add} aria-hidden="true" />
        </button>
      )}
      {props.topActions && <div className={styles.top}>{props.topActions}</div>}
      {isSearchOpen && (
        <ListSearch
          text={search}
          change={changeSearch}
          placeholder={props.searchPlaceholder}
          autoFocus
        />
      )}
      <ListRows {...props} isEmpty={shown.length === 0}>
        <ul className={styles.rows} data-compact={isCompact || undefined}>
          {shown.map((row) => (
            <li key={String(row.id)} className={styles.row}>
              <button
                type="button"
                className={styles.open}
                onClick={() => {
                  const tap = tapOf(row, props);
                  if (tap) tap();
                  else void openRowSheet(row, props);
                }}
              >
                {isCompact ? <CompactRow row={row} /> : <DetailedRow row={row} />}
              </button>
              <IconButton
                icon={ellipsisVertical}
                label={`More Options: ${row.title}`}
                title="More Options"
                onClick={() => void openRowSheet(row, props)}
              />
            </li>
          ))}
        </ul>
      </ListRows>
    </div>
  );
}

interface RowProps<R extends object> {
  row: TransactionListItem<R>;
}

function DetailedRow<R extends object>({ row }: RowProps<R>) {
  return (
    <>
      <span className={styles.line}>
        <strong className={styles.title}>{row.title}</strong>
        <span className={styles.amount}>{row.amount}</span>
      </span>
      {row.subtitle && <span className={styles.subtitle}>{row.subtitle}</span>}
      {row.details && row.details.length > 0 && (
        <span className={styles.details}>
          {row.details.map(({ label, value }) => (
            <span key={label}>
              {label}: <b>{value}</b>
            </span>
          ))}
        </span>
      )}
      <RowState row={row} />
    </>
  );
}

function CompactRow<R extends object>({ row }: RowProps<R>) {
  return (
    <>
      <strong className={styles.title}>{row.title}</strong>
      <span className={styles.amount}>{row.amount}</span>
      <span className={styles.subtitle}>{row.subtitle || '-'}</span>
      <RowState row={row} />
    </>
  );
}

function RowState<R extends object>({ row }: RowProps<R>) {
  return (
    <span className={styles.state}>
      {row.badge && <Badge tone={row.badgeColor}>{row.badge}</Badge>}
      {formatDate(row.date, '')}
    </span>
  );
}

function useViewMode(moduleCode: string): [isCompact: boolean, toggle: () => void] {
  const key = `view_mode_${moduleCode}`;
  const [isCompact, setCompact] = useState(() => readText(key) === 'table');
  const toggle = () => {
    writeText(key, isCompact ? 'card' : 'table');
    setCompact(!isCompact);
  };
  return [isCompact, toggle];
}
