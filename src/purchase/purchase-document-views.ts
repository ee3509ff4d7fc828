import { viewOfKind, viewOfTypes } from '@/shared/document-view/kind-view';
import { purchaseDocTypes } from './purchase-document-types';

export const PurchaseDocumentView = viewOfTypes(purchaseDocTypes);
export const PurchaseEnquiryView = viewOfKind(purchaseDocTypes.enquiry, 'enquiryId');
export const PurchaseQuotationView = viewOfKind(purchaseDocTypes.quotation, 'quotationId');
export const PurchaseOrderView = viewOfKind(purchaseDocTypes.order, 'orderId');
export const GrnView = viewOfKind(purchaseDocTypes.grn, 'grnId');
export const PurchaseInvoiceView = viewOfKind(purchaseDocTypes.invoice, 'invoiceId');
