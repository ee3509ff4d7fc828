import { formOfKind } from '@/shared/document-form/kind-form';
import { salesInvoiceForm } from './sales-invoice-form';
import { salesQuotationForm } from './sales-quotation-form';

export const SalesQuotationForm = formOfKind(salesQuotationForm, 'quotationId');
export const SalesInvoiceForm = formOfKind(salesInvoiceForm, 'invoiceId');
