import { apiClient } from '@/core/api-client';
import type { ApiResponse } from '@/core/api-types';
import { askService } from '@/core/ask-service';
import { addressWith, answerOf } from '@/core/http';
import { patience } from '@/core/patience';

export interface GstinAnswer {
  isRefused: boolean;
  body: ApiResponse | undefined;
}

/**
 * Asked past `apiClient.get`, which would keep a copy and show it when the service is silent. Nobody should
 * wait for the GST portal to add a firm: what takes too long is a failure, too.
 */
export async function askForGstin(gstin: string): Promise<GstinAnswer | 'too slow' | undefined> {
  try {
    const headers = {
      Accept: 'application/json',
      'X-Requested-With': 'XMLHttpRequest',
      ...apiClient.getIdentityHeaders(),
    };
    const address = addressWith(apiClient.buildUrl('firms/gstin-details'), { gstin });
    const response = await askService(address, { headers }, patience);
    const body = await answerOf(response);
    return { isRefused: !response.ok || !body || body.status === false, body };
  } catch (failure) {
    return (failure as Error).name === 'TimeoutError' ? 'too slow' : undefined;
  }
}
