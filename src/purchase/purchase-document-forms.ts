/*
 * Makes a form from each of the five purchase descriptions once, when the module loads, so that
 * lists and other screens share the same form instead of building their own.
 */
import { formOfKind } from '@/shared/document-form/kind-form';
import { grnForm } from './grn-form';
import { purchaseEnquiryForm } from './purchase-enquiry-form';
import { purchaseInvoiceForm } from './purchase-invoice-form';
import { purchaseOrderForm } from './purchase-order-form';
import { purchaseQuotationForm } from './purchase-quotation-form';

export const PurchaseEnquiryForm = formOfKind(purchaseEnquiryForm);
export const PurchaseQuotationForm = formOfKind(purchaseQuotationForm);
export const PurchaseOrderForm = formOfKind(purchaseOrderForm);
export const GrnForm = formOfKind(grnForm);
export const PurchaseInvoiceForm = formOfKind(purchaseInvoiceForm);
