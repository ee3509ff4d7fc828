/*
 * Shows the stock summary in a sheet, with totals, search, filters and rows. What the user enters
 * is on screen at once, while the query follows a settled copy of the filters after a pause. The
 * answer is turned into rows and totals by readSummary, and below the filters stands one of four
 * things: the spinner, the failure, the rows or a note that nothing matched.
 */
import { IonSpinner } from '@ionic/react';
import { refreshOutline } from 'ionicons/icons';
import { useEffect, useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { formatQty } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import { useFirmSettings } from '@/core/settings';
import { FailedRead } from '@/shared/FailedRead';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { keptEntries } from '@/shared/form/kept-entries';
import { afresh } from '@/shared/form/opening';
import { IconButton } from '@/shared/IconButton';
import { ListSearch } from '@/shared/list/ListSearch';
import type { ListDialogProps } from '@/shared/list/list-description';
import { useFailureLog, useRecord } from '@/shared/reads';
import { useSettled } from '@/shared/use-settled';
import { FigureTiles } from '../FigureTiles';
import rows from '../GoodsRow.module.css';
import { placesOr } from '../places';
import { useLocations } from '../store-reads';
import { StockRows } from './StockRows';
import styles from './StockSummaryModal.module.css';
import {
  allWithStock,
  readSummary,
  type SummaryFilters,
  stockTypes,
  summaryQuery,
} from './stock-summary';

/** Tells what lies in the store, and where. */
export const StockSummaryModal = afresh(SummarySheet);

/**
 * Lives outside the component, so the filters outlast a sheet that is mounted afresh.
 */
const keptFilters = keptEntries(allWithStock);

function SummarySheet({ isOpen, onClose }: ListDialogProps<object>) {
  const { session } = useApp();
  const { qty_decimal } = useFirmSettings();
  // The kept filters are read once, when the sheet is mounted; from then on the state leads, and
  // the effect below stores each change for the session.
  const [filters, setFilters] = useState(() => keptFilters.of(session));
  useEffect(() => keptFilters.keep(session, filters), [session, filters]);

  // The locations only fill the filter, so the summary does not wait for them.
  const { rows: locations } = useLocations();
  // Somebody who types is asked for nothing until the text is whole.
  const asked = useSettled(filters, 250);
  const read = useRecord('stock-journal/summary', summaryQuery(asked), { strict: true });
  useFailureLog('Failed to load stock summary:', read.error);
  // The grouping comes from the settled filters, not from those on screen. Just after a switch
  // from item to batch the answer at hand is still one by item; read as batches, it would be
  // searched in the wrong order of fields and the tile would count the wrong thing.
  const { group_by } = asked;
  // After a failure there is no summary, even if older data is still held, so the tiles show "-"
  // instead of figures that no longer belong to the filters. The memo also keeps the rows the same
  // object while somebody types, which spares StockRows a new drawing.
  const summary = useMemo(
    () => (read.error || !read.data ? undefined : readSummary(read.data, group_by)),
    [read.error, read.data, group_by],
  );

  // Only the entered filters are replaced; the others stay as they are in this render.
  const change = (entered: Partial<SummaryFilters>) => setFilters({ ...filters, ...entered });
  // Depends on the locations alone, since the chosen one reaches the options as an argument.
  const fields = useMemo(() => filterFields(locations), [locations]);
  // Rows that are read anew stay unfolded.
  const [unfolded, unfold] = useState<readonly string[]>([]);
  const isByItem = group_by === 'item';
  // Without a summary the count is undefined and shown as "-". The zero for qty merely gives the
  // comparison for the tone a number; the tone itself is left out until there is a summary.
  const { count, qty = 0 } = summary ?? {};
  return (
    <FormSheet
      isOpen={isOpen}
      title="Stock Summary"
      onClose={onClose}
      actions={
        <IconButton
          icon={refreshOutline}
          label="Refresh"
          disabled={read.isReading}
          onClick={read.again}
        />
      }
    >
      <div className={styles.page}>
        <FigureTiles
          figures={[
            { label: `Total ${isByItem ? 'Items' : 'Batches'}`, value: String(count ?? '-') },
            {
              label: 'Total Stock Qty',
              value: summary ? formatQty(qty, qty_decimal) : '-',
              ...(summary && { tone: qty < 0 ? 'danger' : 'success' }),
            },
          ]}
        />
        <ListSearch
          text={filters.search}
          change={(search) => change({ search })}
          placeholder="Search item, code, batch, location..."
        />
        <FormFields
          fields={fields}
          values={filters}
          onChange={(key, value) => change({ [key]: value })}
        />
        <fieldset className={styles.types} aria-label="Stock">
          {stockTypes.map(({ value, label }) => (
            <button
              key={value}
              type="button"
              className="nv-chip"
              aria-pressed={value === filters.stock_type}
              onClick={() => change({ stock_type: value })}
            >
              {label}
            </button>
          ))}
        </fieldset>
        {read.isReading ? (
          <p className={rows.state}>
            <IonSpinner name="circular" aria-hidden="true" />
            Loading stock summary...
          </p>
        ) : read.error ? (
          <FailedRead error={read.error} again={read.again}>
            The stock summary could not be read.
          </FailedRead>
        ) : summary?.rows.length ? (
          <StockRows rows={summary.rows} unfolded={unfolded} unfold={unfold} />
        ) : (
          <p className={rows.state}>
            {`No ${isByItem ? 'items' : 'batch records'} matched the selected stock filters.`}
          </p>
        )}
      </div>
    </FormSheet>
  );
}

function filterFields(locations: readonly Location[]): readonly Field<SummaryFilters>[] {
  return [
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      // The first choice has an empty value and stands for all locations. A kept filter may name a
      // place that has gone: 7 is then labelled "Location #7".
      options: ({ location_id }) => placesOr('All Locations', locations, location_id),
      width: 'half',
    },
    {
      kind: 'segment',
      key: 'group_by',
      label: 'Group By',
      options: [
        { value: 'item', label: 'By Item' },
        { value: 'batch', label: 'By Batch' },
      ],
      width: 'half',
    },
  ];
}
