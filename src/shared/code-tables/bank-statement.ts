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
