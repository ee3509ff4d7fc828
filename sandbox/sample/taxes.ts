/*
 * Sets up the taxes, expenses, tax classes and HSN rates of the sample firm. Taxes, expenses and
 * classes belong either to purchase or to sales, told apart by Side. taxTypeOf reads the type of
 * tax from the code of a class, and classesOf uses type and side to choose the taxes and expenses
 * that the class lists by id. The classes are worked out on loading, so taxes and expenses have to
 * be defined above them. The hsn table depends on none of these and gives products their rates.
 */
import type { TaxType } from '@/core/tax-class';
import type { Row } from '../books';
import { ledgerIds, taxLedgerIds } from './ledgers';

type Side = 1 | 2;
const purchase: Side = 1;
const sales: Side = 2;

export interface TaxRow extends Row {
  tax_type: Side;
  tax_name: string;
  acc_id: number;
  /** 1 for the taxes that every firm has and keeps. */
  is_sys_tax: number;
}

/**
 * Each side takes four ids in a row, 1 to 4 for purchase and 5 to 8 for sales. A fifth tax would
 * make the two ranges overlap unless the second firstId moves as well.
 */
const taxesOf = (side: Side, firstId: number): TaxRow[] =>
  [
    { tax_name: 'CGST', acc_id: taxLedgerIds[side].cgst_amount, def_per: 9 },
    { tax_name: 'SGST', acc_id: taxLedgerIds[side].sgst_amount, def_per: 9 },
    { tax_name: 'IGST', acc_id: taxLedgerIds[side].igst_amount, def_per: 18 },
    { tax_name: 'CESS', acc_id: taxLedgerIds[side].cess_amount, def_per: 0 },
  ].map((tax, at) => ({
    id: firstId + at,
    tax_type: side,
    ...tax,
    calculation_type: 1,
    add_or_deduct: 1,
    is_active: 1,
    is_sys_tax: 1,
  }));

export const taxes: TaxRow[] = [...taxesOf(purchase, 1), ...taxesOf(sales, 5)];

export interface ExpenseRow extends Row {
  expense_type: Side;
  exp_name: string;
  acc_id: number;
  /** 1 for those that documents count on. */
  locked: number;
}

const fixed = { calc_type: 1, def_per: 0, calc_on: 1, add_or_deduct: 1, is_active: 1 };
const roundOff = { ...fixed, exp_name: 'Round Off', acc_id: ledgerIds.roundOff, locked: 1 };
const ofSales = { ...fixed, expense_type: sales, acc_id: ledgerIds.freight, locked: 0 };

/**
 * What differs from the shared values must stand after the spread, because the later property
 * wins: Packing replaces a calc_type of 1 and a def_per of 0 by 2 and 2.5.
 */
export const expenses: ExpenseRow[] = [
  { id: 1, expense_type: purchase, ...roundOff, position: 2, seq: 9 },
  { id: 2, expense_type: sales, ...roundOff, position: 2, seq: 9 },
  { id: 3, ...ofSales, exp_name: 'Freight', position: 1, seq: 1 },
  { id: 4, ...ofSales, exp_name: 'Packing', calc_type: 2, def_per: 2.5, position: 1, seq: 2 },
  { id: 5, ...ofSales, exp_name: 'Insurance', position: 2, seq: 3 },
];

export interface TaxClassRow extends Row {
  tax_class: string;
  tax_class_name: string;
  tax_type: TaxType;
  sp_type: Side;
  /** The ledger that it sells to or buys from. */
  sp_acc_id: number;
}

/** Trade with other countries and with special economic zones counts as trade between states. */
export function taxTypeOf(code: string): TaxType {
  // This test has to come first: EXPORTTFACC also contains EXPORT and would otherwise get type 2
  // instead of 3. EXPORTGSTACC passes it by and gets 2, and SALESGSTACC matches neither pattern
  // and gets 1.
  if (/TFACC|NONGST/.test(code)) return 3;
  return /IGST|IMPORT|EXPORT|SEZ/.test(code) ? 2 : 1;
}

/**
 * The names must equal the tax_name values in taxesOf exactly; one that differs is left out of the
 * classes without an error.
 */
const taxNames: Record<TaxType, string[]> = {
  1: ['CGST', 'SGST', 'CESS'],
  2: ['IGST', 'CESS'],
  3: [],
};

type TaxClassTuple = [id: number, code: string, name: string];

/**
 * The first entry of each list becomes the default class of its side, so the order matters. The
 * ids are written out and do not depend on it.
 */
const purchaseClasses: TaxClassTuple[] = [
  [1, 'PURGSTACC', 'Purchase Local GST'],
  [2, 'PURIGSTACC', 'Purchase Central GST'],
  [3, 'PURTFACC', 'Purchase Local Tax Free'],
  [4, 'PURCTFACC', 'Purchase Central Tax Free'],
  [5, 'PURURDGSTACC', 'Purchase Local (URP)'],
  [6, 'IMPORTACC', 'Import'],
];

/**
 * SALESGSTACC stands here twice, under 9 and 13, so a class is identified by its id and not by its
 * code.
 */
const salesClasses: TaxClassTuple[] = [
  [9, 'SALESGSTACC', 'Sales Local GST'],
  [10, 'SALESIGSTACC', 'Sales Central GST'],
  [11, 'SALESTFACC', 'Sales Local Tax Free'],
  [12, 'SALESCTFACC', 'Sales Central Tax Free'],
  [13, 'SALESGSTACC', 'Sales Local GST (URP)'],
  [14, 'EXPORTGSTACC', 'Export With Payment'],
  [15, 'EXPORTTFACC', 'Export Without Payment'],
];

/**
 * Joins the ids into one text such as 1,2,4; no rows give an empty text.
 */
const idsOf = (rows: readonly Row[]) => rows.map(({ id }) => id).join(',');

const classesOf = (side: Side, classes: TaxClassTuple[]): TaxClassRow[] =>
  classes.map(([id, tax_class, tax_class_name], position) => {
    // Sales Central GST has type 2 and so takes IGST and CESS of the sales side, which gives the
    // tax_ids 7,8 and the expense_ids 2,3,4,5. A tax-free class lists no taxes but keeps the
    // expenses of its side.
    const tax_type = taxTypeOf(tax_class);
    const names = taxNames[tax_type];
    return {
      id,
      tax_class,
      tax_class_name,
      tax_type,
      sp_type: side,
      sp_acc_id: side === purchase ? ledgerIds.purchase : ledgerIds.sales,
      tax_ids: idsOf(taxes.filter((tax) => tax.tax_type === side && names.includes(tax.tax_name))),
      expense_ids: idsOf(expenses.filter(({ expense_type }) => expense_type === side)),
      is_default: position === 0 ? 1 : 0,
      is_active: 1,
    };
  });

export const taxClasses = [
  ...classesOf(purchase, purchaseClasses),
  ...classesOf(sales, salesClasses),
];

export interface HsnRow extends Row {
  /**
   * Kept as text, since a number would lose the leading zero of 0902.
   */
  hsn: string;
  gst_per: number;
  tax_1_per: number;
  tax_2_per: number;
  tax_3_per: number;
  tax_4_per: number;
}

/**
 * The rate is the whole percentage without the cess, which is given separately and counts as 0
 * when left out.
 */
const hsnCodes: [hsn: string, description: string, rate: number, cess?: number][] = [
  ['8504', 'Transformers, inverters and UPS', 18],
  ['8536', 'Switches, sockets and plugs', 18],
  ['8544', 'Insulated wire and cable', 18],
  ['8539', 'LED lamps and tubes', 18],
  ['8414', 'Fans', 18],
  ['8467', 'Power tools for working in the hand', 18],
  ['8205', 'Hand tools', 18],
  ['8201', 'Spades, shovels and other garden tools', 0],
  ['3208', 'Paints and varnishes', 18],
  ['3506', 'Glues and adhesives', 18],
  ['2523', 'Portland cement', 18],
  ['8415', 'Air conditioners', 18],
  ['2202', 'Aerated waters with added sugar', 28, 12],
  ['0902', 'Tea', 5],
  ['1512', 'Sunflower and cotton-seed oil', 5],
  ['1006', 'Rice, loose', 0],
  ['2501', 'Salt', 0],
  ['0802', 'Dried nuts', 5],
  ['4820', 'Registers, account books and notebooks', 18],
  ['7102', 'Industrial diamonds, unworked', 0.25],
  ['9026', 'Instruments for measuring flow and level', 18],
  ['9972', 'Rent of buildings', 18],
  ['9967', 'Carriage and other help with transport', 18],
  ['9971', 'Interest and other financial services', 18],
];

/**
 * The whole rate goes into tax_1_per and half of it each into tax_2_per and tax_3_per. For 2202 a
 * rate of 28 gives 28, 14 and 14, with the cess of 12 in tax_4_per and not in gst_per.
 */
export const hsn: HsnRow[] = hsnCodes.map(([code, description, rate, cess = 0], position) => ({
  id: position + 1,
  hsn: code,
  hsn_code: code,
  description,
  gst_per: rate,
  tax_1_per: rate,
  tax_2_per: rate / 2,
  tax_3_per: rate / 2,
  tax_4_per: cess,
}));
