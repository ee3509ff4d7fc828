/*
 * Shows the sides that the user may see, month by month, as legend, bars and table, all from the
 * same series and months. It holds two choices: the month picked and the month under the pointer,
 * which goes first while it is there. The legend gives the amounts of that month. A failed read
 * leaves the other side in place and puts a button for another try opposite the title.
 */
import { useState } from 'react';
import { Link } from 'react-router';
import { monthNames } from '@/shared/report/formats';
import { capitalised, inSentence } from '@/shared/wording';
import type { BookDay } from './book-day';
import { FigureCard } from './FigureCard';
import { monthsIn } from './figure-sums';
import { periodOf, reportPaths } from './figures';
import { MonthBars } from './MonthBars';
import styles from './MonthChart.module.css';
import { amountIn, type MonthSeries, MonthTable } from './MonthTable';
import { ReadAgain } from './ReadAgain';
import type { ShownFigures } from './use-figures';

/**
 * This order is the one in the title, the legend and the bars. The names double as keys of the
 * states and the report paths.
 */
const sides = [
  { name: 'sales', title: 'Sales' },
  { name: 'purchase', title: 'Purchases' },
] as const;

interface MonthChartProps {
  shown: ShownFigures;
  on: BookDay;
}

/** What was sold and bought in each month of the year. One of them tells its figures. */
export function MonthChart({ shown: { names, states, again }, on }: MonthChartProps) {
  // Until the user picks one, it is the month of the books: a day of 2027-01-15 gives 2027-01. As
  // a default rather than a stored value, it follows when the day changes.
  const [chosen = on.day.slice(0, 7), choose] = useState<string>();
  const [pointed, point] = useState<string>();
  // When the pointer leaves the bars, pointed becomes undefined and the chosen month is told
  // again.
  const told = pointed ?? chosen;
  const months = monthsIn(on).map((month) => ({ month, name: nameOf(month) }));
  // The amounts carry no month of their own, so the legend finds them by position in the list.
  const toldAt = months.findIndex(({ month }) => month === told);
  const series = sides
    .filter(({ name }) => names.includes(name))
    .map((side): MonthSeries & typeof side => ({
      ...side,
      amounts: states[side.name].figure?.value,
    }));
  const failed = series.filter(({ name }) => states[name].status === 'failed');
  // Shared by the links of both sides, so that their reports cover the same period in the same
  // way.
  const query = new URLSearchParams({ ...periodOf(on), voucher: 'net' });
  // Made from the sides in sight, so a user who may see only one gets that one as the title.
  const title = capitalised(inSentence(series.map((each) => each.title).join(' and ')));
  return (
    <FigureCard
      title={title}
      isBusy={series.some(({ name }) => states[name].status === 'waiting')}
      aside={
        failed[0] ? (
          <ReadAgain
            name={title}
            state={states[failed[0].name]}
            again={() => {
              // One button serves both sides: it shows the state of the first that failed but
              // reads every failed one again, and leaves alone what was read.
              for (const { name } of failed) again(name);
            }}
          />
        ) : (
          <span>{nameOf(told)}, without tax</span>
        )
      }
    >
      <div className={styles.legend}>
        {series.map((side) => (
          <span
            key={side.name}
            data-side={side.name}
            data-pale={states[side.name].status !== 'read' || undefined}
          >
            <Link to={`${reportPaths[side.name]}?${query}`}>{side.title}</Link>
            <strong>{amountIn(side, toldAt)}</strong>
          </span>
        ))}
      </div>
      <MonthBars {...{ months, series, chosen, told, choose, point }} />
      <MonthTable caption={`${title} by month, without tax`} {...{ months, series }} />
    </FigureCard>
  );
}

/** "January 2027" */
function nameOf(month: string): string {
  // Months are counted from 1 and the list from 0, so 01 takes the first name.
  const [year, number] = month.split('-');
  return `${monthNames[Number(number) - 1]} ${year}`;
}
