/*
 * Tests how the list turns a journal into a row, from one with several lines down to one with
 * neither lines nor amount. Each case checks some fields of the row and then the values of all its
 * details, joined into one text.
 */
import { expect, test } from 'vitest';
import type { StockJournal } from './stock-journal';
import { stockJournalList } from './stock-journal-list';

/**
 * Names no unit, which is why its quantity is expected with NOS.
 */
const socket = { item_id: 3, item_name: 'Socket', qty: 2, price: 18.5, p_or_m: -1 };

test.each<[string, StockJournal, object, string]>([
  [
    'its first line and the number of others',
    {
      id: 1,
      trans_no: 7,
      remark: 'Broken',
      prepared_by: 'Asha',
      itemData: [socket, { item_name: 'Hammer' }, {}],
    },
    {
      title: 'JV #7',
      subtitle: 'Socket (+2) • Broken • By: Asha',
      amount: '₹ 18.50',
      badge: 'OUT',
      badgeColor: 'danger',
      hidden: expect.stringContaining('Hammer'),
    },
    '26|7|-|Socket|OUT|2.00 NOS|₹ 18.50|Asha|Broken',
  ],
  [
    'a product without a name',
    { trans_number: 'S/1', trans_date: '2026-04-02', items: [{ item_id: 9, unit_name: 'BOX' }] },
    { title: 'S/1', subtitle: 'Product #9', amount: '₹ 0.00', badge: 'IN', date: '02-04-2026' },
    '26|S/1|02-04-2026|Product #9|IN|0.00 BOX|₹ 0.00|-',
  ],
  [
    'no lines',
    { id: 5, total_amount: '12' },
    { title: 'JV #5', subtitle: 'Stock Journal', amount: '₹ 12.00', badge: 'JV', date: '' },
    '26|-|-|Stock Journal|JV|-|₹ 12.00|-',
  ],
  ['no lines and no amount', { id: 5 }, { amount: '-' }, '26|-|-|Stock Journal|JV|-|-|-'],
])('a journal shows %s', (_, journal, row, details) => {
  const shown = stockJournalList.row(journal, 26, []);
  expect(shown).toMatchObject(row);
  // Joining checks order and number too: without a preparer that detail is left out, and eight
  // values remain instead of nine.
  expect(shown.details?.map(({ value }) => value).join('|')).toBe(details);
});
