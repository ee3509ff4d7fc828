import { type ComponentType, createElement, type FunctionComponent, useState } from 'react';

/**
 * Counts the openings of a sheet, for the `key` of its content: each opening starts afresh, and the
 * last one stays as it is while the sheet closes. The same when another subject is handed in
 * meanwhile. 0 until the sheet is first opened: there is nothing to draw yet.
 */
export function useOpening(isOpen: boolean, subject?: unknown): number {
  const [last, setLast] = useState({ count: 0, isOpen: false, subject });
  if (last.isOpen === isOpen && (!isOpen || last.subject === subject)) return last.count;
  const next = { count: last.count + (isOpen ? 1 : 0), isOpen, subject };
  setLast(next);
  return next.count;
}

/**
 * A sheet that starts afresh at each opening: `afresh(ProductForm, (props) => props.initialData?.id)`.
 * The subject is left out where it stays the same while the sheet is open.
 */
export function afresh<Props extends { isOpen: boolean }>(
  Sheet: ComponentType<Props>,
  subject?: (props: Props) => unknown,
): FunctionComponent<Props> {
  return (props) => {
    const opening = useOpening(props.isOpen, subject?.(props));
    return opening > 0 && createElement(Sheet, { ...props, key: opening });
  };
}
