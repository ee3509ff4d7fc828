import { formatDate, yearStartOf } from '@/core/dates';
import { beginningWithin, fyBounds, type YearBounds } from '@/core/financial-years';
import type { Session } from '@/core/session';
import { confirm } from '../feedback';

/** The days of the open year on which the firm keeps its books here. */
function boundsOf({ firms, firmId, financialYear }: Session): YearBounds {
  const year = fyBounds(firms, firmId, financialYear);
  const firm = firms.find(({ id }) => id === firmId);
  return { ...year, fyStart: beginningWithin(year, firm) || year.fyStart };
}

export function isInOpenYear(date: string, session: Session): boolean {
  const { fyStart, fyEnd } = boundsOf(session);
  return !session.financialYear || (date >= fyStart && date <= fyEnd);
}

/**
 * Asks before a voucher goes into another year than the one on the screen. A new one is dated today,
 * which is easily left so while last year's books are open, or at midnight on 31 March.
 */
export async function belongsInOpenYear(date: string, session: Session): Promise<boolean> {
  if (isInOpenYear(date, session)) return true;
  const { fyStart } = boundsOf(session);
  const isBeforeFirstDay = date < fyStart && date >= yearStartOf(fyStart);
  const [title, reason] = isBeforeFirstDay
    ? ['Before the Books Begin', `lies before ${formatDate(fyStart)}, when the books begin`]
    : ['Other Financial Year', `does not lie in ${session.financialYear}, whose books are open`];
  const message = `${formatDate(date)} ${reason}. Save all the same?`;
  return confirm({ title, message, action: 'Save', danger: true });
}
