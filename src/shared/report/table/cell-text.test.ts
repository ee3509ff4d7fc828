// @vitest-environment happy-dom
import { beforeAll, expect, test } from 'vitest';
import { saveFirmSettings } from '@/core/settings';
import { formatReportCell } from './cell-text';
import { columnHeading, isNumericColumn } from './column-headings';

// The cases hand no settings to `formatReportCell`, so the decimals must come from those saved
// here: 12.5 as `qty` reads 12.500.
beforeAll(() => void saveFirmSettings({ GENERAL: { qty_decimal: 3, amount_decimal: 2 } }));

// The same "12.5" gains decimals as `qty` but stays as written in `balance`, and "1,250" is left
// alone because its comma makes it no plain number. "2025/26/7" is no date, as there is no month
// 26; "2025/10/12" could be one, but a field ending in `no` names a document.
test.each([
  ['qty', '12.5', '12.500'],
  ['qty', '1,250', '1,250'],
  ['balance', '12.5', '12.5'],
  ['balance', 100000, '1,00,000'],
  ['balance', -1234.5, '-1,234.50'],
  ['taxable_amount', '500', '500.00'],
  ['taxable_amount', '1,000.00', '1,000.00'],
  ['is_active', true, 'Yes'],
  ['lines', [{ a: 1 }, { a: 2 }], '{"a":1}, {"a":2}'],
  [
    'party',
    { party_name: 'Shree Traders', on: '2024-05-01' },
    'Party Name: Shree Traders, On: 01-05-2024',
  ],
  ['trans_date', '2024-05-01', '01-05-2024'],
  ['trans_date', '2024/5/1', '01-05-2024'],
  ['trans_date', '2024-05-01T10:30:00', '01-05-2024 10:30:00'],
  ['trans_number', '2024-05-01/7', '2024-05-01/7'],
  ['particulars', '2025-26/12', '2025-26/12'],
  ['particulars', '2025/26/7', '2025/26/7'],
  ['voucher_no', '2025/10/12', '2025/10/12'],
  ['address', 'Plot <b>7</b><br/>GIDC', 'Plot 7, GIDC'],
  ['item_name', 'Pipe < 2 mm, wall > 1 mm', 'Pipe < 2 mm, wall > 1 mm'],
  ['item_name', null, ''],
])('%s %j reads %s', (field, value, text) => expect(formatReportCell(value, field)).toBe(text));

// Plain objects inherit `constructor`, so that case shows its heading is made from the name.
test('headings and figures are known by the name of a field, figures also by its values', () => {
  expect(['trans_number', 'party_name', 'tax_1_per', 'constructor'].map(columnHeading)).toEqual([
    'Voucher No.',
    'Party Name',
    'Tax 1 Per',
    'Constructor',
  ]);
  // No row has `tax_1_per`, so its name alone decides; `size` is known by its one value.
  const rows = [{ code: '' }, { code: 'A-1', size: '1,250.5' }];
  expect(['tax_1_per', 'size', 'code'].map((field) => isNumericColumn(field, rows))).toEqual([
    true,
    true,
    false,
  ]);
});
