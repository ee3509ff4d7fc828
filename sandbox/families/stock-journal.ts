import { collection } from '../collection';
import { type Api, deskOf } from '../desk';
import { ok } from '../envelope';
import { type StockJournalRow, stockJournalFrom, stockJournalType } from '../stock-journal';
import { nextNumber, seriesOf } from '../voucher-types';

/** What the storekeeper moves by hand. */
export default function stockJournal(api: Api): void {
  api.get('/form-data/stock-journal', (request) => {
    const desk = deskOf(request);
    return ok({
      series: seriesOf(stockJournalType, desk.year),
      next_number: nextNumber(stockJournalType, desk.read('stock-journal'), desk.year),
      units: desk.read('units'),
    });
  });
  collection<StockJournalRow>(api, {
    path: 'stock-journal',
    yearBy: 'trans_date',
    newestBy: 'trans_date',
    search: ['trans_number', 'remark'],
    save: stockJournalFrom,
  });
}
