import { readStoredSession, sessionOf } from '@/core/session';
import { onScreen, tellWork } from '@/shared/pdf/pdf-action';
import { noticeDuration } from '@/shared/report/export-csv';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { GstReturnKind } from './gst-service';
import { downloadGstrExcel, downloadGstrJson } from './return-files';
import { portalPeriodOf } from './return-periods';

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

export function saveReturnJson(kind: GstReturnKind, period: ReportPeriod): Promise<void> {
  const { from_date, to_date } = period;
  const { firms, firmId } = sessionOf(readStoredSession());
  const gstin = firms.find(({ id }) => id === firmId)?.gstin;
  return save('JSON', `${kind.toUpperCase()} JSON downloaded.`, () =>
    downloadGstrJson(kind, { from_date, to_date, gstin, fp: portalPeriodOf(from_date) }),
  );
}

/** All sections of GSTR-1. */
export function saveReturnExcel({ from_date, to_date }: ReportPeriod): Promise<void> {
  return save('Excel', 'Excel downloaded.', () =>
    downloadGstrExcel('gstr-1', { from_date, to_date }),
  );
}
