// @vitest-environment happy-dom
import { Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { saveFile } from '@/shared/save-file';
import { downloadGstrExcel, downloadGstrJson } from './return-files';

// Vitest lifts these mocks above the imports, so return-files already gets the doubles when it
// loads.
vi.mock('@/shared/save-file', () => ({ saveFile: vi.fn() }));
vi.mock('@capacitor/share', () => ({ Share: { share: vi.fn() } }));
// The uri is built from the path that was written, which lets the phone test follow one file from
// writing to sharing.
vi.mock('@capacitor/filesystem', () => ({
  Directory: { Cache: 'CACHE', Data: 'DATA', Documents: 'DOCUMENTS' },
  Encoding: { UTF8: 'utf8' },
  Filesystem: { writeFile: vi.fn(async ({ path }) => ({ uri: `file:///${path}` })) },
}));

/**
 * Only fetch is replaced; the real apiClient runs, so addresses and the handling of envelopes are
 * tested along with it.
 */
const service = vi.fn<typeof fetch>();
/**
 * Builds a new Response for each call, because a body can be read only once.
 */
const answers = (data: unknown) =>
  service.mockImplementation(async () => Response.json({ status: true, data }));
const workbook = (contentDisposition: string) =>
  new Response('PK', {
    headers: { 'Content-Type': 'application/zip', 'Content-Disposition': contentDisposition },
  });
const april = { from_date: '2026-04-01', to_date: '2026-04-30' };
/**
 * Looks at the latest saveFile call alone; name and text are both undefined if there was none.
 */
const saved = async () => {
  const [file, name] = vi.mocked(saveFile).mock.calls.at(-1) ?? [];
  return { name, text: await file?.text() };
};

beforeEach(() => {
  vi.stubGlobal('fetch', service);
  vi.spyOn(console, 'warn').mockReturnValue();
  apiClient.setToken('secret');
});
afterEach(() => {
  // Clearing forgets the calls but keeps the implementations, so writeFile still answers with a
  // uri in the next test.
  vi.unstubAllGlobals();
  vi.clearAllMocks();
  localStorage.clear();
});

// Without fp the name falls back to from_date, without gstin to FIRM. The space and the slash in
// "24 A/1" both become underscores.
test.each([
  ['gstr-1', { gstin: '24AAFFA4127K1Z5', fp: '042026' }, 'GSTR1_24AAFFA4127K1Z5_042026.json'],
  ['gstr-2', {}, 'GSTR2_FIRM_2026-04-01.json'],
  ['gstr-2', { gstin: '24 A/1' }, 'GSTR2_24_A_1_2026-04-01.json'],
] as const)('the JSON of %s with %j is saved as %s', async (kind, more, name) => {
  answers({ b2b: [{ id: 5 }] });
  expect(await downloadGstrJson(kind, { ...april, ...more })).toBe(`Downloaded ${name}`);
  const text = '{\n  "b2b": [\n    {\n      "id": 5\n    }\n  ]\n}';
  expect(await saved()).toEqual({ name, text });
  // The pattern is anchored at its end, which proves that gstin and fp are not sent to the
  // service.
  expect(service.mock.calls[0]?.[0]).toMatch(
    new RegExp(`gst/${kind}/json\\?from_date=2026-04-01&to_date=2026-04-30&download=1$`),
  );
});

// The period inside the document wins over the one passed in: 062026 names the file, not 042026.
// Stringifying the text again would wrap it in quotes and escape it.
test('a document that comes as text is not written anew, and names its file all the same', async () => {
  answers('{"fp":"062026"}');
  await downloadGstrJson('gstr-1', { ...april, fp: '042026' });
  expect(await saved()).toEqual({ name: 'GSTR1_FIRM_062026.json', text: '{"fp":"062026"}' });
});

// Blank text and values without keys count as empty, and the failure has to come before saveFile
// is reached.
test.each([null, '', [], {}])('an answer that holds %j is no return', async (data) => {
  answers(data);
  await expect(downloadGstrJson('gstr-1', april)).rejects.toThrow('no GSTR1 return');
  expect(saveFile).not.toHaveBeenCalled();
});

test('the envelope is no part of the return, with or without one in it', async () => {
  const envelope = { status: true, message: 'Success', meta: { took: 5 } };
  service.mockImplementation(async () => Response.json({ ...envelope, data: { fp: '042026' } }));
  await downloadGstrJson('gstr-1', april);
  expect((await saved()).text).toBe('{\n  "fp": "042026"\n}');
  // With no data member, taking away status, message and meta leaves no keys, so this ends like an
  // empty return.
  service.mockImplementation(async () => Response.json(envelope));
  await expect(downloadGstrJson('gstr-1', april)).rejects.toThrow('nothing to save');
});

test('a copy of an older return is never saved in place of one that cannot be read', async () => {
  answers({ fp: '042026' });
  await downloadGstrJson('gstr-1', april);
  service.mockImplementation(async () => Response.json({ message: 'Busy.' }, { status: 500 }));
  await expect(downloadGstrJson('gstr-1', april)).rejects.toThrow('Busy.');
  // The one call belongs to the first download; the second asks for the same days and must fail
  // with the service's own message.
  expect(saveFile).toHaveBeenCalledOnce();
});

// A quoted name ends at its closing quote, a bare one at the semicolon, so spaces and slashes
// survive. The form with an asterisk does not match, because the equals sign must follow
// "filename" directly; the name is then built from the options.
test.each([
  ['attachment; filename="GSTR1_042026.xlsx"', 'GSTR1_042026.xlsx'],
  ['attachment; FILENAME=Return 4/26.xlsx; x=1', 'Return 4/26.xlsx'],
  ["attachment; filename*=UTF-8''Return.xlsx", 'GSTR1_FIRM_2026-04-01.xlsx'],
])('a workbook under %s is saved as %s', async (header, name) => {
  service.mockResolvedValue(workbook(header));
  expect(await downloadGstrExcel('gstr-1', april)).toBe(`Downloaded ${name}`);
  expect(await saved()).toEqual({ name, text: 'PK' });
});

// All four come with status 200, so type, size and content must decide. Only an answer whose
// status is false has its message shown; the others get the standard text. Each Response is made
// once for the table and read by a single test.
test.each([
  ['a refusal', Response.json({ status: false, message: 'No data.' }), 'No data.'],
  ['a bare envelope', Response.json({ status: true, message: 'Success' }), 'nothing to save'],
  ['nothing', new Response(null), 'no GSTR1 return'],
  [
    'a sign-in page',
    new Response('<html></html>', { headers: { 'Content-Type': 'text/html' } }),
    'no GSTR1 return',
  ],
])('%s is no workbook, whatever its status', async (_, answer, message) => {
  service.mockResolvedValue(answer);
  await expect(downloadGstrExcel('gstr-1', april)).rejects.toThrow(message);
  expect(saveFile).not.toHaveBeenCalled();
});

test('on a phone the file is kept and offered to other apps', async () => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
  // Two downloads follow, and each needs a body that has not been read.
  service.mockImplementation(async () => workbook('filename="April 26.xlsx"'));
  // Only the first write fails. The last one therefore shows the fallback to the cache directory,
  // with the content in base64.
  vi.mocked(Filesystem.writeFile).mockRejectedValueOnce(new Error('no documents'));
  expect(await downloadGstrExcel('gstr-1', april)).toBe('Exported April_26.xlsx');
  expect(Filesystem.writeFile).toHaveBeenLastCalledWith({
    path: 'April_26.xlsx',
    data: btoa('PK'),
    directory: 'CACHE',
    recursive: true,
  });
  expect(Share.share).toHaveBeenCalledWith({
    title: 'April_26.xlsx',
    url: 'file:///April_26.xlsx',
    dialogTitle: 'Export GSTR1 Excel',
  });

  // A cancelled share is not an error: the file has been written by then, and the answer says
  // "Saved" instead of "Exported".
  vi.mocked(Share.share).mockRejectedValueOnce(new Error('Share canceled'));
  expect(await downloadGstrExcel('gstr-1', april)).toBe('Saved April_26.xlsx');
});
