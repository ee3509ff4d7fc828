/*
 * Offers a view for each kind of sales document, and one that picks the kind by name while it
 * renders.
 */
import { DocumentView, type DocumentViewProps } from '@/shared/document/DocumentView';
import { viewOfKind } from '@/shared/document/kind-view';
import { salesDocTypes } from './sales-document-types';

/** The view for screens that know the type of a document only when they open it. */
export function SalesDocumentView({
  voucherType,
  ...props
}: DocumentViewProps & { voucherType?: string }) {
  // Only the names listed in salesDocTypes can match. A missing or unknown one finds nothing and
  // is shown as an invoice.
  const type = Object.entries(salesDocTypes).find(([name]) => name === voucherType);
  return <DocumentView {...props} document={type?.[1] ?? salesDocTypes.invoice} />;
}

export const SalesEnquiryView = viewOfKind(salesDocTypes.enquiry, 'enquiryId');
export const SalesQuotationView = viewOfKind(salesDocTypes.quotation, 'quotationId');
export const SalesOrderView = viewOfKind(salesDocTypes.order, 'orderId');
export const DeliveryChallanView = viewOfKind(salesDocTypes.challan, 'challanId');
