import { textOf } from './answers';
import { readCatalogue } from './catalogue';

/** A row of the HSN list; `wholeRates` and `splitTaxRates` read its rates. */
export interface HsnRow {
  hsn?: string | number | null;
  hsn_code?: string | number | null;
  [member: string]: unknown;
}

const ratedNames = ['tax_1_per', 'tax_2_per', 'tax_3_per', 'gst_per', 'tax_per'];

export function tellRates(rows: readonly HsnRow[]): boolean {
  return rows.some((row) => ratedNames.some((name) => row?.[name] !== undefined));
}

/** The HSN list that a form started with, or the service's own where that one has no rates. */
export async function ensureHsnRates(
  list: readonly HsnRow[] | null | undefined,
): Promise<readonly HsnRow[]> {
  const given = Array.isArray(list) ? (list as readonly HsnRow[]) : [];
  if (tellRates(given)) return given;
  try {
    const rows = await readCatalogue<HsnRow>('hsn', { page: 1, per_page: 500 });
    return rows.length > 0 ? rows : given;
  } catch {
    return given;
  }
}

export function findHsn<Row extends HsnRow>(
  list: readonly Row[] | null | undefined,
  code: unknown,
): Row | undefined {
  const wanted = textOf(code).toLowerCase();
  if (wanted === '') return undefined;
  return list?.find((row) => (textOf(row.hsn) || textOf(row.hsn_code)).toLowerCase() === wanted);
}
