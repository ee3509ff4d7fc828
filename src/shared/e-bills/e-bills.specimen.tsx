/*
 * Shows the e-bill sheet for sample records, each opened by its own button. The chosen record also
 * decides whether the sheet is open, so closing clears it.
 */
import { useState } from 'react';
import type { JsonRecord } from '@/core/json';
import { EBillModal } from './EBillModal';

/**
 * The empty record is still defined, so its button opens the sheet too.
 */
const records: Record<string, JsonRecord> = {
  'Debit note': { id: 5, trans_number: 'DN/5', party_name: 'Aravalli Cables', doc_type: 'INV' },
  'No document': {},
};

/** The sheet as lists of notes open it. */
export default function EBillsSpecimen() {
  const [record, setRecord] = useState<JsonRecord>();
  return (
    <main style={{ padding: 16 }}>
      {Object.entries(records).map(([name, each]) => (
        <button key={name} type="button" className="nv-button" onClick={() => setRecord(each)}>
          {name}
        </button>
      ))}
      <EBillModal
        isOpen={record !== undefined}
        onClose={() => setRecord(undefined)}
        invoice={record}
        defaultDocType="DBN"
        hideEwayTab
      />
    </main>
  );
}
