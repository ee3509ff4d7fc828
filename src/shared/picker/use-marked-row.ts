import { useState } from 'react';
import type { SearchableSelectOption } from './options';

interface Mark {
  /** What was searched for when it was set. */
  text: string;
  row: number;
  /** None on the row that clears the choice. */
  option: SearchableSelectOption | undefined;
}

interface MarkedList {
  options: readonly SearchableSelectOption[];
  /** How many rows stand before the options. */
  offset: number;
  text: string;
  /** Where the mark stands at first; -1 for no row. */
  startRow: number;
  /** The options are those of the text. */
  isUpToDate: boolean;
}

/** The row that the keys act on. When the list is read anew, it stays with its option, and not in its place. */
export function useMarkedRow(list: MarkedList): [row: number, mark: (row: number) => void] {
  const { options, offset, text, startRow, isUpToDate } = list;
  const [mark, setMark] = useState<Mark>();
  const markRow = (row: number) => setMark({ text, row, option: options[row - offset] });
  const isOfText = mark?.text === text;
  if (!isOfText && isUpToDate && startRow >= 0) markRow(startRow);
  return [(isOfText ? rowByNow(mark, list) : undefined) ?? startRow, markRow];
}

function rowByNow({ row, option }: Mark, { options, offset }: MarkedList): number | undefined {
  // Of equal options, the keys reach each.
  if (options[row - offset]?.value === option?.value) return row;
  const place = options.findIndex(({ value }) => value === option?.value);
  return place < 0 ? undefined : place + offset;
}
