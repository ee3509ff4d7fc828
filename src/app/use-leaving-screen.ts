import { useEffect, useRef } from 'react';
import { type BlockerFunction, useBlocker, useLocation } from 'react-router';
import { apiClient } from '@/core/api-client';
import { barePath } from '@/core/rights';
import { notify } from '@/shared/feedback';
import { mayDiscard } from '@/shared/form/leaving';
import { forgetEntries, isSavingEntries } from '@/shared/form/unsaved';

/** Whichever way leads to another screen, what was entered in this one does not go along unasked. */
export function useLeavingScreen(): void {
  const location = useLocation();
  const step = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each address has its own.
  useEffect(() => {
    step.current = stepNow();
  }, [location]);

  const ask = async () => {
    if (isSavingEntries()) {
      notify('What you have entered is still being saved.');
      return;
    }
    const mayLeave = await mayDiscard();
    if (mayLeave) {
      forgetEntries();
      // Who has pressed Back once more meanwhile has changed where it leads.
      latest.current.proceed?.();
    } else if (mayLeave === false && stepNow() !== step.current) {
      // Of two quick presses, the router has taken but one back.
      history.go(step.current - stepNow());
    }
  };
  const blocker = useBlocker((move) => {
    const isAsked = losesEntries(move);
    if (isAsked) void ask();
    return isAsked;
  });
  const latest = useRef(blocker);
  latest.current = blocker;
}

const stepNow = (): number => history.state?.idx ?? 0;

const losesEntries: BlockerFunction = ({ currentLocation, nextLocation }) =>
  apiClient.holdsEntries() &&
  barePath(nextLocation.pathname) !== barePath(currentLocation.pathname) &&
  // The service leads to the sign-in, or to a new password, and takes no for an answer.
  apiClient.isAuthenticated() &&
  !apiClient.isPasswordChangeRequired();
