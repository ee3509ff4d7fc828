/*
 * Describes the entry forms of two vouchers whose lines are ledger accounts and not goods: a
 * supplier's bill and a bill the firm writes itself. What differs between them sits in two
 * GstVoucher objects, and formOf merges each with the common rules into a DocumentForm, from which
 * formOfKind makes the component. A stored answer passes through storedVoucher, which finds the
 * voucher and its party, and then through the header's read, which fills the fields. On the way
 * out lineBody shapes each line and the form's body picks the header values and figures to send.
 * The module itself keeps no changing state.
 */
import { firstFilled, textOf, unwrapData } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { newVoucherDate } from '@/core/financial-years';
import { isRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { partyCategory } from '@/core/party';
import { pickVoucherRecord } from '@/core/saved-voucher';
import { stockEffect } from '@/core/stock-effect';
import { LedgerFormModal } from '@/masters/forms-on-demand';
import type { CommonLineBody } from '@/shared/document-form/document-body';
import { classOfBill } from '@/shared/document-form/document-class';
import type {
  DocumentForm,
  DocumentNumberRule,
  HeaderRule,
  LedgerRule,
  TaxClassRule,
} from '@/shared/document-form/document-form';
import type {
  DocumentLine,
  DocumentValues,
  StoredDocument,
  Totals,
} from '@/shared/document-form/document-values';
import { expensesToSend } from '@/shared/document-form/expenses';
import {
  dateField,
  numberField,
  remarkField,
  taxClassField,
  textField,
} from '@/shared/document-form/header-fields';
import { formOfKind } from '@/shared/document-form/kind-form';
import {
  discountRateField,
  priceField,
  unitField,
} from '@/shared/document-form/lines/editor-fields';
import { ledgerType } from '@/shared/document-form/lines/ledger-lines';
import type { DocumentContext } from '@/shared/document-form/lookups';
import { summaryOnce } from '@/shared/document-form/summaries';
import { withTaxDetails } from '@/shared/document-form/totals';
import {
  priceRequired,
  taxClassRequired,
  titleWithNumber,
} from '@/shared/document-form/usual-rules';
import { type Check, missing } from '@/shared/form/checks';
import type { SummaryRow } from '@/shared/form/SummaryCard';
import { fullNumber, numberOf, renumbered } from '@/shared/voucher-number/voucher-number';
import { noteViewTypes } from '../notes/note-setup';
import {
  anyParty,
  memoField,
  memoOf,
  noClass,
  partySheet,
  readVoucherTotals,
  storedNumber,
  taxCreditField,
  usualCredit,
  usualMemo,
  voucherTexts,
} from '../taxed-vouchers';

/** Where a supplier's bill and a bill of the firm's own differ. */
interface GstVoucher {
  type: 'gst-expense' | 'gst-income';
  side: 'purchase' | 'sales';
  /**
   * With a field, the own number is kept under that name, as in doc_no; without one it is
   * trans_number.
   */
  number: DocumentNumberRule;
  /**
   * startsWith settles the class of a new voucher, and missing that of a stored one that has none.
   */
  taxClass: TaxClassRule;
  /** Of a party that is created from the form. */
  partyCategory: number;
  /** Where the answer to a single read may keep the voucher, and the voucher the id of its party. */
  members: readonly string[];
  /**
   * Tried in this order, and only after party_id, partyId and the id of a nested party.
   */
  partyIds: readonly string[];
  /**
   * start fills a new voucher, read a stored one; fields and more list the inputs that are shown.
   */
  header: HeaderRule;
  /** What it tells of its numbers and dates, and of itself alone. */
  own: (values: DocumentValues, number: string) => object;
  /** 1 for money that is owed, -1 for money that is due. */
  p_or_m: 1 | -1;
  /**
   * formOf puts these before its checks on the tax class and the lines. The first failure is the
   * one reported, so their order is the order in which the user is told.
   */
  checks: readonly Check<DocumentValues>[];
}

const challanField = textField('challan_no', 'PO / Challan No.', { placeholder: 'Challan No' });
const generalRemark = remarkField({ placeholder: 'General remark' });

const partyRequired = missing<DocumentValues>('party_id', 'Party is required.');
const dateRequired = missing<DocumentValues>('trans_date', 'Inv. Date is required.');

/**
 * Has two numbers and two dates: trans_number and trans_date come from the supplier's bill, doc_no
 * and doc_date are the firm's own. A stored expense without a class gets none, so that the user
 * must choose it, while a new one starts with the first purchase class.
 */
const expense: GstVoucher = {
  type: 'gst-expense',
  side: 'purchase',
  number: { field: 'doc_no', letters: 'GEXP', startWidth: () => 1, isOptional: true },
  taxClass: {
    usual: { ...noClass, tax_class_id: '1' },
    missing: noClass,
    startsWith: 'first',
  },
  partyCategory: partyCategory.supplier,
  members: ['record', 'expense', 'gstExpense'],
  partyIds: ['supplier_id', 'vendor_id', 'account_id'],
  header: {
    // The own number is not required here, in keeping with isOptional above; a required field
    // would block old vouchers that never had one.
    fields: (_, number) => [
      textField('trans_number', 'Inv. No.', { placeholder: 'Supplier Inv. No.', required: true }),
      dateField('trans_date', 'Inv. Date', { required: true }),
      numberField(number, 'Vou. No.', 'Voucher Number', { required: false }),
      dateField('doc_date', 'Vou. Date', { required: true }),
    ],
    more: (lookups) => [
      memoField,
      taxClassField(lookups),
      challanField,
      taxCreditField,
      generalRemark,
    ],
    // given is the header of a scanned bill, and undefined when the user starts by hand; spreading
    // undefined adds nothing. The class read from the bill's taxes comes last so that it replaces
    // any class set before it.
    start: (given, context) => ({
      memo_type: usualMemo,
      itc: usualCredit,
      doc_date: newVoucherDate(),
      ...(given && {
        trans_number: textOf(given.trans_number),
        trans_date: toIsoDate(given.trans_date),
        remark: textOf(given.remark),
        ...classOfBill(given, context),
      }),
    }),
    // A stored doc_no is taken as it is, and only when it is empty is the number composed from its
    // parts. A voucher without doc_date falls back on the date of the bill.
    read: (record, context) => ({
      ...storedEntries(record),
      itc: textOf(record.itc) || usualCredit,
      doc_no: textOf(record.doc_no) || composedNumber(record, context),
      doc_date: toIsoDate(firstFilled(record, ['doc_date', 'trans_date']), true),
    }),
  },
  // The composed number goes out as doc_no; trans_number stays what the user typed from the bill.
  own: ({ trans_number, trans_date, doc_date, itc }, doc_no) => ({
    trans_number,
    trans_date,
    doc_no,
    doc_date,
    itc,
  }),
  p_or_m: 1,
  checks: [
    missing('trans_number', 'Inv. No. is required.'),
    dateRequired,
    missing('doc_date', 'Vou. Date is required.'),
    partyRequired,
  ],
};

/**
 * Its only number is its own, kept in trans_number. It names no class for a missing one, so a
 * stored income without a class gets the usual 9 and not an empty field.
 */
const income: GstVoucher = {
  type: 'gst-income',
  side: 'sales',
  number: { letters: 'GINC', startWidth: () => 1 },
  taxClass: {
    usual: { ...noClass, tax_class_id: '9' },
    startsWith: 'usual',
  },
  partyCategory: partyCategory.customer,
  members: ['record', 'income', 'gstIncome'],
  partyIds: ['customer_id', 'account_id'],
  header: {
    fields: (lookups, number) => [
      numberField(number, 'Inv. No.', 'Income Number', {
        placeholder: '0',
        buttonLabel: 'Edit series or number',
      }),
      dateField('trans_date', 'Inv. Date', { required: true }),
      memoField,
      taxClassField(lookups),
    ],
    more: () => [challanField, generalRemark],
    // Takes no notice of a given header: a scanned bill only ever fills an expense.
    start: () => ({ memo_type: usualMemo }),
    read: storedEntries,
  },
  // Here the composed number is trans_number itself, the place where an expense has the
  // supplier's.
  own: ({ trans_date }, trans_number) => ({ trans_number, trans_date }),
  p_or_m: -1,
  checks: [partyRequired, dateRequired],
};

/** As its series writes it: an expense may be stored with the parts of its number alone. */
function composedNumber(record: StoredDocument, { form, lookups }: DocumentContext): string {
  // trans_number is blanked because in an expense it holds the supplier's number, which must not
  // pass for the firm's. From prefix E/, counter 25 and bill B-7 the result is E/0025.
  const parts = { ...storedNumber(record), trans_number: '' };
  // Without a counter the number stays empty, so that saving an old voucher does not invent one.
  if (textOf(parts.trans_no) === '') return '';
  return renumbered(parts, {}, form.number, lookups.series).trans_number;
}

function storedEntries(record: StoredDocument) {
  return { ...storedNumber(record), memo_type: memoOf(record) };
}

/**
 * The lines pick a ledger where other documents pick an item. The price field serves as the
 * amount, since the quantity is fixed at 1 when the line is sent.
 */
const ledgers: LedgerRule = {
  add: 'Add new line',
  titles: { add: 'Add Ledger Item', edit: 'Edit Ledger Item' },
  sections: { ledger: 'Ledger Details', figures: 'Pricing Details' },
  placeholder: 'Select Ledger...',
  sheet: LedgerFormModal,
  // A ledger without a group is told apart by its id, for example A/C #40.
  option: (ledger) => ({ sublabel: textOf(ledger.group_name) || `A/C #${ledger.id}` }),
  figures: (context) => [
    unitField(context),
    priceField(context, 'Amount'),
    discountRateField(context),
  ],
  tax: { title: 'Tax Details', hsn: true, rates: 'shown' },
  remark: { title: 'Item Remark', placeholder: 'Item remark...' },
  checks: [
    missing('item_id', 'Please select a Ledger.'),
    priceRequired('Please enter an Amount greater than 0.'),
  ],
  details: lineDetails,
};

/**
 * Serves both the ledger rules and the form's line details. It is a function declaration, so the
 * object above can name it before it is written.
 */
function lineDetails({ hsn_code, unit_name }: DocumentLine): string {
  return `HSN: ${hsn_code || 'N/A'} • UOM: ${unit_name || 'PCS'}`;
}

/**
 * The sign is fixed once for each form: 1 on the lines of an expense, -1 on those of an income.
 */
function lineBody(p_or_m: GstVoucher['p_or_m']) {
  return (_: DocumentLine, common: CommonLineBody) => {
    // Takes these six out of the common line so that they are not sent; the names are otherwise
    // unused.
    const { id, vou_name_s, box_qty, total_box, con_unit_name, ...line } = common;
    // The fixed values follow the spread and so win over the common ones: whatever quantity or
    // type came in, a ledger line goes out with quantity 1 and no effect on stock.
    return {
      ...line,
      item_code: '',
      item_type: ledgerType,
      stock_eff: stockEffect.none,
      p_or_m,
      qty: 1,
    };
  };
}

function voucherSummary({ taxable, tax, roundOff, net, rows }: Totals): SummaryRow[] {
  // One line for the whole tax stands in when there are no separate tax rows, and only if there is
  // tax; a voucher with tax 0 shows neither.
  const whole = tax > 0 ? [{ name: 'Total Tax (GST)', amount: tax }] : [];
  return summaryOnce([
    { name: 'Taxable Amount', amount: taxable, kind: 'head' },
    { name: 'Total Tax', amount: tax, kind: 'head' },
    ...(rows.length > 0 ? rows : whole),
    { name: 'Round Off', amount: roundOff },
    { name: 'Net Amount', amount: net, kind: 'total' },
  ]);
}

/** The stored voucher, with its party under the names that all documents have for it. */
function storedVoucher({ members, partyIds }: GstVoucher) {
  // Takes the raw answer to a single read and gives null when no voucher is found in it.
  return (answer: unknown): StoredDocument | null => {
    const told = recordOf(unwrapData(answer));
    // The first named member that is a record wins, so an empty text beside it is passed over.
    // Only if there is none does the general search go through the whole answer.
    const voucher =
      members.map((member) => told[member]).find(isRecord) ?? pickVoucherRecord(answer);
    if (!voucher) return null;
    const party = recordOf(voucher.party);
    const { i_col_1 } = recordOf(voucher.masterDetails);
    // Ordered from the plainest name to the least direct. Zero ids are blanked before the search:
    // with party_id 0 and supplier_id 28 the party is 28.
    const ids = [
      ...['party_id', 'partyId'].map((field) => voucher[field]),
      party.id,
      ...partyIds.map((field) => voucher[field]),
      i_col_1,
    ];
    // The party fields follow the spread, so what was found replaces the stored values. With no id
    // the result is an empty text, and foundByName lets the name settle the party.
    return {
      ...voucher,
      party_id: ids.map(blankIfZeroId).find(Boolean) ?? '',
      party_name:
        firstFilled(voucher, ['party_name', 'partyName']) ||
        firstFilled(party, ['party_name', 'name']),
    };
  };
}

/**
 * Joins one voucher's own rules with all that both have in common. The title, endpoint and code
 * come from noteViewTypes, which the lists read too, so both sides of the program agree on them.
 */
function formOf(voucher: GstVoucher): DocumentForm {
  const { type, side, number, taxClass, header, own, p_or_m, checks } = voucher;
  const { title, endpoint, voucherCode } = noteViewTypes[type];
  const editTitle = titleWithNumber(`Edit ${title}`);
  return {
    path: endpoint,
    formData: `form-data/${endpoint}`,
    code: voucherCode,
    keepsCode: 'always',
    side,
    record: storedVoucher(voucher),
    number,
    taxClass,
    party: {
      ...anyParty,
      sheet: partySheet(voucher.partyCategory),
      // Money comes and goes through ledger accounts as well.
      list: {},
      completes: ['party_name'],
      foundByName: true,
    },
    header,
    lines: {
      ledgers,
      startsWith: ['unit', 'hsn'],
      body: lineBody(p_or_m),
      details: lineDetails,
      rateText: ({ gst_per }) => `GST: ${gst_per}%`,
    },
    terms: {
      side: side === 'purchase' ? 'Purchase' : 'Sales',
      fields: ['termsConditions', 'termsData'],
    },
    totals: {
      asStored: true,
      calculation: {
        read: readVoucherTotals,
        // The common request knows nothing of the voucher's expenses, so they are added here for
        // the calculation to count them.
        body: (values, common) => ({ ...common, expenseData: expensesToSend(values) }),
        line: withTaxDetails,
      },
      rows: voucherSummary,
    },
    checks: [
      ...checks,
      taxClassRequired,
      {
        message: 'At least one ledger item is required.',
        // Comes last, so an empty voucher is first told of missing header entries.
        fails: ({ lines }) => lines.length === 0,
      },
    ],
    // Names each member that is sent, so a new header field reaches the server only when it is
    // added here. Ids and figures come from common, already prepared for sending, while texts come
    // straight from the values.
    body: (values, common, { form }) => ({
      vou_name_s: common.vou_name_s,
      trans_prefix: values.trans_prefix,
      trans_no: values.trans_no,
      ...own(values, fullNumber(numberOf(values, form.number))),
      party_id: common.party_id,
      party_name: values.party_name,
      memo_type: values.memo_type,
      tax_class_id: common.tax_class_id,
      challan_no: values.challan_no,
      remark: values.remark,
      apply_round: common.apply_round,
      taxable_amount: common.taxable_amount,
      net_amount: common.net_amount,
      expenseData: common.expenseData,
      itemData: common.itemData,
      termsData: common.termsData,
    }),
    texts: voucherTexts(title, {
      titles: {
        new: `New ${title}`,
        // An expense may have no number of its own; the title then names it by the supplier's.
        edit: (shown, id, { trans_number }) => editTitle(shown || textOf(trans_number), id),
      },
      sections: {
        party: 'Party Details',
        lines: 'Ledger Details',
        header: 'Voucher Details',
        totals: 'Summary Totals',
      },
    }),
    saving: { refusal: 'notice' },
  };
}

/** A supplier's bill for what is no product: rent, freight, fees. */
export const gstExpenseForm = formOf(expense);
/** What the firm charges besides its sales: commission, interest. */
export const gstIncomeForm = formOf(income);

/**
 * The components are made once, at load, so their identity stays the same across renders.
 */
export const GstExpenseForm = formOfKind(gstExpenseForm);
export const GstIncomeForm = formOfKind(gstIncomeForm);
