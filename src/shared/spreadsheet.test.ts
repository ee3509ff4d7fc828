/*
 * Feeds readSpreadsheet with files built in memory and compares the rows it gives for each sheet.
 * Workbooks have their dates and times turned into text, text files keep their cells as written,
 * and unreadable files must be rejected with a fitting message.
 */
import { type BookType, utils, write } from '@e965/xlsx';
import { expect, test } from 'vitest';
import { readSpreadsheet } from './spreadsheet';

const rowsOf = async (content: BlobPart) => (await readSpreadsheet(new Blob([content])))[0]?.rows;

test.each(['xlsx', 'biff8'] as const)('a workbook (%s)', async (bookType) => {
  // A numeric cell that only its display format marks as a date or time.
  const date = (v: number, z: string) => ({ t: 'n', v, z });
  const book = utils.book_new();
  // Day 46115 is 3 April 2026, and the part .99 of a day is dropped despite the time in its
  // format; 0.75 of a day is 18:00. The blank column and the blank last row vanish, while the
  // blank row in the middle stays, filled up to three cells.
  const statement = utils.aoa_to_sheet([
    ['Date', 'Amount', 'Time', ''],
    [],
    [date(46115, 'd/m/yy'), 1250.5, date(0.75, 'hh:mm'), ''],
    [date(46115.99, 'dd-mmm-yyyy hh:mm'), '1,250.50', null, null],
    [null, null, null, ' '.trim()],
  ]);
  utils.book_append_sheet(book, statement, 'B2B');
  utils.book_append_sheet(book, utils.aoa_to_sheet([['GSTIN']]), 'Read me');
  expect(await readSpreadsheet(new Blob([write(book, { type: 'array', bookType })]))).toEqual([
    {
      name: 'B2B',
      rows: [
        ['Date', 'Amount', 'Time'],
        ['', '', ''],
        ['03-04-2026', 1250.5, '18:00'],
        ['03-04-2026', '1,250.50', ''],
      ],
    },
    { name: 'Read me', rows: [['GSTIN']] },
  ]);
});

// Nothing is taken for a number or date: 00123 keeps its zeros and 5e3 does not become 5000. The
// byte order mark must not stick to the first heading.
test('the cells of a text file stay as they are written', async () => {
  const csv =
    '\ufeffDate,Narration,Amount\r\n03/04/2026,"UPI, ₹ ગુજરાત","1,25,000.00"\r\n\r\n00123,,5e3\r\n';
  expect(await rowsOf(csv)).toEqual([
    ['Date', 'Narration', 'Amount'],
    ['03/04/2026', 'UPI, ₹ ગુજરાત', '1,25,000.00'],
    ['', '', ''],
    ['00123', '', '5e3'],
  ]);
  // Saved as "Unicode text", in an old Windows code page, and as a web page.
  const utf16 = new Uint16Array([...'\ufeffA\t1'].map((letter) => letter.charCodeAt(0)));
  expect(await rowsOf(utf16)).toEqual([['A', '1']]);
  expect(await rowsOf(new Uint8Array([0xe9, 0x2c, 0x31]))).toEqual([['é', '1']]);
  expect(await rowsOf('<table><tr><td>03/04/2026</td><td>1,250.00</td></tr></table>')).toEqual([
    ['03/04/2026', '1,250.00'],
  ]);
});

/**
 * Shared by the tests below, with write giving fresh bytes for each call.
 */
const book = utils.book_new();
utils.book_append_sheet(book, utils.aoa_to_sheet([['Narration']]), 'March');
const workbook = (bookType: BookType) =>
  new Uint8Array(write(book, { type: 'array', bookType }) as ArrayBuffer);

// The broken file ends after 500 bytes, the locked one has only its byte at index 6 overwritten,
// and the huge one holds 21 × 1,048,576 = 22,020,096 bytes.
test.each([
  ['broken', /damaged/, workbook('xlsx').slice(0, 500)],
  ['locked', /locked/, workbook('xlsx').fill(1, 6, 7)],
  ['picture', /no spreadsheet/, new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 0, 16, 0x4a, 0x46])],
  ['huge', /larger than/, new Uint8Array(21 * 2 ** 20)],
])('a %s file ends in a message', async (_, message, content) => {
  await expect(readSpreadsheet(new Blob([content]))).rejects.toThrow(message);
});

// It must give its rows and not end in the message for files that are no spreadsheet.
test('a workbook of the oldest kind is no picture', async () => {
  expect(await rowsOf(workbook('biff2'))).toEqual([['Narration']]);
});
