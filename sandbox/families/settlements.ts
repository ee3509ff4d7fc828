import { sumDecimals } from '@/core/decimal';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { ok, refuse } from '../envelope';
import { postings } from '../postings';
import type { PartyRow } from '../sample/parties';
import { isPair, type OpenEntry, openAmount, openEntries, settle } from '../settlements';

/** What is open with a party, and one entry of it set against others by hand. */
export default function settlements(api: Api): void {
  api.get('/bill-settlements', (request) => {
    const desk = deskOf(request);
    const entries = openEntries(desk, request.req.query('party_id'));
    const items = entries.map((entry) => ({
      ...entryAsSent(entry, desk),
      can_settle: entries.some((other) => isPair(entry, other)),
    }));
    return ok({ mode: 'BILLWISE', view: 'pending', items });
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
    const wanted = (Array.isArray(lines) ? lines : []).map(({ id, amount }) => {
      const option = options.find((each) => each.id === Number(id));
      if (!option) throw refuse('This entry is no longer open.');
      if (!(amount > 0 && amount <= option.open)) {
        throw refuse(`Only ₹${option.open} of ${option.trans_number} is open.`);
      }
      return { option, amount: Number(amount) };
    });
    const total = sumDecimals(wanted.map(({ amount }) => amount));
    if (total > entry.open) throw refuse(`Only ₹${entry.open} of ${entry.trans_number} is open.`);
    for (const { option, amount } of wanted) settle(desk, entry, option, amount);
    return ok(null, `${entry.trans_number} settled with ${wanted.length} of its party's entries.`);
  });
}

/** The entry that a path names, and those that it can be settled with. */
function entryToSettle(request: Request) {
  const desk = deskOf(request);
  const id = Number(request.req.param('id'));
  const posting = postings(desk).find((each) => each.id === id);
  if (!posting) throw refuse('Entry not found.', 404);
  const entry: OpenEntry = { ...posting, open: openAmount(desk, posting) };
  const options = openEntries(desk, entry.ledger_id).filter((other) => isPair(entry, other));
  return { desk, entry, options };
}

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
