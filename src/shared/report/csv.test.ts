/*
 * Checks the text that `csvText` writes, the file names, and both ways out of `exportRowsToCsv`: a
 * download by `saveFile`, or the share sheet on a phone. Saving, writing and sharing are mocked,
 * so no file is made. The phone is played by a stubbed `Capacitor` global and a frozen clock, both
 * put back after each test.
 */
import { Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { saveFile } from '../save-file';
import { csvText, exportRowsToCsv } from './csv';

vi.mock('../save-file', () => ({ saveFile: vi.fn() }));
vi.mock('@capacitor/filesystem', () => ({
  Directory: { Cache: 'CACHE', Data: 'DATA', Documents: 'DOCUMENTS' },
  Encoding: { UTF8: 'utf8' },
  Filesystem: { writeFile: vi.fn(async ({ path }) => ({ uri: `file:///${path}` })) },
}));
vi.mock('@capacitor/share', () => ({ Share: { share: vi.fn() } }));

const table = { title: 'Trial Balance (2024-25)', headers: ['#', 'Name'], rows: [[1, 'Cash']] };

// A leading sign is harmless when a plain number is left without commas, blanks and the rupee
// sign: "-₹1,500.00" is tested as "-1500.00" and quoted only for its comma, while "-2+3" gets the
// apostrophe.
test.each([
  ['=1+1', "'=1+1"],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['- paid', "'- paid"],
  ['-2+3', "'-2+3"],
  ['-₹1,500.00', '"-₹1,500.00"'],
  ['-10.00%', '-10.00%'],
  ['+91 98250 12345', '+91 98250 12345'],
  ['-', '-'],
  [-12.5, '-12.5'],
  ['A "B", C', '"A ""B"", C"'],
  ['two\nlines', '"two\nlines"'],
  [undefined, ''],
])('%j is written %s', (value, field) => {
  // The 0 in the second column shows that even an empty field keeps its comma.
  expect(csvText({ title: '', headers: ['a'], rows: [[value, 0]] })).toBe(`\uFEFFa\r\n${field},0`);
});

// Vowel signs are marks, not letters, and must survive in a name. "---" shrinks to one underscore,
// which is trimmed away, so "report" steps in.
test.each([
  ['Trial Balance (2024-25)', 'Trial_Balance_2024_25.csv'],
  ['ક્ષમા સાડી Statement', 'ક્ષમા_સાડી_Statement.csv'],
  ['---', 'report.csv'],
])('%s is downloaded as %s', async (title, fileName) => {
  const result = await exportRowsToCsv({ ...table, title });
  expect(result).toEqual({ exported: true, fileName, message: `Downloaded ${fileName}` });
  // The calls of the mock add up over the rows, so only the last one counts.
  expect(saveFile).toHaveBeenLastCalledWith(expect.any(Blob), fileName);
});

describe('on a phone', () => {
  beforeEach(() => {
    // The time is part of the file name on a phone.
    vi.useFakeTimers({ now: 1700000000000 });
    vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  const title = 'ક્ષમા સાડી';
  const fileName = 'ક્ષમા_સાડી_1700000000000.csv';

  test('the file is shared, whether or not a copy could be kept', async () => {
    // Each rejection serves for one write, in this order; a later write succeeds and gives the
    // address that is shared.
    vi.mocked(Filesystem.writeFile).mockRejectedValueOnce(new Error('no documents'));
    vi.mocked(Filesystem.writeFile).mockRejectedValueOnce(new Error('no room'));
    const { message } = await exportRowsToCsv({ ...table, title });
    expect(message).toBe(`Exported ${fileName}`);
    expect(Share.share).toHaveBeenCalledWith({
      title: fileName,
      url: `file:///${fileName}`,
      dialogTitle: 'Export Report CSV',
    });
  });

  test('a closed share sheet says nothing, any other failure is raised', async () => {
    vi.mocked(Share.share).mockRejectedValueOnce(new Error('Share canceled'));
    expect(await exportRowsToCsv(table)).toEqual({ exported: false });
    // An error without words makes `shareCsv` use its own text.
    vi.mocked(Share.share).mockRejectedValueOnce(new Error(''));
    await expect(exportRowsToCsv(table)).rejects.toThrow('Failed to export CSV on device.');
  });
});
