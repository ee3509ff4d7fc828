// @vitest-environment happy-dom
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { runVoucherPdfAction } from './pdf-action';
import { emailVoucherPdf, whatsappVoucherPdf } from './send-voucher';
import {
  downloadPdfFromEndpoint,
  downloadVoucherPdf,
  fetchVoucherPdf,
  openVoucherPdf,
  shareVoucherPdf,
} from './voucher-pdf';

/**
 * Calls of vi.mock are moved above the imports, so a function that a factory hands out has to be
 * hoisted with them.
 */
const { downloadPdf } = vi.hoisted(() => ({ downloadPdf: vi.fn() }));
vi.mock('@capacitor/core', () => ({ registerPlugin: () => ({ downloadPdf }) }));
vi.mock('@capacitor/share', () => ({ Share: { share: vi.fn() } }));
// The uri is made of directory and path, so a test can read from the result which folder was
// written to.
vi.mock('@capacitor/filesystem', () => ({
  Encoding: { UTF8: 'utf8' },
  Directory: { Cache: 'CACHE', Documents: 'DOCUMENTS', Data: 'DATA' },
  Filesystem: {
    writeFile: vi.fn(async ({ directory, path }) => ({ uri: `${directory}/${path}` })),
  },
}));

const invoice = { voucherCode: 'Sale', id: 42 };
/**
 * Built anew on each call, since the body of a Response can be read only once. The text holds
 * %PDF, which requestPdf looks for in the first 1024 bytes before it takes an answer for a file.
 */
const pdf = (text = '%PDF') =>
  new Response(text, { headers: { 'Content-Type': 'application/pdf' } });
const json = (body: unknown, status = 200) => Response.json(body, { status });
const service = vi.fn<typeof fetch>();
/** What was saved: the file's name and its content. */
let saved: { name: string; link: string }[];
/**
 * The blobs given to createObjectURL, in order: contents[0] lies behind the link blob:1.
 */
let contents: Blob[];

beforeEach(() => {
  // Only Date is faked, which fixes the time in file names at 1000; timers stay real, so waits
  // inside the code still end.
  vi.useFakeTimers({ now: 1000, toFake: ['Date'] });
  vi.stubGlobal(
    'fetch',
    service.mockImplementation(async () => pdf()),
  );
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  saved = [];
  contents = [];
  vi.spyOn(URL, 'createObjectURL').mockImplementation((content) => {
    contents.push(content as Blob);
    return `blob:${contents.length}`;
  });
  // A plain function and no arrow, since the clicked anchor arrives as this. Nothing is followed;
  // the name and link are only noted.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    saved.push({ name: this.download, link: this.href });
  });
  apiClient.setBaseUrl('https://service.example/');
  apiClient.setToken('secret');
  apiClient.setFirmId(7);
});

// The module-wide mocks outlive a test, so their recorded calls are cleared here; an answer that a
// test set on the service is replaced by the next beforeEach.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

/**
 * The latest request, so a test that makes several has to check each one before the next.
 */
const asked = () => service.mock.calls.at(-1) as [string, RequestInit];

// The id is added only where the path does not name it yet, plain or encoded. The first row loses
// its leading slash and keeps the last one, the second gains /7, the third already holds 12%2FA,
// and the fourth is made from code and id.
test.each([
  ['/voucher/SOrd/7/', 7, 'voucher/SOrd/7/'],
  ['voucher/SOrd', 7, 'voucher/SOrd/7'],
  ['voucher/Sale/12%2FA', '12/A', 'voucher/Sale/12%2FA'],
  [undefined, '12/A', 'voucher/Sale/12%2FA'],
])('endpoint %s and id %s ask for print/%s', async (endpoint, id, path) => {
  await fetchVoucherPdf({ voucherCode: 'Sale', id, endpoint });
  expect(asked()[0]).toBe(`https://service.example/api/v1/print/${path}`);
});

test('only who is signed in, and only an open firm, stands in the headers', async () => {
  const Accept = 'application/pdf, application/json, */*';
  await fetchVoucherPdf(invoice);
  expect(asked()[1].headers).toEqual({ Accept, Authorization: 'Bearer secret', 'X-Firm-ID': '7' });
  // No token and firm 0 leave their headers out altogether, where an empty value would still be
  // sent.
  apiClient.setToken(null);
  apiClient.setFirmId(0);
  await fetchVoucherPdf(invoice);
  expect(asked()[1].headers).toEqual({ Accept });
});

test('a saved PDF is named by code, id and time', async () => {
  // The slash of 12/A would not do in a file name and becomes an underscore; 1000 is the faked
  // clock.
  await downloadVoucherPdf({ voucherCode: 'Sale', id: '12/A' });
  expect(saved).toEqual([{ name: 'Sale_12_A_1000.pdf', link: 'blob:1' }]);
});

// A status of false refuses even within HTTP 200. Where the body gives no message, the HTTP status
// is told, and a message that is an object is told as its JSON. A page without %PDF and JSON
// without a PDF end in the same words.
test.each([
  [
    'refused inside HTTP 200',
    json({ status: false, message: 'Not approved yet.' }),
    'Not approved yet.',
  ],
  ['refused', json({ message: 'No such voucher.' }, 404), 'No such voucher.'],
  ['no JSON', new Response('<h1>Oops</h1>', { status: 500 }), 'Server error (HTTP 500)'],
  ['a message that is no text', json({ message: { id: 'bad' } }, 422), '{"id":"bad"}'],
  ['the page of a network', new Response('<h1>Wi-Fi</h1>'), 'PDF data not found in response.'],
  ['JSON without a PDF', json({ status: true }), 'PDF data not found in response.'],
])('%s: the reason is told and nothing is saved', async (_, answer, message) => {
  service.mockResolvedValue(answer);
  const onError = vi.fn();
  // The action resolves even on failure, so the reason has to be read from onError. Passing a
  // progress of its own also keeps the cover and notices of onScreen out of the test.
  await runVoucherPdfAction('download', invoice, { onError });
  expect(onError).toHaveBeenCalledWith(message);
  expect(saved).toEqual([]);
});

test('a sign-in that has ended sends the user to the sign-in screen', async () => {
  // The signal is acted on before the refusal is thrown, so the caller still gets the service's
  // message as a rejection.
  const replaced = vi.spyOn(apiClient, 'handleSessionReplaced').mockResolvedValue();
  const errors = { session_replaced: 1 };
  service.mockResolvedValue(json({ status: false, message: 'Signed in elsewhere.', errors }));
  await expect(fetchVoucherPdf(invoice)).rejects.toThrow('Signed in elsewhere.');
  expect(replaced).toHaveBeenCalledOnce();
});

describe('a PDF from another path', () => {
  const eWayBill = { endpoint: '/ebill/eway-pdf/391', filename: 'bill.pdf' };

  test('comes as text too', async () => {
    // Everything up to the comma is cut off before decoding, so a data URL and bare base64 both
    // work.
    const base64 = `data:application/pdf;base64,${btoa('%PDF-bill')}`;
    service.mockResolvedValue(json({ status: true, data: { base64 } }));
    await downloadPdfFromEndpoint(eWayBill);
    expect(asked()[0]).toBe('https://service.example/api/v1/ebill/eway-pdf/391');
    expect(saved).toMatchObject([{ name: 'bill.pdf' }]);
    expect(await contents[0]?.text()).toBe('%PDF-bill');
  });

  test('opens where it lies, unless that is no web address', async () => {
    service.mockResolvedValueOnce(json({ data: { url: 'https://portal.example/391.pdf' } }));
    await downloadPdfFromEndpoint(eWayBill);
    // No blob is made here: the anchor gets the address itself and no download name.
    expect(saved).toEqual([{ name: '', link: 'https://portal.example/391.pdf' }]);
    // readLink does not yield an outside link for this, so the answer counts as one without a PDF,
    // and the single entry saved before stays the only one.
    service.mockResolvedValueOnce(json({ data: { url: 'javascript:alert(1)' } }));
    await expect(downloadPdfFromEndpoint(eWayBill)).rejects.toThrow('PDF data not found');
    expect(saved).toHaveLength(1);
  });
});

describe('in the window', () => {
  test('a PDF gets its window in the press, and a refusal closes it', async () => {
    const opened = {
      document: { body: {} },
      location: { replace: vi.fn() },
      close: vi.fn(),
      closed: false,
    };
    const open = vi.spyOn(window, 'open').mockReturnValue(opened as unknown as Window);
    const shown = openVoucherPdf(invoice);
    // Checked before the promise is awaited: the window has to open in the same turn as the press,
    // or a browser may block it.
    expect(open).toHaveBeenCalledOnce();
    await shown;
    expect(opened.location.replace).toHaveBeenCalledWith('blob:1');
    service.mockResolvedValue(json({ status: false }));
    await expect(openVoucherPdf(invoice)).rejects.toThrow();
    // Both calls share this one window object, so a count of one shows that the successful call
    // left its window open.
    expect(opened.close).toHaveBeenCalledOnce();
  });

  // An AbortError means that the user closed the dialog, so no file follows; a NotAllowedError
  // leads to a saved file instead. The promise resolves in all three cases.
  test.each([
    ['is shared', undefined, 0],
    ['is not saved when the dialog is dismissed', 'AbortError', 0],
    ['is saved when sharing fails', 'NotAllowedError', 1],
  ])('a shared PDF %s', async (_, failure, files) => {
    const share = vi.fn(async () => {
      if (failure) throw new DOMException('', failure);
    });
    vi.stubGlobal('navigator', { canShare: () => true, share });
    await shareVoucherPdf({ ...invoice, title: 'INV-42' });
    expect(share).toHaveBeenCalledWith(expect.objectContaining({ title: 'INV-42' }));
    expect(saved).toHaveLength(files);
  });
});

describe('on a phone', () => {
  const phone = (platform: string) =>
    vi.stubGlobal('Capacitor', { isNativePlatform: () => true, getPlatform: () => platform });

  test('a viewed PDF is offered to the apps; closing their sheet is no failure', async () => {
    phone('ios');
    vi.mocked(Share.share).mockRejectedValueOnce(new Error('Share canceled'));
    await openVoucherPdf(invoice);
    // The PDF goes to the cache as base64 first, because the sheet is given the uri of a file.
    // Without a title in the request, the id makes one: Voucher #42.
    expect(Filesystem.writeFile).toHaveBeenCalledWith({
      path: 'Sale_42_1000.pdf',
      data: btoa('%PDF'),
      directory: Directory.Cache,
      recursive: true,
    });
    expect(Share.share).toHaveBeenCalledWith({
      title: 'Voucher #42',
      url: 'CACHE/Sale_42_1000.pdf',
      dialogTitle: 'View PDF Document',
    });
  });

  test("a PDF is saved in the app's folder when the documents are closed to it", async () => {
    phone('ios');
    // Only the first write fails; the second uses the default mock, and its uri shows that it went
    // to DATA.
    vi.mocked(Filesystem.writeFile).mockRejectedValueOnce(new Error('Not permitted'));
    expect(await downloadVoucherPdf(invoice)).toEqual({
      path: 'DATA/Sale_42_1000.pdf',
      filename: 'Sale_42_1000.pdf',
    });
  });

  test('Android asks for the PDF itself', async () => {
    phone('android');
    downloadPdf.mockResolvedValue({ uri: 'content://7' });
    expect(await downloadVoucherPdf({ ...invoice, title: 'INV-42' })).toEqual({
      path: 'content://7',
      filename: 'Sale_42_1000.pdf',
    });
    expect(downloadPdf).toHaveBeenCalledWith({
      url: 'https://service.example/api/v1/print/voucher/Sale/42',
      headers: expect.objectContaining({ Authorization: 'Bearer secret' }),
      filename: 'Sale_42_1000.pdf',
      title: 'INV-42',
    });
    // The address and the identity headers were handed to the plugin, so the page itself fetches
    // nothing.
    expect(service).not.toHaveBeenCalled();
  });
});

// The address is trimmed first, and one that is blank after that is left out of the body. The
// slash in 3/B is encoded, so that the id stays one segment of the path.
test.each([
  [' asha@example.in ', { email: 'asha@example.in' }],
  ['  ', {}],
])('mail to "%s"', async (email, body) => {
  service.mockResolvedValue(json({ status: true, message: 'Sent' }));
  await emailVoucherPdf({ voucherCode: 'CN', id: '3/B', email });
  expect(asked()[0]).toBe('https://service.example/api/v1/print/voucher/CN/3%2FB/email');
  expect(JSON.parse(String(asked()[1].body))).toEqual(body);
});

test('WhatsApp names the voucher twice, and a number only when there is one', async () => {
  // Two requests follow, and each needs a Response whose body is still unread; one shared answer
  // would fail on the second.
  service.mockImplementation(async () => json({ status: true }));
  const named = { id: 3, ref_id: 3, vou_name_s: 'CN', voucher_type: 'CN' };
  await whatsappVoucherPdf({ voucherCode: 'CN', id: 3 });
  expect(JSON.parse(String(asked()[1].body))).toEqual(named);
  await whatsappVoucherPdf({ voucherCode: 'CN', id: 3, mobile: ' 98250 ' });
  const number = { mobile: '98250', phone: '98250', whatsapp_no: '98250' };
  expect(JSON.parse(String(asked()[1].body))).toEqual({ ...named, ...number });
});
