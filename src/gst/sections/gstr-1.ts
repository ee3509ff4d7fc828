/*
 * Builds the section layouts of GSTR-1 out of columns that are made once and spread into the
 * sections that need them, so a change to a shared column reaches each section that lists it. A
 * column finds its cell by trying member names in the order given, or by a rule of its own. The
 * wrappers `distinct`, `documents`, `ofDocument`, `summed` and `totalled` return copies that also
 * carry a badge or a footer total, which `sectionSummary` and `sectionFooter` work out from the
 * rows. All of this is evaluated when the module loads, so the pieces must stand above
 * `gstr1Sections`.
 */
import type { JsonRecord } from '@/core/json';
import {
  date,
  distinct,
  documents,
  firstSet,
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
 * The outward supplies, section by section as the offline tool of the tax office has them. Rows come with
 * the service's own names or with the short ones of the portal.
 */

const recipient = [
  distinct('No. of Recipients', text('GSTIN/UIN of Recipient', 'gstin', 'ctin', 'tin_no')),
  text('Receiver Name', 'party_name', 'ctin_name', 'receiver_name'),
];

/**
 * With `text` a 0 would turn into an empty cell; `textAsSent` shows it as "0" and leaves the cell
 * empty for null or undefined.
 */
const applicableRate = textAsSent('Applicable % of Tax Rate', 'diff_percent');
const ecommerceGstin = textAsSent('E-Commerce GSTIN', 'etin');
/**
 * The spread comes first so that 'rate' replaces the type set by `number`. A row without a rate
 * shows "0.00", and the column has no total, as rates do not add up.
 */
const rate: GstrSectionColumn = { ...number('Rate', 'gst_per', 'rt', 'rate'), type: 'rate' };
/**
 * Added over all rows, since each rate of an invoice brings its own part: 500 at 5% and 500 at 12%
 * make 1000.00. A `taxable_amount` of 0 counts as present and keeps `txval` from being read.
 */
const taxableValue = summed(
  'Total Taxable Value',
  number('Taxable Value', 'taxable_amount', 'txval', 'taxable_value'),
);
const cessAmount = summed('Total Cess', number('Cess Amount', 'cess_amount', 'csamt'));
const taxed = [rate, taxableValue, cessAmount];

/**
 * The badge counts documents by voucher kind and `id`, not by the number shown here. Two rows with
 * the same kind and id are one invoice; rows without an id count one each.
 */
const invoice = [
  documents('No. of Invoices', text('Invoice Number', 'trans_number', 'inum', 'invoice_no')),
  date('Invoice Date', 'trans_date', 'idt', 'invoice_date'),
];
const originalInvoice = [
  text('Original Invoice Number', 'original_inv_no', 'oinum'),
  date('Original Invoice Date', 'original_inv_date', 'oidt'),
];
/**
 * Without a revised number or date of its own, a row shows its `trans_number` and `trans_date`
 * here.
 */
const revisedInvoice = [
  documents(
    'No. of Invoices',
    text('Revised Invoice Number', 'revised_inv_no', 'trans_number', 'inum'),
  ),
  date('Revised Invoice Date', 'revised_inv_date', 'trans_date', 'idt'),
];
/**
 * Each rate row repeats the value of the whole invoice, so badge and footer take it once per
 * document: 1180 on two rows of one id gives 1180.00, not 2360.00.
 */
const invoiceValue = ofDocument(
  'Total Invoice Value',
  number('Invoice Value', 'net_amount', 'val', 'invoice_value'),
);
const registeredSupply = [
  invoiceValue,
  placeOfSupply,
  reverseCharge,
  applicableRate,
  invoiceType,
  ecommerceGstin,
  ...taxed,
];

const noteNumber = text('Note Number', 'trans_number', 'nt_num', 'note_no');
const noteDate = date('Note Date', 'trans_date', 'nt_dt', 'note_date');
/**
 * As with revised invoices, the number and date of the row itself stand in where no revised ones
 * are given.
 */
const amendedNote = [
  text('Original Note Number', 'original_note_no', 'ont_num'),
  date('Original Note Date', 'original_note_date', 'ont_dt'),
  text('Revised Note Number', 'revised_note_no', 'trans_number', 'nt_num'),
  date('Revised Note Date', 'revised_note_date', 'trans_date', 'nt_dt'),
];
/**
 * Documents are told apart by `vou_name_s` as well as `id`, so a credit note and a debit note that
 * share an id both enter the total.
 */
const noteAmounts = [
  ofDocument('Total Note Value', number('Note Value', 'net_amount', 'val', 'note_value')),
  applicableRate,
  ...taxed,
];
/**
 * Just the title of `invoiceType` changes; key and rule stay the same, so a new tax class there
 * shows up in the notes too.
 */
const registeredNote = [
  noteType,
  placeOfSupply,
  reverseCharge,
  { ...invoiceType, title: 'Note Supply Type' },
  ...noteAmounts,
];
const unregisteredNote = [noteType, placeOfSupply, ...noteAmounts];

const b2csType: GstrSectionColumn = {
  key: '_b2cs_type',
  title: 'Type',
  // `firstSet` gives an empty string when nothing is found, so `||` is needed here; `??` would let
  // the empty string through.
  resolve: (row) => firstSet(row, 'typ') || 'OE',
};
const exportType: GstrSectionColumn = {
  key: '_export_type',
  title: 'Export Type',
  // The tax class goes first: EXPORTGSTACC gives WPAY even if `exp_typ` says WOPAY. Any other
  // class falls to `exp_typ`, and without that to WOPAY.
  resolve: (row) =>
    byTaxClass({ EXPORTGSTACC: 'WPAY' }, row) ?? (firstSet(row, 'exp_typ') || 'WOPAY'),
};
/**
 * Shipping bills are counted by their different numbers, and empty ones are left out, whereas the
 * invoices beside them are counted by id.
 */
const shipping = [
  text('Port Code', 'port_code', 'sbpcode'),
  distinct('No. of Shipping Bill', text('Shipping Bill Number', 'ship_bill_no', 'sbnum')),
  date('Shipping Bill Date', 'ship_bill_date', 'sbdt'),
];

/**
 * The copy keeps the key `_pos`. A section that listed it together with `placeOfSupply` would have
 * two columns of one key, so each section takes one or the other.
 */
const originalPlace = { ...placeOfSupply, title: 'Original Place Of Supply' };
const originalMonth = [
  text('Financial Year', 'financial_year', 'fy'),
  text('Original Month', 'orig_month', 'omon'),
];
/**
 * Title and badge label are replaced after the spread. The total still works, because
 * `computeSummary` holds the column it was made from and needs just its `resolve` and `type`.
 */
const advance = (title: string) => [
  applicableRate,
  rate,
  { ...taxableValue, title, summaryLabel: 'Total Gross Advance' },
  cessAmount,
];
const received = advance('Gross Advance Received');
const adjusted = advance('Gross Advance Adjusted');

/**
 * Both HSN sections use this same array. Here `net_amount` is added over all rows, not once per
 * document as in the invoice sections. The quantity has a footer total but no badge.
 */
const hsnColumns = [
  distinct('No. of HSN', text('HSN', 'hsn_code', 'hsn_sc')),
  text('Description', 'hsn_description', 'desc'),
  {
    key: '_uqc',
    title: 'UQC',
    // Code and description are joined when both are set, as in "NOS-NUMBERS". Otherwise `uqc` is
    // taken, then `unit_name` alone; a description without a name is not shown.
    resolve: (row: JsonRecord) =>
      row.unit_name && row.unit_description
        ? `${row.unit_name}-${row.unit_description}`
        : firstSet(row, 'uqc', 'unit_name'),
  },
  totalled(number('Total Quantity', 'qty')),
  summed('Total Value', number('Total Value', 'net_amount', 'val')),
  rate,
  taxableValue,
  summed('Total Integrated Tax', number('Integrated Tax Amount', 'igst_amount', 'iamt')),
  summed('Total Central Tax', number('Central Tax Amount', 'cgst_amount', 'camt')),
  summed('Total State/UT Tax', number('State/UT Tax Amount', 'sgst_amount', 'samt')),
  cessAmount,
];

/** A row that knows the parts of its numbers is read by them alone, also where they are empty. */
function serial(key: string, title: string, number: string, whole: string): GstrSectionColumn {
  // The parameter `number` is the name of a row member and hides the imported column builder of
  // that name within this function.
  return {
    key,
    title,
    // `in` asks whether the member exists, not what it holds. A row with `trans_prefix` null and
    // `from` "A1" gives an empty cell, and prefix "INV/" with a null number gives "INV/". Since
    // `??` replaces just null and undefined, a number of 0 is kept.
    resolve: (row) =>
      'trans_prefix' in row || number in row
        ? `${row.trans_prefix ?? ''}${row[number] ?? ''}`
        : firstSet(row, whole),
  };
}

/**
 * The keys serve as option values too, and their order is that of the choice. Each section starts
 * with a column that has no total, which leaves its first footer cell free for the row count; a
 * totalled column in that place would displace it.
 */
export const gstr1Sections: GstrSections = {
  b2b: {
    summaryTitle: 'Summary For B2B, SEZ, DE (4A, 4B, 6B, 6C)',
    columns: [...recipient, ...invoice, ...registeredSupply],
  },
  b2ba: {
    summaryTitle: 'Summary For B2BA',
    columns: [...recipient, ...originalInvoice, ...revisedInvoice, ...registeredSupply],
  },
  b2cl: {
    summaryTitle: 'Summary For B2CL (5)',
    columns: [...invoice, invoiceValue, placeOfSupply, applicableRate, ...taxed, ecommerceGstin],
  },
  b2cla: {
    summaryTitle: 'Summary For B2CLA',
    columns: [
      ...originalInvoice,
      originalPlace,
      ...revisedInvoice,
      invoiceValue,
      applicableRate,
      ...taxed,
      ecommerceGstin,
    ],
  },
  b2cs: {
    summaryTitle: 'Summary For B2CS (7)',
    columns: [b2csType, placeOfSupply, applicableRate, ...taxed, ecommerceGstin],
  },
  b2csa: {
    summaryTitle: 'Summary For B2CSA',
    columns: [...originalMonth, placeOfSupply, b2csType, applicableRate, ...taxed, ecommerceGstin],
  },
  cdnr: {
    summaryTitle: 'Summary For CDNR (9B)',
    columns: [...recipient, documents('No. of Notes', noteNumber), noteDate, ...registeredNote],
  },
  cdnra: {
    summaryTitle: 'Summary For CDNRA',
    columns: [...recipient, ...amendedNote, ...registeredNote],
  },
  cdnur: {
    summaryTitle: 'Summary For CDNUR (9B)',
    columns: [
      unregisteredType,
      documents('No. of Notes/Vouchers', noteNumber),
      noteDate,
      ...unregisteredNote,
    ],
  },
  cdnura: {
    summaryTitle: 'Summary For CDNURA',
    columns: [unregisteredType, ...amendedNote, ...unregisteredNote],
  },
  exp: {
    summaryTitle: 'Summary For EXP (6)',
    columns: [exportType, ...invoice, invoiceValue, ...shipping, ...taxed],
  },
  expa: {
    summaryTitle: 'Summary For EXPA',
    columns: [
      exportType,
      ...originalInvoice,
      ...revisedInvoice,
      invoiceValue,
      ...shipping,
      ...taxed,
    ],
  },
  at: {
    summaryTitle: 'Summary For Advance Received (11B)',
    columns: [placeOfSupply, ...received],
  },
  ata: {
    summaryTitle: 'Summary For Amended Tax Liability (Advance Received)',
    columns: [...originalMonth, originalPlace, ...received],
  },
  atadj: {
    summaryTitle: 'Summary For Advance Adjusted (11B)',
    columns: [placeOfSupply, ...adjusted],
  },
  atadja: {
    summaryTitle: 'Summary For Amendment Of Adjustment Advances',
    columns: [...originalMonth, originalPlace, ...adjusted],
  },
  exemp: {
    summaryTitle: 'Summary For Nil Rated, Exempted and Non-GST Outward Supplies (8)',
    columns: [
      text('Description', 'description', 'sply_ty'),
      summed(
        'Total Nil Rated Supplies',
        number('Nil Rated Supplies', 'nill_rate_amount', 'nil_amt'),
      ),
      summed(
        'Total Exempted Supplies',
        number('Exempted (other than nil rated/non GST supply)', 'exe_amount', 'expt_amt'),
      ),
      summed('Total Non-GST Supplies', number('Non-GST Supplies', 'non_gst_amount', 'ngsup_amt')),
    ],
  },
  hsnb2b: { summaryTitle: 'Summary For HSN B2B (12)', columns: hsnColumns },
  hsnb2c: { summaryTitle: 'Summary For HSN B2C (12)', columns: hsnColumns },
  docs: {
    summaryTitle: 'Summary of Documents Issued During the Tax Period (13)',
    columns: [
      text('Nature of Document', 'document', 'doc_num'),
      serial('_doc_from', 'Sr. No. From', 'min_trans_no', 'from'),
      serial('_doc_to', 'Sr. No. To', 'max_trans_no', 'to'),
      summed('Total Number', { ...number('Total Number', 'total_inv', 'totnum'), type: 'int' }),
      summed('Total Cancelled', { ...number('Cancelled', 'total_cnl_inv', 'cancel'), type: 'int' }),
    ],
  },
};

/**
 * Sections without a label here are offered under their key, such as `b2cl`.
 */
export const gstr1SectionOptions = sectionOptions(gstr1Sections, {
  b2b: 'b2b,sez,de',
  hsnb2b: 'hsn(b2b)',
  hsnb2c: 'hsn(b2c)',
});
