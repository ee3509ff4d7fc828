import { messageOf } from '@/core/answer-signals';
import { recordOf } from '@/core/json';

/**
 * What the service asks when bills are settled with the entry that is to be changed or deleted; nothing
 * for any other failure.
 */
export function settlementQuestion(failure: unknown, usual: string): string | undefined {
  const { status, response } = recordOf(failure);
  const answer = recordOf(response);
  const isAsked = [answer, answer.data, answer.errors].some(
    (part) => Number(recordOf(part).confirm_remove_settlements) === 1,
  );
  return status === 409 || isAsked ? messageOf(answer) || usual : undefined;
}
