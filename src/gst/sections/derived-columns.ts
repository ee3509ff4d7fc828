import type { JsonRecord } from '@/core/json';
import { firstSet, type GstrSectionColumn } from './columns';

/** Columns of both returns whose values follow from several members of a row. */

/** What the code of a row's tax class means for a column. */
export function byTaxClass(meanings: Readonly<Record<string, string>>, { tax_class }: JsonRecord) {
  return typeof tax_class === 'string' && Object.hasOwn(meanings, tax_class)
    ? meanings[tax_class]
    : undefined;
}

export const placeOfSupply: GstrSectionColumn = {
  key: '_pos',
  title: 'Place Of Supply',
  resolve: (row) =>
    row.party_state_code && row.state_name
      ? `${row.party_state_code}-${row.state_name}`
      : firstSet(row, 'pos', 'place_of_supply'),
};

/** Whoever buys from an unregistered dealer owes the tax in his place. */
const reverseChargeClasses = { PURURDGSTACC: 'Y', PURURDIGSTACC: 'Y' };

export const reverseCharge: GstrSectionColumn = {
  key: '_rc',
  title: 'Reverse Charge',
  resolve: (row) => byTaxClass(reverseChargeClasses, row) ?? (firstSet(row, 'rchrg') || 'N'),
};

const invoiceTypes = {
  SEZWPACC: 'SEZ supplies with payment',
  SEZWOPACC: 'SEZ supplies without payment',
  DEEMEDEXPACC: 'Deemed Exp',
};

/** As the master of tax classes has them. */
const typesByMaster = {
  SEZSGSTACC: invoiceTypes.SEZWPACC,
  SEZSTFACC: invoiceTypes.SEZWOPACC,
  DEEMEDEXP: invoiceTypes.DEEMEDEXPACC,
};

export const invoiceType: GstrSectionColumn = {
  key: '_inv_type',
  title: 'Invoice Type',
  resolve: (row) =>
    byTaxClass(invoiceTypes, row) ??
    (firstSet(row, 'inv_typ') || (byTaxClass(typesByMaster, row) ?? 'Regular B2B')),
};

export const noteType: GstrSectionColumn = {
  key: '_note_type',
  title: 'Note Type',
  resolve: (row) =>
    (row.vou_name_s ?? row.entry_type) === 'CN' ? 'C' : firstSet(row, 'ntty') || 'D',
};

const exportTypes = { EXPORTGSTACC: 'EXPWP', EXPORTTFACC: 'EXPWOP' };

export const unregisteredType: GstrSectionColumn = {
  key: '_cdnur_ur_type',
  title: 'UR Type',
  resolve: (row) => byTaxClass(exportTypes, row) ?? (firstSet(row, 'typ') || 'B2CL'),
};
