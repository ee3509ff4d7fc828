// @vitest-environment happy-dom
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, test } from 'vitest';
import { useMarkedRow } from './use-marked-row';

let row: number;
let mark: (row: number) => void;

function List({ names = '', text = '', startRow = 1, isUpToDate = true }) {
  const options = [...names].map((name) => ({ value: name, label: name }));
  // With an offset of 1, the option at index 0 is row 1.
  [row, mark] = useMarkedRow({ options, offset: 1, text, startRow, isUpToDate });
  return null;
}

test('the mark stays with its option while the list is read anew, and starts anew with another text', () => {
  const root = createRoot(document.createElement('div'));
  const draw = (list: Parameters<typeof List>[0]) =>
    flushSync(() => root.render(<List {...list} />));
  draw({ names: 'bcd' });
  flushSync(() => mark(3));
  draw({ names: 'abcd' });
  // `d` was marked at row 3; its index is 3 now, which makes row 4.
  expect(row).toBe(4);
  // No mark is set from options that answer the earlier text, so the next list sets it on `b`.
  draw({ names: 'abcd', text: 'x', isUpToDate: false });
  draw({ names: 'bc', text: 'x' });
  expect(row).toBe(1);
  // Nobody has moved it since, and it is what Enter was seen to take.
  draw({ names: 'abc', text: 'x' });
  expect(row).toBe(2);
  draw({ names: 'ac', text: 'x' });
  // `b` is gone, so the start row stands in.
  expect(row).toBe(1);
  // Of equal options, each can be reached.
  draw({ names: 'aac', text: 'x' });
  // A search by value alone would find the first `a` and go back to row 1.
  flushSync(() => mark(2));
  expect(row).toBe(2);
  root.unmount();
});
