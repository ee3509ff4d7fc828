/*
 * Draws the months as a group of radio buttons that looks like a bar chart. It keeps no state: the
 * month chosen and the month told come from the caller, who hears of clicks and of the pointer
 * through two callbacks. Bars, scale and short names are hidden from screen readers, which get the
 * full name of the month from its button.
 */
import { useId } from 'react';
import styles from './MonthChart.module.css';
import type { Month, MonthSeries } from './MonthTable';
import { scaleOf, shortInr } from './month-scale';

interface MonthBarsProps {
  months: readonly Month[];
  /**
   * Their amounts must stand in the order of the months, as they are matched by position.
   */
  series: readonly MonthSeries[];
  chosen: string;
  /** The one that the user is looking at. */
  told: string;
  choose: (month: string) => void;
  /** Hears the month under the pointer. */
  point: (month: string | undefined) => void;
}

/** The months side by side: a choice like any other, which the arrow keys move through. */
export function MonthBars({ months, series, chosen, told, choose, point }: MonthBarsProps) {
  // Radio buttons with the same name form one group, so a fixed name would tie two charts on a
  // page together.
  const group = useId();
  // One scale for all series, so that their bars can be compared. A series not read yet adds
  // nothing to it, and its bars are drawn for 0.
  const { zero, mark, barOf } = scaleOf(series.flatMap(({ amounts = [] }) => amounts));
  return (
    <div
      className={styles.plot}
      role="radiogroup"
      aria-label="Month"
      onPointerLeave={() => point(undefined)}
    >
      <div className={styles.scale} aria-hidden="true">
        <i style={{ bottom: `${zero}%` }} />
        {mark && <span style={{ bottom: `${mark.at}%` }}>{shortInr(mark.amount)}</span>}
      </div>
      {months.map(({ month, name }, at) => (
        <label
          key={month}
          data-told={month === told || undefined}
          onPointerEnter={() => point(month)}
        >
          <input
            type="radio"
            name={group}
            aria-label={name}
            checked={month === chosen}
            onChange={() => choose(month)}
          />
          <span className={styles.bars} aria-hidden="true">
            {series.map((side) => (
              <i key={side.name} data-side={side.name} style={barOf(side.amounts?.[at] ?? 0)} />
            ))}
          </span>
          <span aria-hidden="true">{name.slice(0, 3)}</span>
        </label>
      ))}
    </div>
  );
}
