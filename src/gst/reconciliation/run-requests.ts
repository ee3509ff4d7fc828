import { readSpreadsheet } from '@/shared/spreadsheet';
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

export function portalRunRequest({ period, from_date, tolerance }: RunInputs): ReconRunRequest {
  return { period, from_date, tolerance: tolerance || usualTolerance };
}

/** Raises what is wrong with a file that cannot be read. */
export async function fileRunRequest(inputs: RunInputs, file: File): Promise<ReconRunRequest> {
  const basis = { ...portalRunRequest(inputs), file_name: file.name };
  if (file.name.toLowerCase().endsWith('.json')) {
    return { ...basis, gstr2b: JSON.parse(await file.text()) };
  }
  const sheets = await readSpreadsheet(file);
  return { ...basis, sheets: Object.fromEntries(sheets.map(({ name, rows }) => [name, rows])) };
}
