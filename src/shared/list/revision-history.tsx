/*
 * Offers a list action that opens a dialog with the revisions of one quotation, each with buttons
 * to print or download it. `revisionHistory` binds the path and voucher code of one kind of
 * quotation to the dialog, which reads the history of the record it is opened on. Each row of the
 * answer becomes a card, and the card passes the revision's own id on to its PDF buttons. The
 * number of the quotation goes along only to name things.
 */
import { IonSpinner } from '@ionic/react';
import { timeOutline } from 'ionicons/icons';
import { useState } from 'react';
import { listRows, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { type RecordId, recordPath } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import { Badge } from '../Badge';
import { FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import { afresh } from '../form/opening';
import { onScreen, runVoucherPdfAction } from '../pdf/pdf-action';
import { useFailureLog, useRecord } from '../reads';
import { capitalised } from '../wording';
import styles from './document-dialogs.module.css';
import type { ListedDocument } from './document-stage';
import type { ListAction, ListDialogProps } from './list-description';
import { shownNumber } from './list-texts';

interface Revisions {
  /** Where the quotations are: `sales-quotations`. */
  path: string;
  /** Their voucher code. */
  code: string;
}

/** One revision is a voucher with an id of its own. */
export interface QuotationRevision {
  /**
   * Identifies the revision in the PDF request and keys its card, so it must be unique within one
   * history.
   */
  id: RecordId;
  quote_rev_no?: number | string | null;
  trans_date?: string | null;
  net_amount?: number | string | null;
  remark?: string | null;
}

/** Shows how a quotation has changed, and gives the PDF of each of its revisions. */
export function revisionHistory<R extends ListedDocument>(revisions: Revisions): ListAction<R> {
  return {
    text: 'Revision History',
    icon: timeOutline,
    // The dialog is a closure, so it may name `RevisionDialog`, a constant defined further down:
    // it runs only once the module has loaded.
    dialog: (props) => <RevisionDialog {...revisions} {...props} />,
  };
}

/**
 * The sheet only reads and prints, so it does without the `list` that dialogs are given.
 */
type SheetProps = Revisions & Omit<ListDialogProps<ListedDocument>, 'list'>;

const RevisionDialog = afresh(RevisionSheet, (props) => props.record?.id);

function RevisionSheet({ path, code, isOpen, onClose, record }: SheetProps) {
  const id = textOf(record?.id);
  // Without an id there is no path to read from, and `useRecord` is given undefined. The hook
  // itself must still be called, since React needs the same hooks in each render.
  const history = id ? `${recordPath(path, id)}/history` : undefined;
  const read = useRecord(history, {}, { strict: true });
  useFailureLog('Failed to load quotation revision history:', read.error);
  const revisions = listRows<QuotationRevision>(read.data);
  // A quotation without a number is shown by its id, as in "Revision History (#17)". Without
  // either, the title drops the brackets.
  const number = shownNumber(record);
  // The note that there are no revisions waits until loading has ended without an error, because
  // `revisions` is also empty before an answer and after a failure. The failure has its own text,
  // handed to the sheet in `read`.
  return (
    <FormSheet
      isOpen={isOpen}
      title={number ? `Revision History (${number})` : 'Revision History'}
      onClose={onClose}
      read={{ ...read, failure: 'The revisions could not be read.' }}
    >
      <FormSection title="Revisions">
        {read.isLoading && (
          <p className={styles.state}>
            <IonSpinner name="circular" aria-hidden="true" />
            <span role="status">Loading revisions...</span>
          </p>
        )}
        {!read.isLoading && !read.error && revisions.length === 0 && (
          <p className={styles.state}>No revision history found for this quotation.</p>
        )}
        <ul className={styles.cards}>
          {revisions.map((revision) => (
            <RevisionCard key={revision.id} {...{ revision, number, code }} />
          ))}
        </ul>
      </FormSection>
    </FormSheet>
  );
}

interface CardProps {
  revision: QuotationRevision;
  /** Of the quotation. */
  number: string;
  code: string;
}

function RevisionCard({ revision, number, code }: CardProps) {
  // Pads to two digits: 3 becomes "03", 12 stays "12", and an empty text becomes "00".
  const shown = textOf(revision.quote_rev_no).padStart(2, '0');
  const date = formatDate(revision.trans_date);
  const amount = formatInr(revision.net_amount);
  // An empty remark leaves out the whole line.
  const remark = textOf(revision.remark);
  const title = revisionTitle(number, revision);
  return (
    <li className={styles.card}>
      <div className={styles.name}>
        <strong>Revision #{shown}</strong> <Badge>Rev {shown}</Badge>
      </div>
      <strong>{amount}</strong>
      <div className={styles.dated}>
        <span>Date: {date}</span>
        <PdfButton mode="print" id={revision.id} {...{ code, title }} />
        <PdfButton mode="download" id={revision.id} {...{ code, title }} />
      </div>
      <p className={styles.facts}>
        <span>Rev. No: {shown}</span>
        <span>Rev. Date: {date}</span>
        <span>Net Amount: {amount}</span>
      </p>
      {remark && <em className={styles.wide}>Remark: {remark}</em>}
    </li>
  );
}

/** Names the printed revision: "SQ/26-27/0012 (Rev. 3)". */
export function revisionTitle(number: string, { quote_rev_no }: QuotationRevision): string {
  // The number is not padded here as it is on the card: revision 3 is "Rev 03" there and "(Rev.
  // 3)" in this title. Only an empty one becomes "00".
  return `${number} (Rev. ${textOf(quote_rev_no) || '00'})`;
}

interface PdfButtonProps {
  mode: 'print' | 'download';
  /**
   * That of the revision, not of the quotation, or each card would give the same PDF.
   */
  id: RecordId;
  code: string;
  title: string;
}

function PdfButton({ mode, id, code, title }: PdfButtonProps) {
  // Each button has its own state, so a running download disables neither the print button beside
  // it nor other cards.
  const [isBusy, setBusy] = useState(false);
  // `onScreen()` is called anew for each click. `setLoading` comes after its spread so that this
  // button's own setter is the one used, which disables the button while the PDF is being made.
  const run = () =>
    void runVoucherPdfAction(
      mode,
      { voucherCode: code, id, title },
      { ...onScreen(), setLoading: setBusy },
      { log: `${capitalised(mode)} revision voucher error:` },
    );
  return (
    <button type="button" className="nv-button" disabled={isBusy} onClick={run}>
      {isBusy && <IonSpinner name="circular" aria-hidden="true" />}
      {capitalised(mode)}
    </button>
  );
}
