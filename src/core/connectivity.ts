import { ApiError } from './api-types';
import { defaultServiceEndpoint } from './service-address';

const probeTimeout = 4000;

let online = platformOnline() ?? true;

/** None where the platform has no online indicator. */
function platformOnline(): boolean | undefined {
  return globalThis.navigator?.onLine;
}

export function isOnline(): boolean {
  return platformOnline() ?? online;
}

export function markOffline(): void {
  online = false;
  globalThis.dispatchEvent?.(new Event('app-network-offline'));
}

export function markOnline(): void {
  online = true;
  globalThis.dispatchEvent?.(new Event('app-network-online'));
}

/** Tells a lost connection from an answer that the service gave, and announces only the first. */
export function noteNetworkError(error: unknown): void {
  if (platformOnline() === false) {
    markOffline();
    return;
  }
  // Whatever the text says, a status means that the service was reached.
  if (error instanceof ApiError && error.status !== undefined) return;
  const text = (error instanceof Error ? error.message : String(error)).toLowerCase();
  const lost = ['network', 'failed to fetch', 'load failed', 'abort', 'offline'];
  if (error instanceof TypeError || lost.some((word) => text.includes(word))) markOffline();
}

/** Whether the service can be reached now; the answer is announced as well. */
export async function probeConnectivity(): Promise<boolean> {
  if (platformOnline() === false) {
    markOffline();
    return false;
  }
  try {
    await fetch(`${defaultServiceEndpoint}/favicon.ico?_t=${Date.now()}`, {
      method: 'HEAD',
      mode: 'no-cors',
      cache: 'no-store',
      signal: AbortSignal.timeout(probeTimeout),
    });
  } catch {
    markOffline();
    return false;
  }
  markOnline();
  return true;
}

globalThis.addEventListener?.('online', () => void probeConnectivity());
globalThis.addEventListener?.('offline', markOffline);
