/*
 * Runs an HTTP server that answers API requests from books held for each user. `startSandbox`
 * builds the app, waits until it listens and returns its address with a way to close it. A request
 * under `/api/v1` passes a chain whose order matters: its JSON body is read, its user is found and
 * the request recorded, a scripted answer may cut in, and then sign-in and password are checked
 * before a handler from `families/` runs. Separate paths under `/_sandbox` steer the scripts and
 * books without a sign-in.
 */
import { readdir } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { serve } from '@hono/node-server';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { Accounts } from './accounts';
import { type Api, bodyOf, type Request, type SandboxEnv, text } from './desk';
import { ok, Refusal, refuse } from './envelope';
import { favicon } from './favicon';
import { pictureAt } from './pictures';
import './seed';
import { plainPath, play, type Script, Scripts } from './script';

export interface Sandbox {
  url: string;
  close(): Promise<void>;
}

/** Everything that may be asked before anybody has signed in. */
const publicPaths =
  /^(general|auth\/(login|logout|register|register\/send-otp|resend-otp|forgot-password|reset-password)|users\/change-password)$/;

/** What stays open to a user who must change the password first. */
const pathsBeforePasswordChange = /^(general|auth\/.*|users\/change-password)$/;

const loopbackOrigin = /^https?:\/\/(127\.0\.0\.1|localhost|\[::1\])(:\d+)?$/;

/** Starts a stand-in for the hosted service that this machine alone can reach. */
export async function startSandbox({ port = 36080, host = '127.0.0.1' } = {}): Promise<Sandbox> {
  const app = await sandboxApp();
  const server = serve({ fetch: app.fetch, port, hostname: host });
  // Without this wait the address could be asked for too early, and a port already in use would
  // not reach the caller as a rejection.
  await new Promise<void>((resolve, reject) => {
    server.once('listening', resolve);
    server.once('error', reject);
  });
  // With port 0 the system picks a free one, so the real number is read from the server.
  const { port: actualPort } = server.address() as AddressInfo;
  return {
    url: `http://${host}:${actualPort}`,
    close: () =>
      new Promise((resolve, reject) => {
        // `close` stops new connections but waits for open ones. Cutting these right afterwards
        // lets it finish even when a script left one hanging.
        server.close((error) => (error ? reject(error) : resolve()));
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

async function sandboxApp(): Promise<Hono<SandboxEnv>> {
  const app = new Hono<SandboxEnv>();
  const accounts = new Accounts();
  const scripts = new Scripts();

  app.use(
    cors({
      origin: (origin) => (loopbackOrigin.test(origin) ? origin : null),
      allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE', 'OPTIONS'],
      allowHeaders: [
        'Authorization',
        'Content-Type',
        'Accept',
        'X-Requested-With',
        'X-Firm-ID',
        'X-Financial-Year',
      ],
      exposeHeaders: ['Content-Disposition'],
    }),
  );
  // A `Refusal` thrown anywhere below is an expected answer and brings its own status; anything
  // else is logged and becomes a 500.
  app.onError((error) => {
    if (error instanceof Refusal) return error.answer();
    console.error(error);
    return refuse(`The sandbox failed: ${error.message}`, 500).answer();
  });
  app.notFound((c) => refuse(`Nothing at ${c.req.method} ${c.req.path}.`, 404).answer());
  app.get(
    '/favicon.ico',
    () => new Response(favicon, { headers: { 'Content-Type': 'image/x-icon' } }),
  );
  app.get('/uploads/:name', async (c) => (await pictureAt(c.req.path)) ?? c.notFound());

  app.use(async (c, next) => {
    c.set('accounts', accounts);
    if (c.req.header('Content-Type')?.includes('json')) {
      // JSON that cannot be parsed leaves the body undefined instead of failing the request here.
      // This has to run before the controls and the recording below, which both use the body.
      c.set('body', await c.req.json().catch(() => undefined));
    }
    await next();
  });
  addControls(app, accounts, scripts);

  app.use('/api/v1/*', async (c, next) => {
    const path = plainPath(c.req.path);
    const session = accounts.session(c.req.header('Authorization')?.replace(/^Bearer /, '') ?? '');
    c.set('session', session);
    // Before sign-in there is no session, so the name in the body is used. That lets a login be
    // recorded and scripted as well. A request that names nobody skips both.
    const user = session?.account.code ?? namedUser(c);
    if (user) {
      const { method } = c.req;
      // Recording comes before the script is played, so that requests with a broken connection or
      // no answer are on record, too.
      accounts.of(user).requests.push({ method, path, query: c.req.query(), body: c.get('body') });
      const scripted = scripts.take(user, method, path);
      // `next` is handed over instead of being called: only a script that merely delays goes on to
      // the checks and the handler. A made-up answer therefore comes even without a valid session.
      if (scripted) return play(scripted, c, next);
    }
    await next();
  });
  app.use('/api/v1/*', async (c, next) => {
    const path = plainPath(c.req.path);
    const account = c.get('session')?.account;
    if (!account && !publicPaths.test(path)) throw refuse('Unauthenticated.', 401);
    // The two lists differ: `auth/me` needs a session, but is open to a user whose password is
    // still to be changed.
    if (account?.user.mustChangePassword && !pathsBeforePasswordChange.test(path)) {
      throw refuse('Please change your password first.', 403, { password_change_required: 1 });
    }
    await next();
  });

  const api: Api = new Hono<SandboxEnv>();
  // The handlers must all be in place before `route`, which takes over the routes that `api` has
  // at that moment.
  await addFamilies(api);
  app.route('/api/v1', api);
  return app;
}

/** Account paths carry no token; whoever they are about stands in their body. */
function namedUser(request: Request): string {
  const { username, client_mobile_no } = bodyOf(request);
  return text(username ?? client_mobile_no).toLowerCase();
}

/** Every file in `families/` joins by being there. */
async function addFamilies(api: Api): Promise<void> {
  const folder = new URL('./families/', import.meta.url);
  // Names with a second dot are left out, so `sales.ts` is loaded and `sales.test.ts` is not.
  // Sorting keeps the order of registration the same on every machine; it matters where two routes
  // fit one path, as the earlier one answers first.
  const files = (await readdir(folder)).filter((file) => /^[^.]+\.ts$/.test(file)).sort();
  for (const file of files) {
    try {
      const family: { default: (api: Api) => void } = await import(new URL(file, folder).href);
      family.default(api);
    } catch (error) {
      // A family that is just being written must not keep everybody else from their books.
      console.error(`Left out: sandbox/families/${file}`, error);
    }
  }
}

/** The way in for tests: scripted answers, sent requests, fresh books. */
function addControls(app: Hono<SandboxEnv>, accounts: Accounts, scripts: Scripts): void {
  app.post('/_sandbox/next', (c) => {
    // The cast checks nothing, so the three fields without a default are tested here;
    // `Scripts.add` fills in the others.
    const script = bodyOf(c) as unknown as Script;
    if (!script.user || !script.path || !script.answer) {
      throw refuse('A scripted answer needs user, path and answer.');
    }
    scripts.add(script);
    return ok();
  });
  app.get('/_sandbox/requests', (c) => ok(accounts.of(c.req.query('user') ?? '').requests));
  app.post('/_sandbox/reset', (c) => {
    const user = text(bodyOf(c).user);
    if (!user) throw refuse('Whose books? Name the user.');
    accounts.reset(user);
    // Waiting scripts go together with the books; one left over would otherwise answer a request
    // in a later test.
    scripts.forget(user);
    return ok();
  });
}
