/*
 * Starts the sandbox server, on port 36080 unless the first argument names another.
 */
import { startSandbox } from './server';

const { url } = await startSandbox({ port: Number(process.argv[2] ?? 36080) });
console.log(`Sample books at ${url}: sign in as owner with the password norvane.`);
