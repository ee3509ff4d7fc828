/*
 * Builds the description that the shared document form works from when a credit or debit note is
 * written. Callers ask noteForm, which reduces the note type and the current entries to a kind,
 * looks for a description already made for that kind, and has formOf build one only when there is
 * none. The callbacks in a description close over its kind, so it holds for that kind alone. When
 * entries change, the variant callback leads back to noteForm, which may hand over another
 * description.
 */
import { firstFilled, isFilled, textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { itemCode } from '@/core/product';
import type { FirmSettingsSummary } from '@/core/settings';
import { ProductFormModal } from '@/masters/forms-on-demand';
import { filterBySide, salesSide } from '@/shared/code-tables/tax-classes';
import { firstClass } from '@/shared/document-form/document-class';
import type {
  DocumentEntries,
  DocumentForm,
  PriceFields,
} from '@/shared/document-form/document-form';
import type { DocumentValues } from '@/shared/document-form/document-values';
import {
  dateField,
  numberField,
  remarkField,
  taxClassField,
  wordField,
} from '@/shared/document-form/header-fields';
import { isLedgerLine } from '@/shared/document-form/lines/ledger-lines';
import { usualLedgers } from '@/shared/document-form/lines/usual-ledgers';
import { withTaxDetails } from '@/shared/document-form/totals';
import {
  lineChecks,
  lotsOfEntry,
  lotsOfLines,
  priceRequired,
  rateWithCess,
  taxClassRequired,
  titleWithNumber,
} from '@/shared/document-form/usual-rules';
import { type Check, missing } from '@/shared/form/checks';
import type { Field } from '@/shared/form/fields';
import { fullNumber } from '@/shared/voucher-number/voucher-number';
import {
  anyParty,
  memoField,
  memoOf,
  noClass,
  partySheet,
  storedNumber,
  taxCreditField,
  usualCredit,
  usualMemo,
  voucherTexts,
} from '../taxed-vouchers';
import { correctedBefore } from './earlier-notes';
import { InvoiceNumber } from './InvoiceNumber';
import { noteBody, noteLineBody } from './note-body';
import { followInNote } from './note-changes';
import { kindOfNote, type NoteKind } from './note-kinds';
import { type NoteType, noteSetup } from './note-setup';
import { noteSummary, readNoteTotals } from './note-totals';

const partySheets = {
  credit: partySheet(noteSetup.credit.defaultPartyCreateCategory),
  debit: partySheet(noteSetup.debit.defaultPartyCreateCategory),
};

/**
 * A credit note tries the sales price first and a debit note the purchase price, each falling back
 * to the other and then to the plain rate. The closing 0 is no field name, so code that looks the
 * fields up in a product has to leave it out, as the product option does.
 */
const prices: Record<NoteType, PriceFields> = {
  credit: ['sales_price', 'purchase_price', 'rate', 0],
  debit: ['purchase_price', 'sales_price', 'rate', 0],
};

const rounding: Field<DocumentValues> = {
  kind: 'choice',
  key: 'apply_round',
  label: 'Round Off Rule',
  options: [
    { value: '1', label: 'Auto Round' },
    { value: '2', label: 'Ceil' },
    { value: '3', label: 'Floor' },
    { value: '0', label: 'None' },
  ],
  width: 'half',
};

/**
 * Added only for a kind on ledgers. It passes when there are no lines at all, and the check for at
 * least one line refuses that case.
 */
const goodsBesideLedgers: Check<DocumentValues> = {
  message:
    'This note refers to a voucher that is booked on ledgers. Remove the lines with products first.',
  fails: ({ lines }) => lines.some((line) => !isLedgerLine(line)),
};

/**
 * Whatever depends on the kind is settled once here, so a note whose order type or referred
 * voucher changes needs the description of its new kind rather than a change to this one.
 */
function formOf(kind: NoteKind): DocumentForm {
  const { noteType, side, onLedgers, isReturn, claimsTax } = kind;
  const { title, shortLabel, orderTypes, apiEndpoint, formDataEndpoint } = noteSetup[noteType];
  // Goods come in with a credit note and go out with a debit note, whatever side it corrects.
  const lotMode = noteType === 'credit' ? 'purchase' : 'sales';
  // A return moves lots only when the voucher it refers to is not booked on ledgers. The same flag
  // governs the second reading of products, the lots of the lines and both lot checks. These must
  // agree, or lots would be demanded where none can be entered.
  const movesLots = isReturn && !onLedgers;
  return {
    path: apiEndpoint,
    formData: formDataEndpoint,
    code: shortLabel,
    keepsCode: 'stored',
    side: side === salesSide ? 'sales' : 'purchase',
    number: {
      letters: shortLabel,
      asksNext: true,
      // Only the first number of a series is filled up.
      startWidth: (series, next) => (series && !next.trans_prefix && !next.trans_no ? 4 : 1),
    },
    taxClass: { usual: noClass, startsWith: 'default', ofBothSides: true },
    party: {
      ...anyParty,
      sheet: partySheets[noteType],
      completes: ['party_name', 'tin_no', 'state_code'],
    },
    product: {
      sheet: ProductFormModal,
      option: (item) => {
        const fields = prices[noteType].filter((field) => field !== 0);
        // A product with only purchase_price 80 and no HSN shows "Rate: ₹80 • HSN: N/A" on either
        // type of note, and one without any price shows a rate of 0.
        const price = firstFilled(item, fields) || '0';
        return {
          code: itemCode(item) || undefined,
          sublabel: `Rate: ₹${price} • HSN: ${textOf(item.hsn_code) || 'N/A'}`,
        };
      },
      price: prices[noteType],
      rate: ['tax_1_per', 'gst_per', 'tax_per'],
      // A product is read again only when lots move and its stock_eff is still unfilled, so a kind
      // without lots never asks for it.
      readsAgain: (item) => movesLots && !isFilled(item.stock_eff),
    },
    header: {
      fields: (lookups, number) => {
        // The code from the lookups names the header labels only; the messages of the checks below
        // keep the short label.
        const code = lookups.code || shortLabel;
        // The side comes from the order type, so changing the type can change which tax classes
        // are offered.
        const taxClasses = filterBySide(lookups.taxClasses, side);
        return [
          dateField('trans_date', `${code} Date`, { required: true }),
          numberField(number, `${code}#`, `${code} Number`),
          wordField('order_type', `${code} Type`, orderTypes, { required: true }),
          taxClassField({ ...lookups, taxClasses }),
          {
            kind: 'custom',
            key: 'doc_no',
            label: 'Inv. No.',
            width: 'half',
            render: ({ id, values }) => <InvoiceNumber id={id} kind={kind} values={values} />,
          },
          dateField('doc_date', 'Inv. Date'),
          memoField,
          ...(claimsTax ? [taxCreditField] : []),
        ];
      },
      more: () => [rounding, remarkField()],
      // The order type is taken from the kind, which keeps the first values in step with the
      // description they belong to.
      start: (_, { settings }) => ({
        order_type: kind.orderType,
        memo_type: usualMemo,
        itc: usualCredit,
        apply_round: firmRounding(noteType, settings),
      }),
      // Later keys win over the stored number and the first tax class, which is filled in only
      // when the record's class id is blank or zero. The order type again comes from the kind, not
      // from the record. A stored rounding of '0' is a truthy text, so None survives and the
      // firm's rule steps in only for an empty value.
      read: (record, context) => ({
        ...storedNumber(record),
        ...(!blankIfZeroId(record.tax_class_id) && firstClass(context)),
        order_type: kind.orderType,
        memo_type: memoOf(record),
        itc: textOf(record.itc) || usualCredit,
        apply_round: textOf(record.apply_round) || firmRounding(noteType, context.settings),
      }),
    },
    lines: {
      startsWith: ['unit', 'hsn'],
      completesHsn: true,
      ledgers: onLedgers ? usualLedgers : undefined,
      lots: movesLots
        ? { noBatches: 'Add batches', noSerials: 'Add serials', mode: lotMode }
        : undefined,
      body: noteLineBody(kind),
      details: ({ hsn_code, unit_name }) =>
        `HSN: ${hsn_code || 'N/A'} • UOM: ${unit_name || 'PCS'}`,
      rateText: rateWithCess((rate) => `GST ${rate}%`),
    },
    editor: {
      titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
      price: 'Price',
      discount: 'Discount (₹)',
      gross: 'Gross Amount',
      tax: { title: 'Taxes & HSN', hsn: true, rates: 'shown' },
      remark: { title: 'Item Remark', placeholder: 'Item notes' },
      checks: [
        ...lineChecks(),
        priceRequired('Please enter a valid Price greater than 0.'),
        ...(movesLots ? [lotsOfEntry(lotMode)] : []),
      ],
    },
    terms: {
      side: noteType === 'credit' ? 'Sales' : 'Purchase',
      fields: ['termsConditions', 'termsData'],
    },
    totals: {
      discount: 'amount',
      asStored: true,
      calculation: {
        read: readNoteTotals,
        // The saved round-off is written after the other expenses are spread, so it replaces any
        // exp_1_amount among them while the rest are kept. Likewise expenseData and taxData
        // replace keys of the same name in the common part.
        body: (values, common) => ({
          ...common,
          expenseData: { ...values.expenses, exp_1_amount: values.savedRoundOff },
          taxData: values.taxData,
        }),
        line: withTaxDetails,
      },
      rows: noteSummary,
    },
    checks: [
      {
        key: 'trans_number',
        message: `${shortLabel} Number is required.`,
        fails: (values) => fullNumber(values) === '',
      },
      missing('trans_date', `${shortLabel} Date is required.`),
      missing('party_id', 'Party is required.'),
      missing('order_type', `${shortLabel} Type is required.`),
      taxClassRequired,
      {
        message: 'At least one line item is required.',
        fails: ({ lines }) => lines.length === 0,
      },
      ...(onLedgers ? [goodsBesideLedgers] : []),
      ...(movesLots ? [lotsOfLines(lotMode)] : []),
    ],
    body: noteBody(kind),
    texts: voucherTexts(title, {
      titles: { new: `New ${title}`, edit: titleWithNumber(`Edit ${title}`) },
      sections: {
        party: 'Party Details',
        lines: onLedgers ? 'Ledger Details' : 'Item Details',
        header: `${shortLabel} Details`,
        totals: 'Summary Totals',
      },
    }),
    saving: { pause: 450, refusal: 'notice', question: correctedBefore(apiEndpoint) },
    // The note type stays fixed; only the entries can lead to another kind. Entries that give the
    // same kind get the identical object back.
    variant: (entries) => noteForm(noteType, entries),
    follow: followInNote,
  };
}

/** The firm's rule for the type of the note, whichever side it corrects. */
function firmRounding(
  noteType: NoteType,
  { sales_apply_round, purchase_apply_round }: FirmSettingsSummary,
): string {
  // The choices of the rounding field are texts, so a numeric setting of 2 has to become '2' to
  // match Ceil.
  return String(noteType === 'credit' ? sales_apply_round : purchase_apply_round);
}

/**
 * Keyed by the kind written as JSON and kept as long as the module is loaded.
 */
const made = new Map<string, DocumentForm>();

/** The description of a note with these entries. Each kind has one, made when it is first asked for. */
export function noteForm(noteType: NoteType, entries?: DocumentEntries): DocumentForm {
  const kind = kindOfNote(noteType, entries);
  // Equal kinds give equal texts because kindOfNote lists its properties in one fixed order.
  // Anything formOf reads from its argument must be part of the kind, or two different notes would
  // share a description.
  const key = JSON.stringify(kind);
  const form = made.get(key) ?? formOf(kind);
  made.set(key, form);
  return form;
}
