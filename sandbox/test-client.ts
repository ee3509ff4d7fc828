import { afterAll, beforeAll } from 'vitest';
import type { Envelope } from './envelope';
import { type Sandbox, startSandbox } from './server';

/** A user's way to the service. */
export type Ask = Awaited<ReturnType<typeof signIn>>;

/** A sandbox of their own for the tests of a file. */
export function sandboxForTests() {
  let sandbox: Sandbox;
  beforeAll(async () => {
    sandbox = await startSandbox({ port: 0 });
  });
  afterAll(() => sandbox.close());
  return {
    get url() {
      return sandbox.url;
    },
    signIn: (username: string, password?: string) => signIn(sandbox.url, username, password),
  };
}

async function signIn(url: string, username: string, password = 'norvane') {
  const ask = async (method: string, path: string, body?: unknown, token = '') => {
    const response = await fetch(`${url}/api/v1/${path}`, {
      method,
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    const text = await response.text();
    // biome-ignore lint/suspicious/noExplicitAny: a test reads whatever record it has asked for.
    const answer = (text ? JSON.parse(text) : {}) as Envelope & { data: any };
    return { ...answer, http: response.status };
  };
  const { data } = await ask('POST', 'auth/login', { username, password });
  return (method: string, path: string, body?: unknown) => ask(method, path, body, data?.token);
}
