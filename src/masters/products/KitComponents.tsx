/*
 * Draws the component lines of a product kit and the search that adds to them. It keeps no entries
 * itself: the lines come in through `values`, and adding, editing and removing go out through
 * `change` as functions of the current entries, so the caller's form remains their one owner. An
 * item picked in the search must pass a refusal check before it becomes a line. Both the line
 * totals and the kit's total are worked out from the entries at each render.
 */
import { trashOutline } from 'ionicons/icons';
import { useId, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import type { Item, Unit } from '@/core/product';
import { findById } from '@/core/record-id';
import { plainInr } from '@/core/rupees';
import { type FirmSettingsSummary, useFirmSettings } from '@/core/settings';
import { stockEffect } from '@/core/stock-effect';
import { inform } from '@/shared/feedback';
import { FormFields, FormSection, focusField } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import { IconButton } from '@/shared/IconButton';
import { onDelete } from '@/shared/lines/on-delete';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { useCatalogue, useRows } from '@/shared/reads';
import styles from './KitComponents.module.css';
import {
  type ComponentEntry,
  candidateOption,
  candidatesFor,
  componentsTotal,
  type KitEntries,
  lineTotal,
  newComponent,
  refusedComponent,
} from './product-kit';

interface KitComponentsProps {
  kitItemId: string;
  values: KitEntries;
  /**
   * The callers here build the new list from the function's argument and not from `values`, so
   * that a change does not rest on entries that an earlier render had captured.
   */
  change: (by: (values: KitEntries) => Partial<KitEntries>) => void;
}

/** What a kit is made of, and the search for more. */
export function KitComponents({ kitItemId, values, change }: KitComponentsProps) {
  const settings = useFirmSettings();
  const units = useCatalogue<Unit>('units').data;
  // Until the units have been read, the fields are built on an empty catalogue; they are built
  // again when it arrives or the settings change.
  const fields = useMemo(() => componentFields(units ?? [], settings), [units, settings]);
  const { components } = values;
  // Prefix for the ids of the component names. The delete buttons all carry the same label, so
  // each one points to the name of its own line through `aria-describedby`.
  const id = useId();

  const addKitComponent = (item: Item) => {
    // Judged on the entries of this render. A refusal is shown as a message and ends here, so the
    // list and the focus stay as they were.
    const refusal = refusedComponent(item, kitItemId, values);
    if (refusal) {
      void inform(refusal, { title: 'Product Kit' });
      return;
    }
    // The new line goes to the end, so the places of the lines before it, by which `edit` and
    // `remove` find them, do not shift.
    change((current) => ({
      components: [...current.components, newComponent(item, settings)],
    }));
    // Once the picker has closed, which gives the focus back to its field.
    queueMicrotask(() => focusField('qty'));
  };
  // Lines are found by place and not by item id, since an id that occurs twice would change both
  // lines. With three lines, `edit(1, ...)` replaces the second by a changed copy and passes the
  // first and third on as the same objects.
  const edit = (at: number, edited: Partial<ComponentEntry>) =>
    change((current) => ({
      components: current.components.map((each, place) =>
        place === at ? { ...each, ...edited } : each,
      ),
    }));
  // `toSpliced` gives a new array and leaves the one in the form untouched. From lines a, b, c,
  // `remove(1)` makes a, c; c moves from place 2 to 1, and as its key holds the place, its fields
  // are mounted anew.
  const remove = (at: number) =>
    change((current) => ({ components: current.components.toSpliced(at, 1) }));

  return (
    <>
      <FormSection title="Add Component Item">
        <CandidatePicker kitItemId={kitItemId} onChoose={addKitComponent} />
      </FormSection>
      <FormSection title={`Kit Components (${components.length})`}>
        {components.length === 0 && (
          <p className={styles.none}>Search and select component items above.</p>
        )}
        <ul className={styles.components}>
          {components.map((component, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a stored kit may hold a component twice.
            <li key={`${component.component_item_id} ${at}`}>
              <div className={styles.head}>
                <div>
                  <strong id={`${id}${at}`}>{component.item_name}</strong>
                  <small>
                    {component.item_code && `${component.item_code} • `}
                    Line Total: {plainInr(lineTotal(component), settings.amount_decimal)}
                    {component.stock_eff === stockEffect.serial && ' (Serial Wise)'}
                  </small>
                </div>
                <IconButton
                  icon={trashOutline}
                  label="Remove Component"
                  aria-describedby={`${id}${at}`}
                  onClick={onDelete(() => remove(at))}
                />
              </div>
              <FormFields
                fields={fields}
                values={component}
                onChange={(key, value) => edit(at, { [key]: value })}
              />
            </li>
          ))}
        </ul>
        <p className={styles.total}>
          Components Total{' '}
          <strong>{plainInr(componentsTotal(components), settings.amount_decimal)}</strong>
        </p>
      </FormSection>
    </>
  );
}

interface CandidatePickerProps {
  kitItemId: string;
  onChoose: (item: Item) => void;
}

/**
 * Asks the server for items that are not kits, without the kit itself, and then runs the rows
 * through `candidatesFor` as well. The options shown and the lookup on choosing both use that one
 * filtered list. The text is trimmed for the query, so a trailing space does not change what is
 * asked.
 */
function CandidatePicker({ kitItemId, onChoose }: CandidatePickerProps) {
  const settings = useFirmSettings();
  const [search, setSearch] = useState('');
  const found = useRows<Item>(
    'items',
    { is_kit: 0, exclude_ids: kitItemId, search: search.trim() },
    { strict: true },
  );
  const candidates = candidatesFor(kitItemId, found.rows);
  return (
    <SearchableSelect
      headerTitle="Select Component Product"
      placeholder="Search non-kit products to add..."
      options={candidates.map((item) => candidateOption(item, settings))}
      read={{ ...found, again: () => void found.again() }}
      onSearchChange={setSearch}
      isSearching={found.isLoading}
      totalCount={found.total}
      hasMore={found.hasMore}
      isLoadingMore={found.isLoadingMore}
      onLoadMore={found.loadMore}
      onSelect={(id) => {
        // The picker hands back just an id. One that is no longer among the present candidates
        // adds nothing.
        const item = findById(candidates, id);
        if (item) onChoose(item);
      }}
    />
  );
}

function componentFields(
  units: readonly Unit[],
  { typedPlaces }: FirmSettingsSummary,
): readonly Field<ComponentEntry>[] {
  // The blank first choice lets a line stand without a unit. A unit with neither of its two names
  // is still told apart by its id: 7 reads "Unit #7".
  const choices = [
    { value: '', label: 'Unit' },
    ...units.map(({ id, unit_name, name }) => ({
      value: String(id),
      label: textOf(unit_name) || textOf(name) || `Unit #${id}`,
    })),
  ];
  return [
    {
      kind: 'number',
      key: 'qty',
      label: 'QTY',
      places: typedPlaces.qty_decimal,
      // What is typed below zero is refused, and not turned around.
      signed: true,
      width: 'quarter',
    },
    {
      kind: 'choice',
      key: 'unit_id',
      label: 'UNIT',
      // Worked out for each line, because the line's own unit goes to `withChosen` next to the
      // choices that all lines share.
      options: ({ unit_id, unit_name }) => withChosen(choices, unit_id, unit_name),
      width: 'quarter',
    },
    { kind: 'number', key: 'price', label: 'PRICE', width: 'quarter' },
    {
      kind: 'number',
      key: 'disc_per',
      label: 'DISC %',
      places: typedPlaces.percentage_decimal,
      width: 'quarter',
    },
  ];
}
