import type { DecimalInput } from './decimal';
import type { TaxType } from './tax-class';
import { type LineRates, type SlotRates, slotRates, wholeRates } from './tax-rates';

export interface TaxDetails<Value = string> extends SlotRates<Value> {
  item_tax_1_amount: Value;
  item_tax_2_amount: Value;
  item_tax_3_amount: Value;
  item_tax_4_amount: Value;
}

/** A document line as forms hold it. Members of a form's own pass through every calculation. */
export interface VoucherLine extends Partial<SlotRates<DecimalInput>> {
  item_id?: number | string | null;
  item_name?: string | null;
  hsn_code?: string | null;
  unit_name?: string | null;
  con_unit_name?: string | null;

  qty?: DecimalInput;
  price?: DecimalInput;
  /** Wins over the amount when above 0. */
  disc_per?: DecimalInput;
  disc_amount?: DecimalInput;
  /** "inclusive" when the price includes GST. */
  tax_type?: string | null;
  box_qty?: DecimalInput;
  total_box?: DecimalInput;

  /**
   * The whole rates of the goods, whatever the tax class of the document makes of them, so that a
   * class chosen by mistake takes no rate away. `setLineRates` writes them; they are never sent.
   */
  gstRate?: number;
  cessRate?: number;
  /** What the tax class makes of the rates: 0 in a document without tax. */
  taxType?: TaxType;
  tax_per?: DecimalInput;
  gst_per?: DecimalInput;

  amount?: DecimalInput;
  item_taxable_amount?: DecimalInput;
  taxable_amount?: DecimalInput;
  tax_amount?: DecimalInput;
  item_tax_amount?: DecimalInput;
  net_amount?: DecimalInput;
  taxDetails?: Partial<TaxDetails<DecimalInput>> | null;

  /** The source document of a line taken from another document. */
  from_vou_name_s?: string | null;
  trans_main_id?: number | string | null;
}

/** What `computeLine` writes into a line: decimal texts with the firm's places. */
export interface ComputedLine extends SlotRates<string> {
  qty: string;
  price: string;
  /** Quantity × price, before the discount. */
  amount: string;
  disc_per: string;
  disc_amount: string;
  item_taxable_amount: string;
  taxable_amount: string;
  tax_per: string;
  gst_per: string;
  tax_amount: string;
  item_tax_amount: string;
  net_amount: string;
  box_qty: string | number;
  total_box: string | number;
  con_unit_name: string;
  taxDetails: TaxDetails;
}

/**
 * What `retaxLines` writes over the texts: numbers, with quantity, price, discount in percent and rates
 * as they came. A line whose rates are still unknown has none of its own.
 */
export interface RetaxedNumbers extends SlotRates {
  qty: number;
  price: number;
  amount: number;
  disc_per: number;
  disc_amount: number;
  taxable_amount: number;
  tax_amount: number;
  net_amount: number;
  tax_per: number;
  gst_per: number;
  gstRate: number | undefined;
  cessRate: number | undefined;
  taxDetails: Overlaid<TaxDetails, SlotRates>;
}

export type RetaxedLine<Line> = Overlaid<
  Line,
  Overlaid<ComputedLine, RetaxedNumbers> & { taxType: TaxType }
>;

/** The members of `Changes` in place of those of `Line`. */
export type Overlaid<Line, Changes> = {
  [Member in keyof Line as Member extends keyof Changes ? never : Member]: Line[Member];
} & Changes;

/**
 * The same as `{ ...line, ...changes }`, which takes a browser several times as long on records of this
 * size. Long documents feel it.
 */
export function overlay<Line extends object, Changes extends object>(
  line: Line,
  changes: Changes,
): Overlaid<Line, Changes> {
  return Object.assign({ ...line }, changes) as unknown as Overlaid<Line, Changes>;
}

/**
 * The rates of a line's goods, as far as anybody has told them. A document without tax has taken them
 * off its lines: a 0 that did not come through `setLineRates` tells nothing.
 */
export function knownRates(line: VoucherLine): LineRates | undefined {
  const rates = wholeRates(line);
  return line.gstRate !== undefined || rates.gst > 0 ? rates : undefined;
}

/** What `setLineRates` writes into a line. */
export interface RatedMembers extends SlotRates {
  gstRate: number;
  cessRate: number;
  taxType: TaxType;
  tax_per: number;
  gst_per: number;
}

/**
 * Gives a line the rates of its goods and the slots that the tax type makes of them. Every product,
 * HSN code or typed rate reaches a line this way, in a document without tax too; amounts follow with
 * `computeLine`.
 */
export function setLineRates<Line extends VoucherLine>(
  line: Line,
  rates: LineRates,
  taxType: TaxType,
): Overlaid<Line, RatedMembers> {
  const slots = slotRates(rates, taxType);
  const shown = taxType === 3 ? 0 : rates.gst;
  const members = {
    gstRate: rates.gst,
    cessRate: rates.cess,
    taxType,
    tax_per: shown,
    gst_per: shown,
  };
  const details = line.taxDetails && { taxDetails: overlay(line.taxDetails, slots) };
  return Object.assign({ ...line }, details, slots, members) as unknown as Overlaid<
    Line,
    RatedMembers
  >;
}
