import { html } from 'hono/html';
import { subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { type Desk, text } from '../desk';
import { type DocumentKind, type DocumentLine, type DocumentRow, documentKinds } from './kinds';

/** Documents that still count: a revision takes the place of the one before it. */
export function standing(desk: Desk, kind: DocumentKind): DocumentRow[] {
  return desk.rows<DocumentRow>(kind.path).filter(({ revised_by }) => !revised_by);
}

interface Taking {
  kind: DocumentKind;
  document: DocumentRow;
  line: DocumentLine;
}

/** The lines of later documents that name one of this kind, by that one's id. */
export function takings(desk: Desk, source: DocumentKind): Map<string, Taking[]> {
  const taken = new Map<string, Taking[]>();
  for (const kind of documentKinds) {
    if (kind.side !== source.side || kind === source) continue;
    for (const document of standing(desk, kind)) {
      for (const line of document.itemList) {
        const id = text(line.ref_id);
        if (line.from_vou_name_s !== source.code || !id) continue;
        taken.set(id, [...(taken.get(id) ?? []), { kind, document, line }]);
      }
    }
  }
  return taken;
}

/** How much of each line of a kind later documents have taken, by the line's id. */
function takenQuantities(desk: Desk, source: DocumentKind): Map<string, number> {
  return new Map(
    [...takings(desk, source)].map(([id, lines]) => [
      id,
      sumDecimals(lines.map(({ line }) => toNumber(line.qty))),
    ]),
  );
}

interface PendingLine extends DocumentLine {
  pending_qty: number;
}

const stillPending = (line: DocumentLine, taken: Map<string, number>): number =>
  Math.max(0, subtractDecimal(line.qty, taken.get(text(line.id)) ?? 0));

export function pendingLines(desk: Desk, kind: DocumentKind, partyId: unknown): PendingLine[] {
  const taken = takenQuantities(desk, kind);
  return standing(desk, kind)
    .filter((row) => text(row.party_id) === text(partyId) && row.trans_status === 0)
    .flatMap((row) =>
      row.itemList.map((line) => ({
        ...line,
        ref_id: line.id,
        trans_main_id: row.id,
        vou_name_s: kind.code,
        from_vou_name_s: kind.code,
        trans_number: row[kind.numberField],
        trans_date: row[kind.dateField],
        pending_qty: stillPending(line, taken),
      })),
    )
    .filter(({ pending_qty }) => pending_qty > 0);
}

/** Documents whose lines have all been taken are completed, and open again when some come back. */
export function settleSources(desk: Desk, changed: (DocumentRow | undefined)[]): void {
  const lines = changed.flatMap((row) => row?.itemList ?? []);
  for (const source of documentKinds) {
    // Whether an invoice is done follows from what has been paid, not from the notes that correct it.
    if (source.partySide) continue;
    const named = lines.filter(({ from_vou_name_s }) => from_vou_name_s === source.code);
    if (named.length === 0) continue;
    const taken = takenQuantities(desk, source);
    const lineIds = new Set(named.map(({ ref_id }) => text(ref_id)));
    for (const row of standing(desk, source)) {
      if (row.trans_status > 1 || !row.itemList.some(({ id }) => lineIds.has(text(id)))) continue;
      row.trans_status = row.itemList.every((line) => stillPending(line, taken) === 0) ? 1 : 0;
    }
  }
}

/** Some pending lists come as the rendered table of an older screen. */
export function pendingTable(rows: PendingLine[]) {
  const cells = rows.map(
    (row) => html`<tr>
  <td><input type="checkbox" data-row="${JSON.stringify(row)}"></td>
  <td>${text(row.trans_number)}</td><td>${text(row.trans_date)}</td>
  <td>${text(row.item_name)}</td><td>${text(row.pending_qty)}</td>
</tr>`,
  );
  const heads = ['', 'Enq. No.', 'Date', 'Product', 'Pending Qty'].map(
    (head) => html`<th>${head}</th>`,
  );
  return html`<table><thead><tr>${heads}</tr></thead><tbody>${cells}</tbody></table>`;
}
