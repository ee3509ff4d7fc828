/*
 * Names the tax class codes of purchase and of sales, and picks the classes of one side out of a
 * list. The same two side numbers are the keys of the name tables and the argument of the filter,
 * so one TaxSide value serves for both. Several labels, such as 'Local GST', stand on both sides,
 * so a label alone does not tell which class is meant.
 */
import { classesOfSide } from '@/core/tax-class';
import type { Labels } from './options';

/** The side of the books that a tax class belongs to, as `sp_type` tells it. */
export const purchaseSide = 1;
export const salesSide = 2;
export type TaxSide = typeof purchaseSide | typeof salesSide;

/** Class code to label, for each side. */
export const taxClassAccountNames: Readonly<Record<TaxSide, Labels>> = {
  [purchaseSide]: {
    PURGSTACC: 'Local GST',
    PURIGSTACC: 'Central GST',
    PURTFACC: 'Local Tax Free',
    PURJOBGSTACC: 'Jobwork Local',
    PURJOBIGSTACC: 'Jobwork Central',
    PURURDGSTACC: 'URD Local',
    PURURDIGSTACC: 'URD Central',
    PURCTFACC: 'Central Tax Free',
    PUREXEMPTEDTFACC: 'Local Exempted (Nill Rated)',
    PURCEXEMPTEDTFACC: 'Central Exempted (Nill Rated)',
    PURNONGST: 'Local Non GST',
    PURCNONGST: 'Central Non GST',
    IMPORTACC: 'Import',
    IMPORTSACC: 'Import Services',
    SEZRACC: 'Received SEZ',
  },
  [salesSide]: {
    SALESGSTACC: 'Local GST',
    SALESIGSTACC: 'Central GST',
    SALESTFACC: 'Local Tax Free',
    SALESJOBGSTACC: 'Jobwork Local',
    SALESJOBIGSTACC: 'Jobwork Central',
    SALESCTFACC: 'Central Tax Free',
    SALESEXEMPTEDTFACC: 'Local Exempted (Nill Rated)',
    SALESCEXEMPTEDTFACC: 'Central Exempted (Nill Rated)',
    SALESNONGST: 'Local Non GST',
    SALESCNONGST: 'Central Non GST',
    EXPORTGSTACC: 'Export With Payment',
    EXPORTTFACC: 'Export Without Payment',
    SEZSGSTACC: 'SEZ With Payment',
    SEZSTFACC: 'SEZ Without Payment',
    DEEMEDEXP: 'Deemed Export',
  },
};

/**
 * A missing list gives an empty one.
 */
export function filterBySide<TaxClass extends { sp_type?: unknown }>(
  taxClasses: readonly TaxClass[] | null | undefined,
  side: TaxSide,
): TaxClass[] {
  // The spread makes a new array, so a caller may sort it without disturbing the list passed in.
  return [...classesOfSide(taxClasses ?? [], side)];
}
