import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { type Check, missing } from '@/shared/form/checks';
import type { Field } from '@/shared/form/fields';
import type { BankStatementPreview } from './bank-statement';

/** What a column of a bank's statement can stand for. */
export const bankStatementFields = [
  { key: 'date', label: 'Date *' },
  { key: 'narration', label: 'Narration *' },
  { key: 'ref', label: 'Ref. / Cheque No.' },
  { key: 'debit', label: 'Debit / Withdrawal' },
  { key: 'credit', label: 'Credit / Deposit' },
  { key: 'amount', label: 'Amount (Single Column)' },
  { key: 'type', label: 'Dr / Cr for Amount' },
] as const;

export type BankStatementField = (typeof bankStatementFields)[number]['key'];

/** The letters over a spreadsheet's column, counted from 0. */
export function columnLetter(column: number): string {
  const last = String.fromCharCode(65 + (column % 26));
  return column < 26 ? last : columnLetter(Math.floor(column / 26) - 1) + last;
}

/** Which column of a sheet holds what, each as a number from 0; empty for none. */
export type StatementColumns = Record<BankStatementField | 'header_row', string>;

/** How a sheet is to be read, as the service takes it. */
export interface StatementMapping {
  headerRow: number;
  map: StatementColumnMap;
}

export type StatementColumnMap = Partial<Record<BankStatementField, number>>;

const atLeastFirst = (row: unknown) => Math.max(1, Math.floor(toNumber(row)));

/** The service's guess, to be completed. */
export function readColumns({ headerRow, map }: BankStatementPreview): StatementColumns {
  const columnOf = (field: BankStatementField) => textOf(map?.[field]);
  return {
    header_row: String(atLeastFirst(headerRow)),
    date: columnOf('date'),
    narration: columnOf('narration'),
    ref: columnOf('ref'),
    debit: columnOf('debit'),
    credit: columnOf('credit'),
    amount: columnOf('amount'),
    type: columnOf('type'),
  };
}

export function columnFields(
  headers: BankStatementPreview['headers'],
): readonly Field<StatementColumns>[] {
  const columns = Object.entries(headers ?? {})
    .sort(([a], [b]) => Number(a) - Number(b))
    .map(([value, text]) => ({ value, label: `${columnLetter(Number(value))} : ${textOf(text)}` }));
  const options = [{ value: '', label: '-- not in file --' }, ...columns];
  return [
    {
      kind: 'number',
      key: 'header_row',
      label: 'Header Row (1-based)',
      places: 0,
      format: (text) => String(atLeastFirst(text)),
      width: 'half',
    },
    ...bankStatementFields.map(({ key, label }) => ({
      kind: 'choice' as const,
      key,
      label,
      options,
      width: 'half' as const,
    })),
  ];
}

export const columnChecks: readonly Check<StatementColumns>[] = [
  missing('date', 'Date column is required.'),
  missing('narration', 'Narration column is required.'),
];

export function mappingOf({ header_row, ...columns }: StatementColumns): StatementMapping {
  const map: StatementColumnMap = {};
  for (const { key } of bankStatementFields) {
    // The first column is 0, and as good as any other.
    if (columns[key] !== '') map[key] = Number(columns[key]);
  }
  return { headerRow: atLeastFirst(header_row), map };
}

/** The file as it is, and how to read it where the service does not know that itself. */
export function bankStatementPreviewRequest(
  bankId: string,
  file: File,
  mapping?: StatementMapping,
): FormData {
  const form = new FormData();
  form.set('bank_acc_id', bankId);
  form.set('statement_excel', file);
  if (mapping) {
    form.set('header_row', String(mapping.headerRow));
    form.set('map', JSON.stringify(mapping.map));
  }
  return form;
}
