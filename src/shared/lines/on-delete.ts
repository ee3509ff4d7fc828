import type { MouseEvent } from 'react';
import { tellEntry } from '../form/entry';
import { dropSecondEnter } from '../keys/second-press';

/** For the button that deletes a line: the next line comes under the pointer, and to the keys. */
export function onDelete(drop: () => void) {
  return ({ detail, currentTarget }: MouseEvent) => {
    if (detail >= 2) return;
    dropSecondEnter();
    tellEntry(currentTarget);
    drop();
  };
}
