/*
 * Draws the products of a forecast as table rows or as cards, depending on the view mode. Both
 * kinds take the same props, so one list of elements is built and then put into the frame that
 * fits. Ticks are not kept here: they are worked out from entries and the risk of a product, and a
 * click goes up through tick and comes back as new entries.
 */
import { memo } from 'react';
import { formatDate } from '@/core/dates';
import { roundDecimal } from '@/core/decimal';
import { rowKey } from '@/core/record-id';
import { Badge } from '@/shared/Badge';
import { useFirstRows } from '@/shared/first-rows';
import { FigureList } from '@/shared/report/FigureList';
import cards from '@/shared/report/ReportCards.module.css';
import table from '@/shared/report/RowTable.module.css';
import { useReportViewMode } from '@/shared/report/view-mode';
import { isTicked, type OrderEntries } from './draft-orders';
import styles from './ForecastRows.module.css';
import { type StockForecastItem, statusStyle } from './stock-forecast';
import { qtyText } from './store-frame';

/**
 * Both callbacks should keep their identity between renders, or the memoized rows are all drawn
 * again at each tick.
 */
interface ForecastRowsProps {
  rows: readonly StockForecastItem[];
  entries: OrderEntries;
  tick: (items: readonly StockForecastItem[], isTicked: boolean) => void;
  assign: (item: StockForecastItem) => void;
}

/** The products of a forecast, to be ticked. */
export function ForecastRows({ rows, entries, tick, assign }: ForecastRowsProps) {
  const { isTableView } = useReportViewMode();
  // A long list is drawn in part, and more stands below it to bring the rest. The box in the table
  // head still looks at all rows.
  const { first, more } = useFirstRows(rows);
  // Chosen between two components defined at module level. A component created in here would be a
  // new type at each render and would mount its rows anew.
  const Row = isTableView ? TableRow : Card;
  // The position goes into the key along with the id, so that the key does not rest on the id
  // alone. The tick is passed as a plain boolean instead of entries, so a change to one product
  // leaves the props of the others equal.
  const shown = first.map((item, at) => (
    <Row
      key={rowKey(item.itemId, at)}
      item={item}
      isTicked={isTicked(item, entries)}
      tick={tick}
      assign={assign}
    />
  ));
  // Leaves before the head of the table is worked out, so cards have no box for ticking
  // everything.
  if (!isTableView) {
    return (
      <>
        <ul className={cards.cards}>{shown}</ul>
        {more}
      </>
    );
  }
  // One unticked product is enough to make this false. With 2 of 3 ticked, a click therefore ticks
  // all 3, and the next click clears them. It covers rows that are not drawn yet, but not products
  // that the parent has left out of rows.
  const areAllTicked = rows.every((item) => isTicked(item, entries));
  return (
    <div className={table.scroller}>
      <table className={table.table}>
        <thead>
          <tr>
            <th>
              <input
                type="checkbox"
                className="nv-tick"
                aria-label="Select all"
                checked={areAllTicked}
                onChange={() => tick(rows, !areAllTicked)}
              />
            </th>
            <th>Item Details</th>
            <th>Category</th>
            <th data-numeric>Current Stock</th>
            <th data-numeric>Daily Velocity</th>
            <th data-numeric>Days to Stockout</th>
            <th>Projected Stockout</th>
            <th>Health Status</th>
            <th data-numeric>Reorder Qty</th>
            <th>Assigned Supplier</th>
          </tr>
        </thead>
        <tbody>{shown}</tbody>
      </table>
      {more}
    </div>
  );
}

/**
 * Takes the tick as a boolean, already worked out by the parent, because entries changes as a
 * whole whenever one product does.
 */
interface RowProps extends Pick<ForecastRowsProps, 'tick' | 'assign'> {
  item: StockForecastItem;
  isTicked: boolean;
}

/**
 * Its cells must stand in the order of the headings in ForecastRows, as nothing but their position
 * ties them together.
 */
const TableRow = memo(function TableRow({ item, isTicked, tick, assign }: RowProps) {
  return (
    <tr>
      <td>
        <Tick {...{ item, isTicked, tick }} />
      </td>
      <td>
        {item.itemName}
        <small className={styles.details}>
          {[item.itemCode, item.unitName || '-'].filter(Boolean).join(' • ')}
        </small>
      </td>
      <td>{item.categoryName}</td>
      <td data-numeric>{qtyText(item.currentStock)}</td>
      <td data-numeric>{velocityText(item)}</td>
      <td data-numeric>{item.daysUntilStockout ?? '-'}</td>
      <td>{formatDate(item.stockoutDate)}</td>
      <td>
        <Health item={item} />
      </td>
      <td data-numeric>{qtyText(item.recommendedReorderQty)}</td>
      <td>
        <button type="button" className="nv-link" onClick={() => assign(item)}>
          {item.preferredPartyName ?? 'Assign Supplier'}
        </button>
      </td>
    </tr>
  );
});

const Card = memo(function Card({ item, isTicked, tick, assign }: RowProps) {
  // Days to stockout are compared with null and not tested for truth, because 0 is a real answer:
  // it shows as "0 d", and null as a dash.
  const { itemCode, categoryName, unitName, daysUntilStockout, preferredPartyName } = item;
  return (
    <li className={cards.card}>
      <div className={cards.top}>
        <span className={cards.line}>
          <Tick {...{ item, isTicked, tick }} />
          <strong>{item.itemName}</strong>
          <Health item={item} />
        </span>
        <span className={cards.subtitle}>
          {[itemCode, categoryName, unitName].filter(Boolean).join(' • ')}
        </span>
        <FigureList
          figures={[
            { label: 'Current Stock', value: qtyText(item.currentStock) },
            { label: 'Daily Velocity', value: velocityText(item) },
            {
              label: 'Days to Stockout',
              value: daysUntilStockout === null ? '-' : `${daysUntilStockout} d`,
            },
            { label: 'Reorder Qty', value: qtyText(item.recommendedReorderQty) },
          ]}
        />
        <span className={styles.supplier}>
          {`Supplier: ${preferredPartyName ?? 'Unassigned'}`}
          <button type="button" className="nv-link" onClick={() => assign(item)}>
            {preferredPartyName ? 'Change' : 'Assign'}
          </button>
        </span>
      </div>
    </li>
  );
});

/**
 * Rounded for display alone. The item keeps the exact velocity.
 */
const velocityText = ({ dailySalesVelocity }: StockForecastItem) =>
  `${roundDecimal(dailySalesVelocity)} / day`;

/**
 * Label and tone both come from statusStyle, so the table and the cards name a status alike. A
 * status it does not know, such as NEW, is labelled Optimal.
 */
function Health({ item }: { item: StockForecastItem }) {
  const { label, tone } = statusStyle(item.status);
  return <Badge tone={tone}>{label}</Badge>;
}

/**
 * Controlled by isTicked: the box changes when the parent has stored the entry and passes the new
 * value down. The single item is wrapped in a list because tick takes the same path for one
 * product as for the whole table.
 */
function Tick({ item, isTicked, tick }: Omit<RowProps, 'assign'>) {
  return (
    <input
      type="checkbox"
      className="nv-tick"
      aria-label={`Select ${item.itemName}`}
      checked={isTicked}
      onChange={() => tick([item], !isTicked)}
    />
  );
}
