import { IonIcon, IonSpinner } from '@ionic/react';
import { useVirtualizer } from '@tanstack/react-virtual';
import { checkmarkCircle, chevronBack, closeCircle, ellipseOutline } from 'ionicons/icons';
import {
  type SyntheticEvent,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { FailedRead } from '../FailedRead';
import { IconButton } from '../IconButton';
import { dropSecondPress } from '../keys/second-press';
import { isTyping } from '../keys/typed-ahead';
import { NextPage } from '../NextPage';
import { useOnceReady } from '../use-once-ready';
import styles from './OptionSheet.module.css';
import { avatarLetters, meantOption, type SearchableSelectOption, searchOptions } from './options';
import type { SearchableSelectProps } from './SearchableSelect';
import type { SearchSession } from './search-session';
import { useMarkedRow } from './use-marked-row';

const rowHeight = 44;

interface OptionSheetProps<Option extends SearchableSelectOption>
  extends SearchableSelectProps<Option> {
  options: readonly Option[];
  chosen: Option | undefined;
  /** Also by a value that the options lack. */
  isSet: boolean;
  search: SearchSession;
  /** Goes to the next field, from a record that was chosen or stays. */
  leadOn: () => void;
  onClose: () => void;
}

/**
 * The open picker. The keys work from its search field, so that the hands stay where they are. It is
 * a dialog of the browser, which has the focus the moment it opens: a name typed right after Enter
 * loses no letter.
 */
export function OptionSheet<Option extends SearchableSelectOption>({
  options,
  value,
  chosen,
  isSet,
  onSelect,
  search,
  leadOn,
  onClose,
  label,
  headerTitle,
  clearable = false,
  clearLabel = 'Clear selection',
  read,
  onSearchChange,
  isSearching = false,
  onLoadMore,
  hasMore = false,
  isLoadingMore = false,
  totalCount,
  onCreateNew,
  createNewLabel = 'Create New',
}: OptionSheetProps<Option>) {
  const listId = useId();
  const sheet = useRef<HTMLDialogElement>(null);
  const field = useRef<HTMLInputElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const [text, setText] = useState('');
  const searchesService = onSearchChange !== undefined;
  const shown = useMemo(
    () => (searchesService ? options : searchOptions(options, text)),
    [searchesService, options, text],
  );
  const isReading = isSearching || read?.isLoading === true;
  const total = totalCount ?? options.length;
  const title = headerTitle ?? label ?? 'Select Item';

  // Closing the dialog itself returns the focus to the field. A busy browser may never tell of it.
  const close = () => {
    sheet.current?.close();
    onClose();
  };
  useLayoutEffect(() => {
    if (!sheet.current?.open) sheet.current?.showModal();
    field.current?.focus();
    dropSecondPress();
    return dropSecondPress;
  }, []);

  // The clearing row is the first of the list, so options start one row later where there is one.
  const offset = clearable ? 1 : 0;
  const rowCount = shown.length + offset;
  const rows = useVirtualizer({
    count: rowCount,
    getScrollElement: () => list.current,
    estimateSize: () => rowHeight,
    overscan: 12,
  });

  // The options on screen may still be those of an earlier text: not the one that is meant.
  const isUpToDate = () =>
    !read?.isLoading && !(searchesService && (isSearching || search.isWaiting()));
  const isTyped = text.trim() !== '';
  const isCurrent = (row: number) => {
    const option = shown[row - offset];
    return option ? chosen !== undefined && String(option.value) === String(value) : !isSet;
  };

  const chosenRow = chosen ? shown.indexOf(chosen) + offset : isSet ? -1 : offset - 1;
  const meant = useMemo(() => meantOption(shown, text), [shown, text]);
  const bestMatch = shown.length > 0 ? offset + (meant ? shown.indexOf(meant) : 0) : -1;
  const [activeRow, markRow] = useMarkedRow({
    options: shown,
    offset,
    text,
    startRow: isTyped ? bestMatch : chosenRow,
    isUpToDate: isUpToDate(),
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: other options, so the list starts anew.
  useEffect(() => {
    if (text) rows.scrollToIndex(meant ? bestMatch : 0);
  }, [text, isSearching]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the opening moves the list by itself.
  useEffect(() => {
    if (chosenRow > 0) rows.scrollToIndex(chosenRow, { align: 'center' });
  }, []);

  const type = (next: string) => {
    setText(next);
    search.type(next);
  };
  const reset = () => {
    type('');
    field.current?.focus();
  };
  const choose = (row: number) => {
    const option = shown[row - offset];
    if (option) onSelect(String(option.value), option);
    else onSelect('');
    close();
    if (option) leadOn();
  };
  /** Enter on what was chosen before is the way out, and no choice. */
  const isPassed = () => !isTyped && (activeRow < 0 ? isSet : isCurrent(activeRow));
  const pass = () => {
    close();
    if (isSet) leadOn();
  };
  const create = () => {
    close();
    onCreateNew?.(text.trim());
  };
  // A name and Enter, typed before its options were there.
  const chooseOnceRead = useOnceReady(isUpToDate(), (wanted: string) => {
    if (wanted === text && activeRow >= 0 && sheet.current?.open) choose(activeRow);
  });

  // Wherever the focus is: a click between the rows or on a button takes it from the search field.
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // Once it is closed, what is typed belongs to the next field.
    if (!sheet.current?.open) return;
    const isOnButton = event.target instanceof HTMLButtonElement;
    const page = Math.max(1, Math.floor((list.current?.clientHeight ?? 0) / rowHeight) - 1);
    const step = { ArrowDown: 1, ArrowUp: -1, PageDown: page, PageUp: -page }[event.key];
    if (step !== undefined) {
      event.preventDefault();
      if (rowCount === 0) return;
      const next = Math.min(Math.max(activeRow + step, 0), rowCount - 1);
      markRow(next);
      rows.scrollToIndex(next);
      field.current?.focus();
    } else if (event.key === 'Enter' && !isOnButton) {
      event.preventDefault();
      if (isPassed()) pass();
      else if (!isUpToDate()) chooseOnceRead(text);
      else if (activeRow >= 0) choose(activeRow);
    } else if (
      (isTyping(event) || event.key === 'Backspace') &&
      !(isOnButton && event.key === ' ')
    ) {
      // What is typed lands in the field that has the focus by the end of this event.
      field.current?.focus();
    }
  });
  useEffect(() => {
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, []);

  const createButton = onCreateNew && (
    <button type="button" className="nv-button" onClick={create}>
      {createNewLabel}
    </button>
  );

  return (
    <dialog
      ref={sheet}
      className={styles.sheet}
      aria-label={title}
      onClose={onClose}
      onClick={(event) => {
        event.stopPropagation();
        if (event.target === sheet.current) close();
      }}
      // What is pressed here means nothing to the table or the sheet in which the field stands.
      onInput={stop}
      onKeyDown={stop}
      onKeyUp={stop}
    >
      <header className={styles.header}>
        <IconButton icon={chevronBack} label="Back" onClick={close} />
        <h1>{title}</h1>
        <span className={styles.count}>{total}</span>
      </header>
      <div className={styles.search}>
        <input
          ref={field}
          type="text"
          className="nv-input"
          role="combobox"
          aria-expanded="true"
          aria-controls={listId}
          aria-activedescendant={activeRow >= 0 ? `${listId}-${activeRow}` : undefined}
          aria-label="Search"
          autoComplete="off"
          spellCheck={false}
          placeholder="Search by code, name or unit..."
          value={text}
          onChange={(event) => type(event.currentTarget.value)}
        />
        <button type="button" aria-label="Clear search" onClick={reset}>
          <IonIcon icon={closeCircle} aria-hidden="true" />
        </button>
      </div>
      <div className={styles.status}>
        <span role="status">{`Showing ${shown.length} of ${total} items`}</span>
        {isReading && <IonSpinner name="circular" aria-label="Searching" />}
        <span className={styles.tools}>
          {text !== '' && (
            <button type="button" className="nv-link" onClick={reset}>
              Reset
            </button>
          )}
          {createButton}
        </span>
      </div>
      {read?.error && (
        <FailedRead error={read.error} again={read.again}>
          This list could not be read. Records may be missing from it.
        </FailedRead>
      )}
      <div ref={list} className={styles.list}>
        <div
          id={listId}
          role="listbox"
          aria-label={title}
          className={styles.rows}
          style={{ height: rows.getTotalSize() }}
        >
          {rows.getVirtualItems().map(({ index, start }) => {
            const option = shown[index - offset];
            const isChosen = isCurrent(index);
            return (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the search field takes the keys.
              // biome-ignore lint/a11y/useFocusableInteractive: it keeps the focus and names the row.
              <div
                key={index}
                id={`${listId}-${index}`}
                role="option"
                className={styles.row}
                aria-selected={isChosen}
                aria-posinset={index + 1}
                aria-setsize={rowCount}
                data-active={index === activeRow || undefined}
                style={{ top: start, height: rowHeight }}
                onClick={() => choose(index)}
              >
                {option ? (
                  <OptionRow option={option} isChosen={isChosen} />
                ) : (
                  <>
                    <span className={styles.clearLabel}>{clearLabel}</span>
                    {isChosen && <span className={styles.badge}>Current</span>}
                  </>
                )}
              </div>
            );
          })}
        </div>
        {shown.length === 0 && !isReading && !read?.error && (
          <div className={styles.empty}>
            <h2>No matching products</h2>
            {text !== '' && <p>{`No products matched “${text}”`}</p>}
            <div className={styles.tools}>
              {text !== '' && (
                <button type="button" className="nv-button" onClick={reset}>
                  Clear Search Filter
                </button>
              )}
              {createButton}
            </div>
          </div>
        )}
        {onLoadMore && hasMore && (
          <NextPage
            load={onLoadMore}
            isLoading={isLoadingMore}
            loadingText="Loading more..."
            warning="SearchableSelect infinite scroll error:"
          />
        )}
      </div>
    </dialog>
  );
}

function stop(event: SyntheticEvent) {
  event.stopPropagation();
}

function OptionRow({ option, isChosen }: { option: SearchableSelectOption; isChosen: boolean }) {
  return (
    <>
      <span className={styles.avatar} aria-hidden="true">
        {avatarLetters(option)}
      </span>
      <span className={styles.texts}>
        <span className={styles.line}>
          {option.code && <span className={styles.code}>{option.code}</span>}
          <span className={styles.label}>{option.label}</span>
        </span>
        {(option.badge || option.sublabel) && (
          <span className={styles.line}>
            {option.badge && <span className={styles.badge}>{option.badge}</span>}
            <span className={styles.sublabel}>{option.sublabel}</span>
          </span>
        )}
      </span>
      <IonIcon
        className={styles.mark}
        icon={isChosen ? checkmarkCircle : ellipseOutline}
        aria-hidden="true"
      />
    </>
  );
}
