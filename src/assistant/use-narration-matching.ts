import { useMemo, useRef, useState } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { recordOf } from '@/core/json';
import type { Tone } from '@/shared/feedback';
import { aiService } from './ai-service';
import { type NarratedLine, type NarratedLines, namesLedger } from './narration-matches';

/** A statement whose lines are being worked on, and what its screen says of Corvel's answers. */
export interface NarrationWork<Line extends NarratedLine> {
  isOpen: boolean;
  /** The bank account that it is a statement of. */
  bankId: number;
  /** None until a file was read. */
  reading: NarratedLines<Line>['reading'] | undefined;
  questionOf: (line: Line) => NarrationQuestion;
  /** Lets the lines take over what was found; `narrationMatches` knows which of them may. */
  take: (asked: NarratedLines<Line>, suggestions: unknown) => void;
  tell: (message: string, tone: Tone) => void;
  texts: {
    matched: (count: number) => string;
    failedAll: string;
    failedOne: string;
  };
}

export interface NarrationQuestion {
  row: number;
  [member: string]: unknown;
}

export interface NarrationMatching<Line extends NarratedLine> {
  isMatchingAll: boolean;
  /** The row of the line that is being matched alone. */
  matchedRow: number | undefined;
  /** Both stay the same functions, so that no line is drawn anew for their sake. */
  matchAll: (
    lines: readonly Line[],
    /** Where Corvel is to be told more of each than of a single one. */
    questionOf?: NarrationWork<Line>['questionOf'],
  ) => Promise<void>;
  matchOne: (line: Line) => Promise<void>;
}

/** Lets Corvel find the ledgers behind narrations. Whoever works on the lines goes on meanwhile. */
export function useNarrationMatching<Line extends NarratedLine>(
  work: NarrationWork<Line>,
): NarrationMatching<Line> {
  // Each with the reading that it is about: a new one finds nothing under way.
  const [all, setAll] = useState<unknown>();
  const [one, setOne] = useState<{ reading: unknown; row: number }>();
  const now = useRef(work);
  now.current = work;

  const actions = useMemo(() => {
    /** Tells for how many a ledger was found; nothing when nobody waits for them any more. */
    const ask = async (lines: readonly Line[], rows: NarrationQuestion[], failed: string) => {
      const { bankId, reading, take, tell } = now.current;
      const isAwaited = () => now.current.isOpen && now.current.reading === reading;
      try {
        const answer = await aiService.matchBankNarrations({ bank_acc_id: bankId, rows });
        const { suggestions } = recordOf(answer);
        take({ reading, lines }, suggestions);
        return isAwaited() && Array.isArray(suggestions)
          ? suggestions.filter(namesLedger).length
          : undefined;
      } catch (failure) {
        if (isAwaited()) tell(apiErrorText(failure, failed), 'danger');
        return undefined;
      }
    };
    return {
      async matchAll(lines: readonly Line[], questionOf = now.current.questionOf) {
        const { reading, texts, tell } = now.current;
        setAll(reading);
        const count = await ask(lines, lines.map(questionOf), texts.failedAll);
        if (count !== undefined) tell(texts.matched(count), 'success');
        setAll((current: unknown) => (current === reading ? undefined : current));
      },
      async matchOne(line: Line) {
        const { reading, texts, questionOf } = now.current;
        const question = questionOf(line);
        const asked = { reading, row: question.row };
        setOne(asked);
        await ask([line], [question], texts.failedOne);
        // Another line may have been begun meanwhile.
        setOne((current) => (current === asked ? undefined : current));
      },
    };
  }, []);
  const { reading } = work;
  return {
    isMatchingAll: reading !== undefined && all === reading,
    matchedRow: one?.reading === reading ? one?.row : undefined,
    ...actions,
  };
}
