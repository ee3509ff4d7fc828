import { formOfKind } from '@/shared/document-form/kind-form';
import { deliveryChallanForm } from './delivery-challan-form';
import { salesEnquiryForm } from './sales-enquiry-form';
import { salesInvoiceForm } from './sales-invoice-form';
import { salesOrderForm } from './sales-order-form';
import { salesQuotationForm } from './sales-quotation-form';

export const SalesEnquiryForm = formOfKind(salesEnquiryForm, 'enquiryId');
export const SalesQuotationForm = formOfKind(salesQuotationForm, 'quotationId');
export const SalesOrderForm = formOfKind(salesOrderForm, 'orderId');
// Its openers know the challan under this name.
export const DeliveryChallanForm = formOfKind(deliveryChallanForm, 'orderId');
export const SalesInvoiceForm = formOfKind(salesInvoiceForm, 'invoiceId');
