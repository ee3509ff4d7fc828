import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { html, raw } from 'hono/html';
import { findWindowlessBrowser, privilegeFlags, quietFlags } from '../../host/browser';
import { refuse } from '../envelope';
import type { Html } from './sheet';

const { resolve } = createRequire(import.meta.url);

/** Those of the client. Each one steps in where those before it lack a letter. */
const fonts = [
  'inter/files/inter-latin-wght-normal.woff2',
  'inter/files/inter-latin-ext-wght-normal.woff2',
  'noto-sans-gujarati/files/noto-sans-gujarati-gujarati-wght-normal.woff2',
  'noto-sans-devanagari/files/noto-sans-devanagari-devanagari-wght-normal.woff2',
];

async function styles(): Promise<string> {
  const faces = fonts.map(async (name, at) => {
    const file = await readFile(resolve(`@fontsource-variable/${name}`), 'base64');
    const source = `url("data:font/woff2;base64,${file}")`;
    return `@font-face { font-family: "Sheet ${at + 1}"; font-weight: 100 900; src: ${source}; }`;
  });
  const rules = readFile(new URL('./sheet.css', import.meta.url), 'utf8');
  return (await Promise.all([...faces, rules])).join('\n');
}

/** Whatever is written on it, the page loads nothing. */
const policy = "default-src 'none'; style-src 'unsafe-inline'; font-src data:; img-src data:";

async function pageOf(title: string, sheet: Html): Promise<string> {
  const page = html`<!doctype html>
<html lang="en-IN">
  <head>
    <meta charset="utf-8">
    <meta http-equiv="Content-Security-Policy" content="${policy}">
    <title>${title}</title>
    <style>${raw(await styles())}</style>
  </head>
  <body>${sheet}</body>
</html>`;
  return String(await page);
}

/**
 * Prints with the browser that shows the program: it joins the letters of every script. Each PDF has one of its own,
 * since few are asked for, and one that waited for the next would have to be ended by somebody.
 */
export async function printPdf(title: string, sheet: Html): Promise<Uint8Array> {
  const executablePath = findWindowlessBrowser();
  if (!executablePath) {
    throw refuse(
      'Sample books are printed by a browser of the Chromium family. None was found.',
      503,
    );
  }
  const [page, { launch }] = await Promise.all([pageOf(title, sheet), import('puppeteer-core')]);
  const browser = await launch({
    executablePath,
    pipe: true,
    args: [...quietFlags, ...privilegeFlags],
    handleSIGINT: false,
    handleSIGTERM: false,
    handleSIGHUP: false,
  });
  try {
    const tab = await browser.newPage();
    await tab.setContent(page);
    return await tab.pdf({ preferCSSPageSize: true, printBackground: true });
  } finally {
    await browser.close();
  }
}

/** A PDF as a file to download. */
export async function pdfAnswer(filename: string, sheet: Html): Promise<Response> {
  return new Response(new Uint8Array(await printPdf(filename, sheet)), {
    headers: {
      'Content-Type': 'application/pdf',
      'Content-Disposition': `attachment; filename="${filename}"`,
    },
  });
}
