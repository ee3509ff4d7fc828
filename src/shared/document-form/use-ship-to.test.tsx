// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { readAllAnew } from '../remembered';
import type { DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';
import { type ShipTo, useShipTo } from './use-ship-to';
import type { DocumentChange } from './variants';

let shipTo: ShipTo;
let values: DocumentValues;
const change = (by: DocumentChange) => {
  // The context can be empty because the changes made by this hook look at the values alone.
  values = by(values, {} as never);
};

function Document() {
  shipTo = useShipTo({ shipTo: {} } as DocumentForm, change);
  return null;
}

test('a party chosen again brings its usual address back, unless its addresses cannot be read', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const get = vi.spyOn(apiClient, 'get').mockRejectedValue(new Error('Down'));
  values = { ship_to_id: '5' } as DocumentValues;
  const root = createRoot(document.createElement('div'));
  await act(() => root.render(<Document />));
  // Waiting inside act lets the state set by a finished read be rendered before anything is
  // expected of it.
  const settled = (work: () => void) =>
    act(async () => {
      work();
      await shipTo.settled();
    });
  await settled(() => shipTo.read('1'));
  expect([shipTo.error, values.ship_to_id]).toEqual([new Error('Down'), '5']);
  // Address 4 is the usual one and 5 is the one the document holds, so the id tells which has won.
  get.mockResolvedValue([{ id: 4, is_default: 1 }, { id: 5 }]);
  // This repeats the failed read as a late one: the list is filled, but the '5' already entered
  // stays.
  await settled(readAllAnew);
  expect(shipTo).toMatchObject({ error: null, addresses: [{ id: 4 }, { id: 5 }] });
  expect(values.ship_to_id).toBe('5');
  // A read asked for directly is not late, so the usual address replaces '5'.
  await settled(() => shipTo.read('1'));
  expect(values.ship_to_id).toBe('4');
  await act(() => root.unmount());
});
