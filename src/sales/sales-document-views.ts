import { viewOfKind, viewOfTypes } from '@/shared/document-view/kind-view';
import { salesDocTypes } from './sales-document-types';

export const SalesDocumentView = viewOfTypes(salesDocTypes);
export const SalesEnquiryView = viewOfKind(salesDocTypes.enquiry, 'enquiryId');
export const SalesQuotationView = viewOfKind(salesDocTypes.quotation, 'quotationId');
export const SalesOrderView = viewOfKind(salesDocTypes.order, 'orderId');
export const DeliveryChallanView = viewOfKind(salesDocTypes.challan, 'challanId');
