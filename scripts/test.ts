import { spawn } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { projectFolder } from './build-client';
import { ensureTestBrowsers } from './ensure-browser';

interface Result {
  name: string;
  passed: number;
  failed: number;
  skipped: number;
}

const reports = await mkdtemp(path.join(tmpdir(), 'norvane-test-'));

/** Runs a tool of the project; its output comes in one piece, as several run at once. */
async function run(tool: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<boolean> {
  const file = path.join(projectFolder, 'node_modules/.bin', tool);
  const child = spawn(file, args, {
    cwd: projectFolder,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
    shell: process.platform === 'win32',
  });
  const output: Buffer[] = [];
  child.stdout.on('data', (part) => output.push(part));
  child.stderr.on('data', (part) => output.push(part));
  const status = await new Promise((resolve, reject) => {
    child.once('error', reject);
    child.once('close', resolve);
  });
  process.stdout.write(Buffer.concat(output));
  return status === 0;
}

async function check(name: string, tool: string, args: string[]): Promise<Result> {
  const isFine = await run(tool, args);
  return { name, passed: isFine ? 1 : 0, failed: isFine ? 0 : 1, skipped: 0 };
}

/** A tool that fails without a failed test (a file that doesn't load, say) counts as one failure. */
function counted(name: string, isFine: boolean, counts: Omit<Result, 'name'>): Result {
  const failed = isFine ? counts.failed : Math.max(1, counts.failed);
  return { name, ...counts, failed };
}

async function report(file: string): Promise<unknown> {
  return readFile(file, 'utf8').then(JSON.parse, () => undefined);
}

async function functions(): Promise<Result> {
  const file = path.join(reports, 'functions.json');
  const isFine = await run(
    'vitest',
    ['run', '--reporter=dot', '--reporter=json', `--outputFile.json=${file}`],
    // In a log, a thousand coloured dots are forty pages.
    process.stdout.isTTY ? {} : { NO_COLOR: '1' },
  );
  const summary = (await report(file)) as Record<string, number> | undefined;
  return counted('Functions', isFine, {
    passed: summary?.numPassedTests ?? 0,
    failed: summary?.numFailedTests ?? 0,
    skipped: (summary?.numPendingTests ?? 0) + (summary?.numTodoTests ?? 0),
  });
}

async function flows(): Promise<Result> {
  const file = path.join(reports, 'flows.json');
  // Another try keeps a busy machine from failing a run; what needed one is named in the result.
  const isFine = await run('playwright', ['test', '--retries=1', '--reporter=dot,json'], {
    PLAYWRIGHT_JSON_OUTPUT_FILE: file,
  });
  const summary = (await report(file)) as { stats: Record<string, number> } | undefined;
  const flaky = summary?.stats.flaky ?? 0;
  if (flaky) console.log(`${flaky} passed only at the second try: see above.`);
  return counted('Browser flows', isFine, {
    passed: (summary?.stats.expected ?? 0) + flaky,
    failed: summary?.stats.unexpected ?? 0,
    skipped: summary?.stats.skipped ?? 0,
  });
}

ensureTestBrowsers();
const results = await Promise.all([
  check('Formatting and lint', 'biome', ['check', '.']),
  check('Types of the client', 'tsc', ['-p', 'tsconfig.json']),
  check('Types of host, sandbox and tests', 'tsc', ['-p', 'tsconfig.node.json']),
  functions(),
]);
// The flows drive a dozen browsers and are timed: they have the machine to themselves.
results.push(await flows());
await rm(reports, { recursive: true, force: true });

console.log();
for (const { name, passed, failed } of results) {
  console.log(
    `${failed ? 'FAILED' : 'ok    '}  ${name}${passed + failed > 1 ? `: ${passed}` : ''}`,
  );
}
const sum = (key: 'passed' | 'failed' | 'skipped') =>
  results.reduce((total, result) => total + result[key], 0);
const skipped = sum('skipped');
console.log(
  `\n${sum('passed')} passed, ${sum('failed')} failed${skipped ? `, ${skipped} skipped` : ''}`,
);
process.exitCode = sum('failed') ? 1 : 0;
