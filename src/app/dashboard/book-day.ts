import { today } from '@/core/dates';
import { fyBounds, type YearBounds } from '@/core/financial-years';
import type { Session } from '@/core/session';

export interface BookDay extends YearBounds {
  /** Today, or the nearest day of an open year that does not hold it. */
  day: string;
  isToday: boolean;
}

export function bookDay({ firms, firmId, financialYear }: Session): BookDay {
  const year = fyBounds(firms, firmId, financialYear);
  const now = today();
  const [, day = now] = [year.fyStart, now, year.fyEnd].sort();
  return { ...year, day, isToday: day === now };
}
