import { notify, type Tone } from '@/shared/feedback';

export const noticeTime = 2800;

export function tell(message: string, tone: Tone): void {
  notify(message, { tone, duration: noticeTime });
}
