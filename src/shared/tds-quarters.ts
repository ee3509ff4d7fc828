import { formatDate, today } from '@/core/dates';
import { fyBounds } from '@/core/financial-years';
import { isRecord, recordOf } from '@/core/json';
import type { Session } from '@/core/session';
import { shiftYears } from './report/periods';

/** The quarters by which deducted and collected tax is paid and reported, in their order. */
export const tdsQuarterKeys = ['Q1', 'Q2', 'Q3', 'Q4'] as const;

export interface TdsQuarter {
  /** YYYY-MM-DD, like the end. */
  start?: string;
  end?: string;
  /** 1 or true marks the quarter that holds today. */
  current?: number | boolean;
}

/** The quarters of a financial year by their keys. They are offered in the order of the table. */
export type TdsQuarterTable = Readonly<Record<string, TdsQuarter>>;

/**
 * The table wherever an answer holds it: form data among their lookups, reports beside their rows, the
 * path of the quarters as a whole. None where there is no quarter in it.
 */
export function quartersIn(answer: unknown): TdsQuarterTable | undefined {
  const data = recordOf(answer).data;
  const places = [data, answer].flatMap((place) => {
    const { lookups, quarters } = recordOf(place);
    return [recordOf(lookups).quarters, quarters, place];
  });
  const table = places.find(isQuarterTable);
  // Beside its quarters an answer may tell other things, which are not to be offered.
  return table && Object.fromEntries(Object.entries(table).filter(([, told]) => isRecord(told)));
}

function isQuarterTable(value: unknown): value is TdsQuarterTable {
  return isRecord(value) && tdsQuarterKeys.some((key) => isRecord(value[key]));
}

/** The key of the quarter that holds today. In a year that is over it is the last one, whose tax is due then. */
export function currentQuarter(quarters: TdsQuarterTable = {}): string {
  const marked = Object.keys(quarters).find((key) => Number(quarters[key]?.current) === 1);
  const hasBegun = (key: string) => (quarters[key]?.start ?? '9999') <= today();
  return marked ?? tdsQuarterKeys.findLast(hasBegun) ?? tdsQuarterKeys[0];
}

/** Tax is paid after its quarter: one that begins later than the payment is that of the year before. */
export function quarterPaidOn(date: string, { start = '', end = '' }: TdsQuarter): TdsQuarter {
  const years = date && date < start ? -1 : 0;
  return { start: shiftYears(start, years), end: shiftYears(end, years) };
}

/** For when the service tells none: the quarters of the year whose books are open. */
export function quartersOfOpenYear({
  firms,
  firmId,
  financialYear,
}: Pick<Session, 'firms' | 'firmId' | 'financialYear'>): TdsQuarterTable {
  const last = Number(fyBounds(firms, firmId, financialYear).fyEnd.slice(0, 4));
  const first = last - 1;
  return {
    Q1: { start: `${first}-04-01`, end: `${first}-06-30` },
    Q2: { start: `${first}-07-01`, end: `${first}-09-30` },
    Q3: { start: `${first}-10-01`, end: `${first}-12-31` },
    Q4: { start: `${last}-01-01`, end: `${last}-03-31` },
  };
}

/** "Q1 (01-04-2026 to 30-06-2026)", or the key alone where its dates are not known. */
export function quarterLabel(key: string, { start, end }: TdsQuarter = {}): string {
  return start && end ? `${key} (${formatDate(start)} to ${formatDate(end)})` : key;
}
