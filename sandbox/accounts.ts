import { Books, type Firm } from './books';
import { today } from './calendar';
import { sampleFirms } from './sample/firms';

/** One request as a user has sent it, for tests that count and compare. */
export interface SentRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  body: unknown;
}

const everybodysPassword = 'norvane';

/** Whoever signs in with a code: the books behind it, and what tests want to know of its requests. */
export class Account {
  password = everybodysPassword;
  mustChangePassword: boolean;
  isRegistered = false;
  name: string;
  contact = '9825012345';
  readonly books: Books;
  readonly requests: SentRequest[] = [];

  constructor(
    readonly id: number,
    readonly code: string,
    firms: Firm[] = code.startsWith('nofirm') ? [] : sampleFirms(today()),
  ) {
    this.mustChangePassword = code.startsWith('first');
    this.name = code === 'owner' ? 'Meera Shah' : code;
    this.books = new Books(firms);
  }

  /** Reads sales alone and has no Corvel. */
  get isViewer(): boolean {
    return this.code.startsWith('viewer');
  }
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
  #lastId = 0;

  /** The account of a user code, opened with fresh books when it is new. */
  of(code: string): Account {
    const known = codeOf(code);
    const account = this.#accounts.get(known) ?? new Account(this.#newId(), known);
    this.#accounts.set(known, account);
    return account;
  }

  isRegistered(mobile: string): boolean {
    return this.#accounts.get(codeOf(mobile))?.isRegistered ?? false;
  }

  /** An account that somebody registers: it has no firm yet. */
  register(code: string, password: string, name: string): Account {
    const account = new Account(this.#newId(), codeOf(code), []);
    account.isRegistered = true;
    account.password = password;
    account.name = name;
    account.contact = code;
    this.#accounts.set(account.code, account);
    return account;
  }

  /** Books, password and requests of a code start anew; who is signed in stays so. */
  reset(code: string): void {
    const known = codeOf(code);
    this.#accounts.delete(known);
    for (const [token, session] of this.#sessions) {
      if (session.account.code === known) this.#sessions.delete(token);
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
    const [, code] = ownToken.exec(token) ?? [];
    if (session || this.#endedTokens.has(token) || !code) return session;
    return this.#open(token, this.of(Buffer.from(code, 'base64url').toString()));
  }

  #open(token: string, account: Account): Session {
    const firmId = account.books.firms[0]?.id ?? 0;
    const session = { token, account, firmId, year: account.books.currentYear };
    this.#sessions.set(token, session);
    return session;
  }

  #newId(): number {
    this.#lastId += 1;
    return this.#lastId;
  }
}

function codeOf(code: string): string {
  return code.trim().toLowerCase();
}
