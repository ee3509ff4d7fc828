/*
 * Registers the parties, their delivery addresses, the voucher series and a few plain lists. Most
 * are collections that differ in their search fields and in the hooks run on saving and removing.
 * Addresses have handlers of their own, because they hang below a party in the path and one POST
 * both adds and changes them.
 */
import { nextId } from '../books';
import { collection, listAnswer } from '../collection';
import { type Api, bodyOf, deskOf, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import { groupOf, isInUse, nextPartyCode, partyAsSent } from '../parties';
import { placed } from '../places';
import type { PartyRow } from '../sample/parties';
import type { SeriesRow } from '../vouchers/voucher-series';

const wholeList = { perPage: Number.POSITIVE_INFINITY };

/** Whom the firm trades with, and the short lists behind its records. */
export default function masters(api: Api): void {
  addParties(api);
  addDeliveryAddresses(api);
  // Older lists come with their rows one level down.
  collection(api, { path: 'units', shape: 'rows', ...wholeList });
  collection(api, { path: 'terms', search: ['title', 'conditions'], ...wholeList });
  collection(api, { path: 'transports', search: ['transport_name'], ...wholeList });
  collection(api, { path: 'sales-zones', search: ['zone_name'], ...wholeList });
  addVoucherSeries(api);
}

function addVoucherSeries(api: Api): void {
  collection<SeriesRow>(api, {
    path: 'voucher-series',
    save: (sent, old) => {
      // Looks at the stored row and not at the sent one, so a default series cannot be edited by
      // sending is_default 0 along.
      if (old?.is_default === 1) throw refuse('Default voucher series cannot be edited.');
      if (!text(sent.vou_name_s)) throw refuseFields({ vou_name_s: 'Voucher Name is required.' });
      return sent;
    },
    // Keeps one default for a vou_name_s: once a saved series is the default, the others of that
    // name lose the mark. Series of other names are left alone. The rows are changed in place.
    changed: ([, kept], desk) => {
      if (kept?.is_default !== 1) return;
      for (const other of desk.rows<SeriesRow>('voucher-series')) {
        if (other.vou_name_s === kept.vou_name_s && other.id !== kept.id) other.is_default = 0;
      }
    },
    remove: ({ is_default }) => {
      if (is_default === 1) throw refuse('Default voucher series cannot be deleted.');
    },
  });
}

function addParties(api: Api): void {
  api.get('/parties/next-code', (request) => {
    const parties = deskOf(request).read<PartyRow>('parties');
    return ok({ party_code: nextPartyCode(parties, request.req.query('party_category')) });
  });
  collection<PartyRow>(api, {
    path: 'parties',
    search: ['party_name', 'party_code', 'tin_no', 'party_mobile', 'city', 'village_name'],
    filters: {
      // Takes several codes parted by commas, so BA,CS lists the parties of both groups.
      group_code: (party, codes, desk) =>
        codes.split(',').includes(groupOf(party, desk)?.group_code ?? ''),
    },
    unique: { party_code: 'This party code is already in use.' },
    show: partyAsSent,
    save: (sent, _, desk) => {
      if (!text(sent.party_name)) throw refuseFields({ party_name: 'Party name is required.' });
      // A category that is missing, zero or not a number becomes 1, and the code is drawn for that
      // category.
      const party_category = Number(sent.party_category) || 1;
      // A function, so that a code is worked out only when none was sent.
      const nextCode = () => nextPartyCode(desk.read<PartyRow>('parties'), party_category);
      return { ...sent, party_category, party_code: text(sent.party_code) || nextCode() };
    },
    remove: (party, desk) => {
      if (isInUse(party, desk)) throw refuse(`${party.party_name} is in use and must stay.`);
    },
  });
}

function addDeliveryAddresses(api: Api): void {
  const table = 'party-addresses';
  api.get('/parties/:id{[0-9]+}/addresses', (request) => {
    const rows = deskOf(request).rows(table);
    const ofParty = rows.filter(({ party_id }) => text(party_id) === request.req.param('id'));
    return listAnswer(ofParty, request.req.query(), wholeList, placed);
  });
  // Adds an address when the body has no id, and changes the one named when it has.
  api.post('/parties/:id{[0-9]+}/addresses', (request) => {
    const desk = deskOf(request);
    const sent = bodyOf(request);
    const rows = desk.rows(table);
    const party_id = Number(request.req.param('id'));
    const old = text(sent.id) ? desk.find(table, sent.id) : undefined;
    // Covers both an id that does not exist and an address of another party: in either case the
    // party_id differs from the one in the path.
    if (text(sent.id) && old?.party_id !== party_id) throw refuse('Address not found.', 404);
    if (!text(sent.ship_to)) throw refuseFields({ ship_to: 'Ship-to name is required.' });
    // Later parts win: the default gives way to the stored row, and that to the sent fields.
    // party_id and id come last, so the body can move an address neither to another party nor to
    // another id.
    const saved = { is_default: 0, ...old, ...sent, party_id, id: old?.id ?? nextId(rows) };
    // Replaced at its own index, so the order of the list holds. indexOf goes by identity and
    // needs the very object that stands in rows.
    if (old) rows[rows.indexOf(old)] = saved;
    else rows.push(saved);
    return ok(placed(saved), 'Address saved successfully.');
  });
  api.delete('/parties/addresses/:id', (request) => {
    const desk = deskOf(request);
    const address = desk.find(table, request.req.param('id'));
    // Checked before the splice, since an index of -1 would take the last address off the list.
    if (!address) throw refuse('Address not found.', 404);
    const rows = desk.rows(table);
    rows.splice(rows.indexOf(address), 1);
    return ok(null, 'Address deleted successfully.');
  });
}
