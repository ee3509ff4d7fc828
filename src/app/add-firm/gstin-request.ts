import { apiClient } from '@/core/api-client';
import type { ApiResponse } from '@/core/api-types';
import { addressWith, answerOf } from '@/core/http';

/** After this the user goes on by hand: nobody should wait for the GST portal to add a firm. */
const patience = 20_000;

export interface GstinAnswer {
  isRefused: boolean;
  body: ApiResponse | undefined;
}

/**
 * Asked past `apiClient.get`, which would keep a copy and show it when the service is silent.
 * Answers nothing when nobody answered.
 */
export async function askForGstin(gstin: string): Promise<GstinAnswer | undefined> {
  try {
    const response = await fetch(
      addressWith(apiClient.buildUrl('firms/gstin-details'), { gstin }),
      {
        headers: {
          Accept: 'application/json',
          'X-Requested-With': 'XMLHttpRequest',
          ...apiClient.getIdentityHeaders(),
        },
        signal: AbortSignal.timeout(patience),
      },
    );
    const body = await answerOf(response);
    return { isRefused: !response.ok || !body || body.status === false, body };
  } catch {
    return undefined;
  }
}
