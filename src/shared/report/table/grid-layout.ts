import type { CSSProperties } from 'react';
import type { ReportColumn } from './grid-rows';

const longestColumn = 44;
const numberWidth = 44;
const actionWidth = 56;
/** Both sides of a cell. */
const cellPadding = 16;
/** In `ch`, for which the browser measures another nought, narrower than those of one width. */
const digitWidth = 1.03;

/** Widths of the columns, from the longest text of each. What room is left over is shared out by the same measure. */
export function gridLayout(
  columns: readonly ReportColumn[],
  longest: readonly string[],
  hasAction: boolean,
): CSSProperties {
  const widths = columns.map(({ title, footer = '', isStrong }, column) => {
    const width = Math.max(
      widthOf(longest[column] ?? '') * (isStrong ? boldText : 1),
      widthOf(footer) * boldText,
      headingWidth(title),
    );
    return Math.min(Math.ceil(width * digitWidth), longestColumn);
  });
  const tracks = widths.map((width) => `minmax(calc(${width}ch + ${cellPadding}px), ${width}fr)`);
  const fixed = numberWidth + columns.length * cellPadding + (hasAction ? actionWidth : 0);
  const sum = widths.reduce((total, width) => total + width, 0);
  return {
    '--columns': [`${numberWidth}px`, ...tracks, hasAction ? `${actionWidth}px` : ''].join(' '),
    minWidth: `calc(${sum}ch + ${fixed}px)`,
  } as CSSProperties;
}

const boldText = 1.06;
const headingText = 0.9;
const sortArrow = 2;

/** Headings are set smaller, and may take a second line. */
function headingWidth(title: string): number {
  const words = title.split(' ').map(widthOf);
  return Math.max(widthOf(title) * 0.6, ...words) * headingText + sortArrow;
}

/** In widths of a digit. */
function widthOf(text: string): number {
  let width = 0;
  for (const sign of text) {
    if (sign >= 'a' && sign <= 'z') width += 0.87;
    else if (sign >= 'A' && sign <= 'Z') width += 1.2;
    else width += ' .,:-/()'.includes(sign) ? 0.55 : 1;
  }
  return width;
}
