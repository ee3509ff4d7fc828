/*
 * Offers views of purchase documents in two ways: one looks its type up by name while rendering,
 * the others are bound to a type when the module loads.
 */
import { DocumentView, type DocumentViewProps } from '@/shared/document/DocumentView';
import { viewOfKind } from '@/shared/document/kind-view';
import { purchaseDocTypes } from './purchase-document-types';

/** The view for screens that know the type of a document only when they open it. */
export function PurchaseDocumentView({
  voucherType,
  ...props
}: DocumentViewProps & { voucherType?: string }) {
  // Comparing own keys means that a name such as 'constructor' finds nothing, where plain indexing
  // would reach the prototype. An absent or unknown name ends at the invoice below.
  const type = Object.entries(purchaseDocTypes).find(([name]) => name === voucherType);
  // document stands after the spread, so no prop of that name can replace the type found here.
  return <DocumentView {...props} document={type?.[1] ?? purchaseDocTypes.invoice} />;
}

export const PurchaseEnquiryView = viewOfKind(purchaseDocTypes.enquiry, 'enquiryId');
export const PurchaseQuotationView = viewOfKind(purchaseDocTypes.quotation, 'quotationId');
export const PurchaseOrderView = viewOfKind(purchaseDocTypes.order, 'orderId');
export const GrnView = viewOfKind(purchaseDocTypes.grn, 'grnId');
export const PurchaseInvoiceView = viewOfKind(purchaseDocTypes.invoice, 'invoiceId');
