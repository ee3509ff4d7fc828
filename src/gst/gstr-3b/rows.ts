/*
 * Turns the answer of the GSTR-3B service into the ordered lines of the form, and formats their
 * amounts. Each builder reads its blocks by name, makes lines that carry amounts, and mixes them
 * with headings that carry none. Totals are summed here from a chosen set of those lines, so what
 * is displayed and what is counted are two separate decisions. The section on a line is the name
 * by which its vouchers are asked for later.
 */
import { textOf } from '@/core/answers';
import { isRecord, recordOf } from '@/core/json';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatIndianNumber } from '@/shared/report/formats';
import {
  type GstAmountName,
  type GstAmounts,
  gstAmountsOf,
  isGstAmount,
  sumGstAmounts,
} from '../amounts';

/** The lines of GSTR-3B, numbered and worded as its form has them. The service sends amounts alone. */

/** Whose vouchers can be listed. */
export type Gst3bSection = (typeof gst3bSections)[number];

/**
 * The union type is derived from this list, so a new section is added here. The names travel in
 * the address of the voucher list. Several are also the keys of blocks in the answer, and renaming
 * one of those would make its line read nothing.
 */
export const gst3bSections = [
  'outward_taxable',
  'cdn_sales_reg',
  'zero_rated',
  'nil_exempt',
  'inward_rcm',
  'non_gst',
  'itc_import_goods',
  'itc_import_services',
  'itc_inward_rcm',
  'all_other_itc',
  'cndn_purc_reg',
  'itc_reversed_others',
  'ineligible_itc',
  'inward_exempt_intra',
  'inward_exempt_inter',
] as const;

/**
 * The difference between a missing amount and a zero matters: the first leaves a blank cell, the
 * second a dash or, in a total, 0.00. The id serves as a key in the table, so it must be unique
 * within a part.
 */
export interface Gstr3bRow {
  id: string;
  kind: 'section' | 'subheader' | 'data' | 'total';
  particulars: string;
  /** What a line does not have leaves its cell empty. */
  amounts?: Partial<GstAmounts>;
  /** Place of supply. */
  pos?: string;
  /** The vouchers behind it. */
  drilldownSection?: Gst3bSection;
  /** Others that can be looked at from here. */
  extraChip?: { label: string; section: Gst3bSection };
}

/**
 * Has every amount filled in, which is what totalRow and whenFilled rely on. Headings and the
 * state lines do not qualify.
 */
interface AmountRow extends Gstr3bRow {
  amounts: GstAmounts;
}

/**
 * The block may be missing altogether; its amounts then count as nothing and the line reads as
 * dashes. Without a section the line cannot be opened.
 */
function dataRow(
  id: string,
  particulars: string,
  block: unknown,
  drilldownSection?: Gst3bSection,
): AmountRow {
  return { id, kind: 'data', particulars, amounts: gstAmountsOf(block), drilldownSection };
}

function totalRow(id: string, particulars: string, rows: readonly AmountRow[]): AmountRow {
  return { id, kind: 'total', particulars, amounts: sumGstAmounts(rows.map((row) => row.amounts)) };
}

/** Some lines are there only when they say something. */
function whenFilled(row: AmountRow): AmountRow[] {
  // One amount that counts is enough to keep the line, so 0.01 of cess alone does. The result is a
  // list of one or none, ready to be spread among the other lines.
  return Object.values(row.amounts).some(isGstAmount) ? [row] : [];
}

/** Part A, tables 3.1 and 3.2. */
export function buildGstr3bOutwardRows({ table_3_1, table_3_2 }: ReportAnswer): Gstr3bRow[] {
  const blocks = recordOf(table_3_1);
  // The one name does three jobs: it forms the id, finds the block in the answer and names the
  // vouchers. For nil_exempt the id becomes 3_1-nil_exempt.
  const line = (name: Gst3bSection, particulars: string) =>
    dataRow(`3_1-${name}`, particulars, blocks[name], name);
  // These four lines are held in constants because they are needed twice, for display and for the
  // total. Zero-rated and non-GST supplies are built in place below and so stay out of the sum.
  const taxable = line('outward_taxable', '(a) Outward Taxable Supply');
  const notes = line('cdn_sales_reg', 'Credit/Debit Note - Sales - Registered');
  const exempt = line('nil_exempt', '(c) Nill/Exempted Supply (Other Then Export)');
  const reverseCharge = line('inward_rcm', '(d) Inward Supplies (Liable to Reverse Charge)');
  return [
    {
      id: 'sec-3-1',
      kind: 'section',
      particulars: '3.1 Detail of Outward Supplies and Inward Supplies Liable to reverse charge',
    },
    taxable,
    notes,
    ...whenFilled(line('zero_rated', '(b) Outward Taxable Supplies (Zero Rated)')),
    exempt,
    reverseCharge,
    ...whenFilled(line('non_gst', '(e) Non-GST Outward Supplies')),
    {
      id: 'sec-3-2',
      kind: 'section',
      particulars:
        '3.2 of the supply shown in 3.1 (a), Detail of inter-state supply made to unregistered person, composition taxable person and Consumer.',
    },
    ...interStateRows(table_3_2),
    totalRow('outward-total', 'Outward Total', [taxable, notes, exempt, reverseCharge]),
  ];
}

/** Each state once. These supplies stand in 3.1 already. */
function interStateRows(table: unknown): Gstr3bRow[] {
  const { unregistered_supplies: states } = recordOf(table);
  if (!Array.isArray(states)) return [];
  // Entries that are not records are dropped before the numbering, so the ids run on without gaps:
  // of a null and one state, the state becomes 3_2-0.
  return states.filter(isRecord).map((state, index) => {
    // Tax between states is IGST, so the other taxes are left off the line and their cells stay
    // blank. The place joins code and name, passes over whichever is empty, and falls back to a
    // dash.
    const { taxable, igst } = gstAmountsOf(state);
    const place = [state.place_of_supply, state.state_name].map(textOf).filter(Boolean);
    return {
      id: `3_2-${index}`,
      kind: 'data',
      particulars: 'Inter State Supply To Unregistered Person',
      amounts: { taxable, igst },
      pos: place.join(' - ') || '-',
    };
  });
}

/** Part B, tables 4 and 5. The two "(2) Others" differ by a full stop. */
export function buildGstr3bInwardRows({ table_4, table_5 }: ReportAnswer): Gstr3bRow[] {
  const credit = recordOf(table_4);
  const exempt = recordOf(table_5);
  // Works as in part A, with the name as id, key and section at once. The lines whose block has
  // another name than their section call dataRow directly.
  const line = (name: Gst3bSection, particulars: string) =>
    dataRow(`4-${name}`, particulars, credit[name], name);
  const reverseCharge = line('itc_inward_rcm', '(3) Inward Supplies (Liable to Reverse Charge)');
  const others = line('all_other_itc', '(5) All Other ITC');
  // The answer calls this block itc_reversed, while its vouchers are asked for as
  // itc_reversed_others.
  const reversed = dataRow(
    '4-itc_reversed',
    '(2) Others',
    credit.itc_reversed,
    'itc_reversed_others',
  );
  const ineligible = line('ineligible_itc', '(2) Others.');
  // The two lines of table 5 also differ in both names, and their blocks come from the other table
  // of the answer.
  const withinState = dataRow(
    '5-intra',
    'Exempt and Nil Rated Supply Intra-State',
    exempt.intra_state_supplies,
    'inward_exempt_intra',
  );
  const betweenStates = dataRow(
    '5-inter',
    'Exempt and Nil Rated Supply Inter-State',
    exempt.inter_state_supplies,
    'inward_exempt_inter',
  );
  // The chip goes on a copy of the line, and the total takes the line without it. The rule 42 and
  // 43 line has no amounts, so its cells are blank and not dashes. Net ITC is the service's own
  // figure, not worked out from the lines above it, and has no vouchers to open. Imports and net
  // ITC are not among the six lines that are summed.
  return [
    { id: 'sec-4', kind: 'section', particulars: '4. Eligible ITC' },
    ...whenFilled(line('itc_import_goods', '(1) Import of Goods')),
    ...whenFilled(line('itc_import_services', '(2) Import of Services')),
    reverseCharge,
    { ...others, extraChip: { label: 'Purchase C/D Note', section: 'cndn_purc_reg' } },
    { id: '4-sub-b', kind: 'subheader', particulars: '(B) ITC Reversed' },
    { id: '4-rule-42-43', kind: 'data', particulars: '(1) As Per Rule 42&43' },
    reversed,
    { id: '4-sub-d', kind: 'subheader', particulars: '(D) Ineligible ITC' },
    ineligible,
    dataRow('4-net_itc', 'Net ITC Available', credit.net_itc_available),
    {
      id: 'sec-5',
      kind: 'section',
      particulars: '5. Value of Exempt, Nil-Rated and Non-GST inward supplies',
    },
    withinState,
    betweenStates,
    totalRow('inward-total', 'Inward Total', [
      reverseCharge,
      others,
      reversed,
      ineligible,
      withinState,
      betweenStates,
    ]),
  ];
}

/** Nothing is a dash on a line, but a figure in a total. */
export function formatGstr3bCell({ kind, amounts }: Gstr3bRow, name: GstAmountName): string {
  const amount = amounts?.[name];
  // Covers both a heading, which has no amounts, and a line that lacks this one. It has to come
  // before the test for zero, or both would read as a dash.
  if (amount === undefined) return '';
  return kind === 'total' || isGstAmount(amount) ? formatIndianNumber(amount) : '-';
}
