/*
 * Builds the section layouts of GSTR-2 from the same column builders and derived columns as
 * GSTR-1. Most sections with documents end in a block from `taxAndCredit`: rate, taxable value,
 * the taxes paid, eligibility, and the credit availed. `ofTaxes` turns a list of taxes into
 * columns, and the options of `taxAndCredit` decide which taxes appear and whether a row's tax
 * counts as credit. Badges and footers are computed later from the rows through the functions
 * stored in the columns.
 */
import { normalizeDecimal } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import {
  date,
  distinct,
  documents,
  type GstrSectionColumn,
  number,
  ofDocument,
  summed,
  text,
  textAsSent,
  totalled,
} from './columns';
import {
  byTaxClass,
  invoiceType,
  noteType,
  placeOfSupply,
  reverseCharge,
  unregisteredType,
} from './derived-columns';
import { type GstrSections, sectionOptions } from './section-layout';

/**
 * The inward supplies, section by section as the offline tool of the tax office has them. Their rows come
 * with the service's own names.
 */

const supplierGstin = text('GSTIN of Supplier', 'gstin');
const invoiceDate = date('Invoice Date', 'trans_date');
/**
 * The rows of one invoice repeat `net_amount`, so its totals take it once per document, while the
 * taxable value below is added over all rows.
 */
const invoiceValue = ofDocument('Total Invoice Value', number('Invoice Value', 'net_amount'));
const rate: GstrSectionColumn = { ...number('Rate', 'gst_per', 'rt'), type: 'rate' };
const taxableValue = summed(
  'Total Taxable Value',
  number('Taxable Value', 'taxable_amount', 'txval'),
);
const supplyType: GstrSectionColumn = {
  key: '_supply_type',
  title: 'Supply Type',
  // `Number` lets 1 and "1" both mean Intra State. Everything else, a missing `gst_type` included,
  // reads as Inter State.
  resolve: ({ gst_type }) => (Number(gst_type) === 1 ? 'Intra State' : 'Inter State'),
};

/**
 * The keys are more than labels: `ofTaxes` appends `_amount` to them to find the row member, so
 * `cgst` reads `cgst_amount`. The values become part of column titles and badge labels.
 */
const taxNames = {
  igst: 'Integrated Tax',
  cgst: 'Central Tax',
  sgst: 'State/UT Tax',
  cess: 'Cess',
};
type Tax = keyof typeof taxNames;
/**
 * The order here is the order of the columns. A tax added to `taxNames` widens the type `Tax` but
 * gets no column until it is listed here as well.
 */
const allTaxes: readonly Tax[] = ['igst', 'cgst', 'sgst', 'cess'];

/** A column for each tax. */
function ofTaxes(
  taxes: readonly Tax[],
  columnOf: (name: string, field: string, tax: Tax) => GstrSectionColumn,
): GstrSectionColumn[] {
  // For `cgst` the callback receives "Central Tax", "cgst_amount" and "cgst". The last one lets a
  // second column on the same member have a key of its own.
  return taxes.map((tax) => columnOf(taxNames[tax], `${tax}_amount`, tax));
}

/**
 * A row counts as eligible unless `itc` is exactly "Ineligible". A row without `itc` therefore
 * gets its credit, in line with the "Inputs" that the eligibility column shows for it by default.
 */
const isEligible = ({ itc }: JsonRecord) => itc !== 'Ineligible';
/**
 * For the notes, whose credit columns stay in the table but show 0.00 whatever the row says.
 */
const never = () => false;

/** The tax of a row, and what of it is claimed as input tax credit. */
function taxAndCredit({ taxes = allTaxes, eligibility = 'Inputs', isClaimed = isEligible } = {}) {
  // All four taxes give eleven columns: rate, taxable value, four paid, eligibility, four availed.
  // `eligibility` is just the text for rows without `itc` and has no effect on the credit; that is
  // up to `isClaimed`.
  return [
    rate,
    taxableValue,
    ...ofTaxes(taxes, (name, field) => summed(`Total ${name} Paid`, number(`${name} Paid`, field))),
    textAsSent('Eligibility For ITC', 'itc', eligibility),
    ...ofTaxes(taxes, (name, field, tax) =>
      summed(`Total Availed ITC ${name}`, {
        key: `aitc_${tax}`,
        title: `Availed ITC ${name}`,
        type: 'number',
        // An unclaimed row yields 0 rather than nothing, so its cell reads 0.00 and the total
        // leaves its tax out. With 90 on an eligible and 90 on an ineligible row, paid is 180.00
        // and availed 90.00. The key `aitc_…` keeps this column apart from the paid one, whose key
        // is the member name.
        resolve: (row) => (isClaimed(row) ? normalizeDecimal(row[field]) : 0),
      }),
    ),
  ];
}

/**
 * Made once and spread into both import sections, which show integrated tax and cess but neither
 * central nor state tax.
 */
const importCredit = taxAndCredit({ taxes: ['igst', 'cess'] });

/**
 * "C" for a credit note and otherwise what `noteType` finds, with "D" as the last resort;
 * `entry_type` is consulted when `vou_name_s` is null or missing.
 */
const documentType: GstrSectionColumn = { ...noteType, title: 'Document Type' };
/**
 * Shared by both note sections. "Pre GST" and the reason are fixed texts that do not look at the
 * row, hence their keys with a leading `_`, which name no member of it.
 */
const correctedDocument: GstrSectionColumn[] = [
  text('Invoice/Advance Payment Voucher Number', 'doc_no'),
  date('Invoice/Advance Payment Voucher Date', 'doc_date'),
  { key: '_pre_gst', title: 'Pre GST', resolve: () => 'N' },
  documentType,
  { key: '_reason', title: 'Reason For Issuing Document', resolve: () => '07-Others' },
  supplyType,
];

/**
 * The `itcr` section has footer totals but no badges, so `sectionSummary` returns an empty list
 * for it. The two advance sections read the same members, `taxable_amount` and `cess_amount`,
 * under different titles.
 */
export const gstr2Sections: GstrSections = {
  b2b: {
    summaryTitle: 'Summary Of Supplies From Registered Suppliers B2B (3)',
    columns: [
      distinct('No. of Recipients', supplierGstin),
      documents('No. of Invoices', text('Invoice Number', 'trans_number')),
      invoiceDate,
      invoiceValue,
      placeOfSupply,
      reverseCharge,
      invoiceType,
      ...taxAndCredit(),
    ],
  },
  b2bur: {
    summaryTitle: 'Summary Of Supplies From Unregistered Suppliers B2BUR (4B)',
    columns: [
      text('Supplier Name', 'party_name'),
      documents(
        'No. of Invoices (Of Reg Recipient)',
        text('Invoice Number', 'doc_no', 'trans_number'),
      ),
      date('Invoice Date', 'doc_date', 'trans_date'),
      invoiceValue,
      placeOfSupply,
      supplyType,
      ...taxAndCredit(),
    ],
  },
  imps: {
    summaryTitle: 'Summary For IMPS (4C)',
    columns: [
      documents(
        'No. of Invoices (Of Reg Recipient)',
        text('Invoice Number of Reg Recipient', 'trans_number'),
      ),
      invoiceDate,
      invoiceValue,
      placeOfSupply,
      ...importCredit,
    ],
  },
  impg: {
    summaryTitle: 'Summary For IMPG (5)',
    columns: [
      text('Port Code', 'port_code'),
      documents('No. of Bill of Entry', text('Bill Of Entry Number', 'trans_number')),
      date('Bill Of Entry Date', 'trans_date'),
      ofDocument('Total Bill of Entry Value', number('Bill Of Entry Value', 'net_amount')),
      {
        key: '_impg_doc_type',
        title: 'Document Type',
        // Any class but IMPORTACC, a missing one included, counts as received from SEZ.
        resolve: (row) => byTaxClass({ IMPORTACC: 'Imports' }, row) ?? 'Received from SEZ',
      },
      text('GSTIN Of SEZ Supplier', 'gstin'),
      ...importCredit,
    ],
  },
  cdnr: {
    summaryTitle: 'Summary For CDNR (6C)',
    columns: [
      distinct('No. of Supplier', supplierGstin),
      documents('No. of Notes/Vouchers', text('Note/Refund Voucher Number', 'trans_number')),
      date('Note/Refund Voucher Date', 'trans_date'),
      ...correctedDocument,
      ofDocument('Total Note/Voucher Value', number('Note/Refund Voucher Value', 'net_amount')),
      ...taxAndCredit({ isClaimed: never }),
    ],
  },
  cdnur: {
    summaryTitle: 'Summary For CDNUR (6C)',
    columns: [
      documents('No of Notes/Vouchers', text('Note/Voucher Number', 'trans_number')),
      date('Note/Voucher Date', 'trans_date'),
      ...correctedDocument,
      { ...unregisteredType, title: 'Invoice Type' },
      ofDocument('Total Note/Refund Voucher Value', number('Note/Voucher Value', 'net_amount')),
      ...taxAndCredit({ eligibility: '', isClaimed: never }),
    ],
  },
  at: {
    summaryTitle: 'Summary For Tax Liability on Advance Paid Under Reverse Charge (10A)',
    columns: [
      placeOfSupply,
      supplyType,
      summed('Total Gross Advance Paid', number('Gross Advance Paid', 'taxable_amount')),
      summed('Total Cess', number('Cess Amount', 'cess_amount')),
    ],
  },
  atadj: {
    summaryTitle: 'Summary For Adjustment of Advance Tax Paid Earlier (10B)',
    columns: [
      placeOfSupply,
      supplyType,
      summed(
        'Total Gross Advance Adjusted',
        number('Gross Advance Paid to be Adjusted', 'taxable_amount'),
      ),
      summed('Total Cess Adjusted', number('Cess Adjusted', 'cess_amount')),
    ],
  },
  exemp: {
    summaryTitle: 'Summary For Composition, Nil Rated, Exempted and Non-GST Inward Supplies (7)',
    columns: [
      text('Description', 'description'),
      summed(
        'Total Composition taxable person',
        number('Composition Taxable Person', 'compo_amount'),
      ),
      summed('Total Nil Rated Supplies', number('Nil Rated Supplies', 'nill_rate_amount')),
      summed(
        'Total Exempted Supplies',
        number('Exempted (other than nil rated/non GST supply)', 'exe_amount'),
      ),
      summed('Total Non-GST Supplies', number('Non-GST Supplies', 'non_gst_amount')),
    ],
  },
  itcr: {
    summaryTitle: 'Summary For Input Tax Credit Reversal/Reclaim (11)',
    columns: [
      text('Description for reversal of ITC', 'description'),
      text('To be added or reduced from output liability', 'action'),
      ...ofTaxes(allTaxes, (name, field) => totalled(number(`ITC ${name} Amount`, field))),
    ],
  },
  hsnsum: {
    summaryTitle: 'Summary For HSN (13)',
    columns: [
      distinct('No. of HSN', text('HSN', 'hsn_code')),
      text('Description', 'hsn_description'),
      text('UQC', 'unit_name'),
      totalled(number('Total Quantity', 'qty')),
      summed('Total Value', number('Total Value', 'net_amount')),
      taxableValue,
      ...ofTaxes(allTaxes, (name, field) =>
        summed(`Total ${name}`, number(`${name} Amount`, field)),
      ),
    ],
  },
};

/**
 * No labels are passed, so each option shows its key.
 */
export const gstr2SectionOptions = sectionOptions(gstr2Sections);
