import type { Row } from '../books';
import { ledgerIds } from './ledgers';

export interface TaxClassRow extends Row {
  tax_class: string;
  tax_class_name: string;
  /** 1 within the state, 2 between states, 3 no tax. */
  tax_type: 1 | 2 | 3;
  /** 1 purchase, 2 sales. */
  sp_type: 1 | 2;
  /** The ledger that it sells to or buys from. */
  sp_acc_id: number;
}

type TaxClassTuple = [id: number, code: string, name: string, type: 1 | 2 | 3];

const purchaseClasses: TaxClassTuple[] = [
  [1, 'PURGSTACC', 'Purchase Local GST', 1],
  [2, 'PURIGSTACC', 'Purchase Central GST', 2],
  [3, 'PURTFACC', 'Purchase Local Tax Free', 3],
  [4, 'PURCTFACC', 'Purchase Central Tax Free', 3],
  [5, 'PURURDGSTACC', 'Purchase Local (URP)', 1],
  [6, 'IMPORTACC', 'Import', 2],
];

const salesClasses: TaxClassTuple[] = [
  [9, 'SALESGSTACC', 'Sales Local GST', 1],
  [10, 'SALESIGSTACC', 'Sales Central GST', 2],
  [11, 'SALESTFACC', 'Sales Local Tax Free', 3],
  [12, 'SALESCTFACC', 'Sales Central Tax Free', 3],
  [13, 'SALESGSTACC', 'Sales Local GST (URP)', 1],
  [14, 'EXPORTGSTACC', 'Export With Payment', 2],
  [15, 'EXPORTTFACC', 'Export Without Payment', 3],
];

const classesOf = (side: 1 | 2, classes: TaxClassTuple[]): TaxClassRow[] =>
  classes.map(([id, tax_class, tax_class_name, tax_type], position) => ({
    id,
    tax_class,
    tax_class_name,
    tax_type,
    sp_type: side,
    sp_acc_id: side === 1 ? ledgerIds.purchase : ledgerIds.sales,
    is_default: position === 0 ? 1 : 0,
    is_active: 1,
  }));

export const taxClasses = [...classesOf(1, purchaseClasses), ...classesOf(2, salesClasses)];

export interface HsnRow extends Row {
  hsn: string;
  gst_per: number;
  tax_1_per: number;
  tax_2_per: number;
  tax_3_per: number;
  tax_4_per: number;
}

const hsnCodes: [hsn: string, description: string, rate: number, cess?: number][] = [
  ['8504', 'Transformers, inverters and UPS', 18],
  ['8536', 'Switches, sockets and plugs', 18],
  ['8544', 'Insulated wire and cable', 18],
  ['8539', 'LED lamps and tubes', 12],
  ['8414', 'Fans', 18],
  ['8467', 'Power tools for working in the hand', 18],
  ['8205', 'Hand tools', 18],
  ['8201', 'Spades, shovels and other garden tools', 0],
  ['3208', 'Paints and varnishes', 18],
  ['3506', 'Glues and adhesives', 18],
  ['2523', 'Portland cement', 28],
  ['8415', 'Air conditioners', 28],
  ['2202', 'Aerated waters with added sugar', 28, 12],
  ['0902', 'Tea', 5],
  ['1512', 'Sunflower and cotton-seed oil', 5],
  ['1006', 'Rice, loose', 0],
  ['2501', 'Salt', 0],
  ['0802', 'Dried nuts', 12],
  ['4820', 'Registers, account books and notebooks', 12],
  ['7102', 'Industrial diamonds, unworked', 0.25],
  ['9026', 'Instruments for measuring flow and level', 18],
  ['9972', 'Rent of buildings', 18],
  ['9967', 'Carriage and other help with transport', 18],
  ['9971', 'Interest and other financial services', 18],
];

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
