import { apiClient } from '@/core/api-client';
import { apiErrorText } from '@/core/failure-text';
import { recordOf } from '@/core/json';
import { notify, type Tone } from '@/shared/feedback';
import { useSaveGuard } from '@/shared/form/save-guard';

export function say(message: string, tone: Tone): void {
  notify(message, { tone, duration: 2800 });
}

export interface Requests {
  isBusy: boolean;
  /** Sends something, unless this is still busy. `failed` is said of a failure without words of its own. */
  send: (work: () => Promise<void>, failed: string) => void;
}

/** One request of a kind at a time. A failure leaves everything as it was and is told in passing. */
export function useRequests(): Requests {
  const guard = useSaveGuard();
  return {
    isBusy: guard.locked,
    send: (work, failed) =>
      guard.run(async () => {
        try {
          await work();
        } catch (failure) {
          const message = apiErrorText(failure, failed);
          // Over what is entered here, the client asks for the sign-in by itself.
          if (!endsSession(failure) || apiClient.holdsEntries()) say(message, 'danger');
          // Where the client has ended it, the sign-in screen knows the reason already.
          else if (apiClient.isAuthenticated()) {
            void apiClient.logout();
            apiClient.leave(message);
          }
        }
        return undefined;
      }),
  };
}

/** A refused write says so by itself; a refused read leads to the sign-in screen anyway. */
function endsSession(failure: unknown): boolean {
  const { status, response, errors } = recordOf(failure);
  return [status, recordOf(response).status].includes(401) || !!recordOf(errors).session_replaced;
}
