/*
 * Keeps answers prepared in advance and plays them in place of the real ones. `Scripts` holds them
 * in the order of arrival until a request of the same user, method and path takes one. `play` then
 * either lets the real handler run and delays its answer, or leaves it out and sends what `madeUp`
 * builds. `signal` supplies the status and body that the script left open.
 */
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { Request } from './desk';

/** What a test wants to come back instead of the true answer. `delay` alone: the true one, late. */
export interface ScriptedAnswer {
  status?: number;
  body?: unknown;
  headers?: Record<string, string>;
  /** Milliseconds. */
  delay?: number;
  /** The connection breaks without an answer. */
  drop?: boolean;
  /** Nothing comes, and the connection stays open. */
  hang?: boolean;
  /** The status with an empty body. */
  empty?: boolean;
  sessionReplaced?: boolean;
  passwordChangeRequired?: boolean;
}

export interface Script {
  user: string;
  /** Any method when it is absent. */
  method?: string;
  path: string;
  answer: ScriptedAnswer;
  /** How many requests get it; 1 when absent. */
  times?: number;
}

/** `/api/v1/parties?page=1`, `v1/parties` and `parties` are one path. */
export function plainPath(path: string): string {
  // The order matters: without the query and the leading slashes, "/api/v1/parties?page=1" is
  // "api/v1/parties", and only then can "api/" and after it "v1/" be cut from the start.
  const bare = path.replace(/[?#].*$/, '').replace(/^\/+/, '');
  return bare.replace(/^api\//, '').replace(/^v1\//, '');
}

export class Scripts {
  #waiting: Required<Script>[] = [];

  add(script: Script): void {
    // The copy lets `take` count `times` down without touching the caller's object. User, method
    // and path are put into one form here, because `take` compares them exactly.
    this.#waiting.push({
      ...script,
      user: script.user.trim().toLowerCase(),
      method: script.method?.toUpperCase() ?? '',
      path: plainPath(script.path),
      times: script.times ?? 1,
    });
  }

  forget(user: string): void {
    this.#waiting = this.#waiting.filter((script) => script.user !== user.trim().toLowerCase());
  }

  take(user: string, method: string, path: string): ScriptedAnswer | undefined {
    // The oldest match wins. An empty method is replaced by that of the request and so fits any.
    const script = this.#waiting.find(
      (one) => one.user === user && one.path === path && (one.method || method) === method,
    );
    if (!script) return undefined;
    script.times -= 1;
    if (script.times <= 0) this.#waiting = this.#waiting.filter((one) => one !== script);
    return script.answer;
  }
}

export async function play(
  answer: ScriptedAnswer,
  request: Request,
  trueAnswer: () => Promise<void>,
): Promise<Response | undefined> {
  const { delay = 0, ...instead } = answer;
  // With nothing but a delay the real handler runs, and `{ sessionReplaced: false }` counts as
  // nothing, too. Otherwise it is never called, so the request changes no data.
  const isLateOnly = Object.values(instead).every(
    (value) => value === undefined || value === false,
  );
  // The real work is done before the wait: its effects are in the books while the client is still
  // waiting.
  if (isLateOnly) await trueAnswer();
  if (delay > 0) await new Promise((resolve) => setTimeout(resolve, delay));
  return isLateOnly ? undefined : madeUp(instead, request);
}

async function madeUp(answer: ScriptedAnswer, request: Request): Promise<Response> {
  // This promise never settles, so the server has nothing to send.
  if (answer.hang) return new Promise(() => {});
  if (answer.drop) {
    request.env.outgoing.destroy();
    // The socket is already gone; this value tells the Node adapter not to write an answer of its
    // own.
    return RESPONSE_ALREADY_SENT;
  }
  const { status, body } = signal(answer);
  const headers = { 'Content-Type': 'application/json', ...answer.headers };
  // A 204 must go this way even without `empty`, since the `Response` constructor throws when that
  // status comes with a body.
  if (answer.empty || status === 204) return new Response(null, { status, headers });
  return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status, headers });
}

function signal(answer: ScriptedAnswer): { status: number; body: unknown } {
  if (answer.sessionReplaced) {
    const message = 'This account was signed in on another device.';
    const body = { status: false, message, errors: { session_replaced: 1 } };
    // Status and body can be overridden separately: a script with only a status of 419 keeps the
    // usual body.
    return { status: answer.status ?? 401, body: answer.body ?? body };
  }
  if (answer.passwordChangeRequired) {
    const message = 'Please change your password first.';
    const body = { status: false, message, errors: { password_change_required: 1 } };
    return { status: answer.status ?? 403, body: answer.body ?? body };
  }
  const status = answer.status ?? 200;
  const isFine = status < 400;
  const body = { status: isFine, message: isFine ? 'Success' : 'Server Error' };
  return { status, body: answer.body ?? body };
}
