/*
 * Registers the routes of one kind of voucher: its form data directly, and the list with its
 * records through `collection`. A sent voucher goes through `withNumber`, which settles code and
 * number, then through the family's own `save`, then through the checks for a free number and for
 * balance, and is stamped last. A row that is read gets its account names before the family's own
 * `show` sees it. One `VoucherType` serves the proposal in the form data, the numbering and the
 * check, so they work from the same series.
 */
import { sumDecimals } from '@/core/decimal';
import type { Row } from '../books';
import { type Collection, type Create, collection } from '../collection';
import { type Api, type Desk, deskOf, stampOf, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import type { Entry } from './postings';
import { followSettlements } from './settlements';
import { asNumbered } from './voucher-series';
import {
  fileVouchers,
  nextNumber,
  requireFreeNumber,
  type Series,
  seriesOf,
  type VoucherType,
  yearOf,
} from './voucher-types';

/** A voucher without taxed lines. */
export interface VoucherRow extends Row {
  vou_name_s: string;
  trans_number: string;
  trans_date: string;
}

export interface VoucherFamily<T extends VoucherRow> extends Omit<Collection<T>, 'table' | 'rows'> {
  /** Below `form-data/`. */
  formData: string;
  /** Its codes, each with the beginnings of its numbers. */
  series: readonly Series[];
  /** The ledgers that a record debits and credits, those of its party first. */
  posts(voucher: Readonly<T>): Entry[];
  /** The `lookups` of its form data. */
  lookups?(desk: Desk): Record<string, unknown>;
}

/**
 * List, single record, save, deletion, form data and numbers of vouchers that say themselves what they
 * debit and credit. `vouchers/next-number` and the PDF know them from then on.
 */
export function voucherFamily<T extends VoucherRow>(api: Api, family: VoucherFamily<T>): Create<T> {
  const { path, formData, series, posts, lookups, filters, show, save, changed } = family;
  const type: VoucherType<T> = {
    table: path,
    series,
    numberField: 'trans_number',
    dateField: 'trans_date',
    posts,
  };
  fileVouchers(type);

  api.get(`/form-data/${formData}`, (request) => {
    const desk = deskOf(request);
    const numbered = asNumbered(type, desk);
    const offered = seriesOf(numbered, desk.year);
    // This proposal counts in the year of the desk, while `withNumber` counts in the year of the
    // voucher's own date, so a voucher dated in another year can get a different number.
    const next = nextNumber(numbered, desk.read(path), desk.year);
    return ok({
      vou_name_s: series[0]?.code,
      series: offered,
      next_number: { ...next, series: offered },
      lookups: lookups?.(desk) ?? {},
    });
  });

  // The family can replace the two defaults above its spread. What stands below the spread wraps
  // the family's own functions, and would be lost if the spread came later.
  return collection<T>(api, {
    yearBy: 'trans_date',
    newestBy: 'trans_date',
    ...family,
    filters: {
      // Dates are compared as text, which follows the calendar as long as they are written year
      // first with padded months and days. Both end days belong to the range.
      start_date: ({ trans_date }, date) => trans_date >= date,
      end_date: ({ trans_date }, date) => trans_date <= date,
      ...filters,
    },
    show: (row, desk, isList) => {
      const named = withAccountNames(row, desk);
      return show?.(named, desk, isList) ?? named;
    },
    save: (sent, old, desk) => {
      const numbered = withNumber(sent, type, desk);
      const voucher = save?.(numbered, old, desk) ?? numbered;
      // Both checks look at what the family's `save` returned, since it may have changed number or
      // amounts. They throw, so a refused voucher never reaches the return.
      requireFreeNumber(type, voucher, desk.read(path));
      requireBalance(posts(voucher), desk);
      return { ...voucher, ...stampOf(old, desk) };
    },
    changed: (rows, desk) => {
      followSettlements(desk, path, rows);
      changed?.(rows, desk);
    },
  });
}

/** Some senders leave the number to the service, and the code where there is but one. */
export function withNumber<T extends VoucherRow>(sent: T, type: VoucherType<T>, desk: Desk): T {
  // An empty code takes the first of the type's series.
  const vou_name_s = text(sent.vou_name_s) || type.series[0]?.code;
  if (!type.series.some(({ code }) => code === vou_name_s)) {
    throw refuseFields({ vou_name_s: 'This voucher type does not belong here.' });
  }
  if (!text(sent.trans_date)) throw refuseFields({ trans_date: 'Date is required.' });
  const year = yearOf(sent, type);
  const numbered = asNumbered(type, desk);
  // A prefix that was sent goes first, then the first one of this code in the voucher's year. A
  // number that was sent is kept as it is.
  const prefix = text(sent.trans_prefix) || seriesOf(numbered, year, vou_name_s)[0]?.vou_prefix;
  if (text(sent.trans_number) || !prefix) return { ...sent, vou_name_s };
  return { ...sent, vou_name_s, ...nextNumber(numbered, desk.read(type.table), year, prefix) };
}

function requireBalance(entries: readonly Entry[], desk: Desk): void {
  const ledgers = new Set(desk.read('parties').map(({ id }) => id));
  if (entries.some(({ ledger_id }) => !ledgers.has(ledger_id))) {
    throw refuse('Please select an account that exists.');
  }
  // Amounts carry their side as a sign: 500 and -500 sum to 0 and pass, 500 and -499 leave 1 and
  // are refused.
  if (sumDecimals(entries.map(({ amount }) => amount)) !== 0) {
    throw refuse('Debits and credits must be equal.');
  }
}

function withAccountNames<T extends VoucherRow>(row: T, desk: Desk): T {
  const nameOf = (id: unknown) =>
    desk.read('parties').find((party) => text(party.id) === text(id))?.party_name ?? '';
  // A name is added beside an id that the row has; spreading `false` adds nothing. An id without a
  // party gives an empty name.
  return {
    ...row,
    ...('vou_acc_id' in row && { vou_acc_name: nameOf(row.vou_acc_id) }),
    ...('opp_acc_id' in row && { opp_acc_name: nameOf(row.opp_acc_id) }),
  };
}
