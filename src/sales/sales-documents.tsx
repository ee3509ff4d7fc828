import { CustomerFormModal, ProductFormModal } from '@/masters/forms-on-demand';
import type {
  ClassFields,
  DocumentSource,
  PartyRule,
  ProductRule,
} from '@/shared/document-form/document-form';
import { codeAndPrice, codeOrGstin } from '@/shared/document-form/usual-rules';
import { fetchedSheet } from '@/shared/SheetOnDemand';

/** What the documents of the sales chain have in common. */

export const localSales: ClassFields = {
  tax_class_id: '9',
  tax_type: '1',
  tax_class: 'SALESGSTACC',
  sp_acc_id: '2',
};

/** Keeps the places to which a customer's goods are sent. */
export const customerAddresses = fetchedSheet(
  async () => (await import('@/masters/parties/DeliveryAddressesModal')).DeliveryAddressesModal,
);

export const customer: PartyRule = {
  placeholder: 'Select Customer',
  createLabel: 'Create Customer',
  sheet: CustomerFormModal,
  option: codeOrGstin,
  completes: ['party_name', 'tin_no', 'state_code'],
};

/** The sheet and the choice of every sales document's products; prices differ. */
export const soldProduct = {
  sheet: ProductFormModal,
  option: codeAndPrice(),
} satisfies Partial<ProductRule>;

/** How goods are priced and taxed from the order on. */
export const orderedProduct: ProductRule = {
  ...soldProduct,
  price: ['price'],
  createdPrice: ['sales_price', 'price', 0],
  rate: ['gst_per'],
};

/** What is told of a document that posts nothing to the ledgers. */
export const unbookedSale = { ledger_eff: 0, p_or_m: -1, inv_type: 'SALES' };

/**
 * Earlier documents whose lines more than one kind of later ones take over. Any of them may have been written
 * without tax.
 */
export const enquirySource: DocumentSource = {
  id: 'enquiry',
  label: 'Sales Enquiry',
  sourceCode: 'SEnq',
  endpoint: 'sales-enquiries/pending',
  docNumberLabel: 'Enq#:',
  asksProduct: true,
  asksPrices: true,
};
export const orderSource: DocumentSource = {
  id: 'order',
  label: 'Sales Order',
  sourceCode: 'SOrd',
  endpoint: 'sales-orders/pending',
  docNumberLabel: 'Order#:',
  asksProduct: true,
};
