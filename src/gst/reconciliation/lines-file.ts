/*
 * Lays out the lines of a run as a table for a CSV file, with headers and cells both taken from
 * one map of columns.
 */
import type { CsvTable } from '@/shared/report/csv';
import type { ReconLine } from './records';

/**
 * The order of the entries is the order of the columns. The type ties each value to a field of
 * `ReconLine`, so a renamed field fails to compile instead of leaving a column blank.
 */
const columns: Readonly<Record<string, keyof ReconLine>> = {
  Supplier: 'party_name',
  GSTIN: 'ctin',
  Section: 'section',
  'Note Type': 'note_type',
  Status: 'status',
  Action: 'action',
  'Books Doc No': 'erp_inum',
  'Books Date': 'erp_date',
  'Books Taxable': 'erp_taxable',
  'Books IGST': 'erp_igst',
  'Books CGST': 'erp_cgst',
  'Books SGST': 'erp_sgst',
  'Books Cess': 'erp_cess',
  '2B Doc No': 'portal_inum',
  '2B Date': 'portal_date',
  '2B Taxable': 'portal_taxable',
  '2B IGST': 'portal_igst',
  '2B CGST': 'portal_cgst',
  '2B SGST': 'portal_sgst',
  '2B Cess': 'portal_cess',
  'Tax Diff': 'diff_tax',
  'Diff Text': 'diff_text',
  'Portal Reason': 'portal_reason',
  Remark: 'remark',
};

export function linesFile(runId: string, lines: readonly ReconLine[]): CsvTable {
  const fields = Object.values(columns);
  return {
    title: `GSTR2B_Recon_Run_${runId}`,
    headers: Object.keys(columns),
    rows: lines.map((line) => fields.map((field) => line[field])),
  };
}
