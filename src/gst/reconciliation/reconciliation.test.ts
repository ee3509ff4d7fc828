// @vitest-environment happy-dom
import { utils, write } from '@e965/xlsx';
import { expect, test } from 'vitest';
import { csvText } from '@/shared/report/csv';
import { reconLinesOf, vendorFollowupOf } from './answers';
import { followupLink } from './followup-link';
import { claimedFigures, claimForm } from './itc-claim';
import { type LineOperation, lineOperation } from './line-operations';
import { linesFile } from './lines-file';
import { runLineStatusColor } from './run-line-status';
import { booksFrom, fileRunRequest, periodOfFile, portalRunRequest } from './run-requests';

/**
 * Read through `reconLinesOf` so that the lines are complete: one of the portal alone, one of the
 * books alone, and one that is neither and cannot be linked.
 */
const { lines } = reconLinesOf([
  { id: 1, status: 'NOT_IN_BOOKS', portal_inum: 'B/1' },
  { id: 2, status: 'NOT_IN_2B', erp_inum: 'B-1' },
  { id: 3, status: 'MISMATCH' },
]);

// The link finds its two ids by status, so ticking 2 before 1 makes no difference. Three ticked
// lines are refused even though a fitting pair is among them. A remark goes only with "ignore",
// trimmed, and is left out when blank.
test.each<[LineOperation, number[], string, unknown]>([
  ['link', [2, 1], '', { op: 'link', portal_line_id: 1, books_line_id: 2 }],
  ['link', [1, 3], '', undefined],
  ['link', [1, 2, 3], '', undefined],
  ['acceptMatched', [], '', { op: 'acceptMatched' }],
  ['accept', [], '', undefined],
  ['accept', [3], 'for another time', { op: 'accept', ids: [3] }],
  ['ignore', [3], '  ', { op: 'ignore', ids: [3] }],
  ['ignore', [3], ' Cancelled ', { op: 'ignore', ids: [3], remark: 'Cancelled' }],
])('%s of the lines %j with the remark "%s"', (op, ids, remark, sent) => {
  expect(lineOperation(op, new Set(ids), lines, remark)).toEqual(sent);
});

// "-" becomes NaN and "-1" is negative, so there are no figures at all. `Number('')` is 0, which
// lets an emptied field count as nothing claimed.
test.each([
  ['-1', undefined],
  ['-', undefined],
  ['', 0],
  ['1234.56', 1234.56],
])('IGST of "%s" is claimed as %j', (igst, claimed) => {
  expect(claimedFigures({ ...claimForm(), igst })?.igst).toBe(claimed);
});

const inputs = { period: '2026-04', from_date: '2026-04-01', tolerance: '' };

// March 2026 ends before 2026-04-01, so that start moves back a year to 2025-04-01. A day that
// does not lie after the month stays, and an empty one stays empty.
test.each([
  ['2026-04-01', '2026-03', '2025-04-01'],
  ['2026-04-01', '2026-04', '2026-04-01'],
  ['2025-06-15', '2026-03', '2025-06-15'],
  ['', '2026-03', ''],
])('books from %j, compared with the month %s, begin on %j', (day, period, first) => {
  expect(booksFrom(day, period)).toBe(first);
});

// An empty tolerance is replaced in the request, not in the inputs; an entered one is sent as
// typed.
test('the tolerance is the usual one when none is given', () => {
  expect(portalRunRequest(inputs).tolerance).toBe('0.99');
  expect(portalRunRequest({ ...inputs, tolerance: '5' }).tolerance).toBe('5');
});

// The statement writes its period as month and year, so "112026" is 2026-11, found under `data` or
// at the top. Month 13, a missing period and broken JSON give undefined instead of an error, and a
// file named .xlsx gives none even with JSON inside.
test.each([
  ['Return.JSON', '{"data":{"rtnprd":"112026"}}', '2026-11'],
  ['Return.json', '{"rtnprd":"012027"}', '2027-01'],
  ['Return.json', '{"data":{"rtnprd":"132026"}}', undefined],
  ['Return.json', '{"data":{}}', undefined],
  ['Return.json', '{', undefined],
  ['Return.xlsx', '{"data":{"rtnprd":"112026"}}', undefined],
])('%s with %s is the statement of %s', async (name, content, period) => {
  expect(await periodOfFile(new File([content], name))).toBe(period);
});

test('a statement is sent whole, whatever kind of file it lies in', async () => {
  const json = new File(['{"data":{"docdata":[1]}}'], 'Return.JSON');
  expect(await fileRunRequest(inputs, json)).toMatchObject({
    file_name: 'Return.JSON',
    gstr2b: { data: { docdata: [1] } },
  });
  // Unlike the look for the period, making a request fails on a file that cannot be read, so no
  // run is made from it.
  await expect(fileRunRequest(inputs, new File(['{'], 'Return.json'))).rejects.toThrow();
  await expect(fileRunRequest(inputs, new File([], 'Return.xlsx'))).rejects.toThrow('empty');

  // The second row is blank on purpose. It has to come back as two empty cells, the width of the
  // sheet, so that the rows below keep their place.
  const book = utils.book_new();
  utils.book_append_sheet(book, utils.aoa_to_sheet([['GSTIN', 'Tax'], [], ['24A', 90]]), 'B2B');
  utils.book_append_sheet(book, utils.aoa_to_sheet([['Note']]), 'B2B-CDNR');
  const bytes: ArrayBuffer = write(book, { type: 'array', bookType: 'xlsx' });
  expect(await fileRunRequest(inputs, new File([bytes], 'Return.xlsx'))).toMatchObject({
    sheets: {
      B2B: [
        ['GSTIN', 'Tax'],
        ['', ''],
        ['24A', 90],
      ],
      'B2B-CDNR': [['Note']],
    },
  });
});

// An empty `clean_phone` falls back to the mobile number, and ten digits get the prefix 91. The
// "&" must become %26, or it would end the text of the link. Without a number the service's own
// link is used unchanged, without the message, and only if it is an outside link.
test.each([
  [{ clean_phone: '', supplier_mobile: '98250 12345' }, 'https://wa.me/919825012345?text=A%26B'],
  [{ clean_phone: '+91 98250-12345' }, 'https://wa.me/919825012345?text=A%26B'],
  [{ whatsapp_url: 'https://wa.me/?text=Hello' }, 'https://wa.me/?text=Hello'],
  [{ whatsapp_url: 'javascript:alert(1)' }, undefined],
  [{}, undefined],
])('a message to %j', (answer, link) => {
  expect(followupLink(vendorFollowupOf(answer), 'A&B')).toBe(link);
});

test('the file of a run has a column for everything that a line tells', () => {
  const portal_reason = [{ code: 'P', reason: 'Place of supply' }];
  // The amount arrives as a text and the reason as a list; the file must hold the number 90.5 and
  // one readable text.
  const { lines } = reconLinesOf([{ id: 1, party_name: '=1+1', erp_igst: '90.50', portal_reason }]);
  const file = linesFile('7', lines);
  expect(file.headers).toHaveLength(24);
  expect(file.rows[0]).toEqual(expect.arrayContaining([90.5, 'P · Place of supply']));
  // The apostrophe makes a spreadsheet take "=1+1" for text and not for a formula. The line break
  // before it shows that the name opens the row.
  expect(csvText(file)).toContain("\r\n'=1+1,");
});

// These tones are a set of their own: MISMATCH is a warning here but "danger" in `reconStatuses`.
// The older lower-case name is known as well.
test.each([
  ['MATCHED', 'success'],
  ['MISMATCH', 'warning'],
  ['missing_in_books', 'danger'],
  ['NOT_IN_2B', 'medium'],
])('the status %s is shown as %s', (status, tone) => {
  expect(runLineStatusColor(status)).toBe(tone);
});
