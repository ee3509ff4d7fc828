import { useEffect, useMemo, useState } from 'react';
import type { GridLine } from './grid-rows';

type Lines = readonly GridLine<unknown>[];

/** Lines that tell at once how wide the columns will be. */
const sampled = 300;
/** The longest page, all of which is among them. */
const inSight = 100;
/** Milliseconds in which nobody notices that the page is at work. */
const pause = 5;

interface Written {
  grid: string;
  lines: Lines;
  longest: readonly string[];
}

/**
 * The longest text of each column in all lines: by those on screen, the widths would jump with every page. A few lines
 * from all over the table speak for the others until these are written too, little by little; so do the rows that the
 * same grid had before.
 */
export function useLongestTexts(lines: Lines, grid: string): readonly string[] {
  const [written, setWritten] = useState<Written>();

  useEffect(() => {
    if (lines.length <= sampled) return;
    const longest: string[] = [];
    let at = 0;
    let next: ReturnType<typeof setTimeout>;
    const goOn = () => {
      const end = performance.now() + pause;
      for (; at < lines.length && performance.now() < end; at += 1) takeLonger(longest, lines[at]);
      if (at < lines.length) next = setTimeout(goOn);
      else setWritten({ grid, lines, longest });
    };
    next = setTimeout(goOn);
    return () => clearTimeout(next);
  }, [lines, grid]);

  return useMemo(() => {
    if (written?.lines === lines) return written.longest;
    const isLong = lines.length > sampled;
    const longest = isLong && written?.grid === grid ? [...written.longest] : [];
    const step = Math.max(1, lines.length / sampled);
    for (let at = 0; at < lines.length; at += at < inSight ? 1 : step)
      takeLonger(longest, lines[Math.floor(at)]);
    return longest;
  }, [lines, grid, written]);
}

function takeLonger(longest: string[], line: GridLine<unknown> | undefined) {
  line?.cells.forEach((text, column) => {
    if (text.length > (longest[column]?.length ?? 0)) longest[column] = text;
  });
}
