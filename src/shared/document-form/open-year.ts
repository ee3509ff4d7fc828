import { formatDate } from '@/core/dates';
import { fyBounds } from '@/core/financial-years';
import type { Session } from '@/core/session';
import { confirm } from '../feedback';
import type { DocumentForm } from './document-form';
import type { DocumentHeader } from './document-values';

/**
 * Asks before a document goes into another year than the one on the screen. A new one is dated today,
 * which is easily left so while last year's books are open, or at midnight on 31 March.
 */
export async function belongsInOpenYear(
  { trans_date, doc_date }: DocumentHeader,
  { number }: DocumentForm,
  session: Session,
): Promise<boolean> {
  // Beside a supplier's own number and date, the firm keeps another pair, and books by that.
  const date = (number.field === 'doc_no' && doc_date) || trans_date;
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
