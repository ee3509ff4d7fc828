import { formatDate } from '@/core/dates';
import { formatAmount, formatQty } from '@/core/decimal';
import { isRecord } from '@/core/json';
import type { FirmSettingsSummary } from '@/core/settings';
import { formatNumberIn } from '../formats';
import { columnHeading } from './column-headings';

const quantityFields = new Set(['qty', 'rec_qty', 'deviation_qty']);
const amountFields = new Set([
  'price',
  'rate',
  'disc_amount',
  'taxable_amount',
  'gst_amount',
  'net_amount',
]);

const plainNumber = /^-?\d+(\.\d+)?$/;
const dateFirst = /^\d{4}([-/])(0?[1-9]|1[0-2])\1(0?[1-9]|[12]\d|3[01])(?=$|[T ]\d{2}:\d{2})/;
const numberFields = /(^|_)(no|number|code)$/;

/**
 * The text of one cell: how a value reads depends on its type, and for some on the field's name.
 * Whoever formats thousands of them reads the firm's settings once and hands them in.
 */
export function formatReportCell(
  value: unknown,
  field = '',
  { qty_decimal, amount_decimal }: Partial<FirmSettingsSummary> = {},
): string {
  if (value === undefined || value === null || value === '') return '';
  const isNumber = typeof value === 'number';
  if (isNumber || typeof value === 'string') {
    const isPlain = isNumber || plainNumber.test(value.trim());
    if (isPlain && quantityFields.has(field)) return formatQty(value, qty_decimal);
    if (isPlain && amountFields.has(field)) return formatAmount(value, amount_decimal);
    return isNumber
      ? formatNumberIn(value, Number.isInteger(value) ? 0 : 2)
      : textCell(value, field);
  }
  if (typeof value === 'boolean') return value ? 'Yes' : 'No';
  if (Array.isArray(value)) return value.map(listPart).join(', ');
  if (!isRecord(value)) return textCell(String(value));
  return Object.entries(value)
    .map(([name, part]) => `${columnHeading(name)}: ${formatReportCell(part)}`)
    .join(', ');
}

function listPart(part: unknown): string {
  return typeof part === 'object' && part !== null ? JSON.stringify(part) : String(part ?? '');
}

/**
 * The date that a text is, or begins with before a time. Bills are numbered alike: 2025-26/12 is none, and
 * neither is 2025/10/12 where it names a document.
 */
export function dateIn(text: string, field = ''): string | undefined {
  return numberFields.test(field) ? undefined : dateFirst.exec(text)?.[0];
}

function textCell(value: string, field?: string): string {
  const text = stripHtmlTags(value);
  const date = dateIn(text, field);
  if (!date) return text;
  const [, ...times] = text.split(/[T ]/);
  return [formatDate(date, date), ...times].join(' ');
}

/**
 * What a text with mark-up says. A tag begins with a letter: the signs in "Pipe < 2 mm" are no part
 * of one.
 */
export function stripHtmlTags(text: string): string {
  const plain = text.includes('<')
    ? text.replace(/<br\s*\/?>/gi, ', ').replace(/<[/!]?[a-z][^>]*>|<!--.*?-->/gis, '')
    : text;
  return plain.replace(/\s+/g, ' ').trim();
}
