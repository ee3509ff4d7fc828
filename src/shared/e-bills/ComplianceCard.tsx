/*
 * Draws a card with a row for each e-bill that `isThere` finds in the record, with its number and
 * a button for its PDF. `complianceCard` binds the names used for the download and returns a
 * component that a document view can place among its cards. The table `rows` joins each bill to
 * its wording, so the card itself treats both alike.
 */
import type { JsonRecord } from '@/core/json';
import { Badge } from '../Badge';
import type { ShownDocument } from '../document-view/document-description';
import cards from '../record-view/cards.module.css';
import styles from './ComplianceCard.module.css';
import { downloadEBillPdf, type EBillNames, eInvoice, ewayBill } from './e-bills';
import { eBillValue } from './e-documents';

/** What the government's portals know of the document, for the views of one kind: `complianceCard()`. */
export function complianceCard(names?: EBillNames) {
  // Each call makes a new component type, so call it outside rendering; otherwise React would
  // unmount and rebuild the card every time.
  return ({ record }: ShownDocument) => <ComplianceCard record={record} names={names} />;
}

const rows = [
  {
    bill: ewayBill,
    label: 'E-WAY BILL',
    state: 'GENERATED',
    text: (record: JsonRecord) => `No: ${eBillValue(record, 'ewayBillNumber') || '-'}`,
  },
  { bill: eInvoice, label: 'E-INVOICE', state: 'IRN ACTIVE', text: registrationOf },
];

function ComplianceCard({ record, names }: { record: JsonRecord; names: EBillNames | undefined }) {
  const shown = rows.filter(({ bill }) => bill.isThere(record));
  // Without any e-bill the whole card goes, heading included.
  if (shown.length === 0) return null;
  return (
    <section className={cards.card}>
      <h2>Compliance & E-Bill</h2>
      {shown.map(({ bill, label, state, text }) => {
        const download = `Download ${bill.name} PDF`;
        return (
          <div key={label} className={styles.row}>
            <Badge tone="medium">{label}</Badge>
            <Badge tone="success">{state}</Badge>
            <span>{text(record)}</span>
            <button
              type="button"
              className="nv-button"
              title={download}
              aria-label={download}
              onClick={() => void downloadEBillPdf(bill, record, names)}
            >
              PDF
            </button>
          </div>
        );
      })}
    </section>
  );
}

export function registrationOf(record: JsonRecord): string {
  const acknowledgement = eBillValue(record, 'acknowledgement');
  if (acknowledgement) return `Ack No: ${acknowledgement}`;
  const irn = eBillValue(record, 'registeredIrn');
  // Only the first 20 characters are kept: '0123456789abcdef0123456789' becomes
  // '0123456789abcdef0123...'.
  return irn ? `IRN: ${irn.slice(0, 20)}...` : 'Active';
}
