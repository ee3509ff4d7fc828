import { useEffect, useState } from 'react';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { apiErrorText } from '@/core/failure-text';
import { inform } from '@/shared/feedback';
import { newestWork } from '@/shared/newest-work';
import type { OnFatalError } from './closure';

interface Verdict {
  title: string;
  /** Where the service has no words of its own. */
  message: string;
}

interface Trial {
  body: object;
  passed: Verdict;
  failed: Verdict;
  /** Runs before the verdict is told; there is a failure when the service refused. */
  onEnd?: (failure?: unknown) => void;
}

/**
 * Has the service try what it has stored at a path, whatever stands in the form. Nobody is told of it
 * who has left the page meanwhile.
 */
export function useTrial(path: string, onFatalError: OnFatalError) {
  const [isTrying, setTrying] = useState(false);
  const [trials] = useState(newestWork);
  useEffect(() => () => trials.drop(), [trials]);

  const attempt = ({ body, passed, failed, onEnd }: Trial) => {
    setTrying(true);
    const outcome = apiClient.post(`${path}/test`, body).then(
      ({ message }) => ({ message: textOf(message) || passed.message, failure: undefined }),
      (failure: unknown) => ({ message: apiErrorText(failure, failed.message), failure }),
    );
    trials.run(outcome, ({ message, failure }) => {
      setTrying(false);
      if (failure && onFatalError(failure)) return;
      onEnd?.(failure);
      void inform(message, { title: failure ? failed.title : passed.title });
    });
  };
  return { isTrying, attempt };
}
