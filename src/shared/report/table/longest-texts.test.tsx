// @vitest-environment happy-dom
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { type GridLine, gridRows, lineCells } from './grid-rows';
import { useLongestTexts } from './longest-texts';

/**
 * Written anew by each render, so it holds the first estimate right after flushSync and the full
 * result once the timers are through.
 */
let longest: readonly string[];

function Widths({ lines, grid }: { lines: readonly GridLine<unknown>[]; grid: string }) {
  longest = useLongestTexts(lines, grid);
  return null;
}

const root = createRoot(document.createElement('div'));
/**
 * lineCells keeps the cells it made, so the calls count the records written so far.
 */
const read = vi.fn(({ name }: { name: string }) => [{ name }]);

/** The longest text that the table knows of when it appears. */
function open(grid: string, exceptions: Record<number, string>) {
  read.mockClear();
  const names = Array.from({ length: 5000 }, (_, at) => ({ name: exceptions[at] ?? 'Asha' }));
  const lines = gridRows(names, lineCells(['name'], { settings: getFirmSettings() }, read)).flat();
  flushSync(() => root.render(<Widths lines={lines} grid={grid} />));
  // The first 100 lines and then about every seventeenth make some 394 of 5000.
  expect(read.mock.calls.length).toBeLessThan(500);
  return longest[0];
}

const [far, near] = ['Shree Ambika Electric Stores', 'Asha Traders'];
const written = (text: string) => vi.waitFor(() => expect(longest).toEqual([text]));

test('a long report appears before all of its lines are written, and then makes room for each', async () => {
  expect(open('sales', { 3: near, 4321: far })).toBe(near);
  await written(far);
  // Read again, its columns stay as wide as they are.
  expect(open('sales', { 4321: far })).toBe(far);
  await written(far);
  expect(open('sales', {})).toBe(far);
  await written('Asha');
  expect(open('purchases', { 4321: far })).toBe('Asha');
  // Unmounting also clears the timer that would go on writing lines.
  root.unmount();
});
