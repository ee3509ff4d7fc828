/*
 * Turns each description of a sales document into a form component. This happens once, when the
 * module loads, so a list that names such a form gets the same component at every render.
 */
import { formOfKind } from '@/shared/document-form/kind-form';
import { deliveryChallanForm } from './delivery-challan-form';
import { salesEnquiryForm } from './sales-enquiry-form';
import { salesInvoiceForm } from './sales-invoice-form';
import { salesOrderForm } from './sales-order-form';
import { salesQuotationForm } from './sales-quotation-form';

export const SalesEnquiryForm = formOfKind(salesEnquiryForm);
export const SalesQuotationForm = formOfKind(salesQuotationForm);
export const SalesOrderForm = formOfKind(salesOrderForm);
export const DeliveryChallanForm = formOfKind(deliveryChallanForm);
export const SalesInvoiceForm = formOfKind(salesInvoiceForm);
