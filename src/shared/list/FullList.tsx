/*
 * Lays a list over the whole window, as cards or, where the caller hands in a table, as either of
 * the two. The search text belongs to the caller and is shared by both layouts; kept here are only
 * whether the search field is open, whether the table shows, and whether the cards are compact.
 * The cards stay mounted behind the table, while the table exists only as long as it is shown. The
 * compact choice is stored for each module code, the choice of the table is not.
 */
import { IonIcon } from '@ionic/react';
import {
  add,
  arrowBack,
  gridOutline,
  listOutline,
  reorderFourOutline,
  searchOutline,
} from 'ionicons/icons';
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { readText, writeText } from '@/core/storage';
import { IconButton } from '../IconButton';
import { MenuButton } from '../page-header/MenuButton';
import { useGoBack } from '../use-go-back';
import { useIsWideWindow } from '../wide-window';
import { CardRows } from './CardRows';
import styles from './FullList.module.css';
import { ListRows } from './ListRows';
import { ListSearch } from './ListSearch';
import type { ListLayoutProps } from './TransactionList';

/** The list over the whole window: on a phone, and wherever no record stands beside it. */
export function FullList<R extends object>(props: ListLayoutProps<R>) {
  const { title, moduleCode, shown, totalCount = 0, search, changeSearch, table } = props;
  const { enableViewToggle = true, hideBack = false, canAdd = true, onAdd, onBack } = props;
  const { addText = 'Add', floating } = props;
  const { openQuickAction } = useApp();
  const goBack = useGoBack();
  const isWide = useIsWideWindow();
  // A text left from before opens the field at once; otherwise the rows would be filtered with
  // nothing on the screen to tell why.
  const [isSearchOpen, setSearchOpen] = useState(search !== '');
  const [isCompact, toggleCompact] = useViewMode(moduleCode);
  const [isTable, setTable] = useState(false);

  // Placed in the header with its text over a table, and before the rows as a bare icon over
  // cards. Without canAdd this is false, which React draws as nothing.
  const addButton = canAdd && (
    <button
      type="button"
      className={`nv-button nv-primary ${isTable ? '' : 'nv-add'}`}
      title={addText}
      aria-label={addText}
      onClick={() => (onAdd ? onAdd() : openQuickAction(moduleCode))}
    >
      <IonIcon icon={add} aria-hidden="true" />
      {isTable && addText}
    </button>
  );

  return (
    <div className={styles.page}>
      <header className="nv-title-bar">
        {isWide && <MenuButton />}
        {!hideBack && <IconButton icon={arrowBack} label="Back" onClick={onBack ?? goBack} />}
        <h1>{totalCount > 0 ? `${title} (${totalCount})` : title}</h1>
        {/* Over the table they would cover its pages. */}
        {isTable && floating}
        {isTable && addButton}
        {table ? (
          <IconButton
            icon={isTable ? gridOutline : listOutline}
            label={isTable ? 'Switch to Card View' : 'Switch to Table View'}
            title={isTable ? 'Card View' : 'Table View'}
            onClick={() => {
              setTable(!isTable);
              // The text may have changed in the table's own field. Coming back to the cards, the
              // field is open exactly when there is a text to show.
              setSearchOpen(search !== '');
            }}
          />
        ) : (
          enableViewToggle && (
            <IconButton
              icon={isCompact ? listOutline : reorderFourOutline}
              label={isCompact ? 'Switch to Detailed View' : 'Switch to Compact View'}
              onClick={toggleCompact}
            />
          )
        )}
        {/* The table has a search field of its own, for the same text. */}
        {!isTable && (
          <IconButton
            icon={searchOutline}
            label="Search"
            aria-expanded={isSearchOpen}
            onClick={() => {
              // Closing the field also drops its text, so that no unseen search goes on narrowing
              // the rows.
              if (isSearchOpen) changeSearch('');
              setSearchOpen(!isSearchOpen);
            }}
          />
        )}
      </header>
      {/* Before the rows, for the tab key: more of them come when their end is near. */}
      {!isTable && addButton}
      {!isTable && <div className={styles.floating}>{floating}</div>}
      <div className={styles.top}>{props.topActions}</div>
      {isSearchOpen && !isTable && (
        <ListSearch
          text={search}
          change={changeSearch}
          placeholder={props.searchPlaceholder}
          autoFocus
        />
      )}
      {/* Out of sight, the cards keep their pages and their place. */}
      <div className={styles.cards} hidden={isTable}>
        <ListRows {...props} isEmpty={shown.length === 0}>
          <CardRows rows={shown} actions={props} isCompact={isCompact && !table} />
        </ListRows>
      </div>
      {isTable && table?.({ search, changeSearch })}
    </div>
  );
}

/**
 * The stored words have nothing to do with the table layout: 'table' means compact rows here, and
 * 'card' detailed ones.
 */
function useViewMode(moduleCode: string): [isCompact: boolean, toggle: () => void] {
  const key = `view_mode_${moduleCode}`;
  // Read once, on mounting. Whatever is not 'table', a first visit included, gives detailed cards.
  const [isCompact, setCompact] = useState(() => readText(key) === 'table');
  const toggle = () => {
    // Stores the mode that is being switched to: from detailed cards, isCompact is still false
    // here and 'table' is written.
    writeText(key, isCompact ? 'card' : 'table');
    setCompact(!isCompact);
  };
  return [isCompact, toggle];
}
