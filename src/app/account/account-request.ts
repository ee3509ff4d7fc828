import { useRef, useState } from 'react';
import { ApiError } from '@/core/api-types';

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
  run: (request: () => Promise<void>, failureText: string) => Promise<void>;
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
    async run(send, failureText) {
      if (isRunning.current) return;
      isRunning.current = true;
      setBusy(true);
      setError('');
      try {
        await send();
      } catch (failure) {
        // Other errors speak of the program, not to its user.
        setError((failure instanceof ApiError && failure.message) || failureText);
      } finally {
        isRunning.current = false;
        setBusy(false);
      }
    },
  };
  return request;
}
