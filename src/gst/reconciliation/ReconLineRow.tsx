/*
 * Draws one reconciliation line in two shapes, as cells for the table and as a card. Both ask
 * documentsOf which sides the line has and share the same small parts for badges, tax difference,
 * reasons and the follow-up button, so a change to a part shows in both. The column list describes
 * the table shape and has to keep step with its cells.
 */
import { memo } from 'react';
import { formatDate } from '@/core/dates';
import type { RecordId } from '@/core/record-id';
import { Badge } from '@/shared/Badge';
import { formatInr } from '@/shared/report/formats';
import type { LineColumn } from './LineRows';
import styles from './ReconLine.module.css';
import {
  actionStyle,
  booksTax,
  hasBooksSide,
  hasPortalSide,
  portalTax,
  type ReconLine,
  statusLabel,
  statusStyle,
} from './records';

export interface ReconLineProps {
  line: ReconLine;
  /** Prepares a message to the supplier. */
  followUp: (lineId: RecordId) => void;
}

/**
 * One entry for each cell of ReconLineRow, in the same order; a cell added or moved there needs
 * the same change here. The widths add up to 100%: 16 + 7 + 17 + 17 + 17 + 9 + 17.
 */
export const reconLineColumns: readonly LineColumn[] = [
  { title: 'Supplier / GSTIN', width: '16%' },
  { title: 'Section', width: '7%' },
  { title: 'Status / Action', width: '17%' },
  { title: 'Books Doc & Tax', width: '17%' },
  { title: '2B Doc & Tax', width: '17%' },
  { title: 'Tax Diff', width: '9%', isNumeric: true },
  { title: 'Remarks / Reason', width: '17%' },
];

/**
 * Gives bare cells, so the caller has to supply the table row around them. Because of memo it is
 * drawn again only when line or followUp is another object or function; a line changed in place
 * would keep its old look.
 */
export const ReconLineRow = memo(function ReconLineRow({ line, followUp }: ReconLineProps) {
  const { books, portal } = documentsOf(line);
  return (
    <>
      <td>
        {line.party_name || '-'}
        <small>{line.ctin || '-'}</small>
      </td>
      <td>
        {line.section || '-'}
        <small>{line.note_type}</small>
      </td>
      <td>
        <Marks line={line} />
      </td>
      <td>{books ? <Document {...books} /> : '-'}</td>
      <td>{portal ? <Document {...portal} /> : '-'}</td>
      <td data-numeric>
        <TaxDifference line={line} />
      </td>
      <td>
        <Reasons line={line} />
        <FollowUp line={line} followUp={followUp} />
      </td>
    </>
  );
});

/**
 * Unlike the table, which needs a dash to fill the cell, the card leaves out a side that the line
 * lacks. In the small print an empty ctin becomes a dash while empty parts after it vanish: no
 * ctin, section B2B and no note type give "- • B2B".
 */
export const ReconLineCard = memo(function ReconLineCard({ line, followUp }: ReconLineProps) {
  const { books, portal } = documentsOf(line);
  return (
    <div className={styles.card}>
      <div>
        <strong>{line.party_name || '-'}</strong>
        <small>
          {[line.ctin || '-', line.section, line.note_type].filter(Boolean).join(' • ')}
        </small>
      </div>
      <Marks line={line} />
      {books && <Document {...books} heading="Books" />}
      {portal && <Document {...portal} heading="2B" />}
      <div className={styles.figure}>
        Tax Diff
        <TaxDifference line={line} />
      </div>
      <Reasons line={line} />
      <FollowUp line={line} followUp={followUp} />
    </div>
  );
});

interface DocumentProps {
  number: string;
  date: string;
  tax: number;
  heading?: string;
}

/** What each of the two sides tells, where the line has it. */
function documentsOf(line: ReconLine): Partial<Record<'books' | 'portal', DocumentProps>> {
  // Spreading false adds no key, so a side that the line lacks comes out as undefined when the
  // callers destructure the result.
  return {
    ...(hasBooksSide(line) && {
      books: { number: line.erp_inum, date: line.erp_date, tax: booksTax(line) },
    }),
    ...(hasPortalSide(line) && {
      portal: { number: line.portal_inum, date: line.portal_date, tax: portalTax(line) },
    }),
  };
}

/**
 * The card passes a heading because it has no column titles; in the table the title above the cell
 * names the side. In this module the name hides the browser's global Document type.
 */
function Document({ number, date, tax, heading }: DocumentProps) {
  return (
    <div>
      {heading && `${heading}: `}
      {number || '-'}
      <div className={styles.figure}>
        <small>{formatDate(date)}</small>
        {formatInr(tax)}
      </div>
    </div>
  );
}

function Marks({ line: { status, action } }: { line: ReconLine }) {
  // Nothing comes back for an action without a style of its own, and then the status badge stands
  // alone.
  const done = actionStyle(action);
  return (
    <div className={styles.marks}>
      <Badge tone={statusStyle(status).tone}>{statusLabel(status)}</Badge>
      {done && <Badge tone={done.tone}>{done.label}</Badge>}
    </div>
  );
}

function TaxDifference({ line: { diff_tax } }: { line: ReconLine }) {
  // Any difference but exactly zero is marked, in either direction and however small, without
  // regard to the tolerance of the run.
  return <span className={diff_tax === 0 ? undefined : styles.differs}>{formatInr(diff_tax)}</span>;
}

function Reasons({ line: { diff_text, portal_reason, remark } }: { line: ReconLine }) {
  // Empty texts are dropped and equal ones merged, which also makes each text fit to be a key. If
  // diff_text and remark both say "Rate differs" and portal_reason is empty, one paragraph
  // appears.
  const texts = new Set([diff_text, portal_reason, remark].filter(Boolean));
  return [...texts].map((text) => <p key={text}>{text}</p>);
}

/** A supplier whose invoice matches has nothing to mend. */
function FollowUp({ line, followUp }: ReconLineProps) {
  if (line.status === 'MATCHED') return null;
  return (
    <button
      type="button"
      className="nv-link"
      aria-label={`Follow up ${line.invoice_no} with ${line.party_name}`}
      onClick={() => followUp(line.id)}
    >
      Follow up
    </button>
  );
}
