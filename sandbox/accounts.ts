import { Books, type Firm } from './books';
import { today } from './calendar';
import { sampleFirms } from './sample/firms';
import { colleagues, firstUser, type UserRow } from './sample/users';

/** One request as a user has sent it, for tests that count and compare. */
export interface SentRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  body: unknown;
}

/** Whoever signs in with a code: the books behind it, and what tests want to know of its requests. */
export class Account {
  isRegistered = false;
  readonly requests: SentRequest[] = [];

  constructor(
    readonly code: string,
    readonly books: Books,
    /** In the table of `users`, which changes it in place. */
    readonly user: UserRow,
  ) {}

  get id(): number {
    return this.user.id;
  }

  get name(): string {
    return this.user.emp_name;
  }

  /** Those that the user may open. */
  get firms(): Firm[] {
    const { is_owner, firm_access } = this.user;
    return this.books.firms.filter(({ id }) => is_owner === 1 || firm_access.includes(id));
  }
}

function accountWithOwnBooks(
  code: string,
  firms: Firm[] = code.startsWith('nofirm') ? [] : sampleFirms(today()),
): Account {
  const user = firstUser(
    code,
    firms.map(({ id }) => id),
  );
  const others = firms.length > 0 ? structuredClone(colleagues) : [];
  return new Account(code, new Books(firms, [user, ...others]), user);
}

const ownToken = /^([\w-]+)\.[\da-f-]{36}$/;

/** A signed-in device: which firm it works in, and in which financial year. */
export interface Session {
  token: string;
  account: Account;
  firmId: number;
  year: string;
}

export class Accounts {
  readonly #accounts = new Map<string, Account>();
  readonly #sessions = new Map<string, Session>();
  readonly #endedTokens = new Set<string>();

  /** The account of a user code, opened with fresh books when it is new. */
  of(code: string): Account {
    const known = codeOf(code);
    const account =
      this.#accounts.get(known) ?? this.#colleague(known) ?? accountWithOwnBooks(known);
    this.#accounts.set(known, account);
    return account;
  }

  isRegistered(mobile: string): boolean {
    return this.#accounts.get(codeOf(mobile))?.isRegistered ?? false;
  }

  /** An account that somebody registers: it has no firm yet. */
  register(code: string, password: string, name: string): Account {
    const account = accountWithOwnBooks(codeOf(code), []);
    account.isRegistered = true;
    Object.assign(account.user, { password, emp_name: name, emp_contact: code });
    this.#accounts.set(account.code, account);
    return account;
  }

  /** Books, password and requests of a code start anew; who is signed in stays so. */
  reset(code: string): void {
    const books = this.#accounts.get(codeOf(code))?.books;
    for (const { code, books: theirs } of this.#accounts.values()) {
      if (theirs === books) this.#accounts.delete(code);
    }
    for (const [token, { account }] of this.#sessions) {
      if (account.books === books) this.#sessions.delete(token);
    }
  }

  signIn(account: Account): Session {
    const token = `${Buffer.from(account.code).toString('base64url')}.${crypto.randomUUID()}`;
    return this.#open(token, account);
  }

  signOut(token: string): void {
    this.#sessions.delete(token);
    this.#endedTokens.add(token);
  }

  /** A token names its user code, so that a client stays signed in when the sandbox starts again. */
  session(token: string): Session | undefined {
    const session = this.#sessions.get(token);
    if (session?.account.user.is_active === 0) return undefined;
    const [, code] = ownToken.exec(token) ?? [];
    if (session || this.#endedTokens.has(token) || !code) return session;
    return this.#open(token, this.of(Buffer.from(code, 'base64url').toString()));
  }

  #open(token: string, account: Account): Session {
    const firmId = account.firms[0]?.id ?? 0;
    const session = { token, account, firmId, year: account.books.currentYear };
    this.#sessions.set(token, session);
    return session;
  }

  /** Whoever was added to somebody's books has a code that begins with that user's. */
  #colleague(code: string): Account | undefined {
    const books = this.#accounts.get(code.replace(/-[^-]*$/, ''))?.books;
    const user = books?.users.find(({ emp_code }) => emp_code === code);
    return books && user && new Account(code, books, user);
  }
}

function codeOf(code: string): string {
  return code.trim().toLowerCase();
}
