import { apiClient } from './api-client';
import { hasNoSubstitute, isRefused, saysMissing } from './request-failures';

const pause = 10_000;

/** What is going to be asked for again. */
const awaited = new Set<() => unknown>();

/**
 * For settings and rights that the service could not give. Without any settings, documents would be rounded in the
 * usual way, whatever the firm has chosen; without any rights, nothing opens.
 */
export function askAgain(error: unknown, load: () => unknown, known: () => unknown): void {
  // Without the right to them, or without any, the answer would be the same again and again.
  const isFinal = isRefused(error) || saysMissing(error);
  if (known() || isFinal || hasNoSubstitute(error) || awaited.has(load)) return;
  awaited.add(load);
  const ask = () => {
    awaited.delete(load);
    if (apiClient.isAuthenticated() && !known()) void load();
  };
  // After a lost connection there is a sign when it is back; after a request that has hung there is none.
  if (error instanceof TypeError) {
    window.addEventListener('app-network-online', ask, { once: true });
  } else setTimeout(ask, pause);
}
