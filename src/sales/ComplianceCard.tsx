/*
 * Shows a card with a line for the e-way bill and one for the e-invoice, each with a button that
 * downloads its PDF. Whether a line appears is decided from the record alone, and the download
 * function travels with the line.
 */
import type { JsonRecord } from '@/core/json';
import { Badge } from '@/shared/Badge';
import type { ShownDocument } from '@/shared/document-view/document-description';
import { eBillValue, hasActiveEInvoice, hasEwayBill } from '@/shared/e-documents';
import cards from '@/shared/record-view/cards.module.css';
import styles from './ComplianceCard.module.css';
import { downloadEInvoice, downloadEwayBill } from './e-bills';

/** What the government's portals know of the invoice. */
export function ComplianceCard({ record }: ShownDocument) {
  // A failed check leaves false in the list, which the filter then removes. The e-way bill stays
  // first.
  const rows = [
    hasEwayBill(record) && {
      name: 'E-WAY BILL',
      state: 'GENERATED',
      text: `No: ${eBillValue(record, 'ewayBillNumber') || '-'}`,
      button: 'Download E-Way Bill PDF',
      download: downloadEwayBill,
    },
    hasActiveEInvoice(record) && {
      name: 'E-INVOICE',
      state: 'IRN ACTIVE',
      text: registrationOf(record),
      button: 'Download E-Invoice PDF',
      download: downloadEInvoice,
    },
  ].filter((row) => row !== false);
  // With neither document there is no card, not even its heading.
  if (rows.length === 0) return null;
  return (
    <section className={cards.card}>
      <h2>Compliance & E-Bill</h2>
      {rows.map(({ name, state, text, button, download }) => (
        <div key={name} className={styles.row}>
          <Badge tone="medium">{name}</Badge>
          <Badge tone="success">{state}</Badge>
          <span>{text}</span>
          <button
            type="button"
            className="nv-button"
            title={button}
            aria-label={button}
            onClick={() => download(record)}
          >
            PDF
          </button>
        </div>
      ))}
    </section>
  );
}

/**
 * Takes the acknowledgement number first, then the first 20 characters of the IRN, and "Active"
 * when neither is filled.
 */
export function registrationOf(record: JsonRecord): string {
  const acknowledgement = eBillValue(record, 'acknowledgement');
  if (acknowledgement) return `Ack No: ${acknowledgement}`;
  const irn = eBillValue(record, 'registeredIrn');
  return irn ? `IRN: ${irn.slice(0, 20)}...` : 'Active';
}
