import { type Busy, busy, notify } from '../feedback';
import type { ListDescription } from './list-description';
import { textsOf } from './list-texts';
import { type RecordId, rowRecord, type TransactionListItem } from './row';
import type { RowActions } from './row-menu';

export type PdfMode = 'print' | 'download' | 'share';

/** Fetches the PDF of a voucher and does one thing with it. It tells what happens and never raises. */
export type PdfRunner = (
  mode: PdfMode,
  request: { endpoint: string; voucherCode: string; id: RecordId; title: string },
  tell: {
    setLoading: (isLoading: boolean, text?: string) => void;
    onSuccess: (message: string) => void;
    onError: (message: string) => void;
  },
) => Promise<void>;

/** Print, download and share for the rows of a list whose records have a PDF. */
export function pdfActions<R extends object>(
  list: ListDescription<R>,
): Pick<RowActions<R>, 'onPrint' | 'onDownload' | 'onShare'> {
  const { voucher, noticeDuration: duration } = list;
  if (!voucher) return {};
  const texts = textsOf(list);

  const act = (mode: PdfMode) => (row: TransactionListItem<R>) => {
    const record = rowRecord(row);
    const { id, trans_number: number } = record as { id?: RecordId; trans_number?: string };
    if (id === undefined || id === null) return;
    const voucherCode = typeof voucher.code === 'string' ? voucher.code : voucher.code(record);
    const request = {
      endpoint: `voucher/${voucherCode}/${encodeURIComponent(id)}`,
      voucherCode,
      id,
      title: number || `${voucher.title} #${id}`,
    };
    let cover: Busy | undefined;
    void voucher.run(mode, request, {
      setLoading(isLoading, text = '') {
        cover?.done();
        cover = isLoading ? busy(text) : undefined;
      },
      onSuccess: () => notify(texts.downloaded, { tone: 'success', duration }),
      onError: (message) => notify(message || texts.pdfFailed(mode), { tone: 'danger', duration }),
    });
  };
  return { onPrint: act('print'), onDownload: act('download'), onShare: act('share') };
}
