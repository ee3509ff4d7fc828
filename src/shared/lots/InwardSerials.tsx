/*
 * Enters new serial numbers for a line from a text area or the scanner, both of which end in the
 * same `add`. The parent keeps the entered lots; held here are the chosen location, the text not
 * yet added and whether the scanner is open. `addSerials` splits the text and skips duplicates, so
 * neither way in checks for them itself.
 */
import { IonIcon } from '@ionic/react';
import { scanOutline } from 'ionicons/icons';
import { useMemo, useState } from 'react';
import { FormFields } from '../form/FormFields';
import type { Field } from '../form/fields';
import { onEnter } from '../form/on-enter';
import { BarcodeScannerModal } from '../scanner/BarcodeScannerModal';
import { LotList } from './LotList';
import { addSerials } from './lot-choice';
import { locationOptions, useLotLocation } from './lot-location';
import type { LotFaceProps } from './StockLotEditor';
import styles from './StockLotEditor.module.css';

/** Serial numbers that come in with this line, typed, pasted or scanned. */
export function InwardSerials({ locations, entries, change }: LotFaceProps) {
  const { location, choose } = useLotLocation(locations);
  const [typed, setTyped] = useState('');
  const [isScanning, setScanning] = useState(false);

  const fields = useMemo<readonly Field<{ location_id: string }>[]>(
    () => [
      {
        kind: 'choice',
        key: 'location_id',
        label: 'Location',
        options: locationOptions(locations),
        placeholder: 'Select Location',
        width: 'full',
      },
    ],
    [locations],
  );

  // Works on the list that `change` hands over, not on `entries`, so a code scanned twice before
  // the next draw is still found to be a duplicate. The location is copied into each new entry:
  // choosing another one later leaves earlier numbers where they were.
  const add = (text: string) => change((lots) => addSerials(lots, text, location));
  const addTyped = () => {
    // Text of blanks alone is left in the field; a lone comma passes, but `addSerials` finds no
    // number in it and changes nothing.
    if (!typed.trim()) return;
    add(typed);
    // Clears the field even when some numbers were skipped, as the notice names them.
    setTyped('');
  };

  return (
    <>
      <FormFields
        fields={fields}
        values={{ location_id: String(location.location_id) }}
        onChange={(_, id) => choose(id)}
      />
      <div className={styles.tools}>
        {/* A plain field would lose the line breaks of a pasted list and run two numbers into one. */}
        <textarea
          className={`nv-input ${styles.serials}`}
          rows={1}
          aria-label="Serial number"
          placeholder="Enter serial number (comma separated supported)"
          autoComplete="off"
          spellCheck={false}
          value={typed}
          onChange={(event) => setTyped(event.currentTarget.value)}
          onKeyDown={onEnter(addTyped)}
        />
        <button type="button" className="nv-button" onClick={addTyped}>
          Add
        </button>
        <button
          type="button"
          className="nv-button"
          title="Scan Barcode"
          onClick={() => setScanning(true)}
        >
          <IonIcon icon={scanOutline} aria-hidden="true" />
          Scan
        </button>
      </div>
      <LotList
        lots={entries}
        title={({ batch_no }, position) => `#${position} ${batch_no}`}
        detail={({ location_name }) => `${location_name} • Qty: 1`}
        removeLabel="Remove serial"
        change={change}
      />
      <BarcodeScannerModal
        isOpen={isScanning}
        onDismiss={() => setScanning(false)}
        title="Scan Serial Number (Inward)"
        onScan={add}
      />
    </>
  );
}
