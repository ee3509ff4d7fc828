import { textOf } from '@/core/answers';
import { sumDecimals } from '@/core/decimal';
import type { Question } from '../feedback';
import { loadPendingItems, type PendingItem } from '../lines/pending-items';
import type { DocumentValues } from './document-values';
import { sourceLineOf } from './lines/taken-lines';

/**
 * The question about goods of which less is pending by now than when they were taken over here: a colleague may
 * have billed them, or a save whose answer was lost. Who enters more than was pending knows it.
 */
export async function takenMeanwhile({
  taken,
  lines,
  party_id,
  sourceParty,
}: DocumentValues): Promise<Question | undefined> {
  const endpoint = taken?.source.endpoint;
  const sourceLines = new Set(lines.map(({ ref_id }) => textOf(ref_id)).filter(Boolean));
  // What is billed to another party settles nothing.
  if (!taken || !endpoint || sourceLines.size === 0 || party_id !== sourceParty) return undefined;

  const pending = await loadPendingItems(endpoint, party_id);
  const short = [...sourceLines].flatMap((id) => {
    const own = lines.filter(({ ref_id }) => textOf(ref_id) === id);
    const entered = sumDecimals(own.map(({ qty }) => qty));
    const left = pendingOf(id, pending);
    const isEnough = left >= entered || left >= pendingOf(id, taken.pending);
    const { item_name = '', unit_name = '' } = own[0] ?? {};
    return isEnough ? [] : `${item_name}: ${entered} ${unit_name} here, ${left} still pending`;
  });
  if (short.length === 0) return undefined;
  return {
    title: 'Taken Meanwhile',
    message: `Less of these goods is pending than when you took them over. They may stand in another voucher by now.\n${short.join('\n')}`,
    action: 'Save All the Same',
    danger: true,
  };
}

function pendingOf(sourceLine: string, items: readonly PendingItem[]): number {
  const own = items.filter(({ raw }) => textOf(sourceLineOf(raw)) === sourceLine);
  return sumDecimals(own.map(({ pendingQty }) => pendingQty));
}
