import { formatDate } from '@/core/dates';
import { fyBounds } from '@/core/financial-years';
import type { Session } from '@/core/session';
import { confirm } from '../feedback';

export function isInOpenYear(date: string, session: Session): boolean {
  const { firms, firmId, financialYear } = session;
  const { fyStart, fyEnd } = fyBounds(firms, firmId, financialYear);
  return !financialYear || (date >= fyStart && date <= fyEnd);
}

/**
 * Asks before a voucher goes into another year than the one on the screen. A new one is dated today,
 * which is easily left so while last year's books are open, or at midnight on 31 March.
 */
export async function belongsInOpenYear(date: string, session: Session): Promise<boolean> {
  if (isInOpenYear(date, session)) return true;
  return confirm({
    title: 'Other Financial Year',
    message: `${formatDate(date)} does not lie in ${session.financialYear}, whose books are open. Save all the same?`,
    action: 'Save',
    danger: true,
  });
}
