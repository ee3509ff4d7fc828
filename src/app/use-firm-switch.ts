import { useCallback, useEffect } from 'react';
import { useApp } from '@/core/app-context';
import { apiErrorText } from '@/core/failure-text';
import type { FinancialYearLabel } from '@/core/session';
import { busy, notify } from '@/shared/feedback';
import { mayLeaveScreen } from '@/shared/form/leaving';

interface FirmSwitch {
  firmId: number;
  year: FinancialYearLabel;
  /** The page to open in the new books. */
  targetPath: string;
  firmName?: string;
  /** False where the year is merely the one that the firm opens in. */
  isYearChosen?: boolean;
  /** What the user is told when the service refuses without a reason. */
  failureText: string;
}

let isSwitching = false;
/** The switch that failed last, and how to take back that it did. */
let failed: { books: string; takeBack: () => void } | undefined;

/**
 * Opens a firm or year from a screen. The window stays covered until the page loads anew; after a
 * refusal everything is as before, and the user reads why.
 */
export function useFirmSwitch(): (request: FirmSwitch) => Promise<void> {
  const { switchFirm, session } = useApp();
  const openBooks = `${session.firmId}/${session.financialYear}`;
  // Only its answer was lost.
  useEffect(() => {
    if (failed?.books === openBooks) failed.takeBack();
  }, [openBooks]);
  return useCallback(
    async ({ firmId, year, targetPath, firmName, isYearChosen, failureText }) => {
      // The cover needs a moment to appear, long enough for a second tap.
      if (isSwitching || !(await mayLeaveScreen())) return;
      isSwitching = true;
      const cover = busy(`Opening ${year}...`);
      try {
        await switchFirm(firmId, year, targetPath, firmName, isYearChosen);
      } catch (error) {
        console.error(failureText, error);
        cover.done();
        const message = apiErrorText(error, failureText);
        const takeBack = notify(message, { tone: 'danger', duration: 6000 });
        failed = { books: `${firmId}/${year}`, takeBack };
      } finally {
        isSwitching = false;
      }
    },
    [switchFirm],
  );
}
