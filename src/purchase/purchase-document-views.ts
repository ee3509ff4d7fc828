/*
 * Builds one view for each of five purchase document types by handing that type's entry in
 * purchaseDocTypes to viewOfKind.
 */
import { viewOfKind } from '@/shared/document-view/kind-view';
import { purchaseDocTypes } from './purchase-document-types';

export const PurchaseEnquiryView = viewOfKind(purchaseDocTypes.enquiry);
export const PurchaseQuotationView = viewOfKind(purchaseDocTypes.quotation);
export const PurchaseOrderView = viewOfKind(purchaseDocTypes.order);
export const GrnView = viewOfKind(purchaseDocTypes.grn);
export const PurchaseInvoiceView = viewOfKind(purchaseDocTypes.invoice);
