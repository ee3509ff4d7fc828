import { useEffect, useMemo, useState } from 'react';
import type { GridLine } from './grid-rows';

type Lines = readonly GridLine<unknown>[];

/** Lines that tell at once how wide the columns will be. */
const sampled = 300;
/** Milliseconds in which nobody notices that the page is at work. */
const pause = 5;

/**
 * The longest text of each column in all lines: by those on screen, the widths would jump with every page. A few lines
 * from all over the table speak for the others until these are written too, little by little.
 */
export function useLongestTexts(lines: Lines): readonly string[] {
  const first = useMemo(() => {
    const step = Math.max(1, lines.length / sampled);
    const longest: string[] = [];
    for (let at = 0; at < lines.length; at += step) takeLonger(longest, lines[Math.floor(at)]);
    return longest;
  }, [lines]);
  const [whole, setWhole] = useState<{ lines: Lines; longest: readonly string[] }>();

  useEffect(() => {
    if (lines.length <= sampled) return;
    const longest = [...first];
    let at = 0;
    let next: ReturnType<typeof setTimeout>;
    const goOn = () => {
      const end = performance.now() + pause;
      for (; at < lines.length && performance.now() < end; at += 1) takeLonger(longest, lines[at]);
      if (at < lines.length) next = setTimeout(goOn);
      else setWhole({ lines, longest });
    };
    next = setTimeout(goOn);
    return () => clearTimeout(next);
  }, [lines, first]);
  return whole?.lines === lines ? whole.longest : first;
}

function takeLonger(longest: string[], line: GridLine<unknown> | undefined) {
  line?.cells.forEach((text, column) => {
    if (text.length > (longest[column]?.length ?? 0)) longest[column] = text;
  });
}
