/*
 * Registers the routes of journal entries: forms ask for figures of a period or an account, and
 * the entries themselves go through a voucher family. The creators turn other kinds of request
 * into plain entry lines, which then pass the same save and posts as a journal typed by hand.
 * Changing or deleting an entry first runs through a handler that guards the settlements made with
 * it, and that handler has to be registered ahead of the family.
 */
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { ok, refuse } from '../envelope';
import { gstClosing, withOppositeLines } from '../gst/gst-set-off';
import type { PartyRow } from '../sample/parties';
import {
  type JournalRow,
  journalEntries,
  journalOf,
  journalSeries,
  type SentLine,
} from '../vouchers/journals';
import { settlementsWith, unsettle } from '../vouchers/settlements';
import { voucherFamily } from '../vouchers/vouchers';
import {
  bankInterestAccounts,
  bankInterestLines,
  depreciationLines,
  fixedAssets,
  resultLines,
  resultOf,
} from '../vouchers/year-end';

type Fields = Record<string, unknown>;

const path = 'journal-entries';

/** Entries on any accounts. A line on a customer or a supplier is an open bill of that party. */
export default function journals(api: Api): void {
  api.post(`/${path}/gst-closing`, (request) => ok(gstClosing(deskOf(request), bodyOf(request))));

  api.post(`/${path}/pnl-summary`, (request) => ok(resultOf(deskOf(request), bodyOf(request))));
  api.post(`/${path}/fixed-assets`, (request) => ok(fixedAssets(deskOf(request), bodyOf(request))));
  api.post(`/${path}/bank-interest-options`, (request) =>
    ok(bankInterestAccounts(deskOf(request))),
  );

  // Handlers run in the order of their registration, so this stands above voucherFamily: it can
  // stop a PUT or DELETE before the family answers it, and see the answer afterwards.
  api.on(['PUT', 'DELETE'], `/${path}/:id{[0-9]+}`, async (request, next) => {
    const desk = deskOf(request);
    // Looked up before next(), while the entry is still as it was; the same list is dropped below.
    const settled = settlementsWith(desk, path, Number(request.req.param('id')));
    if (settled.length > 0 && !bodyOf(request).remove_settlements) {
      const message = 'Bills are settled with this entry. Remove their settlements?';
      throw refuse(message, 409, { confirm_remove_settlements: true });
    }
    await next();
    // A refused change leaves the settlements in place, as only a successful answer reaches
    // unsettle.
    if (request.res.ok) unsettle(desk, settled);
  });

  voucherFamily<JournalRow>(api, {
    path,
    formData: 'journal-entry',
    series: journalSeries,
    search: ['trans_number', 'party_name', 'remark'],
    filters: {
      // The filter value comes as text, hence text() on the account. One matching line is enough
      // to list the entry.
      party_id: ({ itemList }, id) => itemList.some(({ acc_id }) => text(acc_id) === id),
    },
    creators: {
      'gst-havala': gstSetOff,
      'gst-journal': gstSetOff,
      'pnl-havala': posting(resultLines),
      'depreciation-havala': posting(depreciationLines),
      'bank-interest-havala': posting(bankInterestLines),
    },
    // remove_settlements is an answer to the question above and is taken out so that it is not
    // stored. A request without itemData keeps the old lines, while an empty array counts as lines
    // that were sent.
    save: ({ itemData, remove_settlements: _, ...sent }, old, desk) => ({
      ...sent,
      order_type: text(sent.order_type),
      remark: text(sent.remark),
      ...journalOf(linesIn({ itemData }) ?? old?.itemList ?? [], desk.read<PartyRow>('parties')),
    }),
    posts: journalEntries,
  });
}

/**
 * Keeps the body as it came and replaces the lines alone, unlike posting below, which picks its
 * fields by name.
 */
function gstSetOff(body: Fields, desk: Desk) {
  return { ...body, itemData: withOppositeLines(linesIn(body) ?? [], desk) };
}

/** A journal that comes in words of its own. What it was made from is not kept. */
const posting =
  (linesOf: (sent: Fields) => SentLine[]) =>
  (sent: Fields): Fields => {
    const { vou_name_s, trans_date, trans_prefix, trans_no, trans_number, order_type, remark } =
      sent;
    const number = { trans_prefix, trans_no, trans_number };
    return { vou_name_s, trans_date, ...number, order_type, remark, itemData: linesOf(sent) };
  };

/**
 * Answers undefined and not an empty list when no array came, so that save can tell lines left out
 * from lines emptied.
 */
function linesIn({ itemData }: Fields): SentLine[] | undefined {
  return Array.isArray(itemData) ? itemData : undefined;
}
