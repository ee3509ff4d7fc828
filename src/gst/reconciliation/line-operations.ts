import type { RecordId } from '@/core/record-id';
import { isBooksOnly, isPortalOnly, type ReconLine, type ReconLineOp } from './records';

export type LineOperation = ReconLineOp['op'];

/** What the service is told to do; nothing where other lines have to be ticked for it. */
export function lineOperation(
  op: LineOperation,
  ticked: ReadonlySet<RecordId>,
  lines: readonly ReconLine[],
  remark = '',
): ReconLineOp | undefined {
  if (op === 'acceptMatched') return { op };
  if (op === 'link') return linkOf(lines.filter(({ id }) => ticked.has(id)));
  if (ticked.size === 0) return undefined;
  const ids = [...ticked];
  return op === 'ignore' && remark.trim() ? { op, ids, remark: remark.trim() } : { op, ids };
}

function linkOf(pair: readonly ReconLine[]): ReconLineOp | undefined {
  const filed = pair.find(isPortalOnly);
  const booked = pair.find(isBooksOnly);
  if (pair.length !== 2 || !filed || !booked) return undefined;
  return { op: 'link', portal_line_id: filed.id, books_line_id: booked.id };
}

/** Why an operation is not sent. */
export function unfitLines(op: LineOperation): string {
  return op === 'link'
    ? "Select exactly one 'Not in books' line and one 'Not in GSTR-2B' line."
    : 'Select at least one line first.';
}
