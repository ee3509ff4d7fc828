// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { openActionSheet } from '../action-sheet';
import { CardRows } from './CardRows';

// Vitest lifts this call above the imports, so CardRows gets the spy as well and no real sheet is
// drawn.
vi.mock('../action-sheet', () => ({ openActionSheet: vi.fn() }));
// React warns about updates wrapped in act unless this global is true.
vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

test.each([
  ['a menu that would be empty is not there', false, ['Oil'], 0],
  ['a tap on a row that leads nowhere else opens its menu', true, ['Oil', 'More Options'], 1],
])('%s', async (_, canDelete, names, opened) => {
  const place = document.createElement('div');
  const actions = { onDelete() {}, canDelete: () => canDelete };
  const rows = [{ id: 1, title: 'Oil' }];
  await act(() => createRoot(place).render(<CardRows {...{ rows, actions }} isCompact={false} />));
  const buttons = [...place.querySelectorAll('button')];
  expect(buttons.map((button) => button.title || button.textContent)).toEqual(names);
  // The first button is the row itself; the menu button, if there is one, comes after it.
  buttons[0]?.click();
  expect(openActionSheet).toHaveBeenCalledTimes(opened);
});
