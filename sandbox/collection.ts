import { nextId, type Row, removeRow, seedTable } from './books';
import { requireUnlocked } from './books-lock';
import { financialYearOf, now } from './calendar';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from './desk';
import { ok, refuse, refuseFields } from './envelope';

type Query = Record<string, string>;
type Fields = Record<string, unknown>;

export interface Collection<T extends Row> {
  /** Below `api/v1/`, without slashes at its ends. */
  path: string;
  /** The table's name; the path when absent. */
  table?: string;
  /** What the table starts with in each firm; for tables that the sample books don't fill. */
  rows?: () => T[];
  /** Fields that `search` looks through; all of them when absent. */
  search?: (keyof T & string)[];
  /** Tests for query parameters that are no plain comparison with the field of the same name. */
  filters?: Record<string, (row: T, value: string, desk: Desk, query: Query) => boolean>;
  /** Rows with this date field are listed in the financial year that is open, and stay as the books are locked. */
  yearBy?: keyof T & string;
  /** Rows that the list leaves out; they can still be read one by one. */
  isHidden?: (row: T) => boolean;
  /** Rows on a page when the request names no number; `Infinity` sends the whole list. */
  perPage?: number;
  /** Newest first, by this field; the order of the table when absent. */
  newestBy?: keyof T & string;
  /** How a list comes: rows with `meta` beside them, or `rows` with `total`, `limit` and `offset`. */
  shape?: 'meta' | 'rows';
  /** Fields that must differ between rows, each with the refusal's text. */
  unique?: Partial<Record<keyof T & string, string>>;
  /** A row as it is sent, alone (`isList` false) or in a list: worked-out fields are added here. */
  show?: (row: T, desk: Desk, isList: boolean) => unknown;
  /** The row to keep, from the sent one and the one that stood there; throws `refuse(...)`. */
  save?: (sent: T, old: T | undefined, desk: Desk) => T;
  /** Further names below the path that create a row, each with what its body means as one. */
  creators?: Record<string, (body: Fields, desk: Desk) => Fields>;
  /** What a save answers with, made from the shown row; the row itself when absent. */
  answer?: (shown: unknown) => unknown;
  /** Runs after a save or a deletion, with the row as it was and as it is. */
  changed?: (rows: (T | undefined)[], desk: Desk) => void;
  /** Runs before a row goes, with what was sent along; throws `refuse(...)` when it must stay. */
  remove?: (row: T, desk: Desk, sent: Fields) => void;
}

const pagingKeys = new Set(['page', 'per_page', 'limit', 'offset', 'search']);

/** Keeps a new row as a POST does, for requests that bring several. */
export type Create<T> = (desk: Desk, body: Fields) => T;

/** List, read, create, change and delete for one table. Routes added before it come first. */
export function collection<T extends Row = Row>(api: Api, options: Collection<T>): Create<T> {
  const { path, table = path, rows: startWith, yearBy } = options;
  if (startWith) seedTable(table, startWith);
  const show = options.show ?? ((row: T) => row);
  const answer = options.answer ?? ((shown: unknown) => shown);
  const one = `/${path}/:id{[0-9]+}`;

  const found = (desk: Desk, request: Request): T => {
    const row = desk.find<T>(table, request.req.param('id'));
    if (!row) throw refuse('Record not found.', 404);
    return row;
  };
  const write = (desk: Desk, body: Fields, old?: T): T => {
    const rows = desk.rows<T>(table);
    const stamp = { created_by: desk.account.id, created_at: now() };
    const sent = { ...(old ?? stamp), ...body, id: old?.id ?? nextId(rows) } as T;
    refuseDoubles(options.unique ?? {}, sent, rows);
    const kept = options.save?.(sent, old, desk) ?? sent;
    if (yearBy) requireUnlocked(desk, old?.[yearBy], kept[yearBy]);
    if (old) rows[rows.indexOf(old)] = kept;
    else rows.push(kept);
    options.changed?.([old, kept], desk);
    return kept;
  };

  api.get(`/${path}`, (request) => {
    const desk = deskOf(request);
    const query = queryOf(request);
    return listAnswer(select(desk.read<T>(table), options, desk, query), query, options, (row) =>
      show(row, desk, true),
    );
  });
  api.get(one, (request) => {
    const desk = deskOf(request);
    const row = desk.read<T>(table).find(({ id }) => String(id) === request.req.param('id'));
    if (!row) throw refuse('Record not found.', 404);
    return ok(show(row, desk, false));
  });
  const create = (request: Request, body: Fields) => {
    const desk = deskOf(request);
    return ok(answer(show(write(desk, body), desk, false)), 'Saved successfully.');
  };
  api.post(`/${path}`, (request) => create(request, bodyOf(request)));
  for (const [name, rowOf] of Object.entries(options.creators ?? {})) {
    api.post(`/${path}/${name}`, (request) =>
      create(request, rowOf(bodyOf(request), deskOf(request))),
    );
  }
  api.put(one, (request) => {
    const desk = deskOf(request);
    const saved = write(desk, bodyOf(request), found(desk, request));
    return ok(answer(show(saved, desk, false)), 'Updated successfully.');
  });
  api.delete(one, (request) => {
    const desk = deskOf(request);
    const row = found(desk, request);
    if (yearBy) requireUnlocked(desk, row[yearBy]);
    options.remove?.(row, desk, bodyOf(request));
    removeRow(desk.rows<T>(table), row);
    options.changed?.([row], desk);
    return ok(null, 'Deleted successfully.');
  });
  return write;
}

/** Several values come as `name[]`, beside or in place of a plain one, and count as "A,B". */
function queryOf(request: Request): Query {
  const query: Query = {};
  for (const [name, values] of Object.entries(request.req.queries())) {
    const plain = name.replace(/\[\]$/, '');
    query[plain] = [query[plain] ?? [], ...values].flat().join(',');
  }
  return query;
}

function refuseDoubles<T extends Row>(
  unique: Partial<Record<keyof T & string, string>>,
  sent: T,
  rows: T[],
): void {
  for (const [field, message] of Object.entries(unique) as [string, string][]) {
    const value = text(sent[field]).toLowerCase();
    const isTaken = rows.some(
      (row) => row.id !== sent.id && text(row[field]).toLowerCase() === value,
    );
    if (value && isTaken) throw refuseFields({ [field]: message });
  }
}

function select<T extends Row>(
  rows: readonly T[],
  { search, filters = {}, yearBy, newestBy, isHidden }: Collection<T>,
  desk: Desk,
  query: Query,
): T[] {
  const wanted = text(query.search).toLowerCase();
  const tests = Object.entries(query).filter(
    ([key, value]) => !pagingKeys.has(key) && value !== '',
  );
  const selected = rows.filter((row) => {
    if (isHidden?.(row)) return false;
    if (yearBy && financialYearOf(text(row[yearBy])) !== desk.year) return false;
    const searched = search ? search.map((field) => row[field]) : Object.values(row);
    if (wanted && !searched.some((value) => text(value).toLowerCase().includes(wanted)))
      return false;
    return tests.every(([key, value]) => {
      const test = filters[key];
      if (test) return test(row, value, desk, query);
      return !(key in row) || value.split(',').includes(text(row[key]));
    });
  });
  if (!newestBy) return selected;
  return selected.sort((a, b) => text(b[newestBy]).localeCompare(text(a[newestBy])) || b.id - a.id);
}

/** One page of the rows, in the shape that the path is known for. */
export function listAnswer<T>(
  rows: T[],
  query: Query,
  { shape = 'meta', perPage = 25 }: { shape?: 'meta' | 'rows'; perPage?: number } = {},
  show: (row: T) => unknown = (row) => row,
): Response {
  const total = rows.length;
  const whole = Math.max(total, 1);
  const size =
    Number(query.per_page ?? query.limit) || (Number.isFinite(perPage) ? perPage : whole);
  const offset = query.offset ? Number(query.offset) : ((Number(query.page) || 1) - 1) * size;
  const page = rows.slice(offset, offset + size).map(show);
  if (shape === 'rows') return ok({ total, limit: size, offset, rows: page });
  return ok(page, 'Success', {
    total,
    page: Math.floor(offset / size) + 1,
    per_page: size,
    last_page: Math.max(1, Math.ceil(total / size)),
    offset,
  });
}
