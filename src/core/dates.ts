import { textOf } from './answers';

/** Month names as the service and files write them, in any letter case. */
export const monthNumbers: Readonly<Record<string, number>> = {
  jan: 1,
  feb: 2,
  mar: 3,
  apr: 4,
  may: 5,
  jun: 6,
  jul: 7,
  aug: 8,
  sep: 9,
  oct: 10,
  nov: 11,
  dec: 12,
};

export interface CalendarParts {
  year: number;
  /** 1 to 12. */
  month: number;
  day: number;
  /** What stood after the date, when anything did. */
  timePart?: string;
}

const timeStamp = /^(.*\d)T([^.]*)/;
const dateThenTime = /^(\d{1,4}[-/.]\w{1,3}[-/.]\d{1,4})\s+(.+)$/;
const yearFirst = /^(\d{4})[-/.](\d{1,2})[-/.](\d{1,2})$/;
const dayFirst = /^(\d{1,2})[-/.](\d{1,2})[-/.](\d{4}|\d{2})$/;
const monthNamed = /^(\d{1,2})[- ]([a-z]{3})[- ](\d{4}|\d{2})$/i;
const namesMonthAndYear = new RegExp(
  `^(?=.*(${Object.keys(monthNumbers).join('|')})).*\\d{4}`,
  'i',
);
const yearAndMonth = /^\d{4}-\d\d$/;

/** Reads a date in any form that the service, a file or a person writes. */
export function parseDate(value: unknown): CalendarParts | undefined {
  if (value instanceof Date) return localParts(value);
  const text = writtenText(value);
  const [, date = text, time = ''] = timeStamp.exec(text) ?? dateThenTime.exec(text) ?? [];
  const parts = writtenParts(date) ?? platformParts(text);
  const timePart = time.replace('Z', '');
  return parts && timePart ? { ...parts, timePart } : parts;
}

/** DD-MM-YYYY. An unreadable text is shown as it is. */
export function formatDate(value: unknown, fallback = '-'): string {
  const parts = parseDate(value);
  if (!parts) return writtenText(value) || fallback;
  return `${pad(parts.day)}-${pad(parts.month)}-${pad(parts.year, 4)}`;
}

/** DD-MM-YYYY HH:MM, or the date alone where no time was given. */
export function formatDateTime(value: unknown, fallback = '-'): string {
  const [time] = /^\d\d:\d\d/.exec(parseDate(value)?.timePart ?? '') ?? [];
  const date = formatDate(value, fallback);
  return time ? `${date} ${time}` : date;
}

/** YYYY-MM-DD, as the service takes dates; empty, or today when asked for, where there is none. */
export function toIsoDate(value: unknown, todayWhenEmpty = false): string {
  const parts = parseDate(value);
  if (parts) return isoText(parts);
  return todayWhenEmpty ? today() : '';
}

/** Whether a date is not before the earliest one allowed; a missing date offends nobody. */
export function isDateOnOrAfter(earliest: unknown, date: unknown): boolean {
  const first = toIsoDate(earliest);
  const wanted = toIsoDate(date);
  return first === '' || wanted === '' || wanted >= first;
}

/** The local calendar date. UTC is still in yesterday until half past five in India. */
export function today(): string {
  return isoText(calendarParts(new Date()));
}

/** HH:MM of the local clock. */
export function clockTime(date: Date): string {
  return `${pad(date.getHours())}:${pad(date.getMinutes())}`;
}

/** The year from April to March that a date falls into, such as "2026-2027". */
export function financialYearOf(date: unknown): string {
  const parts = parseDate(date);
  if (!parts) return '';
  const first = parts.month >= 4 ? parts.year : parts.year - 1;
  return `${first}-${first + 1}`;
}

/** The first day of that year. */
export function yearStartOf(date: unknown): string {
  const [first] = financialYearOf(date).split('-');
  return first ? `${first}-04-01` : '';
}

/** The text of a value, empty for the ways in which records write "no date". */
function writtenText(value: unknown): string {
  const text = textOf(value);
  return ['-', 'null', 'undefined', 'Invalid Date'].includes(text) ? '' : text;
}

function writtenParts(date: string): CalendarParts | undefined {
  const yearLed = yearFirst.exec(date);
  if (yearLed) return partsOf(yearLed[1], yearLed[2], yearLed[3]);
  const dayLed = dayFirst.exec(date);
  if (dayLed) return partsOf(dayLed[3], dayLed[2], dayLed[1]);
  const named = monthNamed.exec(date);
  const month = monthNumbers[named?.[2]?.toLowerCase() ?? ''];
  return named && month ? partsOf(named[3], month, named[1]) : undefined;
}

function partsOf(year: unknown, month: unknown, day: unknown): CalendarParts {
  const written = Number(year);
  return {
    year: written < 100 ? 2000 + written : written,
    month: Number(month),
    day: Number(day),
  };
}

/**
 * The platform reads "Lot 5" as a day in May and 1.4.24 as the fourth of January, so it is asked only
 * about texts that name their month and year.
 */
function platformParts(text: string): CalendarParts | undefined {
  const isClear = namesMonthAndYear.test(text) || yearAndMonth.test(text);
  return isClear ? localParts(new Date(text)) : undefined;
}

function localParts(date: Date): CalendarParts | undefined {
  return Number.isNaN(date.getTime()) ? undefined : calendarParts(date);
}

function calendarParts(date: Date): CalendarParts {
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() };
}

function isoText({ year, month, day }: CalendarParts): string {
  return `${pad(year, 4)}-${pad(month)}-${pad(day)}`;
}

function pad(value: number, length = 2): string {
  return String(value).padStart(length, '0');
}
