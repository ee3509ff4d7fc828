import { formatDate } from '@/core/dates';
import { fyBounds } from '@/core/financial-years';
import type { Session } from '@/core/session';
import { confirm } from '../feedback';

/**
 * Asks before a voucher goes into another year than the one on the screen. A new one is dated today,
 * which is easily left so while last year's books are open, or at midnight on 31 March.
 */
export async function belongsInOpenYear(date: string, session: Session): Promise<boolean> {
  const { firms, firmId, financialYear } = session;
  const { fyStart, fyEnd } = fyBounds(firms, firmId, financialYear);
  if (!financialYear || (date >= fyStart && date <= fyEnd)) return true;
  return confirm({
    title: 'Other Financial Year',
    message: `${formatDate(date)} does not lie in ${financialYear}, whose books are open. Save all the same?`,
    action: 'Save',
    danger: true,
  });
}
