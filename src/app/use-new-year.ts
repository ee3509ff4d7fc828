import { useEffect, useEffectEvent } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { noteYearChosen, yearBegunSince } from '@/core/financial-years';
import { decide } from '@/shared/feedback';
import { useFirmSwitch } from './use-firm-switch';

let isAsking = false;

/**
 * On the first of April the books of the year before are still open, and nobody has said that they should be. So
 * that is asked at the start, and whenever the firm's years were read anew.
 */
export function useNewYear(isFirmOpen: boolean): void {
  const { session, firmSettings } = useApp();
  const switchTo = useFirmSwitch();
  const ask = useEffectEvent(async () => {
    const year = yearBegunSince(session);
    if (!year || isAsking || apiClient.holdsEntries()) return;
    isAsking = true;
    const { firmId, financialYear } = session;
    const answer = await decide({
      title: 'New Financial Year',
      message: `${year} has begun. The books of ${financialYear} are still open.`,
      action: `Open ${year}`,
      cancel: `Stay in ${financialYear}`,
    });
    isAsking = false;
    if (answer === 'cancel') noteYearChosen(firmId, financialYear);
    if (answer !== 'confirm') return;
    const failureText = 'Failed to switch financial year.';
    await switchTo({ firmId, year, targetPath: '/dashboard', failureText });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both tell which years there are.
  useEffect(() => {
    if (isFirmOpen) void ask();
  }, [isFirmOpen, session, firmSettings]);
}
