import { ProductFormModal, SupplierFormModal } from '@/masters/forms-on-demand';
import type {
  ClassFields,
  DocumentSource,
  EditorRule,
  PartyRule,
  ProductRule,
} from '@/shared/document-form/document-form';
import type { DocumentLine } from '@/shared/document-form/document-values';
import { codeAndPrice, codeOrGstin, lineChecks } from '@/shared/document-form/usual-rules';

/** What the documents of the purchase chain have in common. */

export const localPurchase: ClassFields = {
  tax_class_id: '1',
  tax_type: '1',
  tax_class: 'PURGSTACC',
  sp_acc_id: '20',
};

export const supplier: PartyRule = {
  placeholder: 'Select Vendor',
  createLabel: 'Create Supplier',
  sheet: SupplierFormModal,
  option: codeOrGstin,
  // What a bill says of the supplier's registration is not taken from today's master.
  completes: ['party_name'],
};

/** The sheet and the choice of every purchase document's products; prices differ. */
export const boughtProduct = {
  sheet: ProductFormModal,
  option: codeAndPrice(),
} satisfies Partial<ProductRule>;

/** How goods are priced and taxed from the order on. */
export const orderedProduct: ProductRule = {
  ...boughtProduct,
  price: ['purchase_price', 'price'],
  rate: ['tax_1_per', 'gst_per'],
};

/** The editor of lines for which prices are asked and quoted. */
export const quotedLineEditor: EditorRule = {
  titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
  price: 'Rate (₹)',
  discount: 'Discount (₹)',
  gross: 'Amount (₹)',
  tax: { title: 'Tax Details', hsn: true, rates: true },
  remark: { title: 'Item Remark', placeholder: 'Item notes' },
  checks: lineChecks(),
};

/** On a card, under the name of the product. */
export function productCode({ item_code }: DocumentLine): string {
  return item_code && `Code: ${item_code}`;
}

/** What is told of a document that posts nothing to the ledgers. */
export const unbookedPurchase = { ledger_eff: 0, p_or_m: 1, inv_type: 'PURCHASE' };

/** Earlier documents whose lines more than one kind of later ones take over. */
export const enquirySource: DocumentSource = {
  id: 'enquiry',
  label: 'Purchase Enquiry',
  sourceCode: 'PurEnq',
  endpoint: 'purchase-enquiries/pending',
  docNumberLabel: 'Enq#:',
  // An enquiry carries no tax: all its lines say 0 %.
  asksProduct: true,
  asksPrices: true,
};
export const orderSource: DocumentSource = {
  id: 'order',
  label: 'Purchase Order',
  sourceCode: 'POrd',
  endpoint: 'purchase-orders/pending',
  docNumberLabel: 'Order#:',
};
