import { expect, test, vi } from 'vitest';
import { loadPendingItems, type PendingItem } from '../lines/pending-items';
import type { DocumentValues } from './document-values';
import { takenMeanwhile } from './taken-meanwhile';

vi.mock('../lines/pending-items', () => ({ loadPendingItems: vi.fn() }));

const pending = (id: number, pendingQty: number) =>
  ({ pendingQty, raw: { id } }) as unknown as PendingItem;
const fan = { item_name: 'Ceiling Fan', unit_name: 'PCS', ref_id: 71, qty: 3 };

// Each case gives the quantities pending now, the changed values and the line to be told. With 5
// entered and 3 left, 3 is too little, but it equals what was pending at the takeover, so nothing
// is asked.
test.each([
  ['nobody else has taken', [3], {}, undefined],
  ['a colleague has billed', [], {}, 'Ceiling Fan: 3 PCS here, 0 still pending'],
  ['a colleague has billed in part', [2], {}, 'Ceiling Fan: 3 PCS here, 2 still pending'],
  ['of which enough is left', [2], { lines: [{ ...fan, qty: 1 }] }, undefined],
  ['of which more is delivered than was ordered', [3], { lines: [{ ...fan, qty: 5 }] }, undefined],
  ['billed to somebody else', [], { party_id: '2' }, undefined],
  ['no longer in the document', [], { lines: [{ ...fan, ref_id: '' }] }, undefined],
])('goods that %s', async (_, left, entered, told) => {
  vi.mocked(loadPendingItems).mockResolvedValue(left.map((qty) => pending(71, qty)));
  const source = { endpoint: 'sales-orders/pending', docNumberLabel: 'Order#:' };
  const taken = { source, pending: [pending(71, 3), pending(72, 9)] };
  const values = { party_id: '1', sourceParty: '1', lines: [fan], taken, ...entered };
  const question = await takenMeanwhile(values as unknown as DocumentValues);
  // The first line of the message is general text and is cut off.
  expect(question?.message.split('\n').slice(1)).toEqual(told && [told]);
});
