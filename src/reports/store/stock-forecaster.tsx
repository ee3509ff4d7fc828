/*
 * Lists products by how soon their stock runs out and lets the user tick them, give them a
 * supplier and draft orders. The forecast is loaded for all statuses at once, and the status
 * filter is applied afterwards to the loaded items. ForecastBody draws the counts, the rows and
 * both forms from the one state kept by useOrderEntries. Ticks and the order form write to that
 * state through enter, and orders that were created lead to a silent reload, whose answer is
 * merged with what was entered.
 */
import { trendingUpOutline } from 'ionicons/icons';
import { useCallback, useState } from 'react';
import { useApp } from '@/core/app-context';
import { formatDate } from '@/core/dates';
import { formatQty, roundDecimal } from '@/core/decimal';
import { Badge } from '@/shared/Badge';
import { useUnsaved } from '@/shared/form/unsaved';
import { EmptyReport } from '@/shared/report/ReportBody';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportWithOwnBody } from '@/shared/report/report-description';
import { AssignSupplierForm } from './AssignSupplierForm';
import { DemandAdvisory } from './DemandAdvisory';
import { DraftOrdersForm } from './DraftOrdersForm';
import {
  changedEntries,
  type OrderEntries,
  type OrderEntry,
  orderedItems,
  renewedEntries,
  startingEntries,
} from './draft-orders';
import { ForecastRows } from './ForecastRows';
import {
  fetchStockForecast,
  forecastKpiCards,
  forecastStatusStyles,
  type StockForecastItem,
  type StockForecastResult,
} from './stock-forecast';
import styles from './stock-forecaster.module.css';
import { fetchCategoryOptions } from './store-data';
import { categoryField, storePath } from './store-frame';

/** Which products run out first, and draft orders for them. */

interface AskedForecast {
  /**
   * Kept as text, like the option values it is chosen from; fetchStockForecast also reads it as
   * the fallback for items that do not state their own lookback.
   */
  lookback_days: string;
  coverage_days: string;
  category_id: string;
  /**
   * Stays on this side and is compared with each item's status; empty keeps them all.
   */
  status: string;
}

type ForecastProps = ReportBodyProps<AskedForecast, StockForecastResult, StockForecastItem>;

/**
 * The number 30 becomes the value '30' with the label '30 Days'. The starting filters must name
 * values that occur in these lists, as '30' does in both.
 */
const daysOptions = (...days: number[]) =>
  days.map((count) => ({ value: String(count), label: `${count} Days` }));

/**
 * Follows the order of the status map, so a status added there appears here by itself. One that is
 * missing from the map has no option and is found under All Statuses.
 */
const statusOptions = [
  { value: '', label: 'All Statuses' },
  ...[...forecastStatusStyles].map(([value, { label }]) => ({ value, label })),
];

/**
 * Has no table, cells or card, since ForecastBody draws the rows itself.
 */
const stockForecaster: ReportWithOwnBody<AskedForecast, StockForecastResult, StockForecastItem> = {
  title: 'Stock Forecaster',
  backPath: storePath,
  texts: {
    empty: 'No forecast items found.',
    emptyIcon: trendingUpOutline,
    failed: 'Failed to load Stock Forecast.',
    load: 'Calculate Velocity',
  },
  filters: {
    start: () => ({ lookback_days: '30', coverage_days: '30', category_id: '', status: '' }),
    lists: { categories: fetchCategoryOptions },
    fields: ({ lists }) => [
      {
        kind: 'choice',
        key: 'lookback_days',
        label: 'Velocity Lookback',
        options: daysOptions(30, 60, 90),
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'coverage_days',
        label: 'Target Buffer',
        options: daysOptions(15, 30, 45, 60),
        width: 'quarter',
      },
      categoryField(lists),
      {
        kind: 'choice',
        key: 'status',
        label: 'Health Status',
        options: statusOptions,
        width: 'quarter',
      },
    ],
    drawAtOnce: ['status'],
  },
  // All of it is read, whatever its status: the counts lead from one to the other.
  load: ({ status: _, ...asked }) => fetchStockForecast(asked),
  // Compares the status codes exactly. As the whole forecast is at hand, a change of status
  // redraws without a request.
  rows: ({ items }, { status }) =>
    status ? items.filter((item) => item.status === status) : items,
  search: {
    placeholder: 'Search product, code, supplier or category...',
    fields: ({ itemName, itemCode, preferredPartyName, categoryName }) => [
      itemName,
      itemCode,
      preferredPartyName,
      categoryName,
    ],
  },
  body: ForecastBody,
  export: {
    text: 'Export CSV',
    // Only a missing number of days turns into a dash: 0 days stays 0, because ?? replaces null
    // but not zero. The status is written as its code, such as LOW_STOCK, and not as the label
    // shown in the filter.
    file: ({ rows }) => ({
      title: 'Stock_Forecaster',
      headers: [
        'Item Code',
        'Item Name',
        'Category',
        'Unit',
        'Current Stock',
        'Daily Velocity',
        'Days to Stockout',
        'Projected Stockout',
        'Status',
        'Reorder Qty',
        'Assigned Supplier',
      ],
      rows: rows.map((item) => [
        item.itemCode,
        item.itemName,
        item.categoryName,
        item.unitName,
        formatQty(item.currentStock),
        roundDecimal(item.dailySalesVelocity),
        item.daysUntilStockout ?? '-',
        formatDate(item.stockoutDate),
        item.status,
        formatQty(item.recommendedReorderQty),
        item.preferredPartyName ?? '-',
      ]),
    }),
  },
};

/**
 * What is left in newest includes the latest forecast, which may be ahead of the one on screen.
 * Everything drawn below must use the shown that useOrderEntries returns, or rows and entries
 * could belong to different forecasts.
 */
function ForecastBody({ filters, change, amend, reload, entryPlace, ...newest }: ForecastProps) {
  const { hasAiTaskAccess } = useApp();
  const [isOrdering, setOrdering] = useState(false);
  const { shown, entries, enter } = useOrderEntries(newest, isOrdering);
  const { items, summary } = shown.answer;
  // Kept stable between renders, as enter is, so the rows are not handed a new function each time.
  const tick = useCallback(
    (ticked: readonly StockForecastItem[], isTicked: boolean) => enter(ticked, { isTicked }),
    [enter],
  );

  // The product whose supplier is being chosen, or undefined for none. Once a supplier is
  // assigned, amend writes it into that one item of the loaded forecast and leaves the others as
  // they are.
  const [assigned, assign] = useState<StockForecastItem>();
  // Picked from all items, not from the rows shown, so a ticked product still counts when the
  // status filter or the search hides it.
  const ordered = orderedItems(items, entries);
  // A tick alone is not unsaved work; a quantity, price or supplier is. An entry with just
  // isTicked yields undefined and does not count, while a quantity of 0 yields 0 and does.
  const hasEntries = ordered.some(
    ({ entry: { qty, price, party_id } }) => (qty ?? price ?? party_id) !== undefined,
  );
  useUnsaved(hasEntries, entryPlace);

  return (
    <>
      <div className={styles.counts}>
        {forecastKpiCards.map(({ status, caption, meaning }) => {
          // Pressing the chosen card again clears the filter. The card of the total has the empty
          // status, so it is the pressed one while no status is set, and pressing it then changes
          // nothing.
          const isChosen = filters.status === status;
          return (
            <button
              key={status}
              type="button"
              aria-pressed={isChosen}
              data-status={status}
              onClick={() => change({ status: isChosen ? '' : status })}
            >
              <strong>{summary[status]}</strong>
              <span>{caption}</span>
              <small>{meaning}</small>
            </button>
          );
        })}
      </div>
      <div className={styles.toolbar}>
        <Badge>{`Showing ${shown.rows.length} of ${items.length}`}</Badge>
        {ordered.length > 0 && (
          <>
            <span>{`${ordered.length} item${ordered.length > 1 ? 's' : ''} selected`}</span>
            <button
              type="button"
              className="nv-button nv-primary"
              onClick={() => setOrdering(true)}
            >
              Create Draft PO
            </button>
          </>
        )}
        {hasAiTaskAccess('STOCK_FORECAST') && <DemandAdvisory items={items} />}
      </div>
      {shown.rows.length > 0 ? (
        <ForecastRows rows={shown.rows} entries={entries} tick={tick} assign={assign} />
      ) : (
        <EmptyReport report={stockForecaster} shown={shown} />
      )}
      <AssignSupplierForm
        item={assigned}
        onClose={() => assign(undefined)}
        onAssigned={(item, supplier) =>
          amend((forecast) => ({
            ...forecast,
            items: forecast.items.map((each) =>
              each.itemId === item.itemId ? { ...each, ...supplier } : each,
            ),
          }))
        }
      />
      <DraftOrdersForm
        isOpen={isOrdering}
        onClose={() => setOrdering(false)}
        ordered={ordered}
        enter={enter}
        onCreated={() => void reload({ isSilent: true })}
      />
    </>
  );
}

/** The forecast on screen, and what was entered for it. While orders are made of it, no newer one takes its place. */
function useOrderEntries(
  { shown, reading }: Pick<ForecastProps, 'shown' | 'reading'>,
  isOrdering: boolean,
) {
  // Forecast, reading and entries sit in one state so that they change in a single step and the
  // entries match the items they were made for.
  const [current, set] = useState({ shown, reading, entries: {} as OrderEntries });
  // Sets state while rendering, which React answers by rendering again at once, before the
  // children are drawn from the old forecast. The comparison ends the loop, as both sides are
  // equal after the update. A forecast that arrives during ordering is picked up by the first
  // render after isOrdering turns false. Within the same reading, entries are renewed by comparing
  // old items with new ones; a different reading begins from startingEntries.
  if (current.shown !== shown && !isOrdering) {
    const entries =
      current.reading === reading
        ? renewedEntries(current.entries, current.shown.answer.items, shown.answer.items)
        : startingEntries(current.entries);
    set({ shown, reading, entries });
  }
  // Works from the state before it, so several changes in a row build on one another, and needs no
  // dependencies, which keeps the function the same for the life of the component.
  const enter = useCallback(
    (items: readonly StockForecastItem[], change: OrderEntry) =>
      set((before) => ({ ...before, entries: changedEntries(before.entries, items, change) })),
    [],
  );
  return { ...current, enter };
}

const StockForecasterScreen = reportScreen(stockForecaster);
export default StockForecasterScreen;
