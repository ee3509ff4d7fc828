/*
 * Shows the scanner in its two ways of use, one code or several in a row, and lists the codes as
 * they arrive, repeated ones included.
 */
import { useState } from 'react';
import { BarcodeScannerModal } from './BarcodeScannerModal';

export default function ScannerSpecimen() {
  // Undefined means closed; otherwise the value tells which button opened the scanner, and only
  // 'one' makes it ask to close after a code.
  const [open, setOpen] = useState<'one' | 'several'>();
  // Appended through an updater, so codes that arrive in quick succession are not lost.
  const [codes, setCodes] = useState<string[]>([]);
  return (
    <main style={{ display: 'flex', flexWrap: 'wrap', gap: 8, padding: 16 }}>
      <button type="button" className="nv-button" onClick={() => setOpen('several')}>
        Scan several
      </button>
      <button type="button" className="nv-button" onClick={() => setOpen('one')}>
        Scan one
      </button>
      <ol aria-label="Codes" style={{ flex: '1 0 100%' }}>
        {codes.map((code, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: one code may be read several times.
          <li key={at}>{code}</li>
        ))}
      </ol>
      <BarcodeScannerModal
        isOpen={open !== undefined}
        onDismiss={() => setOpen(undefined)}
        onScan={(code) => setCodes((before) => [...before, code])}
        closeOnScan={open === 'one'}
      />
    </main>
  );
}
