/*
 * Draws a page with two buttons and one document sheet, which is run entirely by the description
 * `receipt` of a goods receipt on the purchase side. The description is a constant outside the
 * component, so it stays the same object through all renders. Add opens the sheet without an id. A
 * save hands back the record, whose id is kept, and that id enables Edit, which opens the same
 * sheet for the stored document.
 */
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { partyText } from '@/core/party';
import { missing } from '../form/checks';
import type { CreateSheetProps } from '../form/create-sheet';
import { seriesWidth } from '../voucher-number/voucher-number';
import { DocumentFormSheet } from './DocumentFormSheet';
import type { DocumentForm } from './document-form';
import { isNotZero } from './else-rules';
import { dateField, numberField, remarkField, taxClassField, textField } from './header-fields';
import { totalsReader } from './totals';
import {
  documentTexts,
  lineChecks,
  linesRequired,
  partyRequired,
  taxClassRequired,
} from './usual-rules';

/** The sheets of the masters come with a description; this page has none of them. */
function NoSheet(_: CreateSheetProps<object>) {
  // The description must name a component for `sheet`; this one ignores its props, so asking for a
  // new vendor or product draws nothing.
  return null;
}

/**
 * Shared by `own` and `body` of the lines, so that what a line holds and what is sent for it
 * cannot drift apart.
 */
const stock = { stock_eff: 1, p_or_m: 1 };

/** A document that differs from a quotation in nearly every word a description has. */
const receipt: DocumentForm = {
  path: 'grn',
  formData: 'form-data/grn',
  code: 'Grn',
  side: 'purchase',
  number: {
    letters: 'GRN',
    startsWith: 'default series',
    startWidth: seriesWidth,
    asksNext: true,
  },
  taxClass: {
    usual: { tax_class_id: '1', tax_type: '3', tax_class: 'PURTFACC', sp_acc_id: '24' },
    startsWith: 'default',
  },
  party: {
    placeholder: 'Select Vendor',
    createLabel: 'Create Supplier',
    sheet: NoSheet,
    option: (party) => ({ sublabel: partyText(party, 'gstin') }),
    completes: ['party_name'],
  },
  product: {
    sheet: NoSheet,
    option: (item) => ({ code: textOf(item.item_code) }),
    price: ['purchase_price', 'price'],
    rate: ['tax_1_per', 'gst_per'],
  },
  header: {
    // `form` is the number parts handed to the header here, not the `DocumentForm`; `numberField`
    // needs them.
    fields: (lookups, form) => [
      dateField('trans_date', 'GRN Date', { required: true }),
      numberField(lookups, form, 'GRN#', 'GRN Number'),
      taxClassField(lookups),
      textField('doc_no', 'Doc. No.'),
    ],
    more: () => [dateField('doc_date', 'Doc. Date'), remarkField()],
    // Both fields are typed in the header, read back here and sent in `body` below. A further
    // field of this kind needs all three places.
    read: (record) => ({
      doc_no: textOf(record.doc_no),
      doc_date: toIsoDate(record.doc_date),
    }),
  },
  lines: {
    startsWith: [],
    completesHsn: true,
    own: () => stock,
    // `stock` is spread last, so its values win over fields of the same name in `common`.
    body: (_, common) => ({ ...common, ...stock }),
    // With `||`, an empty unit name falls back as well: the card then says "UOM: PCS".
    details: (line) => `UOM: ${line.unit_name || 'PCS'}`,
    rateText: () => '',
  },
  editor: {
    titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
    price: 'Price',
    discount: 'Discount (₹)',
    gross: 'Gross Amount',
    remark: { title: 'Item Remark', placeholder: 'Item notes' },
    checks: lineChecks('Product is required.', 'Quantity must be greater than 0.'),
  },
  sources: {
    label: 'Load pending items',
    target: 'Grn',
    documents: [
      {
        id: 'order',
        label: 'Purchase Order',
        code: 'POrd',
        endpoint: 'purchase-orders/pending',
        numberLabel: 'Order#:',
      },
    ],
  },
  terms: { side: 'Purchase', fields: ['termsData'] },
  totals: {
    discount: 'amount',
    calculation: {
      read: totalsReader({
        taxable: ['taxable_amount'],
        tax: ['tax_amount', 'total_tax'],
        roundOff: ['round_off', 'round_off_amount'],
        net: ['net_amount'],
        counts: isNotZero,
        netOfSum: () => 0,
      }),
    },
  },
  checks: [
    missing('trans_date', 'GRN. Date is required.'),
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // The fields after `common` replace its own of the same name. A date left empty is sent as null,
  // not as empty text.
  body: ({ doc_no, doc_date }, common) => ({
    ...common,
    doc_no,
    doc_date: doc_date || null,
    ledger_eff: 0,
    p_or_m: 1,
    inv_type: 'PURCHASE',
  }),
  texts: documentTexts('GRN', {
    titles: { new: 'Create GRN', edit: (number, id) => `Edit GRN #${number || id}` },
    sections: {
      party: 'Vendor Details',
      lines: 'Product Details',
      header: 'GRN Details',
      totals: 'Summary Totals',
    },
  }),
};

interface Opened {
  isOpen: boolean;
  /**
   * Left out for a new document. Add sets a whole new state, so the id of an earlier Edit does not
   * linger; closing changes `isOpen` alone and keeps it.
   */
  id?: string;
}

export default function DocumentFormSpecimen() {
  const [opened, setOpened] = useState<Opened>({ isOpen: false });
  // The id of the last saved document; Edit stays disabled while it is empty.
  const [saved, setSaved] = useState('');
  return (
    <main>
      <button type="button" className="nv-button" onClick={() => setOpened({ isOpen: true })}>
        Add
      </button>{' '}
      <button
        type="button"
        className="nv-button"
        disabled={!saved}
        onClick={() => setOpened({ isOpen: true, id: saved })}
      >
        Edit
      </button>
      <DocumentFormSheet
        form={receipt}
        {...opened}
        onClose={() => setOpened((current) => ({ ...current, isOpen: false }))}
        onSaved={(record: { id?: unknown }) => setSaved(textOf(record.id))}
      />
    </main>
  );
}
