import type { CSSProperties } from 'react';
import type { GridRow, ReportColumn } from './grid-rows';

const longestColumn = 44;
const numberWidth = 44;
const actionWidth = 56;
const cellPadding = 20;

/**
 * Widths of the columns, from their longest text in all rows: measured by the lines on screen they
 * would jump with every page. What room is left over is shared out by the same measure.
 */
export function gridLayout(
  columns: readonly ReportColumn[],
  rows: readonly GridRow<unknown>[],
  hasAction: boolean,
): CSSProperties {
  const widths = columns.map(({ title, footer = '' }, column) => {
    let longest = '';
    for (const { cells } of rows) {
      const text = cells[column] ?? '';
      if (text.length > longest.length) longest = text;
    }
    // The arrow of a sorted column stands beside its title.
    const width = Math.max(widthOf(longest), widthOf(footer), widthOf(title) + 2);
    return Math.min(width, longestColumn);
  });
  const tracks = widths.map((width) => `minmax(calc(${width}ch + ${cellPadding}px), ${width}fr)`);
  const fixed = numberWidth + columns.length * cellPadding + (hasAction ? actionWidth : 0);
  const sum = widths.reduce((total, width) => total + width, 0);
  return {
    '--columns': [`${numberWidth}px`, ...tracks, hasAction ? `${actionWidth}px` : ''].join(' '),
    minWidth: `calc(${sum}ch + ${fixed}px)`,
  } as CSSProperties;
}

/** In widths of a digit: capitals need more than that, small letters less. */
function widthOf(text: string): number {
  const capitals = text.match(/[A-Z]/g)?.length ?? 0;
  const small = text.match(/[a-z]/g)?.length ?? 0;
  return Math.ceil(text.length + capitals * 0.15 - small * 0.08);
}
