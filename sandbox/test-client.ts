import type { Envelope } from './envelope';

/** Signs a user in and gives its way to the service, for tests of the sandbox itself. */
export async function signIn(url: string, username: string, password = 'norvane') {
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
