import { type Labels, optionsOf } from '../code-tables/options';

/** The codes of the government's schemas for e-way bills and e-invoices. */

const documentTypeNames: Labels = {
  INV: 'TAX Invoice',
  BIL: 'Bill Of Supply',
  BOE: 'Bill of Entry',
  CHL: 'Delivery Challan',
  CRN: 'Credit Note',
  DBN: 'Debit Note',
  OTH: 'Others',
};

export const documentTypes = optionsOf(documentTypeNames);

/** An IRN is given to these alone. */
export const eInvoiceDocumentTypes = documentTypes.filter(({ value }) =>
  ['INV', 'CRN', 'DBN'].includes(value),
);

export const supplyTypes = optionsOf({ O: 'Outward', I: 'Inward' });

export const subSupplyTypes = optionsOf({
  1: 'Supply',
  2: 'Import',
  3: 'Export',
  4: 'Job Work',
  5: 'For Own Use',
  6: 'Job Work Return',
  7: 'Sales Return',
  8: 'Others',
  9: 'SKD/CKD',
  10: 'Line Sales',
  11: 'Recipient Not Known',
  12: 'Exhibition or Fairs',
});

export const transportModes = optionsOf({ 1: 'Road', 2: 'Rail', 3: 'Air', 4: 'Ship' });

export const vehicleTypes = optionsOf({ R: 'Regular', O: 'ODC (Over Dimensional Cargo)' });

export const billToShipTo = '2';

export const ewayTransactionTypes = optionsOf({
  1: 'Regular',
  [billToShipTo]: 'Bill To - Ship To',
  3: 'Bill From - Dispatch From',
  4: 'Combination of 2 and 3',
});

export const eInvoiceTransactionTypes = optionsOf({
  B2B: 'Business to Business (B2B)',
  EXPWP: 'Export with Payment (EXPWP)',
  EXPWOP: 'Export without Payment (EXPWOP)',
});

export const includeEwayBill = optionsOf({ 0: 'No (IRN Only)', 1: 'Yes (IRN + E-Way Bill)' });

/** What is chosen beside the document's own details. */
export interface EBillCodes {
  supply_type: string;
  sub_supply_type: string;
  trans_mode: string;
  vehicle_type: string;
  /** Of an e-way bill. */
  transaction_type: string;
  /** Of an e-invoice. */
  type_of_transaction: string;
  /** "1" where the e-invoice brings its e-way bill along. */
  ewb_status: string;
}

export const usualCodes: EBillCodes = {
  supply_type: 'O',
  sub_supply_type: '1',
  trans_mode: '1',
  vehicle_type: 'R',
  transaction_type: '1',
  type_of_transaction: 'B2B',
  ewb_status: '1',
};

export function isCode(field: string): field is keyof EBillCodes {
  return field in usualCodes;
}
