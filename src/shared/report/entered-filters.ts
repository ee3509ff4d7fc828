import { useLocation } from 'react-router';
import { useApp } from '@/core/app-context';

/** By the steps of the window's history, each for the user, firm and year that made it. */
const enteredAt = new Map<string, object>();

/**
 * What was typed into a report, for whoever opens one of its rows and comes back: the same dates are
 * there again. The report opened anew knows nothing of it.
 */
export function useEnteredFilters<Filters extends object>() {
  const { userId, firmId, financialYear } = useApp().session;
  const { key, pathname } = useLocation();
  const step = [userId, firmId, financialYear, key, pathname].join(' ');
  return {
    // A step has one report, which finds here what it has left itself.
    entered: enteredAt.get(step) as Partial<Filters> | undefined,
    keep: (entered: Partial<Filters>) => enteredAt.set(step, entered),
  };
}
