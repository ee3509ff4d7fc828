/*
 * Saves a GST return for a range of days as a JSON or an Excel file. Both exports hand their
 * download to one wrapper, which supplies the texts for progress, success and failure. The JSON
 * export first settles which month the file names, and for GSTR-1 asks the user before it goes on
 * with days that are no filing period.
 */
import { formatDate } from '@/core/dates';
import { readStoredSession, sessionOf } from '@/core/session';
import { confirm } from '@/shared/feedback';
import { onScreen, tellWork } from '@/shared/pdf/pdf-action';
import { noticeDuration } from '@/shared/report/export-csv';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { GstReturnKind } from './gst-api';
import { downloadGstrExcel, downloadGstrJson } from './return-files';
import { formatReturnPeriod, isReturnPeriod, portalPeriodOf } from './return-periods';

/** Covers the window until the file is there, so that no other one is asked for meanwhile. */
function save(format: 'Excel' | 'JSON', done: string, download: () => Promise<string>) {
  const texts = {
    progress: `Preparing the ${format} file...`,
    done,
    failed: `${format} export failed`,
    log: `${format} export:`,
  };
  return tellWork(download, texts, onScreen(noticeDuration));
}

/** The file of GSTR-1 names one month, in which the tax portal books whatever the file holds. */
export async function saveReturnJson(kind: GstReturnKind, period: ReportPeriod): Promise<void> {
  const { from_date, to_date } = period;
  const filedFor = portalPeriodOf(from_date);
  // A whole month passes without a question, and so does a quarter such as April to June; 1 to 15
  // April does not. Other kinds of return are not asked about.
  if (kind === 'gstr-1' && !isReturnPeriod(period)) {
    const days = `${formatDate(from_date)} to ${formatDate(to_date)}`;
    // For 1 to 15 April 2026 both ends give 042026, so the file claims too many days; with an end
    // on 31 May it is 052026 against 042026, and the file claims too few.
    const isWithinMonth = portalPeriodOf(to_date) === filedFor;
    const month = formatReturnPeriod(filedFor);
    const goesOn = await confirm({
      title: isWithinMonth ? 'Part of a Month' : 'More Than One Month',
      message: `This return holds ${days}, but its file is for ${isWithinMonth ? `the whole of ${month}` : `${month} alone`}.`,
      action: 'Save Anyway',
      danger: true,
    });
    if (!goesOn) return;
  }
  // Read after the question, so the firm is the one stored when saving starts. Without a match
  // gstin stays undefined and the file name says FIRM.
  const { firms, firmId } = sessionOf(readStoredSession());
  const gstin = firms.find(({ id }) => id === firmId)?.gstin;
  await save('JSON', `${kind.toUpperCase()} JSON downloaded.`, () =>
    downloadGstrJson(kind, { from_date, to_date, gstin, fp: filedFor }),
  );
}

/** All sections of GSTR-1. */
export function saveReturnExcel({ from_date, to_date }: ReportPeriod): Promise<void> {
  return save('Excel', 'Excel downloaded.', () =>
    downloadGstrExcel('gstr-1', { from_date, to_date }),
  );
}
