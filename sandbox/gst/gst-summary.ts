/*
 * Sorts the supplies of a period into the lines of the return and adds them up. Sales and
 * purchases pass through countedSupplies, which gives notes their sign, and then get the names of
 * their lines from outwardLines or inwardLines. The whole return and the list of vouchers behind
 * one line both read the lookup made by linesOf, so a total and its vouchers come from the same
 * rows. Nothing is kept between calls.
 */
import { multiplyDecimal, sumDecimals } from '@/core/decimal';
import type { Gst3bSection } from '@/gst/gstr-3b/rows';
import { portalPeriodOf } from '@/gst/return-periods';
import type { Desk } from '../desk';
import { groupsOf } from '../grouped';
import {
  correctedSupplies,
  type ReturnKind,
  type ReturnQuery,
  type Supply,
  sumsOf,
  supplies,
  taxedAmounts,
} from './gst-returns';

/** GSTR-3B: what stands behind each line of this return, and what it adds up to. */

export interface SummaryQuery extends ReturnQuery {
  /** 2 for what the suppliers have filed, anything else for what stands in the books. */
  report_type?: string;
}

export function summaryReturn(desk: Desk, query: SummaryQuery) {
  const lines = linesOf(desk, query);
  const block = (section: Gst3bSection) => sumsOf(lines(section));
  // The net credit below is the sum of exactly the blocks in this object, so a block added here
  // raises it. Reversed and ineligible credit are told separately for that reason.
  const credit = {
    itc_import_goods: block('itc_import_goods'),
    itc_import_services: block('itc_import_services'),
    itc_inward_rcm: block('itc_inward_rcm'),
    all_other_itc: block('all_other_itc'),
  };
  return {
    gstin: desk.firm.gstin,
    fp: portalPeriodOf(query.from_date ?? ''),
    table_3_1: {
      outward_taxable: block('outward_taxable'),
      cdn_sales_reg: block('cdn_sales_reg'),
      zero_rated: block('zero_rated'),
      nil_exempt: block('nil_exempt'),
      inward_rcm: block('inward_rcm'),
      non_gst: block('non_gst'),
    },
    table_3_2: { unregistered_supplies: soldToOtherStates(lines('outward_taxable')) },
    table_4: {
      ...credit,
      itc_reversed: block('itc_reversed_others'),
      net_itc_available: sumsOf(Object.values(credit)),
      ineligible_itc: block('ineligible_itc'),
    },
    table_5: {
      intra_state_supplies: block('inward_exempt_intra'),
      inter_state_supplies: block('inward_exempt_inter'),
    },
  };
}

/** The vouchers behind a line, each once whatever its rates. */
export function summaryVouchers(desk: Desk, section: string, query: SummaryQuery) {
  const rows = linesOf(desk, query)(section);
  // The key needs the voucher name because ids are only compared within one kind of voucher. An
  // invoice at 5% and 18% arrives as two rows and leaves as one record with summed taxes. Its
  // net_amount is taken from the first row, as each row already bears that of the whole invoice:
  // 1,000 stays 1,000 and does not become 2,000.
  const records = groupsOf(rows, ({ vou_name_s, id }) => `${vou_name_s} ${id}`).map((rates) => ({
    ...rates[0],
    ...sumsOf(rates),
  }));
  const net_amount = sumDecimals(records.map((record) => record.net_amount));
  return { records, totals: { ...sumsOf(records), net_amount } };
}

function linesOf(desk: Desk, query: SummaryQuery) {
  const bought = countedSupplies(desk, 'gstr-2', query);
  const inward = query.report_type === '2' ? filedSupplies(bought) : bought;
  const rows = [
    ...countedSupplies(desk, 'gstr-1', query).map((row) => ({ row, lines: outwardLines(row) })),
    ...inward.map((row) => ({ row, lines: inwardLines(row) })),
  ];
  // A supply may stand in several lines and is then returned for each of them, as a PURURD
  // purchase is for inward_rcm and itc_inward_rcm.
  return (section: string) =>
    rows.filter(({ lines }) => lines.some((line) => line === section)).map(({ row }) => row);
}

/** Invoices, and the notes on them with the sign that they have among invoices. */
export function countedSupplies(desk: Desk, kind: ReturnKind, query: ReturnQuery): Supply[] {
  // A credit note takes back a sale and a debit note takes back a purchase; the other kind of note
  // adds to its side. A sale of 1,000 with a credit note of 200 thus counts 800.
  const takenBack = kind === 'gstr-1' ? 'CN' : 'DN';
  const notes = correctedSupplies(desk, kind, query).map((note) =>
    note.vou_name_s === takenBack ? negative(note) : note,
  );
  return [...supplies(desk, kind, query), ...notes];
}

function negative(note: Supply): Supply {
  const amounts = [...taxedAmounts, 'net_amount'] as const;
  const turned = amounts.map((name) => [name, multiplyDecimal(note[name], -1)]);
  return { ...note, ...Object.fromEntries(turned) };
}

/** The suppliers of the two latest invoices have not filed them yet. */
function filedSupplies(bought: readonly Supply[]): Supply[] {
  const invoices = bought.filter(({ vou_name_s, gstin }) => vou_name_s === 'PurInv' && gstin);
  // An invoice has one row for each rate, so ids are made unique before the last two are taken.
  // This relies on the newest purchases standing last in the list. Invoices from suppliers without
  // a GSTIN are not among the candidates and stay in.
  const late = [...new Set(invoices.map(({ id }) => id))].slice(-2);
  return bought.filter(({ vou_name_s, id }) => vou_name_s !== 'PurInv' || !late.includes(id));
}

const isNote = ({ vou_name_s }: Supply) => vou_name_s === 'CN' || vou_name_s === 'DN';

function outwardLines(supply: Supply): Gst3bSection[] {
  const { tax_class, gstin, gst_per } = supply;
  // The order of these checks decides. A note to a registered buyer goes to its own line even for
  // an export, while one without a GSTIN falls through and lowers the line of its sale. Exports,
  // SEZ and NONGST supplies must be told before the rate, or those at 0% would end up as
  // nil_exempt.
  if (isNote(supply) && gstin) return ['cdn_sales_reg'];
  if (/EXPORT|SEZ/.test(tax_class)) return ['zero_rated'];
  if (tax_class.includes('NONGST')) return ['non_gst'];
  return [gst_per === 0 ? 'nil_exempt' : 'outward_taxable'];
}

function inwardLines(supply: Supply): Gst3bSection[] {
  const { tax_class, gstin, gst_per, itc } = supply;
  if (tax_class.startsWith('IMPORT')) return ['itc_import_goods'];
  // This stands before the check of the rate, so such a purchase counts here even at 0%.
  if (tax_class.startsWith('PURURD')) return ['inward_rcm', 'itc_inward_rcm'];
  if (gst_per === 0) {
    return [/IGST|CTF/.test(tax_class) ? 'inward_exempt_inter' : 'inward_exempt_intra'];
  }
  if (itc === 'Ineligible') return ['ineligible_itc'];
  return isNote(supply) && gstin ? ['all_other_itc', 'cndn_purc_reg'] : ['all_other_itc'];
}

/** To people without a GSTIN, state by state. */
function soldToOtherStates(taxable: readonly Supply[]) {
  const sold = taxable.filter(({ gstin, gst_type }) => !gstin && gst_type === 2);
  return groupsOf(sold, ({ party_state_code }) => party_state_code).map((rows) => {
    const { party_state_code: place_of_supply, state_name } = rows[0];
    const { taxable_amount, igst_amount } = sumsOf(rows);
    return { place_of_supply, state_name, taxable_amount, igst_amount };
  });
}
