/*
 * Turns a typed or scanned code into a product for the lines of the note. The Enter key, the Find
 * button and the scanner all lead to find, which trims the code and passes it to lookUp. That
 * waits until the products are read, runs the lookup, hands a match to onFound and reports either
 * outcome in a notice.
 */
import { IonIcon } from '@ionic/react';
import { qrCodeOutline } from 'ionicons/icons';
import { useEffect, useState } from 'react';
import type { Item } from '@/core/product';
import type { FoundProduct } from '@/shared/document-form/lines/LineEditor';
import { noticeDuration } from '@/shared/document-form/use-document';
import { notify } from '@/shared/feedback';
import { TextInput } from '@/shared/form/controls';
import { FormSection } from '@/shared/form/FormFields';
import { onEnter } from '@/shared/form/on-enter';
import { newestWork } from '@/shared/newest-work';
import { BarcodeScannerModal } from '@/shared/scanner/BarcodeScannerModal';
import { useOnceReady } from '@/shared/use-once-ready';
import styles from './NoteForm.module.css';
import { lookupScanCode } from './scanned-code';

interface ScanSectionProps {
  items: readonly Item[];
  /** The products are still being read. */
  isReading: boolean;
  onFound: (found: FoundProduct) => void;
}

/** Goods that go back are found by the code on them, typed or scanned. */
export function ScanSection({ items, isReading, onFound }: ScanSectionProps) {
  const [code, setCode] = useState('');
  const [isScanning, setScanning] = useState(false);
  // newestWork is passed as the initial function, so one instance serves the section for as long
  // as it is mounted.
  const [lookups] = useState(newestWork);
  // The drop function is itself the clean-up, so a lookup still under way is dropped when the
  // section goes away.
  useEffect(() => lookups.drop, [lookups]);

  // The lookup searches the items it is given. A code scanned while they are still being read
  // would miss its product, so it is held back until then.
  const lookUp = useOnceReady(!isReading, (wanted: string) => {
    lookups.run(lookupScanCode(wanted, items), (found) => {
      if (found) onFound(found);
      // No result stands both for a code without a match and for stock that could not be read; the
      // notice is the same.
      notify(found?.message ?? `No product or serial matched QR "${wanted}".`, {
        tone: found ? 'success' : 'warning',
        duration: noticeDuration,
      });
    });
  });
  const find = (typed: string) => {
    const wanted = typed.trim();
    // The scanner calls find directly, so this is what puts its code into the field. A blank code
    // ends here, without a lookup or a notice.
    setCode(wanted);
    if (wanted) lookUp(wanted);
  };

  return (
    <FormSection title="QR / Barcode Scan (Purchase Return)">
      <div className={styles.scan}>
        <TextInput
          aria-label="Item or serial code"
          placeholder="Enter or scan item/serial QR..."
          autoComplete="off"
          spellCheck={false}
          value={code}
          change={setCode}
          onKeyDown={(event) => {
            const field = event.currentTarget;
            onEnter(() => {
              find(code);
              // The next code of a hand scanner takes the place of this one.
              field.select();
            })(event);
          }}
        />
        <button type="button" className="nv-button" onClick={() => find(code)}>
          Find
        </button>
        <button type="button" className="nv-button" onClick={() => setScanning(true)}>
          <IonIcon icon={qrCodeOutline} aria-hidden="true" />
          Scan QR
        </button>
      </div>
      <BarcodeScannerModal
        isOpen={isScanning}
        onDismiss={() => setScanning(false)}
        title="Scan QR / Barcode"
        subtitle="Scan a product barcode or serial QR code for Purchase Return."
        onScan={find}
        closeOnScan
      />
    </FormSection>
  );
}
