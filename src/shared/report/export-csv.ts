import { apiErrorText } from '@/core/failure-text';
import { notify } from '../feedback';
import { type CsvTable, exportRowsToCsv } from './csv';

/** Milliseconds for which a report says something. */
export const noticeDuration = 2500;

/** Saves a table as a CSV file and says how it went. Never fails. */
export async function exportCsv(
  table: CsvTable | Promise<CsvTable>,
  failed = 'Failed to export CSV.',
): Promise<void> {
  try {
    const { message } = await exportRowsToCsv(await table);
    if (message) notify(message, { tone: 'success', duration: noticeDuration });
  } catch (error) {
    notify(apiErrorText(error, failed), { tone: 'danger', duration: noticeDuration });
  }
}
