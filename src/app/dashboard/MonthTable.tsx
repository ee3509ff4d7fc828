/*
 * Writes monthly amounts as a plain table, one row to a month and one column to a series. The two
 * are joined by position alone: the amount at index 3 of a series belongs to the month at index 3,
 * so both lists must run in the same order.
 */
import { wholeRupees } from './figure-words';

export interface Month {
  /** YYYY-MM */
  month: string;
  name: string;
}

/** One kind of amount, by the months. None before it was read. */
export interface MonthSeries {
  name: string;
  title: string;
  amounts: readonly number[] | undefined;
}

export function amountIn({ amounts }: MonthSeries, month: number): string {
  // Amounts not read yet and an index past the end both give undefined, and so an empty cell. A 0
  // that was read is still written as an amount.
  const amount = amounts?.[month];
  return amount === undefined ? '' : wholeRupees(amount);
}

interface MonthTableProps {
  caption: string;
  months: readonly Month[];
  series: readonly MonthSeries[];
}

/** For people who do not see the bars. */
export function MonthTable({ caption, months, series }: MonthTableProps) {
  return (
    <div className="nv-unseen">
      <table>
        <caption>{caption}</caption>
        <thead>
          <tr>
            <th scope="col">Month</th>
            {series.map(({ name, title }) => (
              <th key={name} scope="col">
                {title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {months.map(({ month, name }, at) => (
            <tr key={month}>
              <th scope="row">{name}</th>
              {series.map((side) => (
                <td key={side.name}>{amountIn(side, at)}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
