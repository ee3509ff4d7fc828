import { useEffect, useRef } from 'react';
import { type BlockerFunction, useBlocker, useLocation } from 'react-router';
import { apiClient } from '@/core/api-client';
import { barePath } from '@/core/rights';
import { mayLeaveScreen } from '@/shared/form/leaving';
import { forgetEntries } from '@/shared/form/unsaved';
import { topDialog, topLayer } from '@/shared/keys/on-top';

/** Whichever way leads to another screen, what was entered in this one does not go along unasked. */
export function useLeavingScreen(): void {
  const location = useLocation();
  const step = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each address has its own.
  useEffect(() => {
    step.current = stepNow();
  }, [location]);

  const ask = async () => {
    const mayLeave = await mayLeaveScreen();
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
    if (move.historyAction === 'POP' && isAnsweredHere()) return true;
    const isAsked = losesEntries(move);
    if (isAsked) void ask();
    return isAsked;
  });
  const latest = useRef(blocker);
  latest.current = blocker;
}

/** A sheet goes with its screen. A question, a menu or a picker would stay behind, or hide what is asked next. */
function isAnsweredHere(): boolean {
  const top = topDialog() ?? topLayer();
  return top?.matches(':not(ion-modal)') === true;
}

const stepNow = (): number => history.state?.idx ?? 0;

const losesEntries: BlockerFunction = ({ currentLocation, nextLocation }) =>
  apiClient.holdsEntries() &&
  barePath(nextLocation.pathname) !== barePath(currentLocation.pathname) &&
  // The service leads to the sign-in, or to a new password, and takes no for an answer.
  apiClient.isAuthenticated() &&
  !apiClient.isPasswordChangeRequired();
