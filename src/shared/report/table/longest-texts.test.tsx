// @vitest-environment happy-dom
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { type GridLine, gridRows, lineCells } from './grid-rows';
import { useLongestTexts } from './longest-texts';

let longest: readonly string[];

function Widths({ lines }: { lines: readonly GridLine<unknown>[] }) {
  longest = useLongestTexts(lines);
  return null;
}

test('a long report appears before all of its lines are written, and then makes room for each', async () => {
  const names = Array.from({ length: 5000 }, () => 'Asha');
  names[4321] = 'Shree Ambika Electric Stores';
  const read = vi.fn(({ name }: { name: string }) => [{ name }]);
  const cellsOf = lineCells(['name'], { settings: getFirmSettings() }, read);
  const lines = gridRows(
    names.map((name) => ({ name })),
    cellsOf,
  ).flat();
  expect(read).not.toHaveBeenCalled();

  const root = createRoot(document.createElement('div'));
  flushSync(() => root.render(<Widths lines={lines} />));
  expect(longest).toEqual(['Asha']);
  expect(read.mock.calls.length).toBeLessThan(500);
  await vi.waitFor(() => expect(longest).toEqual(['Shree Ambika Electric Stores']));
  root.unmount();
});
