/*
 * Leads the user through two steps in one sheet: choosing a file and having it read, then checking
 * the bill that was found. The draft lives here, and corrections replace it as a whole, so the
 * preview and the correction sheet work from the same bill. The file is kept beside it, which lets
 * the user go back and extract again. The caller receives the draft only when the user presses the
 * populate button.
 */
import { useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { notify } from '@/shared/feedback';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { dropSecondPress } from '@/shared/keys/second-press';
import { aiService } from '../ai-service';
import type { InvoiceScanDraft } from '../ai-types';
import { BillPreview } from './BillPreview';
import { BillUpload } from './BillUpload';
import styles from './bill-scanner.module.css';
import { CorrectionSheet } from './CorrectionSheet';
import {
  addedToMasters,
  type Correction,
  noticeDuration,
  tellFailure,
  useCorrectionGuard,
} from './correction';
import { billIn } from './draft';
import { type ScannedVoucher, voucherWords } from './voucher-words';

export interface AiInvoiceScannerModalProps {
  isOpen: boolean;
  onClose: () => void;
  voucherType?: ScannedVoucher;
  /** Gets the bill as the user leaves it. */
  onPopulate: (draft: InvoiceScanDraft) => void;
}

/**
 * Has Corvel read a supplier's bill, and lets the user say who and what is meant where it could not tell.
 * Nothing is booked here. Each opening starts afresh, and whatever comes late belongs to its own.
 */
export const AiInvoiceScannerModal = afresh(Scanner);

/**
 * A function declaration is hoisted, which is why it can be wrapped above; a const arrow function
 * in its place would fail when the module loads.
 */
function Scanner({
  isOpen,
  onClose,
  voucherType = 'PInv',
  onPopulate,
}: AiInvoiceScannerModalProps) {
  const words = voucherWords[voucherType];
  const [file, setFile] = useState<File>();
  const [draft, setDraft] = useState<InvoiceScanDraft>();
  // Tells the two steps apart. It is separate from draft because a scan can succeed and still
  // yield no bill, which the second step then says.
  const [isChecking, setChecking] = useState(false);
  const [isExtracting, setExtracting] = useState(false);
  // Closing a correction only turns isOpen off and keeps the rest, so the correction sheet stays
  // mounted with its content while it closes.
  const [correction, setCorrection] = useState<Correction & { isOpen: boolean }>();
  // extract goes on after an await and would see the isOpen of the render that started it. The ref
  // gives it the current one.
  const isHere = useRef(isOpen);
  isHere.current = isOpen;
  const guard = useCorrectionGuard(isOpen, 'Failed to add items.');

  const extract = async () => {
    if (!file || isExtracting) return;
    setExtracting(true);
    try {
      // A successful scan overwrites the draft, including corrections made to an earlier one. The
      // step changes only after this, so a failed scan leaves the user at the upload with the file
      // still chosen.
      setDraft(billIn(await aiService.scanInvoice(file, voucherType)));
      setChecking(true);
    } catch (failure) {
      // A failure that arrives after closing is not reported, as the user has already left the
      // scan.
      if (isHere.current) tellFailure(failure, 'Failed to scan invoice.');
    }
    // The catch swallows the failure, so this line is reached either way and the button is freed
    // again.
    setExtracting(false);
  };
  const scanAgain = () => {
    // The button that starts the next extraction comes to lie beneath the pointer.
    dropSecondPress();
    // File and draft both stay; the old draft is merely hidden until the next scan succeeds.
    setChecking(false);
  };
  const addAllItems = ({ draftId }: InvoiceScanDraft) =>
    guard.run(async () => {
      if (!textOf(draftId)) return undefined;
      // The answer is the whole bill, so it is set in place of the draft and not merged line by
      // line.
      setDraft(await addedToMasters(aiService.quickAddAllItems(draftId)));
      notify('All unmatched items added to catalog.', {
        tone: 'success',
        duration: noticeDuration,
      });
      return undefined;
    });
  // The draft goes out before the sheet closes, including any lines still unmatched, since nothing
  // here demands that all are linked.
  const populate = () => {
    if (!draft) return;
    onPopulate(draft);
    onClose();
  };

  return (
    <FormSheet
      isOpen={isOpen}
      title="AI Bill / Invoice Scanner"
      onClose={onClose}
      guard={guard}
      losesNothing
      footer={
        isChecking ? (
          <div className={styles.footer}>
            <button type="button" className="nv-button" disabled={guard.locked} onClick={scanAgain}>
              Re-scan
            </button>
            <button
              type="button"
              className="nv-button nv-primary"
              disabled={guard.locked || !draft}
              onClick={populate}
            >
              Populate {words.voucher}
            </button>
          </div>
        ) : (
          <div className={styles.footer}>
            <button
              type="button"
              className="nv-button nv-primary"
              disabled={!file || isExtracting}
              onClick={extract}
            >
              {isExtracting ? 'Extracting...' : 'Start Extraction'}
            </button>
          </div>
        )
      }
    >
      {!isChecking && (
        <BillUpload
          title={`Upload or Snap ${words.bill}`}
          file={file}
          isExtracting={isExtracting}
          onChange={setFile}
        />
      )}
      {isChecking && !draft && <p className={styles.nothing}>No bill was found in this file.</p>}
      {isChecking && draft && (
        <BillPreview
          draft={draft}
          onAddAll={() => addAllItems(draft)}
          onCorrect={(next) => setCorrection({ ...next, isOpen: true })}
        />
      )}
      {draft && correction && (
        <CorrectionSheet
          isOpen={correction.isOpen}
          correction={correction}
          draft={draft}
          onClose={() => setCorrection({ ...correction, isOpen: false })}
          onCorrected={setDraft}
        />
      )}
    </FormSheet>
  );
}
