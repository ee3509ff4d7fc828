import { useCallback, useEffect, useState } from 'react';
import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { apiErrorText } from '@/core/failure-text';
import { isRecord } from '@/core/json';
import type { NewestWork } from '@/shared/newest-work';
import { journalPath } from '../journals/entry-modes';

interface ProposalWords {
  /** Below the journal entries. */
  path: string;
  /** For a failure without words of its own. */
  failed: string;
}

export interface Proposal<Asked, Answer> {
  isLoading: boolean;
  /** Why the last load has failed. */
  failure: string;
  load: (asked: Asked, take: (answer: Answer) => void) => void;
}

/**
 * What the service proposes to post. The newest load counts, and none that ends after the sheet has
 * closed.
 */
export function useProposal<Asked extends object, Answer extends object>(
  { path, failed }: ProposalWords,
  isOpen: boolean,
  work: NewestWork,
): Proposal<Asked, Answer> {
  const [state, setState] = useState({ isLoading: true, failure: '' });
  const load = useCallback(
    (asked: Asked, take: (answer: Answer) => void) => {
      setState({ isLoading: true, failure: '' });
      const ask = async () => {
        try {
          const answer = unwrapData<Answer>(await apiClient.post(`${journalPath}/${path}`, asked));
          return isRecord(answer) ? { answer, failure: '' } : { failure: failed };
        } catch (error) {
          return { failure: apiErrorText(error, failed) };
        }
      };
      work.run(ask(), ({ answer, failure }) => {
        if (answer) take(answer);
        setState({ isLoading: false, failure });
      });
    },
    [path, failed, work],
  );
  useEffect(() => (isOpen ? () => work.drop() : undefined), [isOpen, work]);
  return { ...state, load };
}
