/*
 * Keeps the closing stock amounts by date through the shared collection routes, with checks of its
 * own on saving and removing.
 */
import { requireUnlocked } from '../books-lock';
import { collection } from '../collection';
import { type Api, stampOf } from '../desk';
import { refuseFields } from '../envelope';
import type { ClosingStockRow } from '../sample/closing-stock';

export default function closingStock(api: Api): void {
  collection<ClosingStockRow>(api, {
    path: 'stock-in-hand',
    newestBy: 'trans_date',
    save: ({ id, trans_date, closing_amount, remark }, old, desk) => {
      if (!trans_date) throw refuseFields({ trans_date: 'Date is required.' });
      // Negated so that NaN fails as well: "abc" is refused just like -1.
      if (!(Number(closing_amount) >= 0)) {
        throw refuseFields({ closing_amount: 'The amount must be 0 or more.' });
      }
      // Old and new date both count, so an entry can move neither out of a locked period nor into
      // one.
      requireUnlocked(desk, old?.trans_date, trans_date);
      return {
        id,
        trans_date,
        closing_amount: Number(closing_amount),
        remark: remark ?? '',
        ...stampOf(old, desk),
      };
    },
    remove: ({ trans_date }, desk) => requireUnlocked(desk, trans_date),
  });
}
