/*
 * Chooses which sheet takes the correction: the link sheet for 'link', otherwise the one that adds
 * an item or, without a line, a supplier.
 */
import { useOpening } from '@/shared/form/opening';
import { AddItemSheet } from './AddItemSheet';
import { AddSupplierSheet } from './AddSupplierSheet';
import type { Correction, CorrectionProps } from './correction';
import { LinkSheet } from './LinkSheet';

interface CorrectionSheetProps extends Omit<CorrectionProps, 'line'> {
  correction: Correction;
}

/** The sheet in which something is corrected, drawn afresh at each opening. */
export function CorrectionSheet({ correction, ...rest }: CorrectionSheetProps) {
  const { what, line } = correction;
  const opening = useOpening(rest.isOpen);
  const Add = line === undefined ? AddSupplierSheet : AddItemSheet;
  const Sheet = what === 'link' ? LinkSheet : Add;
  // A new `opening` as key remounts the sheet, so text typed earlier is gone.
  return opening > 0 && <Sheet key={opening} {...rest} line={line} />;
}
