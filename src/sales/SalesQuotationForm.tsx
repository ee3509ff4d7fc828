/*
 * Opens the shared document form with the description of a sales quotation, for the quotation
 * whose id is given.
 */
import { DocumentFormSheet } from '@/shared/document-form/DocumentFormSheet';
import type { DocumentFormProps } from '@/shared/document-form/use-document';
import { salesQuotationForm } from './sales-quotation-form';
import type { Quotation } from './sales-quotation-list';

/**
 * Only the id is replaced; isRevision stays and reaches the form with the other props.
 */
export interface SalesQuotationFormProps extends Omit<DocumentFormProps<Quotation>, 'id'> {
  quotationId?: number | string | null | undefined;
}

/** Writes a quotation, changes one, or revises it while the customer bargains. */
export default function SalesQuotationForm({ quotationId, ...props }: SalesQuotationFormProps) {
  return <DocumentFormSheet form={salesQuotationForm} id={quotationId} {...props} />;
}
