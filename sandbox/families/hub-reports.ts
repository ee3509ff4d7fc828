/*
 * Builds reports on enquiries, quotations and orders for sales and purchase, with one row for each
 * document line, and a monthly analysis of booked documents. Each route passes the desk, the side
 * and the query to a report function. These functions get their lines from entriesOf, which
 * filters and sorts, and add what belongs to their kind: the last contact, the taxes, or what was
 * received. The analysis sums the same kind of entries by month, voucher type and a chosen
 * grouping. Nothing is written to the desk.
 */
import { subtractDecimal, sumDecimals } from '@/core/decimal';
import type { Row } from '../books';
import { monthsBetween } from '../calendar';
import { type Api, type Desk, deskOf, text } from '../desk';
import {
  type DocumentKind,
  type DocumentLine,
  type DocumentRow,
  documentKinds,
  isBooked,
  kindOf,
} from '../documents/kinds';
import { standing, takings } from '../documents/pending';
import { ok } from '../envelope';
import { groupsOf } from '../grouped';
import type { ItemRow } from '../sample/products';

/** Enquiries, quotations and orders line by line, and what was traded month by month. */

type Query = Record<string, string>;
type Fields = Record<string, unknown>;

/**
 * The voucher codes by which kindOf finds each document; the two sides use different codes for the
 * same step.
 */
const sides = {
  sales: { enquiry: 'SEnq', quotation: 'SQuot', order: 'SOrd' },
  purchase: { enquiry: 'PurEnq', quotation: 'PQuot', order: 'POrd' },
} as const;

type Side = keyof typeof sides;

export default function hubReports(api: Api): void {
  for (const side of ['sales', 'purchase'] as const) {
    // Binds one path to the side of the loop, so that a report function serves both sides and
    // learns from its argument which one was asked for.
    const report = (path: string, answer: (desk: Desk, side: Side, query: Query) => unknown) =>
      api.get(`/reports/${side}-${path}`, (request) =>
        ok(answer(deskOf(request), side, request.req.query())),
      );
    report('enquiries', enquiries);
    // Quotations and orders are wrapped in an object with rows, while enquiries are answered as a
    // bare list.
    report('quotations', (...asked) => ({ rows: quotations(...asked) }));
    report('orders', (...asked) => ({ rows: orders(...asked) }));
    report('analysis-monthly', monthlyAnalysis);
  }
}

/**
 * A document with three lines makes three entries that share it, so its number and party repeat in
 * the rows.
 */
interface Entry {
  document: DocumentRow;
  line: DocumentLine;
}

/** The lines that are asked for, in the order of their documents. */
function entriesOf(desk: Desk, kind: DocumentKind, query: Query): Entry[] {
  // Dates are compared as text in year-month-day form. The empty default lies before any date and
  // 9999 after those of this millennium's years up to then, so a missing bound leaves that side
  // open.
  const { from_date = '', to_date = '9999', item_id, party_id, trans_status } = query;
  return standing(desk, kind)
    .filter((row) => from_date <= dateOf(row, kind) && dateOf(row, kind) <= to_date)
    .filter((row) => !party_id || text(row.party_id) === party_id)
    .filter((row) => !trans_status || text(row.trans_status) === trans_status)
    .sort((a, b) => dateOf(a, kind).localeCompare(dateOf(b, kind)) || a.id - b.id)
    .flatMap((document) => document.itemList.map((line) => ({ document, line })))
    .filter(({ line }) => !item_id || text(line.item_id) === item_id);
}

function dateOf(row: DocumentRow, { dateField }: DocumentKind): string {
  // Cut to the day, because a time behind the date would sort after a bare to_date and drop
  // documents of the last day.
  return text(row[dateField]).slice(0, 10);
}

function kindFor(side: Side, document: keyof (typeof sides)[Side]): DocumentKind {
  return kindOf(sides[side][document]) as DocumentKind;
}

/** What all rows have. The older purchase reports have names of their own for some of it. */
function commonFields({ document, line }: Entry, side: Side): Fields {
  const { party_name, trans_number, trans_date } = document;
  const { item_name, unit_name, qty, price, remark } = line;
  const shared = { trans_number, trans_date, item_name, qty, product_note: text(remark) };
  return side === 'sales'
    ? { ...shared, party_name, unit_name, price }
    : { ...shared, supplier_name: party_name, uom: unit_name, rate: price };
}

/** The number of the document that this one was made from. */
function referenceOf(desk: Desk, { from_vou_name_s, ref_id }: DocumentRow): string {
  const source = kindOf(text(from_vou_name_s));
  // Both ids are compared as text, since a reference may be stored as either text or number.
  // Without a known source kind the answer falls through to the text of nothing.
  const row = source && desk.read(source.path).find(({ id }) => text(id) === text(ref_id));
  return text(row?.trans_number);
}

function approverOf(desk: Desk, { approve_by }: DocumentRow): string {
  return text(desk.read('users').find(({ id }) => id === approve_by)?.emp_name);
}

function enquiries(desk: Desk, side: Side, query: Query): Fields[] {
  const kind = kindFor(side, 'enquiry');
  // Follow-ups are kept in a table of their own under the path of the document kind and point back
  // by main_ref_id.
  const contacts = desk.read(`${kind.path}/followups`);
  const timeOf = (row: Readonly<Row>) => text(row.date_time_col_1);
  return entriesOf(desk, kind, query).map((entry) => {
    // Keeps the row with the latest time. The older one stays only when it is strictly later, so
    // of two contacts with equal times the one further down the table wins. Without contacts the
    // result is undefined and the follow-up fields stay empty.
    const last = contacts
      .filter(({ main_ref_id }) => main_ref_id === entry.document.id)
      .reduce<Readonly<Row> | undefined>(
        (latest, row) => (latest && timeOf(latest) > timeOf(row) ? latest : row),
        undefined,
      );
    return {
      ...commonFields(entry, side),
      followup_date: last && timeOf(last),
      followup_by_name: last?.followup_by_name,
      followup_note: last?.followup_note ?? last?.t_col_1,
      ref_no: referenceOf(desk, entry.document),
    };
  });
}

function quotations(desk: Desk, side: Side, query: Query): Fields[] {
  return entriesOf(desk, kindFor(side, 'quotation'), query).map((entry) => {
    const { document, line } = entry;
    // Sales rows show the tax split into its three parts, purchase rows as one amount.
    const { disc_amount, taxable_amount, net_amount, tax_amount } = line;
    return {
      ...commonFields(entry, side),
      quote_rev_no: document.quote_rev_no,
      disc_amount,
      taxable_amount,
      ...(side === 'sales' ? taxesOf(line) : { item_tax_amount: tax_amount }),
      net_amount,
      approved_by_name: approverOf(desk, document),
      ref_trans_number: referenceOf(desk, document),
    };
  });
}

function taxesOf({ taxDetails }: DocumentLine): Fields {
  // Object turns a missing taxDetails into an empty object, so the destructuring does not throw
  // and the amounts are just undefined.
  const { item_tax_1_amount, item_tax_2_amount, item_tax_3_amount } = Object(taxDetails);
  return {
    igst_amount: item_tax_1_amount,
    cgst_amount: item_tax_2_amount,
    sgst_amount: item_tax_3_amount,
  };
}

function orders(desk: Desk, side: Side, query: Query): Fields[] {
  const kind = kindFor(side, 'order');
  // Gathered once before the loop and looked up by the id of the line, rather than searched again
  // for each entry.
  const taken = takings(desk, kind);
  return entriesOf(desk, kind, query).map((entry) => {
    const { document, line } = entry;
    const received = taken.get(text(line.id)) ?? [];
    const rec_qty = sumDecimals(received.map((each) => each.line.qty));
    // Receiving more than was ordered counts as nothing open: 5 ordered and 7 received give 0, not
    // -2.
    const open = Math.max(0, subtractDecimal(line.qty, rec_qty));
    // Dates as text sort in order of time, so the last one is the latest receipt. It is undefined
    // when nothing has come.
    const rec_date = received
      .map((each) => dateOf(each.document, each.kind))
      .sort()
      .at(-1);
    // A closed order is not waited for.
    const isAwaited = open > 0 && document.trans_status < 2;
    // An awaited line is measured up to today, any other up to its last receipt. Promised for the
    // 10th and still open on the 14th, it is 4 days late; fully received on the 12th, it stays at
    // 2.
    const until = isAwaited ? desk.day : text(rec_date);
    // The keys for the received and the open quantity depend on the side. Several lines of one
    // receipt name its number once, thanks to the set.
    return {
      ...commonFields(entry, side),
      approved_by_name: approverOf(desk, document),
      rec_no: [...new Set(received.map((each) => each.document[each.kind.numberField]))].join(', '),
      rec_date,
      [side === 'sales' ? 'dispatch_qty' : 'grn_qty']: rec_qty,
      deviation_days: daysLate(text(document.delivery_date), until),
      [side === 'sales' ? 'pending_qty' : 'deviation_qty']: open,
    };
  });
}

/**
 * Counts whole days between two plain dates by dividing milliseconds by those of a day. An early
 * delivery gives 0, and so does a missing date, since an order without a promise cannot be late.
 */
function daysLate(promised: string, until: string): number {
  if (!promised || !until) return 0;
  return Math.max(0, (Date.parse(until) - Date.parse(promised)) / 86_400_000);
}

/** What the figures are told for: the table of its names, and the field of a row that says which. */
const groupings = {
  CATEGORYWISE: { idField: 'category_id', table: 'categories', nameField: 'category_name' },
  ITEMWISE: { idField: 'item_id', table: 'items', nameField: 'item_name' },
  PARTYWISE: { idField: 'party_id', table: 'parties', nameField: 'party_name' },
} as const;

/** The voucher codes come in single quotes, with commas between them. */
function monthlyAnalysis(desk: Desk, _: Side, query: Query) {
  // The figure to add up is the line field named by column_name, with the quantity as default. The
  // voucher value is only handed back.
  const { column_name = 'qty', vou_name_s = '', voucher } = query;
  const report_category = text(query.report_category) as keyof typeof groupings;
  // An unknown or missing category falls back to CATEGORYWISE for the figures, while the answer
  // returns the category as it was sent.
  const { idField, table, nameField } = groupings[report_category] ?? groupings.CATEGORYWISE;
  // Lines carry the item but not its category, so the category is looked up by the item as it
  // stands now.
  const categories = new Map(
    desk.read<ItemRow>('items').map(({ id, category_id }) => [id, category_id]),
  );
  // The text 'Sale','SOrd' becomes the two codes Sale and SOrd. Spaces are not trimmed, so a code
  // with one beside it matches no kind.
  const codes = vou_name_s.replaceAll("'", '').split(',');
  const traded = documentKinds
    .filter(({ code }) => codes.includes(code))
    .flatMap((kind) =>
      entriesOf(desk, kind, query)
        .filter(({ document }) => isBooked(document))
        .map(({ document, line }) => ({
          report_type: kind.code,
          month: dateOf(document, kind).slice(0, 7),
          category_id: categories.get(line.item_id),
          item_id: line.item_id,
          party_id: document.party_id,
          column_value: line[column_name],
        })),
    );
  // One row comes out for each mix of grouping id, month and voucher type. Two sales of item 1 in
  // the same month with quantities 2 and 3 become a single row with 5.
  const rows = groupsOf(traded, (each) =>
    [each[idField], each.month, each.report_type].join(' '),
  ).map((group) => ({
    [idField]: group[0][idField],
    month: group[0].month,
    report_type: group[0].report_type,
    column_value: sumDecimals(group.map(({ column_value }) => column_value)),
  }));
  // Names are sent just for the ids that were traded, keyed by id, so that the rows can stay free
  // of them.
  const ids = new Set(traded.map((each) => each[idField]));
  const named = desk.read(table).filter(({ id }) => ids.has(id));
  return {
    months: monthsBetween(text(query.from_date), text(query.to_date)),
    names: Object.fromEntries(named.map((row) => [row.id, row[nameField]])),
    rows,
    report_category,
    column_name,
    voucher,
  };
}
