import { type Sandbox, startSandbox } from '../sandbox/server';

/** The sandbox on its usual port, so that a running client finds it again, or on any free one. */
export async function openSampleBooks(): Promise<Sandbox> {
  const sandbox = await startSandbox().catch((error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE') throw error;
    return startSandbox({ port: 0 });
  });
  console.log(`Sample books at ${sandbox.url}: sign in as owner with the password norvane.`);
  return sandbox;
}
