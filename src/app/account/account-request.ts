import { useRef, useState } from 'react';
import { ApiError } from '@/core/api-types';
import { isUnanswered } from '@/core/request-failures';
import { focusField } from '@/shared/form/FormFields';

/** What an account card says, and whether a request of its screen is under way. */
export interface AccountRequest {
  busy: boolean;
  error: string;
  success: string;
  setError: (text: string) => void;
  setSuccess: (text: string) => void;
  clearMessages: () => void;
  /**
   * Runs one request at a time: a second press does nothing. A failure is shown in the service's
   * words, else in the given ones.
   */
  run: (request: () => Promise<void>, failureText: string, more?: AfterFailure) => Promise<void>;
}

interface AfterFailure {
  /** Selected, so that what is typed next takes the place of what was refused. */
  field?: string;
  /** What to try when the answer is lost, for what can be done only once. */
  whenLost?: string;
}

export function useAccountRequest(initially: { error?: string; success?: string } = {}) {
  const [error, setError] = useState(initially.error ?? '');
  const [success, setSuccess] = useState(initially.success ?? '');
  const [busy, setBusy] = useState(false);
  const isRunning = useRef(false);
  const request: AccountRequest = {
    busy,
    error,
    success,
    setError,
    setSuccess,
    clearMessages() {
      setError('');
      setSuccess('');
    },
    async run(send, failureText, { field, whenLost } = {}) {
      if (isRunning.current) return;
      isRunning.current = true;
      setBusy(true);
      setError('');
      try {
        await send();
      } catch (failure) {
        const isLost = whenLost !== undefined && isUnanswered(failure);
        // Other errors speak of the program, not to its user.
        const refusal = (failure instanceof ApiError && failure.message) || failureText;
        setError(
          isLost
            ? `The service has not answered. This may have been done all the same. ${whenLost}`
            : refusal,
        );
        if (field) focusField(field);
      } finally {
        isRunning.current = false;
        setBusy(false);
      }
    },
  };
  return request;
}
