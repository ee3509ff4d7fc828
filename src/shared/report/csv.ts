import { isPhone } from '@/core/phone';
import { saveFile } from '../save-file';
import { saveAndShareFile } from '../share-file';

export interface CsvTable {
  /** Also the name of the file. */
  title: string;
  headers: readonly string[];
  rows: readonly (readonly unknown[])[];
}

export interface CsvExportResult {
  /** No when the user has closed the share sheet of a phone. */
  exported: boolean;
  fileName?: string;
  message?: string;
}

/** By this mark a spreadsheet program knows that the file is in UTF-8. */
const byteOrderMark = '\uFEFF';

/** Saves a table as a CSV file, on a phone through the share sheet. A failure can be shown as it is. */
export async function exportRowsToCsv(table: CsvTable): Promise<CsvExportResult> {
  const content = csvText(table);
  const name = baseName(table.title);
  if (isPhone()) return shareCsv(content, `${name}_${Date.now()}.csv`);
  const fileName = `${name}.csv`;
  saveFile(new Blob([content], { type: 'text/csv;charset=utf-8;' }), fileName);
  return { exported: true, fileName, message: `Downloaded ${fileName}` };
}

async function shareCsv(content: string, name: string): Promise<CsvExportResult> {
  try {
    const file = await saveAndShareFile(name, content, 'Export Report CSV');
    return file.exported ? { ...file, message: `Exported ${file.fileName}` } : { exported: false };
  } catch (error) {
    const message = error instanceof Error ? error.message : '';
    throw new Error(message || 'Failed to export CSV on device.', { cause: error });
  }
}

function baseName(title: string): string {
  const words = title.replace(/[^\p{L}\p{M}\p{N}\p{Join_C}]+/gu, '_');
  return words.replace(/^_|_$/g, '') || 'report';
}

export function csvText({ headers, rows }: CsvTable): string {
  const lines = [headers, ...rows].map((line) => line.map(csvField).join(','));
  return byteOrderMark + lines.join('\r\n');
}

const formulaStart = /^[=+\-@\t\r\n]/;
const signedNumber = /^[+-](\d+\.?\d*|\.\d+)%?$/;

/** A text that a spreadsheet program would run as a formula is disarmed by an apostrophe. */
function csvField(value: unknown): string {
  const text = String(value ?? '');
  const isHarmless =
    !formulaStart.test(text) || text === '-' || signedNumber.test(text.replace(/[,\s₹]/g, ''));
  const field = isHarmless ? text : `'${text}`;
  return /[",\r\n]/.test(field) ? `"${field.replaceAll('"', '""')}"` : field;
}
