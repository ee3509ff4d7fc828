/*
 * Lays out a scanned bill for checking: supplier, key facts, lines and totals, each marked by
 * whether it was found in the masters. It holds no state and changes nothing itself. Buttons
 * report upwards what is to be corrected, and the parent passes in a new draft, from which the
 * counts, badges and buttons are worked out afresh. Texts that were not read fall back to a dash
 * or another name, so a partly read bill can still be shown.
 */
import { IonIcon } from '@ionic/react';
import { alertCircleOutline, checkmarkCircleOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { roundDecimal, toNumber } from '@/core/decimal';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { formatInr } from '@/core/rupees';
import { Badge } from '@/shared/Badge';
import { AmountList } from '@/shared/record-view/AmountList';
import { FactList } from '@/shared/record-view/FactList';
import type { InvoiceScanDraft, InvoiceScanLine } from '../ai-types';
import styles from './bill-scanner.module.css';
import type { Correction } from './correction';
import { isLinked } from './draft';

/**
 * onAddAll covers the unmatched lines in one go, while onCorrect opens a single correction; one
 * without a line concerns the supplier.
 */
interface BillPreviewProps {
  draft: InvoiceScanDraft;
  onAddAll: () => void;
  onCorrect: (correction: Correction) => void;
}

/** The bill as Corvel has read it, with what it has found in the masters. */
export function BillPreview({ draft, onAddAll, onCorrect }: BillPreviewProps) {
  const { items, cgstTotal, sgstTotal, igstTotal } = draft;
  // Uses the same test as the badge on each line, so the banner's count agrees with the lines
  // marked "Unmatched" and the banner goes when the last one is linked.
  const unmatched = items.filter((line) => !isLinked(line)).length;
  // The badge's tone is judged on this unrounded number: 80 is a success, while 79.6 is still a
  // warning although it is shown without decimals.
  const confidence = toNumber(draft.confidence);
  return (
    <div className={styles.preview} ref={focusOn} tabIndex={-1}>
      <Supplier draft={draft} onCorrect={onCorrect} />
      <FactList
        facts={[
          { label: 'Invoice No', value: textOf(draft.invoiceNo) || '-' },
          { label: 'Invoice Date', value: textOf(draft.invoiceDate) || '-' },
          { label: 'Place of Supply', value: textOf(draft.placeOfSupply) || '-' },
          {
            label: 'AI Confidence',
            value: (
              <Badge tone={confidence >= 80 ? 'success' : 'warning'}>
                {roundDecimal(confidence, 0)}%
              </Badge>
            ),
          },
        ]}
      />
      {unmatched > 0 && (
        <div className={styles.banner} role="status">
          <span>{`${unmatched} unmatched item${unmatched > 1 ? 's' : ''} found`}</span>
          <button type="button" className="nv-button" onClick={onAddAll}>
            Add All Unmatched to Catalog
          </button>
        </div>
      )}
      <ul className={styles.lines} aria-label="Bill lines">
        {items.map((line) => (
          <Line key={line.item_index} line={line} onCorrect={(what) => onCorrect({ what, line })} />
        ))}
      </ul>
      <AmountList
        title="Totals"
        rows={[
          { label: 'Taxable Value', amount: formatInr(draft.taxableValue, 2) },
          {
            label: 'CGST / SGST / IGST',
            amount: [cgstTotal, sgstTotal, igstTotal]
              .map((amount) => formatInr(amount, 2))
              .join(' / '),
          },
          { label: 'Grand Total', amount: formatInr(draft.grandTotal, 2) },
        ]}
      />
    </div>
  );
}

/** The button that was pressed has gone with the step before. */
function focusOn(element: HTMLElement | null) {
  // React calls this with the element when the preview appears and with null when it goes, hence
  // the question mark. Because the function stands outside the component it stays the same between
  // renders; one written inline would be called again on each render and pull the focus away from
  // whatever the user is on. The tabIndex of -1 is what lets a div take the focus.
  element?.focus({ preventScroll: true });
}

function Supplier({ draft, onCorrect }: Omit<BillPreviewProps, 'onAddAll'>) {
  // The id decides, not the name: a draft may carry a matchedPartyName, and without a usable id
  // the supplier still counts as unmatched.
  const isMatched = blankIfZeroId(draft.matchedPartyId) !== '';
  const method = textOf(draft.partyMatchMethod);
  const gstin = textOf(draft.supplierGstin);
  const tone = isMatched ? 'success' : 'warning';
  // Linking stays on offer for a matched supplier, so that a wrong match can be replaced; adding
  // is offered only while there is no match.
  return (
    <section className={styles.supplier} data-tone={tone}>
      <h2>
        <IonIcon
          icon={isMatched ? checkmarkCircleOutline : alertCircleOutline}
          aria-hidden="true"
        />
        {isMatched ? 'Matched Supplier' : 'Unmatched Supplier'}
        {method && <Badge tone={tone}>{method}</Badge>}
      </h2>
      <strong>
        {textOf(draft.matchedPartyName) || textOf(draft.supplierName) || 'Unknown Supplier'}
      </strong>
      {gstin && <p>GSTIN: {gstin}</p>}
      <div className={styles.buttons}>
        <button type="button" className="nv-button" onClick={() => onCorrect({ what: 'link' })}>
          Link Existing Supplier
        </button>
        {!isMatched && (
          <button type="button" className="nv-button" onClick={() => onCorrect({ what: 'add' })}>
            Add Supplier to Masters
          </button>
        )}
      </div>
    </section>
  );
}

interface LineProps {
  line: InvoiceScanLine;
  /**
   * The line names only the kind of correction; the preview adds which line is meant before
   * passing it on.
   */
  onCorrect: (what: Correction['what']) => void;
}

function Line({ line, onCorrect }: LineProps) {
  // A linked line gets neither button, so unlike the supplier it cannot be linked anew from here.
  const isMatched = isLinked(line);
  // Only the HSN code has a dash to stand in for it; a quantity or GST rate that was not read
  // leaves its place after the label empty.
  const details = [
    `HSN: ${textOf(line.hsn_code) || '-'}`,
    `Qty: ${textOf(line.qty)}`,
    `Rate: ${formatInr(line.rate, 2)}`,
    `GST: ${textOf(line.gst_per)}%`,
  ];
  return (
    <li>
      <strong>{textOf(line.matched_item_name) || textOf(line.item_name)}</strong>
      <span className={styles.amount}>{formatInr(line.total_amount, 2)}</span>
      <span className={styles.details}>{details.join(' · ')}</span>
      <Badge tone={isMatched ? 'success' : 'warning'}>{isMatched ? 'Linked' : 'Unmatched'}</Badge>
      {!isMatched && (
        <div className={styles.buttons}>
          <button type="button" className="nv-button" onClick={() => onCorrect('link')}>
            Link
          </button>
          <button type="button" className="nv-button" onClick={() => onCorrect('add')}>
            Quick Add
          </button>
        </div>
      )}
    </li>
  );
}
