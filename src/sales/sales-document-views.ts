/*
 * Makes view components, once at loading, from the descriptions of the sales documents other than
 * the invoice.
 */
import { viewOfKind } from '@/shared/document-view/kind-view';
import { salesDocTypes } from './sales-document-types';

export const SalesEnquiryView = viewOfKind(salesDocTypes.enquiry);
export const SalesQuotationView = viewOfKind(salesDocTypes.quotation);
export const SalesOrderView = viewOfKind(salesDocTypes.order);
export const DeliveryChallanView = viewOfKind(salesDocTypes.challan);
