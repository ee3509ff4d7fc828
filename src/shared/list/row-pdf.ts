/*
 * Builds the print, download and share handlers for a list's rows, or none when the list describes
 * no voucher. One factory makes all three: it takes the record out of the row, describes the
 * wanted PDF and hands that on with the texts for its mode.
 */
import { firstFilled } from '@/core/answers';
import type { RecordId } from '@/core/record-id';
import { onScreen, pdfProgress, runVoucherPdfAction } from '../pdf/pdf-action';
import type { ListDescription } from './list-description';
import { textsOf } from './list-texts';
import { rowRecord, type TransactionListItem } from './row';
import type { RowActions } from './row-menu';

/** Print, download and share for the rows of a list whose records have a PDF. */
export function pdfActions<R extends object>(
  list: ListDescription<R>,
): Pick<RowActions<R>, 'onPrint' | 'onDownload' | 'onShare'> {
  const { voucher, noticeDuration } = list;
  // Spread into a row's actions, the empty object adds no handler, so none of the three buttons is
  // offered.
  if (!voucher) return {};
  const { downloaded, pdfFailed, log } = textsOf(list);

  const act = (mode: 'print' | 'download' | 'share') => (row: TransactionListItem<R>) => {
    const record = rowRecord(row);
    const { id } = record as { id?: RecordId };
    // Only a missing id stops the action; an id of 0 goes through.
    if (id === undefined || id === null) return;
    // Where firstFilled finds no number, a voucher titled "Invoice" with id 7 is called "Invoice
    // #7".
    const request = {
      voucherCode: typeof voucher.code === 'string' ? voucher.code : voucher.code(record),
      id,
      title: firstFilled(record, voucher.number ?? ['trans_number']) || `${voucher.title} #${id}`,
    };
    void runVoucherPdfAction(mode, request, onScreen(noticeDuration), {
      progress: pdfProgress(mode, voucher.noun),
      ...(mode === 'download' && { done: downloaded(request.title) }),
      failed: pdfFailed(mode),
      log: log(mode),
    });
  };
  return { onPrint: act('print'), onDownload: act('download'), onShare: act('share') };
}
