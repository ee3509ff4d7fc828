/*
 * Answers requests about which entries of a party are open and which have been settled against
 * each other, and makes or removes such settlements. Each handler takes the desk from its request
 * and leaves the writing to settle, settleOldestFirst or unsettle. Settling by hand takes two
 * calls on one path: a GET shows an entry with its possible partners, and a POST sends back the
 * chosen lines. Both go through entryToSettle, so the lines are checked against freshly worked out
 * open amounts.
 */
import { sumDecimals } from '@/core/decimal';
import { partyCategory } from '@/core/party';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { ok, refuse } from '../envelope';
import type { PartyRow } from '../sample/parties';
import { postings } from '../vouchers/postings';
import {
  isPair,
  type OpenEntry,
  openAmount,
  openEntries,
  type SettlementRow,
  settle,
  settleOldestFirst,
  unsettle,
} from '../vouchers/settlements';

/** What is open with a party and what has been settled, by hand or oldest first. */
export default function settlements(api: Api): void {
  api.get('/bill-settlements', (request) => {
    const desk = deskOf(request);
    const query = request.req.query();
    // Without a status the open entries are listed, as for any value other than 'settled'. A
    // settled list needs a party: a missing party_id becomes NaN, which equals no ledger id, so
    // the list comes out empty.
    const { status: view = 'pending', party_id } = query;
    if (view === 'settled') {
      const rows = settledPairs(desk, Number(party_id)).filter((pair) => isAskedFor(pair, query));
      return ok({ mode: 'BILLWISE', view, settlements: rows });
    }
    const entries = openEntries(desk, party_id);
    // Partners are looked for among all open entries, not just the filtered ones. An entry keeps
    // can_settle even when a date or search filter hides the entry it could be paired with.
    const items = entries
      .filter((entry) => isAskedFor(entry, query))
      .map((entry) => ({
        ...entryAsSent(entry, desk),
        can_settle: entries.some((other) => isPair(entry, other)),
      }));
    return ok({ mode: 'BILLWISE', view, items });
  });

  api.post('/bill-settlements', (request) =>
    settledByItself(settleOldestFirst(deskOf(request), bodyOf(request).party_id)),
  );
  api.post('/bill-settlements/auto-all', (request) => {
    const desk = deskOf(request);
    // Categories are compared by their number, so only parties with a number below that of ledger
    // take part.
    const traders = desk
      .read<PartyRow>('parties')
      .filter(({ party_category }) => party_category < partyCategory.ledger);
    // The counts of all parties are added up, so 'Nothing to settle.' appears only when the sum is
    // 0.
    return settledByItself(traders.reduce((made, { id }) => made + settleOldestFirst(desk, id), 0));
  });
  api.delete('/bill-settlements/:id{[0-9]+}', (request) => {
    const desk = deskOf(request);
    const row = desk.find<SettlementRow>('settlements', request.req.param('id'));
    if (!row) throw refuse('Settlement not found.', 404);
    unsettle(desk, [row]);
    return ok(null, 'Settlement removed. Both entries are open again.');
  });

  const one = '/bill-settlements/entries/:id{[0-9]+}';
  api.get(one, (request) => {
    const { desk, entry, options } = entryToSettle(request);
    return ok({
      entry: entryAsSent(entry, desk),
      options: options.map((option) => entryAsSent(option, desk)),
    });
  });
  api.post(one, (request) => {
    const { desk, entry, options } = entryToSettle(request);
    const { lines } = bodyOf(request);
    // The whole list is checked before the first settle call. A refusal on the third line
    // therefore leaves nothing of the first two behind.
    const wanted = (Array.isArray(lines) ? lines : []).map(({ id, amount }) => {
      const option = options.find((each) => each.id === Number(id));
      if (!option) throw refuse('This entry is no longer open.');
      // The condition is negated so that a missing or non-numeric amount fails as well, since
      // comparing it gives false. With 500 open, 500 passes while 0 and 500.01 are refused.
      if (!(amount > 0 && amount <= option.open)) {
        throw refuse(`Only ₹${option.open} of ${option.trans_number} is open.`);
      }
      return { option, amount: Number(amount) };
    });
    // Lines that fit their own options can still be too much for the entry. With 1000 open, two
    // lines of 600 against options of 600 each pass the check above, but their total of 1200 is
    // refused here.
    const total = sumDecimals(wanted.map(({ amount }) => amount));
    if (total > entry.open) throw refuse(`Only ₹${entry.open} of ${entry.trans_number} is open.`);
    for (const { option, amount } of wanted) settle(desk, entry, option, amount);
    return ok(null, `${entry.trans_number} settled with ${wanted.length} of its party's entries.`);
  });
}

type Query = Record<string, string>;

/**
 * Dates are compared as text, which works while they are written year first. The defaults '' and
 * '9999' sort before and after such dates, so a missing bound excludes nothing, and both bounds
 * are inclusive. An empty search matches each number.
 */
function isAskedFor(
  { trans_date, trans_number }: Pick<OpenEntry, 'trans_date' | 'trans_number'>,
  { from_date = '', to_date = '9999', search = '' }: Query,
): boolean {
  const isNumber = trans_number.toLowerCase().includes(search.trim().toLowerCase());
  return isNumber && from_date <= trans_date && trans_date <= to_date;
}

function settledByItself(made: number): Response {
  return ok(null, made === 0 ? 'Nothing to settle.' : `Settlements made: ${made}.`);
}

/** What has been settled with a party, the latest first, each with the bill that it pays. */
function settledPairs(desk: Desk, partyId: number) {
  const party = desk.read<PartyRow>('parties').find(({ id }) => id === partyId);
  // Only the party's own postings are kept, by id. A settlement with either end outside this map
  // is dropped further down, which is how the list is limited to one party.
  const booked = new Map(
    postings(desk)
      .filter(({ ledger_id }) => ledger_id === partyId)
      .map((posting) => [posting.id, posting]),
  );
  return desk
    .read<SettlementRow>('settlements')
    .flatMap(({ id, debit_id, credit_id, amount, created_at, created_by_name }) => {
      const [debited, credited] = [booked.get(debit_id), booked.get(credit_id)];
      if (!debited || !credited) return [];
      const isSupplier = party?.party_category === partyCategory.supplier;
      // A supplier's bill stands on the credit side and the payment on the debit side; for other
      // parties it is the reverse. A receipt of 300 against a sale thus gives a row named after
      // the receipt, with the sale in the bill fields.
      const [bill, own] = isSupplier ? [credited, debited] : [debited, credited];
      return {
        id,
        trans_number: own.trans_number,
        vou_name_s: own.vou_name_s,
        trans_date: own.trans_date,
        bill_trans_number: bill.trans_number,
        bill_vou_name_s: bill.vou_name_s,
        bill_trans_date: bill.trans_date,
        created_at,
        created_by_name,
        amount,
      };
    })
    .sort((a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id);
}

/** The entry that a path names, and those that it can be settled with. */
function entryToSettle(request: Request) {
  const desk = deskOf(request);
  const id = Number(request.req.param('id'));
  const posting = postings(desk).find((each) => each.id === id);
  if (!posting) throw refuse('Entry not found.', 404);
  // The posting is looked up among all postings and its open amount worked out here, so the entry
  // is found without having to appear in openEntries.
  const entry: OpenEntry = { ...posting, open: openAmount(desk, posting) };
  const options = openEntries(desk, entry.ledger_id).filter((other) => isPair(entry, other));
  return { desk, entry, options };
}

/**
 * The sign of the amount becomes a letter: -750 is sent as net_amount 750 with DR, 750 as 750 with
 * CR. The open amount is passed on as it is.
 */
function entryAsSent(entry: OpenEntry, desk: Desk) {
  const { id, ledger_id, vou_name_s, trans_number, trans_date, amount, open } = entry;
  const party = desk.read<PartyRow>('parties').find((each) => each.id === ledger_id);
  return {
    id,
    vou_name_s,
    trans_number,
    trans_date,
    party_id: ledger_id,
    party_name: text(party?.party_name),
    net_amount: Math.abs(amount),
    unsettled_amount: open,
    c_or_d: amount > 0 ? 'CR' : 'DR',
  };
}
