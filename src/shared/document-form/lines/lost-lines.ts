import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { confirm, type Question } from '../../feedback';
import type { DocumentLine } from '../document-values';

/**
 * Asks before all lines go, and says how. Those taken from another document count too: lots were chosen for them,
 * and the service may offer them no more.
 */
export async function mayLoseLines(
  lines: readonly DocumentLine[],
  how: string,
  question: Omit<Question, 'message'>,
): Promise<boolean> {
  if (lines.length === 0) return true;
  const isTaken = (line: DocumentLine) =>
    blankIfZeroId(line.ref_id) || textOf(line.from_vou_name_s);
  const which = lines.length === 1 ? 'The line' : `The ${lines.length} lines`;
  const origin = lines.some(isTaken) ? '' : ' entered here';
  return confirm({ ...question, message: `${which}${origin} will ${how}` });
}
