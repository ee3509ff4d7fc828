import { type DragEvent, useRef, useState } from 'react';
import type { Dragged } from './arrangement';

/** Gives what can be dragged, and where it can fall, the attributes for it. */
export function useDragging(onDrop: (dragged: Dragged, place?: number) => void) {
  // The browser shows what is carried only to the drop itself.
  const carried = useRef<Dragged>(undefined);
  const [over, setOver] = useState<number>();

  const source = (item: Dragged) => ({
    draggable: true,
    onDragStart(event: DragEvent) {
      carried.current = item;
      event.dataTransfer.setData('text/plain', JSON.stringify(item));
    },
    onDragEnd() {
      carried.current = undefined;
      setOver(undefined);
    },
  });

  /** Without a place: beside the places. */
  const target = (place?: number) => ({
    'data-over': place !== undefined && place === over ? true : undefined,
    onDragOver(event: DragEvent) {
      if (!carried.current) return;
      event.preventDefault();
      event.stopPropagation();
      setOver(place);
    },
    onDragLeave: () => setOver(undefined),
    onDrop(event: DragEvent) {
      event.preventDefault();
      event.stopPropagation();
      setOver(undefined);
      if (carried.current) onDrop(carried.current, place);
    },
  });

  return { source, target };
}
