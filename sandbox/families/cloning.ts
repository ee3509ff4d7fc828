/*
 * Offers the parties and items of another firm of the same books and copies the chosen ones into
 * the open firm. Both sides are opened as desks: the source is only read, the target receives the
 * new rows. One duplicate test, built from the target's rows, marks the offered records and later
 * leaves out those that exist. Ids and codes are given anew in the target, and what an item refers
 * to is looked up there by name.
 */
import { nextId, type Row } from '../books';
import { type Api, bodyOf, Desk, deskOf, type Request, text } from '../desk';
import { ok, refuse } from '../envelope';
import { nextPartyCode } from '../parties';
import { placed } from '../places';
import type { PartyRow } from '../sample/parties';
import type { ItemRow } from '../sample/products';

/** Parties and products of one firm, offered to another one and copied into it. */
export default function cloning(api: Api): void {
  api.get('/parties/clone', (request) => {
    const { target, source } = firmsOf(request, request.req.query('source_firm_id'));
    const category = request.req.query('party_category');
    const rows = source.read<PartyRow>('parties').filter(isOfCategory(category));
    const exists = partyFinder(target);
    return ok(rows.map((party) => ({ ...placed(party), already_exists: exists(party) })));
  });
  api.post('/parties/clone', (request) => {
    const { source_firm_id, party_category, party_ids } = bodyOf(request);
    const { target, source } = firmsOf(request, source_firm_id);
    const rows = source.read<PartyRow>('parties').filter(isOfCategory(party_category));
    return copied(rows, party_ids, partyFinder(target), (party) => {
      // Id and code are worked out from the target's rows at each copy, so a party pushed a moment
      // ago is already counted for the next one. The balance starts at 0, as the old one belongs
      // to the other firm's books.
      const parties = target.rows<PartyRow>('parties');
      const party_code = nextPartyCode(parties, party.party_category);
      parties.push({ ...party, id: nextId(parties), party_code, op_balance: 0 });
    });
  });

  api.get('/items/clone', (request) => {
    const { target, source } = firmsOf(request, request.req.query('source_firm_id'));
    const exists = itemFinder(target);
    return ok(
      source.read<ItemRow>('items').map((item) => ({
        ...item,
        category_name: text(source.find('categories', item.category_id)?.category_name),
        unit_name: text(source.find('units', item.unit_id)?.unit_name),
        already_exists: exists(item),
      })),
    );
  });
  api.post('/items/clone', (request) => {
    const { source_firm_id, item_ids } = bodyOf(request);
    const { target, source } = firmsOf(request, source_firm_id);
    return copied(source.read<ItemRow>('items'), item_ids, itemFinder(target), (item) => {
      const items = target.rows<ItemRow>('items');
      // The item code follows from the new id: 28 gives P028, and 1234 gives P1234.
      const id = nextId(items);
      items.push({
        ...item,
        id,
        item_code: `P${String(id).padStart(3, '0')}`,
        category_id: idUnderName(target, 'categories', 'category_name', source, item.category_id),
        unit_id: idUnderName(target, 'units', 'unit_name', source, item.unit_id),
        preferred_supplier_id: null,
        // Its components are other products here.
        kit_items: [],
      });
    });
  });
}

function firmsOf(request: Request, sourceId: unknown) {
  const target = deskOf(request);
  // The source must be another firm than the open one and must be in the account's books. A
  // missing id becomes NaN, which equals no firm, and is refused too.
  const isOther = Number(sourceId) !== target.firmId;
  const isKnown = target.account.books.firms.some(({ id }) => id === Number(sourceId));
  if (!isOther || !isKnown) throw refuse('You have no access to this firm.', 403);
  return { target, source: new Desk(target.session, Number(sourceId)) };
}

/**
 * A missing category becomes NaN and matches no party, so the list is then empty.
 */
const isOfCategory = (category: unknown) => (party: PartyRow) =>
  party.party_category === Number(category);

const sameName = (name: string) => name.trim().toLowerCase();

function partyFinder(desk: Desk) {
  // The tax number identifies a party if there is one, otherwise the trimmed name in small
  // letters: category 1 and " Hull Co " give "1 hull co". The category is part of the key, so the
  // same name in another category is a different party.
  const keyOf = ({ party_category, tin_no, party_name }: PartyRow) =>
    `${party_category} ${tin_no || sameName(party_name)}`;
  return finder(desk.read<PartyRow>('parties'), keyOf);
}

function itemFinder(desk: Desk) {
  return finder(desk.read<ItemRow>('items'), ({ item_name }) => sameName(item_name));
}

function finder<T>(rows: readonly T[], keyOf: (row: T) => string): (row: T) => boolean {
  // The keys are collected once, when the finder is made; rows added to the desk later are not in
  // them.
  const keys = new Set(rows.map(keyOf));
  return (row) => keys.has(keyOf(row));
}

function copied<T extends Row>(
  rows: readonly T[],
  ids: unknown,
  exists: (row: T) => boolean,
  copy: (row: T) => void,
): Response {
  const wanted = Array.isArray(ids) ? ids.map(Number) : [];
  if (wanted.length === 0) throw refuse('Please select at least one record.');
  const fresh = rows.filter((row) => wanted.includes(row.id) && !exists(row));
  for (const row of fresh) copy(row);
  // Skipped is whatever was asked for and not copied, be it present already or not among the rows:
  // five ids with three copied give two.
  const counts = { cloned_count: fresh.length, skipped_count: wanted.length - fresh.length };
  return ok(counts, 'Records cloned successfully.');
}

/** The id that a category or a unit has here; one that is missing is created. */
function idUnderName(target: Desk, table: string, field: string, source: Desk, id: number): number {
  // The source's id is taken off, because the same number may mean another row here.
  const { id: _, ...wanted } = source.find(table, id) ?? { id };
  const rows = target.rows(table);
  const own = rows.find((row) => sameName(text(row[field])) === sameName(text(wanted[field])));
  if (own) return own.id;
  // A new category goes to the top level, since the parent id it had points into the source firm's
  // table.
  const created = { ...wanted, id: nextId(rows), ...(table === 'categories' && { parent_id: 0 }) };
  rows.push(created);
  return created.id;
}
