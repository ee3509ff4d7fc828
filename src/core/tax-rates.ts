import { firstFilled, textOf } from './answers';
import { addDecimal, toNumber } from './decimal';
import { isRecord, type JsonRecord, recordOf } from './json';
import type { TaxMode, TaxType } from './tax-class';

/** The whole rates of some goods in percent, before a tax class splits them. */
export interface LineRates {
  gst: number;
  cess: number;
}

/** The rates of the four tax slots: IGST, CGST, SGST, CESS. */
export interface SlotRates<Rate = number> {
  tax_1_per: Rate;
  tax_2_per: Rate;
  tax_3_per: Rate;
  tax_4_per: Rate;
}

/** A rate split for a tax class: IGST, CGST, SGST, CESS. */
export interface TaxRates {
  tax1: number;
  tax2: number;
  tax3: number;
  tax4: number;
}

const igstNames = ['tax_1_per', 'igst_per'];
const cgstNames = ['tax_2_per', 'cgst_per'];
const sgstNames = ['tax_3_per', 'sgst_per'];
const cessNames = ['tax_4_per', 'cess_per'];
const slotNames = [...igstNames, ...cgstNames, ...sgstNames, ...cessNames];

/** The first rate above 0 under any of the names. */
function rateOf(record: JsonRecord, names: readonly string[]): number {
  for (const name of names) {
    const rate = toNumber(record[name]);
    if (rate > 0) return rate;
  }
  return 0;
}

/**
 * The rates of a line, an HSN row or a product, whichever of their names it uses. The halves come
 * after the totals, because stored halves may have been rounded.
 */
export function wholeRates(record: object | null | undefined): LineRates {
  const source = (record ?? {}) as JsonRecord;
  if (typeof source.gstRate === 'number') {
    return { gst: source.gstRate, cess: toNumber(source.cessRate) };
  }
  const hasSlots = slotNames.some((name) => textOf(source[name]) !== '');
  const slots = !hasSlots && isRecord(source.taxDetails) ? source.taxDetails : source;
  const gst =
    rateOf(slots, igstNames) ||
    rateOf(source, ['gst_per']) ||
    bothHalves(rateOf(slots, cgstNames), rateOf(slots, sgstNames)) ||
    rateOf(source, ['tax_per']);
  return { gst, cess: rateOf(slots, cessNames) };
}

/** Whether a record names a GST rate at all: a rate of 0 is one, too. */
export function tellsRate(record: object): boolean {
  const source = record as JsonRecord;
  const names = [...igstNames, ...cgstNames, ...sgstNames, 'gst_per', 'tax_per'];
  return [source, recordOf(source.taxDetails)].some((each) => firstFilled(each, names) !== '');
}

/** CGST and SGST are always the same, so one of them tells the other. */
function bothHalves(cgst: number, sgst: number): number {
  return addDecimal(cgst || sgst, sgst || cgst);
}

/** The slots of a tax type, halves exact: 0.25 % within the state is 0.125 twice. */
export function slotRates({ gst, cess }: LineRates, taxType: TaxType): SlotRates {
  // Halving is the one division that a number takes without any loss.
  const half = taxType === 1 ? gst / 2 : 0;
  return {
    tax_1_per: taxType === 2 ? gst : 0,
    tax_2_per: half,
    tax_3_per: half,
    tax_4_per: taxType === 3 ? 0 : cess,
  };
}

/**
 * Slots that were typed one by one, as a line keeps them. IGST is what is charged: beside one of another
 * rate, CGST and SGST are left over from before.
 */
export function settledSlots(slots: SlotRates): SlotRates {
  const isOther = slots.tax_1_per > 0 && slots.tax_1_per !== halvesOf(slots);
  return isOther ? { ...slots, tax_2_per: 0, tax_3_per: 0 } : slots;
}

/**
 * The slots by which a line is charged. IGST that was typed into a line within the state is charged as
 * IGST; only where the slots name a rate twice, whole and in halves, or leave it to the total, does the
 * tax type decide.
 */
export function chargedSlots(line: SlotRates & { gst_per: number }, taxType: TaxType): SlotRates {
  const { tax_1_per, tax_2_per, tax_3_per, tax_4_per, gst_per } = line;
  const slots = settledSlots({ tax_1_per, tax_2_per, tax_3_per, tax_4_per });
  if (tax_1_per !== halvesOf(slots)) return slots;
  return slotRates({ gst: tax_1_per || gst_per, cess: tax_4_per }, taxType);
}

function halvesOf({ tax_2_per, tax_3_per }: SlotRates): number {
  return addDecimal(tax_2_per, tax_3_per);
}

const typeOfMode: Record<TaxMode, TaxType> = { local: 1, central: 2, none: 3 };

/** The rates of a record as a tax class splits them; without a record there are none. */
export function splitTaxRates(record: object | null | undefined, mode: TaxMode): TaxRates {
  const slots = slotRates(wholeRates(record), typeOfMode[mode]);
  return {
    tax1: slots.tax_1_per,
    tax2: slots.tax_2_per,
    tax3: slots.tax_3_per,
    tax4: slots.tax_4_per,
  };
}
