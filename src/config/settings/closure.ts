import { buildOutline, lockClosedOutline } from 'ionicons/icons';
import { useCallback, useState } from 'react';
import { messageOf } from '@/core/answer-signals';
import { apiClient } from '@/core/api-client';
import { recordOf } from '@/core/json';

/** What stands in place of the settings while the service lets nobody at them. */
export interface Closure {
  icon: string;
  title: string;
  message: string;
}

/** True when everything has been said about the failure; otherwise the caller tells it. */
export type OnFatalError = (failure: unknown, underMaintenance?: string) => boolean;

export function statusOf(failure: unknown): number {
  const { status, response } = recordOf(failure);
  return Number(status ?? recordOf(response).code);
}

function closureAfter(
  failure: unknown,
  underMaintenance = 'System is under maintenance. Please try again later.',
): Closure | undefined {
  const message = messageOf(recordOf(failure).response);
  switch (statusOf(failure)) {
    case 403:
      return {
        icon: lockClosedOutline,
        title: 'Access Restricted',
        message: message || 'Permission denied or no active firm selected.',
      };
    case 503:
      return {
        icon: buildOutline,
        title: 'Maintenance Mode',
        message: message || underMaintenance,
      };
    default:
      return undefined;
  }
}

interface ClosureState {
  closure: Closure | undefined;
  onFatalError: OnFatalError;
  /** For another try. */
  reopen: () => void;
}

export function useClosure(): ClosureState {
  const [closure, setClosure] = useState<Closure>();
  const onFatalError = useCallback<OnFatalError>((failure, underMaintenance) => {
    const next = closureAfter(failure, underMaintenance);
    if (next) setClosure(next);
    const hasEnded = statusOf(failure) === 401;
    // Leads to the sign-in page, which says why.
    if (hasEnded) apiClient.getMe().catch(() => {});
    return hasEnded || next !== undefined;
  }, []);
  return { closure, onFatalError, reopen: () => setClosure(undefined) };
}
