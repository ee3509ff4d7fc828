import { type NarratedLines, narrationMatches } from '@/assistant/narration-matches';
import { textOf } from '@/core/answers';
import { parseDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import type { Cell } from '@/shared/spreadsheet';

/** A line of a bank's statement, on its way to tell who stands behind its narration. */
export interface StatementPreviewRow {
  /** Its place among the rows of the sheet, from 0, those counted too that are no lines. */
  rowIndex: number;
  /** As the file writes it. */
  date: string;
  narration: string;
  ref_no: string;
  /** Money that went out, or came in. */
  type: 'BCPmt' | 'BCRct';
  amount: number;
  /** The ledger or party behind it. */
  acc_id: number | undefined;
  acc_name: string;
  source: 'suspense' | 'matched';
  mode: string;
  /** Names that ledger in narrations to come, once it is remembered. */
  keyword: string;
  rememberRule: boolean;
  checked: boolean;
  /** Corvel's, in per cent, and its reasons. */
  confidence?: number;
  rationale?: string;
}

export type StatementPreview = NarratedLines<StatementPreviewRow>;

/** Each field takes the first column with one of its words that no field before it has taken. */
export const statementColumnWords = {
  narration: ['narration', 'description', 'particular', 'remark', 'details'],
  debit: ['debit', 'withdrawal', 'dr'],
  credit: ['credit', 'deposit', 'cr'],
  amount: ['amount', 'amt'],
  date: ['date'],
  reference: ['ref', 'chq', 'utr', 'cheque'],
} as const;

type StatementColumn = keyof typeof statementColumnWords;

/** "dr" and "cr" stand in the middle of many another word. */
function isNamed(header: string, word: string): boolean {
  return word.length > 2 ? header.includes(word) : header.split(/[^a-z]+/).includes(word);
}

const isNamedAny = (text: string, words: readonly string[]) =>
  words.some((word) => isNamed(text, word));

interface StatementColumns extends Partial<Record<StatementColumn, number>> {
  /** Says "DR" or "CR" of an amount. */
  side?: number;
}

function findColumns(head: readonly Cell[]): StatementColumns {
  const headers = head.map((cell) => String(cell).toLowerCase());
  const { debit, credit } = statementColumnWords;
  const side = headers.findIndex(
    (header) => isNamedAny(header, debit) && isNamedAny(header, credit),
  );
  const columns: StatementColumns = side < 0 ? {} : { side };
  const find = (field: StatementColumn, words: readonly string[]) => {
    const taken = Object.values(columns);
    const column = headers.findIndex(
      (header, at) => !taken.includes(at) && isNamedAny(header, words),
    );
    if (column >= 0) columns[field] = column;
  };
  for (const [field, words] of Object.entries(statementColumnWords)) {
    find(field as StatementColumn, words);
  }
  // Beside a date, "Txn No." is none.
  if (columns.date === undefined) find('date', ['txn']);
  // "Withdrawal (Dr) / Deposit (Cr)" holds the amount together with its side.
  return side < 0 || isHead(columns) ? columns : { ...columns, amount: side };
}

/** Banks write their name, the account and the period above the columns. */
function isHead({ narration, debit, credit, amount }: StatementColumns): boolean {
  return narration !== undefined && (debit ?? credit ?? amount) !== undefined;
}

/** Whether a side means money that went out. A letter stands for a word of its heading. */
function meansPaid(side: Cell, heading: Cell): boolean {
  const { debit, credit } = statementColumnWords;
  const said = String(side).toLowerCase();
  const isDebit = isNamedAny(said, debit);
  if (isDebit || isNamedAny(said, credit)) return isDebit;
  const [letter] = said.match(/[a-z]/) ?? [];
  const words = String(heading)
    .toLowerCase()
    .split(/[^a-z]+/);
  const meant = words.find((word) => letter && word.startsWith(letter));
  return meant !== undefined && isNamedAny(meant, debit);
}

/** The lines of a sheet, below the first row that names a narration and an amount. */
export function readStatementRows(sheet: readonly (readonly Cell[])[]): StatementPreviewRow[] {
  const head = sheet.findIndex((row) => isHead(findColumns(row)));
  if (head < 0) return [];
  const headings = sheet[head] ?? [];
  const columns = findColumns(headings);
  const lines = sheet
    .slice(head + 1)
    .map((row, rowIndex): StatementPreviewRow => {
      const cell = (column: keyof StatementColumns) => row[columns[column] ?? -1] ?? '';
      const [debit, credit] = [toNumber(cell('debit')), toNumber(cell('credit'))];
      const heading = headings[columns.side ?? -1] ?? '';
      const isPaid = debit > 0 || (credit <= 0 && meansPaid(cell('side'), heading));
      return {
        rowIndex,
        date: String(cell('date')),
        narration: textOf(cell('narration')),
        ref_no: String(cell('reference')),
        type: isPaid ? 'BCPmt' : 'BCRct',
        amount: [debit, credit].find((amount) => amount > 0) ?? Math.abs(toNumber(cell('amount'))),
        acc_id: undefined,
        acc_name: '',
        source: 'suspense',
        mode: '',
        keyword: '',
        rememberRule: false,
        checked: false,
      };
    })
    .filter(({ narration, amount }) => narration !== '' && amount > 0);
  const dated = lines.filter(({ date }) => parseDate(date));
  // Where none is dated, the column tells something else than dates.
  return dated.length > 0 ? dated : lines;
}

export function isUnresolved({ source, acc_id }: StatementPreviewRow): boolean {
  return source === 'suspense' || acc_id === undefined;
}

/** What the user has chosen; without an id, that nobody stands behind the line. */
export function withLedger(
  line: StatementPreviewRow,
  acc_id: number | undefined,
  acc_name: string,
): StatementPreviewRow {
  const checked = acc_id !== undefined;
  return { ...line, acc_id, acc_name, source: checked ? 'matched' : 'suspense', checked };
}

/** A line as Corvel is asked about it. Whichever number it repeats is the line's own. */
export function narrationQuestion(line: StatementPreviewRow) {
  const { rowIndex, narration, ref_no, type, amount, acc_id, source } = line;
  return { row: rowIndex, idx: rowIndex, narration, ref_no, type, amount, acc_id, source };
}

export function withSuggestions(
  preview: StatementPreview,
  asked: StatementPreview,
  suggestions: unknown,
): StatementPreview {
  const matches = narrationMatches(preview, asked, suggestions, ({ rowIndex }) => rowIndex);
  const lines = preview.lines.map((line): StatementPreviewRow => {
    const suggestion = matches.get(line.rowIndex);
    if (!suggestion) return line;
    const { suggestedAccId, suggestedAccName, suggestedMode, keyword } = suggestion;
    return {
      ...withLedger(line, Number(suggestedAccId), textOf(suggestedAccName)),
      mode: suggestedMode || line.mode,
      keyword: keyword || line.keyword,
      rememberRule: isKeyword(keyword),
      confidence: suggestion.confidence ?? undefined,
      rationale: suggestion.rationale,
    };
  });
  return { ...preview, lines };
}

/** Shorter ones would be found in every other narration. */
const isKeyword = (text: unknown) => textOf(text).length >= 3;

export interface NarrationRule {
  keyword: string;
  acc_id: number;
}

/** What is to be remembered, in the order of the lines. */
export function rulesToSave(lines: readonly StatementPreviewRow[]): NarrationRule[] {
  return lines.flatMap(({ rememberRule, keyword, acc_id }) =>
    rememberRule && isKeyword(keyword) && acc_id !== undefined
      ? { keyword: keyword.trim(), acc_id }
      : [],
  );
}
