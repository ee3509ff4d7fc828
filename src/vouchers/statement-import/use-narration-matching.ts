import { useMemo, useRef, useState } from 'react';
import { aiService } from '@/assistant/ai-service';
import { apiErrorText } from '@/core/failure-text';
import { recordOf } from '@/core/json';
import {
  applyNarrationSuggestions,
  type BankStatementRow,
  isUnresolvedRow,
  narrationQuestion,
  type Statement,
} from './bank-statement';
import { tell } from './notices';

type Reading = Statement['read'] | undefined;

interface MatchedStatement {
  isOpen: boolean;
  bankId: string;
  statement: Statement | undefined;
  update: (by: (statement: Statement) => Statement) => void;
}

export interface NarrationMatching {
  isMatchingAll: boolean;
  /** The row of the line that is being matched alone. */
  matchedRow: number | undefined;
  /** Both stay the same functions, so that no line is drawn anew for their sake. */
  aiMatchUnresolved: () => Promise<void>;
  aiMatchRow: (row: BankStatementRow) => Promise<void>;
}

/** Lets Corvel find the ledgers behind narrations. Whoever works on the lines goes on meanwhile. */
export function useNarrationMatching(matched: MatchedStatement): NarrationMatching {
  // Each with the reading that it is about: a new one finds nothing under way.
  const [all, setAll] = useState<Reading>();
  const [one, setOne] = useState<{ reading: Reading; row: number }>();
  const now = useRef(matched);
  now.current = matched;

  const actions = useMemo(() => {
    /** Tells how many suggestions came; nothing when nobody waits for them any more. */
    const ask = async (lines: readonly BankStatementRow[], rows: object[], failed: string) => {
      const { bankId, statement, update } = now.current;
      const reading = statement?.read;
      const isAwaited = () => now.current.isOpen && now.current.statement?.read === reading;
      try {
        const answer = await aiService.matchBankNarrations({ bank_acc_id: Number(bankId), rows });
        const { suggestions } = recordOf(answer);
        update((current) => applyNarrationSuggestions(current, { reading, lines }, suggestions));
        return isAwaited() && Array.isArray(suggestions) ? suggestions.length : undefined;
      } catch (failure) {
        if (isAwaited()) tell(apiErrorText(failure, failed), 'danger');
        return undefined;
      }
    };
    return {
      async aiMatchUnresolved() {
        const { rows = [], suspenseId = 0 } = now.current.statement ?? {};
        const open = rows.filter(
          (row) => !row.imported && row.status !== 'error' && isUnresolvedRow(row, suspenseId),
        );
        if (open.length === 0) {
          tell('No unresolved rows to match.', 'warning');
          return;
        }
        const reading = now.current.statement?.read;
        setAll(reading);
        const questions = open.map((row) => ({ ...narrationQuestion(row), date: row.date }));
        const count = await ask(open, questions, 'AI Smart Match failed.');
        if (count !== undefined) tell(`AI matched ${count} narration(s).`, 'success');
        setAll((current) => (current === reading ? undefined : current));
      },
      async aiMatchRow(row: BankStatementRow) {
        const asked = { reading: now.current.statement?.read, row: row.row };
        setOne(asked);
        await ask([row], [narrationQuestion(row)], 'AI Match failed for row.');
        // Another line may have been begun meanwhile.
        setOne((current) => (current === asked ? undefined : current));
      },
    };
  }, []);
  const reading = matched.statement?.read;
  return {
    isMatchingAll: reading !== undefined && all === reading,
    matchedRow: one?.reading === reading ? one?.row : undefined,
    ...actions,
  };
}
