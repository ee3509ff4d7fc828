import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono } from 'hono';
import type { Account, Accounts, Session } from './accounts';
import type { Firm, Row } from './books';
import { now } from './calendar';
import { refuse } from './envelope';
import type { LedgerBalance } from './vouchers/postings';

export type SandboxEnv = {
  Bindings: HttpBindings;
  Variables: { accounts: Accounts; session: Session | undefined; body: unknown };
};
export type Api = Hono<SandboxEnv>;
export type Request = Context<SandboxEnv>;

/** What a request may see: the books of its user, in the firm and year that are open. */
export class Desk {
  readonly account: Account;
  /** The balances of the open year, worked out once for all rows of an answer. */
  yearBalances?: (ledgerId: unknown) => LedgerBalance;

  constructor(
    readonly session: Session,
    readonly firmId: number,
  ) {
    this.account = session.account;
  }

  get firm(): Firm {
    const firm = this.account.firms.find(({ id }) => id === this.firmId);
    if (!firm) throw refuse('Please select a firm first.', 422);
    return firm;
  }

  get year(): string {
    return this.session.year;
  }

  get day(): string {
    return this.account.books.day;
  }

  /** The rows of a table of the open firm, to be changed in place. */
  rows<T extends Row = Row>(table: string): T[] {
    return this.account.books.rows<T>(this.firm, table);
  }

  /** The same rows for reading alone, which is cheaper: nothing may be changed in them. */
  read<T extends Row = Row>(table: string): readonly Readonly<T>[] {
    return this.account.books.read<T>(this.firm, table);
  }

  /** Whether the rows are a copy of this user's own. */
  hasOwn(table: string): boolean {
    return this.account.books.hasOwn(this.firm, table);
  }

  find<T extends Row = Row>(table: string, id: unknown): T | undefined {
    return this.rows<T>(table).find((row) => String(row.id) === String(id));
  }
}

export function deskOf(request: Request): Desk {
  const session = request.get('session');
  if (!session) throw refuse('Unauthenticated.', 401);
  const firmId = request.req.header('X-Firm-ID');
  return new Desk(session, firmId === undefined ? session.firmId : Number(firmId));
}

/** The members of a JSON body; an absent or broken one has none. */
export function bodyOf(request: Request): Record<string, unknown> {
  const body = request.get('body');
  return typeof body === 'object' && body !== null ? (body as Record<string, unknown>) : {};
}

export function text(value: unknown): string {
  return value === null || value === undefined ? '' : String(value).trim();
}

/** Who has written a record, and when. */
export function stampOf(old: Row | undefined, desk: Desk) {
  const moment = now(text(old?.updated_at));
  return {
    prepared_by: old?.prepared_by ?? desk.account.name,
    created_at: old?.created_at ?? moment,
    updated_at: moment,
  };
}
