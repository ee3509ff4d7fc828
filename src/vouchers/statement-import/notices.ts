/*
 * Shows short notices in a chosen tone, all equally long.
 */
import { notify, type Tone } from '@/shared/feedback';

export const noticeDuration = 2800;

export function tell(message: string, tone: Tone): void {
  notify(message, { tone, duration: noticeDuration });
}
