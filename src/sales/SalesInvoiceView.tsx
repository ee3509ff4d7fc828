/*
 * Describes how one sales invoice is shown and makes its views from that, with the compliance card
 * in its body and the e-bill PDFs among its entries.
 */
import type { DocumentDescription } from '@/shared/document-view/document-description';
import { bodyWith, viewOfKind } from '@/shared/document-view/kind-view';
import { complianceCard } from '@/shared/e-bills/ComplianceCard';
import { eBillPdfs } from '@/shared/e-bills/e-bill-actions';
import { salesDocTypes } from './sales-document-types';

/**
 * The shared invoice type is spread first, so the fields below override it.
 */
const salesInvoiceDocument: DocumentDescription = {
  ...salesDocTypes.invoice,
  title: 'Invoice',
  noun: 'invoice',
  dateLabel: 'Invoice Date',
  series: 'Sale',
  untitled: { header: 'INV', pdf: 'Sales Invoice' },
  body: bodyWith(complianceCard()),
  amounts: { taxesOfRecord: true },
  sheet: ['pdf', 'own', 'actions', 'edit', 'delete'],
  ownEntries: eBillPdfs(),
};

/** One sales invoice: by its path, over its list and beside it. */
export default viewOfKind(salesInvoiceDocument);
