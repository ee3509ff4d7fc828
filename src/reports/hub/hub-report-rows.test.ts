/*
 * Follows an answer from the service to what the user reads: hubReportRows finds the rows and
 * evens out their field names, and the functions of record-cards make cards, file rows and cell
 * texts of them. Many cases turn on the difference between a value that is absent and one that is
 * empty or zero.
 */
import { expect, test } from 'vitest';
import { hubReportRows } from './hub-report-rows';
import { monitoringCard, recordCard, recordsFile, reportCellText } from './record-cards';

const enquiries = { kind: 'enquiry', category: 'Sales' } as const;
const quotations = { kind: 'quotation', category: 'Purchase' } as const;
/**
 * A tax report has no fixed columns, so its rows come out just as they were found.
 */
const taxes = { kind: 'tds', category: 'TDS/TCS Reports' } as const;

// A GST that was sent stands, even 0 beside a cgst_amount of 9, and null passes on to the next
// name. Only when no name has a value are the parts added: 9 + '9' = 18.
test.each([
  [{}, 0],
  [{ cgst_amount: 9, sgst_amount: '9' }, 18],
  [{ cgst_amount: 9, gst_amount: 0 }, 0],
  [{ gst_amount: null, item_tax_amount: 5 }, 5],
])('the GST of a quotation line %j is %d', (line, gst_amount) => {
  expect(hubReportRows([line], quotations)).toMatchObject([{ gst_amount }]);
});

test('an enquiry reads the same whatever names its fields have', () => {
  const sent = { id: 4, trans_number: 'SE/1', trans_date: '2026-04-05', customer_name: 'Asha' };
  // The null date gives way to trans_date, while the empty quantity was sent and so does not
  // become 0.
  const [row = {}] =
    hubReportRows({ rows: [{ ...sent, enq_date: null, qty: '' }] }, enquiries) ?? [];
  // Entries are compared to check the order of the keys too.
  expect(Object.entries(row).slice(0, 5)).toEqual([
    ['enq_no', 'SE/1'],
    ['enq_date', '2026-04-05'],
    ['party_name', 'Asha'],
    ['item_name', ''],
    ['qty', ''],
  ]);
  const { title, figures } = monitoringCard(row, 2);
  expect(title).toBe('#2 • SE/1');
  // An enquiry has twelve columns, and those without a value are on the card as well.
  expect(figures).toHaveLength(12);
  expect(figures?.[1]).toEqual({ label: 'Enq. Date', value: '05-04-2026' });
  const { headers, rows } = recordsFile('Enquiry Monitoring', [row]);
  expect(headers.slice(0, 3)).toEqual(['#', 'Enq No', 'Enq Date']);
  expect(rows[0]?.slice(0, 3)).toEqual([1, 'SE/1', '05-04-2026']);
});

// An empty list gives no rows, whereas an answer without any list gives undefined.
test.each<[string, unknown, unknown]>([
  ['a list', [{ a: 1 }], [{ a: 1 }]],
  ['an empty list', { rows: [], total: 5 }, []],
  [
    'sections',
    { sections: { b2b: { count: 3 }, nil: 0 } },
    [
      { section: 'B2B', count: 3 },
      { section: 'NIL', value: 0 },
    ],
  ],
  [
    'the tables of a return',
    { table_4: { itc_available: { igst: 1 } } },
    [{ table: 'Table 4 (ITC)', section: 'ITC AVAILABLE', igst: 1 }],
  ],
  ['no list', { total: 5 }, undefined],
  ['nothing', null, undefined],
])('finds the rows in %s', (_, answer, rows) => {
  expect(hubReportRows(answer, taxes)).toEqual(rows);
});

// The number 6 serves as title only when nothing better is known. The names given resolve item 3
// to Cables; party 4 is not among them, so the document number is used.
test.each([
  [{ party_name: 'X', chl_no: 7, section_code: '194C' }, 'X (Challan #7)'],
  [{ chl_no: 7, section_code: '194C' }, 'Challan #7 (194C)'],
  [{ table: 'Table 4 (ITC)', section: 'B2B' }, 'Table 4 (ITC) - Section B2B'],
  [{ party_name: 'X', month: 'April' }, 'Month: April'],
  [{ item_id: 3, doc_no: 'D-1' }, 'Cables'],
  [{ party_id: 4, doc_no: 'D-1' }, 'D-1'],
  [{ qty: 1 }, 'Record #6'],
])('the card of %j is titled %s', (row, title) => {
  expect(recordCard(row, 6, { 3: 'Cables' }).title).toBe(title);
});

test('a card tells what the first eight fields hold', () => {
  const row = { id: 1, a_b: 1, c: '', d: null, e: 0, f: 5, g: 6, h: 7, i: 8, j: 9 };
  const labels = recordCard(row, 1, {}).figures?.map(({ label }) => label);
  // The id is not counted. The eight fields are a_b to i; c and d are empty and drop out without j
  // moving up.
  expect(labels).toEqual(['A B', 'E', 'F', 'G', 'H', 'I']);
});

// A text is shown as a date only if it is one as a whole, with or without a time; a remark that
// begins with a date stays as it is.
test.each([
  [250_000, '2,50,000'],
  ['2026-04-05 10:30:00', '05-04-2026'],
  ['2026/4/5', '05-04-2026'],
  ['2026-04-0512', '2026-04-0512'],
  ['<b>A</b><br>B', 'A, B'],
  [null, '-'],
  ['2026-04-05 called, wants 5% off', '2026-04-05 called, wants 5% off'],
  ['', '-'],
])('%j reads %s', (value, text) => {
  expect(reportCellText(value)).toBe(text);
});
