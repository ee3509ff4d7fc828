import { IonIcon } from '@ionic/react';
import { closeCircle, searchOutline } from 'ionicons/icons';
import { type CSSProperties, useEffect, useId, useMemo, useRef, useState } from 'react';
import { tellEntry } from '../form/entry';
import { focusField } from '../form/FormFields';
import { isTyping } from '../keys/typed-ahead';
import type { RecordRead } from '../reads';
import { OptionSheet } from './OptionSheet';
import { type SearchableSelectOption, selectedOption } from './options';
import styles from './SearchableSelect.module.css';
import { searchSession } from './search-session';

export interface SearchableSelectProps<
  Option extends SearchableSelectOption = SearchableSelectOption,
> {
  options?: readonly Option[];
  value?: string | number | null;
  /** Hears the value as text; an empty text alone means that the choice was cleared. */
  onSelect: (value: string, option?: Option) => void;
  /** Shown for a value that the loaded options do not hold: the name stored with the record. */
  selectedLabel?: string;
  placeholder?: string;
  label?: string;
  required?: boolean;
  headerTitle?: string;
  disabled?: boolean;
  clearable?: boolean;
  clearLabel?: string;

  /** How the options were read. A failure is told in the picker, with another try. */
  read?: Pick<RecordRead<unknown>, 'isLoading' | 'error' | 'again'>;

  /** Turns on the search on the service: the options are then shown as the caller hands them. */
  onSearchChange?: (text: string) => void;
  isSearching?: boolean;
  onLoadMore?: () => Promise<unknown>;
  hasMore?: boolean;
  isLoadingMore?: boolean;
  /** Number of matching records on the service. */
  totalCount?: number;

  /** Hears the typed text, for a form that creates the missing record. */
  onCreateNew?: (text: string) => void;
  createNewLabel?: string;

  /** The key of the field that comes next, once a record is chosen or left as it is. */
  leadsTo?: string;

  /** A low field for table cells. */
  compact?: boolean;
  className?: string;
  itemStyle?: CSSProperties;
  /** For a label that stands outside. */
  id?: string;
  'aria-label'?: string;
}

/** The field that chooses a record: a party, a product, a ledger. */
export function SearchableSelect<Option extends SearchableSelectOption>(
  props: SearchableSelectProps<Option>,
) {
  const {
    options = [],
    value,
    selectedLabel,
    placeholder = 'Select an item...',
    label,
    required = false,
    disabled = false,
    clearable = false,
    compact = false,
    className = '',
    itemStyle,
  } = props;
  const ownId = useId();
  const id = props.id ?? ownId;
  const chosenId = `${ownId}-chosen`;
  const hasName = Boolean(label || props.id || props['aria-label']);
  const opener = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const chosen = useMemo(() => selectedOption(options, value), [options, value]);
  const storedLabel = value !== null && value !== undefined && value !== '' ? selectedLabel : '';
  // A record that was found by a search may not be among the options any more.
  const isSet = Boolean(chosen || storedLabel);
  const canClear = clearable && chosen !== undefined && !disabled;

  const onSearchChange = useRef(props.onSearchChange);
  onSearchChange.current = props.onSearchChange;
  const [search] = useState(() => searchSession((text) => onSearchChange.current?.(text)));
  useEffect(() => search.end, [search]);

  const leadsTo = useRef(props.leadsTo);
  leadsTo.current = props.leadsTo;
  // Once the choice is drawn, which may bring that field along.
  const leadOn = () => queueMicrotask(() => leadsTo.current && focusField(leadsTo.current));

  const onSelect: typeof props.onSelect = (next, option) => {
    props.onSelect(next, option);
    if (next !== String(value ?? '')) tellEntry(opener.current);
  };

  return (
    <div className={`${styles.picker} ${className}`} style={itemStyle}>
      {label && (
        <label htmlFor={id} className="nv-label">
          {label}
          {required && <span className={styles.required}> *</span>}
        </label>
      )}
      <div className={styles.field}>
        <button
          ref={opener}
          type="button"
          id={id}
          className={`nv-input nv-choice ${styles.opener}`}
          data-autofocus
          data-compact={compact || undefined}
          data-clearable={canClear || undefined}
          aria-haspopup="dialog"
          aria-expanded={isOpen}
          aria-label={props['aria-label']}
          // A name takes the place of what stands in the button.
          aria-describedby={hasName ? chosenId : undefined}
          disabled={disabled}
          onClick={() => setOpen(true)}
          // The search has the focus by the time that the letter is written.
          onKeyDown={(event) => isTyping(event) && event.key !== ' ' && setOpen(true)}
        >
          <span id={chosenId} className={styles.chosen}>
            {chosen ? (
              <>
                {chosen.code && <span className={styles.code}>{chosen.code}</span>}
                <span className={styles.text}>{chosen.label}</span>
                {chosen.badge && <span className={styles.badge}>{chosen.badge}</span>}
              </>
            ) : storedLabel ? (
              <span className={styles.text}>{storedLabel}</span>
            ) : (
              <>
                <IonIcon icon={searchOutline} aria-hidden="true" />
                <span className={`${styles.text} ${styles.placeholder}`}>{placeholder}</span>
              </>
            )}
          </span>
        </button>
        {canClear && (
          <button
            type="button"
            className={styles.clear}
            title="Clear selection"
            aria-label="Clear selection"
            onClick={() => {
              // This button goes with the choice.
              opener.current?.focus();
              onSelect('');
            }}
          >
            <IonIcon icon={closeCircle} aria-hidden="true" />
          </button>
        )}
      </div>
      {isOpen && (
        <OptionSheet
          {...props}
          onSelect={onSelect}
          options={options}
          chosen={chosen}
          isSet={isSet}
          search={search}
          leadOn={leadOn}
          onClose={() => {
            setOpen(false);
            search.end();
          }}
        />
      )}
    </div>
  );
}
