import { useCallback, useContext, useState } from 'react';
import { SheetSavingContext } from '../form/SaveButton';
import { areSame } from '../form/same-entries';
import { useMarkedLine } from './LineCards';

interface WithLines<Line> {
  lines: readonly Line[];
}

/** Lines that stand as cards in a form, and are typed in an editor that lies over it. */
export function useEditedLines<Line>(
  lines: readonly Line[],
  change: (by: (values: WithLines<Line>) => WithLines<Line>) => void,
) {
  const [edited, setEdited] = useState<{ isOpen: boolean; position?: number }>({ isOpen: false });
  const [marked, mark] = useMarkedLine();
  const { noteEntry } = useContext(SheetSavingContext);

  const edit = useCallback((position?: number) => setEdited({ isOpen: true, position }), []);
  const drop = useCallback(
    (position: number) => change(({ lines }) => ({ lines: lines.toSpliced(position, 1) })),
    [change],
  );
  const put = (added: readonly Line[], position = lines.length) => {
    if (!areSame(added, lines.slice(position, position + 1))) noteEntry();
    change(({ lines }) => ({ lines: lines.toSpliced(position, 1, ...added) }));
    mark(position + added.length - 1);
    return lines.toSpliced(position, 1, ...added);
  };
  return {
    /** For `LineCards`. */
    cards: { lines, marked, onEdit: edit, onDrop: drop },
    /** For the editor. */
    editor: {
      isOpen: edited.isOpen,
      onClose: () => setEdited((current) => ({ ...current, isOpen: false })),
      line: edited.position === undefined ? undefined : lines[edited.position],
    },
    /** Opens the editor on a line, or on a new one. */
    edit,
    /** Takes what the editor brings, and answers all lines. */
    save: (line: Line) => put([line], edited.position),
    add: (added: readonly Line[]) => put(added),
  };
}
