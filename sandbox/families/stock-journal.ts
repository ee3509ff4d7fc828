/*
 * Registers the stock journal as a collection, with the data its form needs, and adds operations
 * that move many goods in one call. Saving a single journal goes through stockJournalFrom, while
 * transfers, adjustments and kit assembly go to the stock operations.
 */
import { collection } from '../collection';
import { type Api, bodyOf, deskOf } from '../desk';
import { ok } from '../envelope';
import { type StockJournalRow, stockJournalFrom, stockJournalType } from '../stock/stock-journal';
import { adjust, assembleKit, transfer, verify } from '../stock/stock-operations';
import { stockSummary } from '../stock/stock-summary';
import { asNumbered } from '../vouchers/voucher-series';
import { nextNumber, seriesOf } from '../vouchers/voucher-types';

/** What the storekeeper moves by hand. */
export default function stockJournal(api: Api): void {
  api.get('/form-data/stock-journal', (request) => {
    const desk = deskOf(request);
    // The series and the next number both come from this type as set up for the desk, so the form
    // shows a matching pair.
    const type = asNumbered(stockJournalType, desk);
    return ok({
      series: seriesOf(type, desk.year),
      next_number: nextNumber(type, desk.read('stock-journal'), desk.year),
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
  addOperations(api);
}

/** What moves many goods at once is kept as a journal like any other. */
function addOperations(api: Api): void {
  api.get('/stock-journal/summary', (request) =>
    ok(stockSummary(deskOf(request), request.req.query())),
  );
  // The keys are the last part of each path, so renaming one changes the route.
  const postings = { transfer, adjust, 'kit-assembly': assembleKit };
  for (const [name, book] of Object.entries(postings)) {
    api.post(`/stock-journal/${name}`, (request) =>
      ok(book(deskOf(request), bodyOf(request)), 'Posted successfully.'),
    );
  }
  api.post('/stock-journal/verify-physical', (request) => {
    const desk = deskOf(request);
    const sent = bodyOf(request);
    // The count is compared before anything is adjusted, and this result is what the caller gets
    // either way. The proposed adjustments are posted only when auto_adjust is set and there is at
    // least one; they carry the date of the verification.
    const result = verify(desk, sent);
    const { proposed_adjustments: adjustments } = result;
    if (sent.auto_adjust && adjustments.length > 0) {
      adjust(desk, { trans_date: sent.verification_date, remark: sent.remark, adjustments });
    }
    return ok(result);
  });
}
