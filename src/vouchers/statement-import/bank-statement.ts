import { type NarratedLines, narrationMatches } from '@/assistant/narration-matches';
import { unwrapData } from '@/core/answers';
import { type DecimalInput, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';

/** One line of a bank's statement, on its way to become a receipt or a payment. */
export interface BankStatementRow {
  /** Its row in the sheet, which names it within one preview alone. */
  row: number;
  date: string;
  narration: string;
  ref_no: string;
  /** Money that went out, or came in. */
  type: 'BCPmt' | 'BCRct';
  amount: number;
  /** The ledger that it is booked to; 0 for none. */
  acc_id: number;
  /** Where that ledger came from; empty after a choice by hand. */
  source: string;
  mode: string;
  /** Taken from the narration, to be remembered for the ledger. */
  keyword: string;
  /** "ready", "duplicate" or "error", and why. */
  status: string;
  message: string;
  checked: boolean;
  remember: boolean;
  imported: boolean;
  /** Corvel's, in per cent, and its reasons. */
  confidence?: number;
  rationale?: string;
}

export interface StatementLedger {
  id: RecordId;
  name: string;
}

export interface StatementSummary {
  lines: number;
  skipped: number;
  ready: number;
  duplicate: number;
  error: number;
}

/** What the service has read in a file: its lines or, where it knows no column, the headings. */
export interface BankStatementPreview {
  needMapping?: boolean;
  headerRow?: RecordId | null;
  headers?: Readonly<Record<string, unknown>> | readonly unknown[] | null;
  map?: Readonly<Record<string, RecordId | null>> | null;
  bank_name?: string | null;
  suspense_id?: RecordId | null;
  modes?: readonly unknown[] | null;
  ledgers?: readonly StatementLedger[] | null;
  summary?: Partial<Record<keyof StatementSummary, DecimalInput>> | null;
  rows?: readonly JsonRecord[] | null;
}

/** A statement as it is worked on. */
export interface Statement {
  bankName: string;
  suspenseId: number;
  modes: readonly string[];
  ledgers: readonly StatementLedger[];
  summary: StatementSummary;
  /** The lines as the service has sent them. */
  read: readonly BankStatementRow[];
  /** The same lines as they stand now. */
  rows: readonly BankStatementRow[];
}

/** As it was sent: one of the modes ends in a blank. */
const plainText = (value: unknown) => String(value ?? '');

/** Nobody carries notes to a bank line. */
const isCash = (mode: unknown) => plainText(mode).trim().toUpperCase() === 'CASH';

export function readStatement(preview: BankStatementPreview, bankName: string): Statement {
  const { bank_name, suspense_id, modes, ledgers, summary, rows } = preview;
  const suspenseId = toNumber(suspense_id);
  const read = (Array.isArray(rows) ? rows : [])
    .filter(isRecord)
    .map((row) => readRow(row, suspenseId));
  const count = (name: keyof StatementSummary) => toNumber(summary?.[name]);
  return {
    bankName: bank_name || bankName || 'Bank',
    suspenseId,
    modes: (Array.isArray(modes) ? modes : []).map(plainText).filter((mode) => !isCash(mode)),
    ledgers: Array.isArray(ledgers) ? ledgers : [],
    summary: {
      lines: toNumber(summary?.lines ?? read.length),
      skipped: count('skipped'),
      ready: count('ready'),
      duplicate: count('duplicate'),
      error: count('error'),
    },
    read,
    rows: read,
  };
}

function readRow(row: JsonRecord, suspenseId: number): BankStatementRow {
  const acc_id = toNumber(row.acc_id);
  const keyword = plainText(row.keyword);
  const status = plainText(row.status) || 'ready';
  return {
    row: toNumber(row.row),
    date: plainText(row.date),
    narration: plainText(row.narration),
    ref_no: plainText(row.ref_no),
    type: row.type === 'BCPmt' ? 'BCPmt' : 'BCRct',
    amount: toNumber(row.amount),
    acc_id,
    source: plainText(row.source),
    mode: isCash(row.mode) ? '' : plainText(row.mode),
    keyword,
    status,
    message: plainText(row.message),
    checked: status === 'ready',
    remember: keyword !== '' && isNamed(acc_id, suspenseId),
    imported: false,
  };
}

/** The suspense ledger stands for nobody in particular. */
const isNamed = (accountId: number, suspenseId: number) =>
  accountId !== 0 && accountId !== suspenseId;

export function isUnresolvedRow({ acc_id, source }: BankStatementRow, suspenseId: number): boolean {
  return !isNamed(acc_id, suspenseId) || source === 'suspense' || source === 'none';
}

export function canBeChecked({ status, imported }: BankStatementRow): boolean {
  return status === 'ready' && !imported;
}

export function selectedRows(rows: readonly BankStatementRow[]): readonly BankStatementRow[] {
  return rows.filter(({ checked, imported }) => checked && !imported);
}

/** The user has decided: whatever the service had against the line counts no longer. */
export function chooseLedger(
  row: BankStatementRow,
  acc_id: number,
  suspenseId: number,
): BankStatementRow {
  const remember = isNamed(acc_id, suspenseId);
  return { ...row, acc_id, source: '', remember, status: acc_id === 0 ? row.status : 'ready' };
}

/** What Corvel proposes, for the lines that may take it. */
export function applyNarrationSuggestions(
  statement: Statement,
  asked: NarratedLines<BankStatementRow>,
  suggestions: unknown,
): Statement {
  const now = { reading: statement.read, lines: statement.rows };
  const matches = narrationMatches(now, asked, suggestions, ({ row }) => row);
  if (matches.size === 0) return statement;
  const rows = statement.rows.map((row): BankStatementRow => {
    const suggestion = matches.get(row.row);
    if (!suggestion) return row;
    const { suggestedMode: mode, keyword, confidence, rationale } = suggestion;
    const suggested: BankStatementRow = {
      ...row,
      acc_id: Number(suggestion.suggestedAccId),
      source: 'ai',
      mode: mode && !isCash(mode) ? mode : row.mode,
      keyword: keyword || row.keyword,
      remember: true,
      confidence: confidence ? toNumber(confidence) : undefined,
      rationale: plainText(rationale),
    };
    // Whom a line is booked to says nothing about whether it has been booked.
    if (row.status === 'duplicate') return suggested;
    // A line that was ready has its tick, or has lost it to the user.
    return { ...suggested, status: 'ready', checked: row.status !== 'ready' || row.checked };
  });
  const named = [...matches.values()].map(({ suggestedAccId, suggestedAccName }) => ({
    id: suggestedAccId,
    name: suggestedAccName,
  }));
  return { ...statement, rows, ledgers: withLedgers(statement.ledgers, named) };
}

/** Lines may be booked to ledgers that the list lacks; each is added once, if it has a name. */
function withLedgers(
  ledgers: readonly StatementLedger[],
  others: readonly StatementLedger[],
): readonly StatementLedger[] {
  const known = new Map(ledgers.map((ledger) => [String(ledger.id), ledger]));
  for (const ledger of others) {
    if (ledger.name && !known.has(String(ledger.id))) known.set(String(ledger.id), ledger);
  }
  return known.size === ledgers.length ? ledgers : [...known.values()];
}

/** Lines that have become vouchers show what was booked, whatever reached them meanwhile. */
export function withImported(statement: Statement, sent: readonly BankStatementRow[]): Statement {
  const booked = new Map(sent.map((row) => [row.row, row]));
  const rows = statement.rows.map((row) => {
    const voucher = booked.get(row.row);
    return voucher ? { ...voucher, imported: true, checked: false } : row;
  });
  return { ...statement, rows };
}

const choices = [
  ...(['acc_id', 'source', 'confidence', 'rationale'] as const),
  ...(['mode', 'keyword', 'remember'] as const),
];

type Choices = Pick<BankStatementRow, (typeof choices)[number]>;

const chosenIn = (is: Choices, was: Choices) => choices.filter((field) => is[field] !== was[field]);

/** Whether leaving the statement would lose what was chosen for lines that are not booked. */
export function hasOpenChoices({ rows, read }: Statement): boolean {
  return rows.some((row, at) => canBeChecked(row) && chosenIn(row, read[at] ?? row).length > 0);
}

/**
 * A statement that was read once more, because it was uncertain what has been booked. That comes from
 * the new reading; what was chosen meanwhile stays with its line.
 */
export function withChoices(fresh: Statement, before: Statement): Statement {
  const keys = lineKeys(before.read);
  const earlier = new Map(keys.map((key, at) => [key, at]));
  const freshKeys = lineKeys(fresh.read);
  const rows = fresh.rows.map((row, place): BankStatementRow => {
    const at = earlier.get(freshKeys[place] ?? '') ?? -1;
    const [was, is] = [before.read[at], before.rows[at]];
    if (!was || !is) return row;
    return {
      ...row,
      ...Object.fromEntries(chosenIn(is, was).map((field) => [field, is[field]])),
      imported: is.imported,
      checked: row.checked && is.checked,
    };
  });
  return { ...fresh, rows, ledgers: withLedgers(fresh.ledgers, before.ledgers) };
}

/** Names lines by what they say and, where several say the same, by their order. */
function lineKeys(rows: readonly BankStatementRow[]): string[] {
  const counts = new Map<string, number>();
  return rows.map(({ date, narration, ref_no, type, amount }) => {
    const words = JSON.stringify([date, narration, ref_no, type, amount]);
    const count = (counts.get(words) ?? 0) + 1;
    counts.set(words, count);
    return `${count} ${words}`;
  });
}

export function bankStatementImportRequest(bankId: string, rows: readonly BankStatementRow[]) {
  return {
    bank_acc_id: Number(bankId),
    rows: rows.map(
      ({ row, date, narration, ref_no, type, amount, acc_id, mode, remember, keyword }) => ({
        ...{ row, date, narration, ref_no, type, amount, acc_id, mode },
        remember: remember ? 1 : 0,
        keyword,
      }),
    ),
  };
}

/** How many vouchers were created; all of them where the answer does not say. */
export function importedCount(answer: unknown, sent: number): number {
  const { imported } = recordOf(unwrapData(answer));
  return imported === undefined || imported === null ? sent : toNumber(imported);
}

/** A line as Corvel is asked about it. Whichever number it repeats is the line's own. */
export function narrationQuestion(row: BankStatementRow) {
  const { narration, ref_no, type, amount, acc_id, source } = row;
  return { idx: row.row, row: row.row, narration, ref_no, type, amount, acc_id, source };
}
