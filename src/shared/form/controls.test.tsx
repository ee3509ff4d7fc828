// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { NumberInput } from './controls';

test.each([
  ['10.00', 0, '10'],
  ['1,250.00', 0, '1250'],
  ['Rs.500.50', 0, '500'],
  ['Rs. 1,250.50', 2, '1250.50'],
])('%s pasted into a field with %i decimals is %s', async (pasted, places, entered) => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const page = document.body.appendChild(document.createElement('div'));
  const root = createRoot(page);
  const change = vi.fn();
  await act(() => root.render(<NumberInput value="7" places={places} change={change} />));
  page.querySelector('input')?.select();
  const paste = new Event('paste', { bubbles: true });
  Object.assign(paste, { clipboardData: { getData: () => pasted } });
  await act(() => page.querySelector('input')?.dispatchEvent(paste));
  expect(change).toHaveBeenLastCalledWith(entered);
  await act(() => root.unmount());
});
