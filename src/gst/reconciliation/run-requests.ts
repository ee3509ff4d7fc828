import { textOf } from '@/core/answers';
import { yearStartOf } from '@/core/dates';
import { parseJson, recordOf } from '@/core/json';
import { readSpreadsheet } from '@/shared/spreadsheet';
import { getMonthRangeFromYm } from '../return-periods';
import type { ReconRunRequest } from './records';

/** What a run is to be made of, as it stands in the fields. */
export interface RunInputs {
  /** YYYY-MM */
  period: string;
  /** The books count from this day on. */
  from_date: string;
  /** Rupees by which two amounts may differ and still match. */
  tolerance: string;
}

export const usualTolerance = '0.99';

/** The day, or the first one of the year that holds the period where that ends before it. */
export function booksFrom(day: string, period: string): string {
  const { to_date } = getMonthRangeFromYm(period);
  return to_date < day ? yearStartOf(to_date) : day;
}

export function portalRunRequest({ period, from_date, tolerance }: RunInputs): ReconRunRequest {
  return { period, from_date, tolerance: tolerance || usualTolerance };
}

const isJson = ({ name }: File) => name.toLowerCase().endsWith('.json');

/** YYYY-MM of the statement in a file, where it tells a month that there is. */
export async function periodOfFile(file: File): Promise<string | undefined> {
  if (!isJson(file)) return undefined;
  // What is wrong with the file is told of the run.
  const statement = recordOf(parseJson(await file.text().catch(() => '')));
  const told = textOf(recordOf(statement.data).rtnprd ?? statement.rtnprd);
  const [, month, year] = /^(0[1-9]|1[0-2])(20\d\d)$/.exec(told) ?? [];
  return month && `${year}-${month}`;
}

/** Raises what is wrong with a file that cannot be read. */
export async function fileRunRequest(inputs: RunInputs, file: File): Promise<ReconRunRequest> {
  const basis = { ...portalRunRequest(inputs), file_name: file.name };
  if (isJson(file)) {
    return { ...basis, gstr2b: JSON.parse(await file.text()) };
  }
  const sheets = await readSpreadsheet(file);
  if (sheets.every(({ rows }) => rows.length === 0)) throw new Error('The file is empty.');
  return { ...basis, sheets: Object.fromEntries(sheets.map(({ name, rows }) => [name, rows])) };
}
