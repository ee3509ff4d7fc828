/*
 * Draws the row of chips above a list and holds whether the filter sheet is open. The values
 * belong to the parent: the chips and the sheet both read them from there and hand back changed
 * copies through `apply` or `change`. The fields come from the description's sections, built from
 * the choice lists, and they decide which chips stand here and what they say.
 */
import { IonIcon } from '@ionic/react';
import { closeOutline, filterOutline } from 'ionicons/icons';
import { useMemo, useState } from 'react';
import { useChoiceLists } from '../../choice-lists';
import type { ListFilterValues } from '../list-description';
import styles from './FilterBar.module.css';
import { FilterSheet } from './FilterSheet';
import { countSet, filtersInUse, type ListFilters, optionsOf, without } from './list-filters';

export interface FilterProps {
  filters: ListFilters;
  values: ListFilterValues;
  /** Keeps what is being typed; it counts from the next load on. */
  change(values: ListFilterValues): void;
  /** Loads the list with these values, or with those kept. */
  apply(values?: ListFilterValues): void;
}

/** Opens the filters of a list, and shows above its rows what is set. */
export function FilterBar(props: FilterProps) {
  const { filters, values, apply } = props;
  const [isOpen, setOpen] = useState(false);
  // Counts values, not chips: a period with both dates adds 2 here but makes a single chip below.
  const count = countSet(values);
  const { lists, read } = useChoiceLists(filters.title, filters.lists, isOpen);
  // Built again when choice lists arrive. Until a list holds the chosen option, its chip shows the
  // field's `chosenName` or the bare value.
  const sections = useMemo(() => filters.sections(lists), [filters, lists]);
  const fields = sections.flatMap((section) => section.fields);
  // Its pressed button is the option equal to the value as text. An unset value counts as '', so
  // an option with the value '' is pressed at the start.
  const quick = fields.find(({ key }) => key === filters.aboveRows);
  // The field above the rows already shows its choice as a pressed button, so a chip would say it
  // twice.
  const chips = filtersInUse(fields, values).filter(({ keys }) => !keys.includes(quick?.key ?? ''));

  return (
    <div className={styles.bar}>
      <button
        type="button"
        className={`nv-chip ${styles.opener}`}
        data-set={count > 0 || undefined}
        onClick={() => setOpen(true)}
      >
        <IonIcon icon={filterOutline} aria-hidden="true" />
        {count > 0 ? `Filters (${count})` : 'Filters'}
      </button>
      {quick && (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset does not wrap with its neighbours.
        <div role="group" aria-label={quick.label} className={styles.choices}>
          {optionsOf(quick, values).map(({ value, label }) => (
            <button
              key={value}
              type="button"
              className="nv-chip"
              aria-pressed={String(value) === (values[quick.key] ?? '')}
              onClick={() => apply({ ...values, [quick.key]: String(value) })}
            >
              {label}
            </button>
          ))}
        </div>
      )}
      {chips.map(({ text, keys }) => (
        <button
          key={keys.join()}
          type="button"
          className={`nv-chip ${styles.set}`}
          title="Remove Filter"
          onClick={() => apply(without(values, keys))}
        >
          <span>{text}</span>
          <IonIcon icon={closeOutline} aria-hidden="true" />
        </button>
      ))}
      {count > 0 && (
        <button type="button" className="nv-link" onClick={() => apply({})}>
          Clear
        </button>
      )}
      <FilterSheet {...props} {...{ sections, read, isOpen }} onClose={() => setOpen(false)} />
    </div>
  );
}
