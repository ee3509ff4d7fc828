import type { KeyboardEvent } from 'react';

/**
 * For a field that takes one entry after the other. Enter, which also ends each code of a hand
 * scanner, must not reach the form around it.
 */
export function onEnter(take: () => void) {
  return (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    take();
  };
}
