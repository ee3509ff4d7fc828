/*
 * Runs a real page server over a temporary folder and checks which file and headers a request path
 * gets, and which port a start binds. One server, opened before the first test and closed after
 * the last, answers the requests; the port test takes its port as one in use and opens further
 * servers itself. The Windows paths go straight to `fileInFolder`, on any system.
 */
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fileInFolder, type PageServer, startDistServer, stopStaticServer } from './page-server';

let base: string;
let pages: PageServer;

beforeAll(async () => {
  base = await mkdtemp(path.join(tmpdir(), 'norvane-pages-'));
  await mkdir(path.join(base, 'dist/assets'), { recursive: true });
  // A neighbour whose name begins with `dist`: a check by prefix without the separator would take
  // it for part of the page folder.
  await mkdir(path.join(base, 'dist-old'));
  await writeFile(path.join(base, 'dist/index.html'), 'start page');
  await writeFile(path.join(base, 'dist/assets/a.woff2'), 'font');
  await writeFile(path.join(base, 'dist/assets/kept 1%.DAT'), 'data');
  await writeFile(path.join(base, 'dist-old/secret.json'), 'secret');
  pages = await startDistServer(path.join(base, 'dist'), [0]);
});

afterAll(async () => {
  await stopStaticServer(pages);
  await rm(base, { recursive: true });
});

/** Sends the path as it stands; `fetch` would resolve its dots first. */
function ask(
  requestPath: string,
): Promise<{ status?: number; type?: string; keeping?: string; policy?: string; text: string }> {
  return new Promise((resolve, reject) => {
    const { hostname, port } = new URL(pages.url);
    request({ hostname, port, path: requestPath }, async (response) => {
      let text = '';
      for await (const part of response) text += part;
      const { 'content-type': type, 'cache-control': keeping, ...others } = response.headers;
      const policy = String(others['content-security-policy']);
      resolve({ status: response.statusCode, type, keeping, policy, text });
    })
      .on('error', reject)
      .end();
  });
}

const startPage = {
  status: 200,
  type: 'text/html; charset=utf-8',
  policy: "frame-ancestors 'none'",
  text: 'start page',
};

// `startPage` stands wherever no file is matched: `/assets` is a folder, `%00` decodes to a null
// character, and `%E0%A4%A` breaks off inside an escape, so decoding throws.
test.each([
  ['/', startPage],
  ['/assets/a.woff2?v=1', { status: 200, type: 'font/woff2', text: 'font' }],
  ['/assets/kept%201%25.DAT', { type: 'application/octet-stream', text: 'data' }],
  ['/reports/accounting', startPage],
  ['/assets', startPage],
  ['/../dist-old/secret.json', startPage],
  ['/%2e%2e/dist-old/secret.json', startPage],
  ['/..%2fdist-old%2fsecret.json', startPage],
  ['/assets/%00', startPage],
  ['/%E0%A4%A', startPage],
])('%s', async (requestPath, answer) => {
  expect(await ask(requestPath)).toMatchObject(answer);
});

test('a start page in place of a file that has gone is not kept as that file', async () => {
  expect(await ask('/assets/a.woff2')).toMatchObject({
    keeping: expect.stringMatching('immutable'),
  });
  // Caching goes by the file sent, here `index.html`, not by the path asked for; otherwise the
  // browser could keep the start page as `gone.js` for a year.
  expect(await ask('/assets/gone.js')).toMatchObject({ ...startPage, keeping: 'no-cache' });
});

test('backslashes climb out of no folder on Windows', () => {
  const inside = fileInFolder('C:\\norvane\\dist', '/assets%5Ca.js', path.win32);
  expect(inside).toBe('C:\\norvane\\dist\\assets\\a.js');
  for (const climbing of [
    '/..%5Cdist-old%5Csecret.json',
    '/%5C..%5C..%5Cnorvane',
    '/C:%5C..%5C..',
  ]) {
    // The first resolves to `C:\norvane\dist-old\secret.json`, the other two to `C:\norvane`: none
    // begins with `C:\norvane\dist\`.
    expect(fileInFolder('C:\\norvane\\dist', climbing, path.win32)).toBeUndefined();
  }
});

test('a taken port is passed over, and any free one ends the list', async () => {
  const taken = Number(new URL(pages.url).port);
  const folder = path.join(base, 'dist');
  const probe = await startDistServer(folder, [0]);
  const free = Number(new URL(probe.url).port);
  await stopStaticServer(probe);

  // `taken` fails with EADDRINUSE, so the same server goes on to `free`; the third start finds
  // both in use and ends at 0.
  const second = await startDistServer(folder, [taken, free, 0]);
  expect(second.url).toBe(`http://127.0.0.1:${free}`);
  const third = await startDistServer(folder, [taken, free, 0]);
  expect([taken, free]).not.toContain(Number(new URL(third.url).port));
  await Promise.all([second, third].map(stopStaticServer));

  await expect(startDistServer(folder, [taken])).rejects.toThrow('Failed to bind');
});
