/*
 * Joins the shared narration matching to a bank statement. It supplies the questions asked about
 * lines, the texts to show and the way suggestions get into the statement, and it picks the lines
 * worth asking about. The state of what is under way comes from the shared hook and is passed on
 * as it is.
 */
import { type NarrationMatching, useNarrationMatching } from '@/assistant/use-narration-matching';
import {
  applyNarrationSuggestions,
  type BankStatementRow,
  isUnresolvedRow,
  narrationQuestion,
  type Statement,
} from './bank-statement';
import { tell } from './notices';
import type { StatementImport } from './use-statement-import';

interface MatchedStatement extends Pick<StatementImport, 'statement' | 'update'> {
  isOpen: boolean;
  bankId: string;
}

export interface StatementMatching
  extends Pick<NarrationMatching<BankStatementRow>, 'isMatchingAll' | 'matchedRow'> {
  aiMatchUnresolved: () => void;
  /** Stays the same function, so that no line is drawn anew for its sake. */
  aiMatchRow: (row: BankStatementRow) => void;
}

const texts = {
  matched: (count: number) => `AI matched ${count} narration(s).`,
  failedAll: 'AI Smart Match failed.',
  failedOne: 'AI Match failed for row.',
};

/**
 * For matching many lines at once; a line that is matched alone is asked about without adding its
 * date here.
 */
const questionWithDate = (row: BankStatementRow) => ({ ...narrationQuestion(row), date: row.date });

/** Corvel's part in a statement that is being imported. */
export function useStatementMatching({
  isOpen,
  bankId,
  statement,
  update,
}: MatchedStatement): StatementMatching {
  const { matchAll, matchOne, ...underWay } = useNarrationMatching<BankStatementRow>({
    isOpen,
    bankId: Number(bankId),
    reading: statement?.read,
    questionOf: narrationQuestion,
    // Goes through update, so suggestions land in the statement as it is when they arrive, edits
    // made meanwhile included.
    take: (asked, suggestions) =>
      update((current) => applyNarrationSuggestions(current, asked, suggestions)),
    tell,
    texts,
  });
  return {
    ...underWay,
    aiMatchRow: matchOne,
    aiMatchUnresolved() {
      // Without a statement there are no rows, which ends in the same warning as a statement with
      // nothing left to match. Imported lines and those in error are passed over.
      const { rows = [], suspenseId = 0 }: Partial<Statement> = statement ?? {};
      const open = rows.filter(
        (row) => !row.imported && row.status !== 'error' && isUnresolvedRow(row, suspenseId),
      );
      if (open.length > 0) void matchAll(open, questionWithDate);
      else tell('No unresolved rows to match.', 'warning');
    },
  };
}
