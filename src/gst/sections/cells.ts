import { textOf } from '@/core/answers';
import { roundDecimal } from '@/core/decimal';
import { monthNames } from '@/shared/report/formats';

/** How the value of a column is written; without one of these, as the text that it is. */
export type GstCellType = 'date' | 'number' | 'rate' | 'int';

/** The text of a cell. What is no number is shown as it came. */
export function formatGstCell(value: unknown, type?: GstCellType): string {
  if (value === undefined || value === null || value === '') return '';
  if (type === 'date') return formatGstDate(value);
  const number = Number(value);
  if (!type || !Number.isFinite(number)) return String(value);
  return type === 'int' ? String(Math.round(number)) : roundDecimal(value, 2);
}

const yearFirst = /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})/;

/** 05-Apr-2024, as the offline tool of the tax office takes dates; any other text unchanged. */
export function formatGstDate(value: unknown): string {
  const text = value ? textOf(value) : '';
  const [, year, month = '', day = ''] = yearFirst.exec(text) ?? [];
  if (!year) return text;
  const name = monthNames[Number(month) - 1]?.slice(0, 3) ?? month;
  return `${day.padStart(2, '0')}-${name}-${year}`;
}
