// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { SummaryCard } from './SummaryCard';

test('what is rounded off has its minus with the figure', () => {
  const rows = [{ label: 'Round Off', amount: -0.59 }];
  const card = renderToStaticMarkup(<SummaryCard rows={rows} places={2} isCalculating={false} />);
  // The angle brackets pin the whole text of the cell: the minus stands after the rupee sign, with
  // nothing else around the figure.
  expect(card).toContain('>₹-0.59<');
});

test('a tax told twice under one name leaves no row behind', () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const page = document.createElement('div');
  const root = createRoot(page);
  const show = (names: string[]) => {
    const rows = names.map((label) => ({ label, amount: 9 }));
    act(() => root.render(<SummaryCard rows={rows} places={2} isCalculating={false} />));
    return [...page.querySelectorAll('dt')].map((label) => label.textContent);
  };
  // Both calls draw into one root, so the second updates the rows of the first. Keys by position,
  // 0 and 1, match them in place; were the label the key, two equal ones could leave an old row
  // standing.
  expect(show(['IGST', 'IGST'])).toEqual(['IGST', 'IGST']);
  expect(show(['CGST', 'SGST'])).toEqual(['CGST', 'SGST']);
  act(() => root.unmount());
});
