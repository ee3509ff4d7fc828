/*
 * Opens the shared document form with the description of a sales invoice, for the invoice whose id
 * is given.
 */
import { DocumentFormSheet } from '@/shared/document-form/DocumentFormSheet';
import type { DocumentFormProps } from '@/shared/document-form/use-document';
import { salesInvoiceForm } from './sales-invoice-form';

/**
 * The id goes by its own name here, and isRevision cannot be passed.
 */
export interface SalesInvoiceFormProps extends Omit<DocumentFormProps, 'id' | 'isRevision'> {
  invoiceId?: number | string | null | undefined;
}

/** Raises an invoice or changes one. */
export default function SalesInvoiceForm({ invoiceId, ...props }: SalesInvoiceFormProps) {
  return <DocumentFormSheet form={salesInvoiceForm} id={invoiceId} {...props} />;
}
