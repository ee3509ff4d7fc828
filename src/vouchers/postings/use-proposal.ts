import { useEffect, useEffectEvent, useState } from 'react';
import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { apiErrorText } from '@/core/failure-text';
import { isRecord } from '@/core/json';
import type { NewestWork } from '@/shared/newest-work';
import { journalPath } from '../journals/entry-modes';

/** What the service is asked for before a journal can be posted. */
interface Proposing<Asked, Answer> {
  /** Below the journal entries. */
  path: string;
  asked: Asked;
  take: (answer: Answer, asked: Asked) => void;
  /** For a failure without words of its own. */
  failed: string;
  isOpen: boolean;
  /** Of the form, whose Save waits for it. */
  work: NewestWork;
}

export interface Proposal {
  isLoading: boolean;
  /** Why the last load has failed. */
  failure: string;
  load: () => void;
}

/**
 * Loads the proposal of a posting, as its sheet opens and whenever it is asked for again. The newest load
 * counts, and none that ends after the sheet has closed.
 */
export function useProposal<Asked extends object, Answer extends object>(
  proposing: Proposing<Asked, Answer>,
): Proposal {
  const { path, asked, take, failed, isOpen, work } = proposing;
  const [state, setState] = useState({ isLoading: true, failure: '' });

  const ask = async () => {
    try {
      const answer = unwrapData<Answer>(await apiClient.post(`${journalPath}/${path}`, asked));
      return isRecord(answer) ? { answer, failure: '' } : { failure: failed };
    } catch (error) {
      return { failure: apiErrorText(error, failed) };
    }
  };
  const load = () => {
    setState({ isLoading: true, failure: '' });
    work.run(ask(), ({ answer, failure }) => {
      if (answer) take(answer, asked);
      setState({ isLoading: false, failure });
    });
  };

  const begin = useEffectEvent(load);
  useEffect(() => {
    if (!isOpen) return;
    begin();
    return () => work.drop();
  }, [isOpen, work]);
  return { ...state, load };
}
