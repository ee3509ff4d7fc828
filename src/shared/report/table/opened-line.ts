import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import type { GridLine } from './grid-rows';

/** By the steps of the window's history. */
const openedAt = new Map<string, string>();

const contentOf = ({ cells }: GridLine<unknown>) => cells.join('\t');

/** The line that led elsewhere, for whoever comes back: the grid goes on where it was left. */
export function useOpenedLine(lines: readonly GridLine<unknown>[]) {
  const { key, pathname } = useLocation();
  const step = `${key} ${pathname}`;
  const [at] = useState(() => {
    const opened = openedAt.get(step);
    return opened === undefined ? -1 : lines.findIndex((line) => contentOf(line) === opened);
  });
  // A table that is opened anew here, as in a sheet, begins at its top.
  useEffect(() => void openedAt.delete(step), [step]);
  return { at, keep: (line: GridLine<unknown>) => openedAt.set(step, contentOf(line)) };
}
