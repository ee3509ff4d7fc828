// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test } from 'vitest';
import { SummaryCard, usualSummary } from './SummaryCard';

test('a tax told twice under one name leaves no row behind', () => {
  // Tells React that act is in use here; without it, React warns about the environment.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const page = document.createElement('div');
  const root = createRoot(page);
  // Draws into the same root each time, so that the second call updates the rows of the first. A
  // row wrongly left over would show up as an extra label.
  const show = (names: string[]) => {
    const rows = names.map((name) => ({ name, amount: 9 }));
    const summary = usualSummary()({ taxable: 100, tax: 18, roundOff: 0, net: 118, rows });
    act(() => root.render(<SummaryCard rows={summary} places={2} isCalculating={false} />));
    // Cuts off the two labels before the taxes and the two after them.
    return [...page.querySelectorAll('dt')].map((label) => label.textContent).slice(2, -2);
  };
  expect(show(['IGST', 'IGST'])).toEqual(['IGST', 'IGST']);
  expect(show(['CGST', 'SGST'])).toEqual(['CGST', 'SGST']);
  act(() => root.unmount());
});
