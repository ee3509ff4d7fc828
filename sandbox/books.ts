import { addDays, financialYearOf, firstDay, lastDay, today } from './calendar';
import type { UserRow } from './sample/users';

/** A record of any table. What a table's rows hold is known to its family alone. */
export interface Row {
  id: number;
  [field: string]: unknown;
}

/** A firm as `firm/list` sends it. */
export interface Firm extends Row {
  firm_name: string;
  firm_code: string;
  gstin: string;
  state_id: number;
  state_code: string;
  financial_years: FinancialYear[];
}

export interface FinancialYear {
  financial_year: string;
  is_active: number;
  is_selected: number;
  start_date: string;
  end_date: string;
}

export function financialYear(year: string, isCurrent: boolean): FinancialYear {
  return {
    financial_year: year,
    is_active: isCurrent ? 1 : 0,
    is_selected: isCurrent ? 1 : 0,
    start_date: firstDay(year),
    end_date: lastDay(year),
  };
}

/** What lay in the store and on the accounts when the books began was counted the evening before. */
export function openingDay({ financial_years }: Firm): string {
  const [first = today()] = financial_years.map(({ start_date }) => start_date).sort();
  return addDays(first, -1);
}

/** The tables of one firm. */
export interface Tables {
  /** To be changed in place. */
  rows<T extends Row = Row>(table: string): T[];
  /** For reading alone. */
  read<T extends Row = Row>(table: string): readonly Readonly<T>[];
}

/** The rows that a table starts with, which may follow from those of other tables. */
type Seed = (firm: Firm, day: string, others: Tables) => Row[];

const seeds = new Map<string, Seed>();
const seeded = new Map<string, Row[]>();

/** Names the rows that a table starts with, in each firm. */
export function seedTable(table: string, seed: Seed): void {
  seeds.set(table, seed);
}

/** Seed rows are worked out once a day for everybody. */
function startingRows(table: string, firm: Firm, day: string): Row[] {
  const seed = seeds.get(table);
  if (!seed) return [];
  const key = `${table} ${firm.id} ${firm.gstin} ${day}`;
  const read = <T extends Row>(name: string) => startingRows(name, firm, day) as T[];
  const others: Tables = { read, rows: (name) => structuredClone(read(name)) };
  const rows = seeded.get(key) ?? seed(firm, day, others);
  seeded.set(key, rows);
  return rows;
}

/** Everything that one user code sees and changes: firms, and the tables of each. */
export class Books {
  readonly day = today();
  readonly currentYear = financialYearOf(this.day);
  readonly #tables = new Map<string, Row[]>();

  constructor(
    readonly firms: Firm[],
    /** The table `users`: the same people in each of the firms. */
    readonly users: UserRow[],
  ) {}

  /** The rows of a firm's table, to be changed in place: a copy of its own, made at the first call. */
  rows<T extends Row = Row>(firm: Firm, table: string): T[] {
    let rows = this.#own(firm, table);
    if (!rows) {
      rows = structuredClone(startingRows(table, firm, this.day));
      this.#tables.set(`${firm.id} ${table}`, rows);
    }
    return rows as T[];
  }

  hasOwn(firm: Firm, table: string): boolean {
    return this.#own(firm, table) !== undefined;
  }

  /** The same rows for reading alone, which copies nothing. */
  read<T extends Row = Row>(firm: Firm, table: string): readonly Readonly<T>[] {
    return (this.#own(firm, table) ?? startingRows(table, firm, this.day)) as T[];
  }

  #own(firm: Firm, table: string): Row[] | undefined {
    return table === 'users' ? this.users : this.#tables.get(`${firm.id} ${table}`);
  }
}

/** The highest id that has gone from a table. What hung on it must not fall to a new record. */
const lastRemoved = new WeakMap<readonly Row[], number>();

export function nextId(rows: readonly Row[]): number {
  return rows.reduce((highest, row) => Math.max(highest, row.id), lastRemoved.get(rows) ?? 0) + 1;
}

export function removeRow<T extends Row>(rows: T[], row: T): void {
  lastRemoved.set(rows, Math.max(row.id, lastRemoved.get(rows) ?? 0));
  rows.splice(rows.indexOf(row), 1);
}
