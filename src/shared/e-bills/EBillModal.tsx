import { useEffect, useId, useRef, useState } from 'react';
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { formatInr } from '@/core/rupees';
import { FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import { useOpening } from '../form/opening';
import { EBillFiling } from './EBillFiling';
import styles from './EBillModal.module.css';
import { EBillSync } from './EBillSync';
import { type EBillCodes, usualCodes } from './e-bill-codes';
import { eBillOperations } from './e-bill-operations';
import type { EBillTab } from './e-bills';
import { eBillDocumentId } from './e-documents';
import { type SheetTab, useEBillDraft } from './use-e-bill-draft';
import { useEBillOperations } from './use-e-bill-operations';

export interface EBillModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** An invoice or a note, as its list or its view holds it. */
  invoice: JsonRecord | null | undefined;
  /** The e-way bill when left out. */
  initialTab?: EBillTab;
  /** Told of all that may have changed what the portals hold of the document. */
  onSuccess?: (message: string) => void;
  /** The portals' code for the document, whatever its record says. */
  defaultDocType?: string;
  hideEwayTab?: boolean;
}

/** Files the e-way bill and the e-invoice of a document with the government's portals. */
export function EBillModal(props: EBillModalProps) {
  // How goods travel stays for the next document: whoever bills files one like the other.
  const [codes, setCodes] = useState(usualCodes);
  const opening = useOpening(props.isOpen, eBillDocumentId(props.invoice));
  if (opening === 0) return null;
  return <EBillSheet key={opening} {...props} codes={codes} setCodes={setCodes} />;
}

const tabNames: readonly { tab: SheetTab; name: string }[] = [
  { tab: 'eway', name: 'E-Way Bill' },
  { tab: 'einv', name: 'E-Invoice' },
  { tab: 'sync', name: 'Sync Status' },
];

const noteNames: Readonly<Record<string, string>> = {
  CRN: ' (Credit Note)',
  DBN: ' (Debit Note)',
};

function titleOf(tab: SheetTab, documentType: string): string {
  if (tab === 'sync') return 'Sync E-Bill Status';
  if (tab === 'eway') return 'Generate E-Way Bill';
  return `Generate E-Invoice${noteNames[documentType] ?? ''}`;
}

interface EBillSheetProps extends EBillModalProps {
  codes: EBillCodes;
  setCodes: (codes: EBillCodes) => void;
}

function EBillSheet({
  isOpen,
  onClose,
  invoice,
  initialTab = 'eway',
  onSuccess,
  defaultDocType,
  hideEwayTab = false,
  codes,
  setCodes,
}: EBillSheetProps) {
  // Openers drop the record as soon as they close the sheet, which is then still in sight.
  const [record] = useState<JsonRecord>(invoice ?? {});
  const draft = useEBillDraft({
    record,
    documentType: defaultDocType,
    firstTab: hideEwayTab ? 'einv' : initialTab,
    codes,
    setCodes,
    isOpen,
  });
  const { tab, values } = draft;
  const work = useEBillOperations({
    record,
    settled: draft.settled,
    isOpen,
    onClose,
    onSuccess,
  });
  const { errors, guard, saveOf } = work;
  const texts = Object.entries(errors);

  // The other tab is as long, and would open in its middle.
  const top = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each tab.
  useEffect(() => {
    top.current?.scrollIntoView();
  }, [tab]);
  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      title={titleOf(tab, values.document_type)}
      guard={guard}
      onSave={tab === 'sync' ? undefined : saveOf(eBillOperations[tab].generate)}
      saveLabel="Generate"
      tabs={
        <Tabs
          tab={tab}
          hideEwayTab={hideEwayTab}
          isLocked={guard.locked}
          choose={draft.chooseTab}
        />
      }
    >
      <div ref={top} className={styles.top} />
      {texts.length > 0 && (
        <section className={styles.errors}>
          <h2>Validation Failed — Please correct the following:</h2>
          <ul>
            {texts.map(([field, text]) => (
              <li key={field}>{text}</li>
            ))}
          </ul>
        </section>
      )}
      <InvoiceDetails record={record} error={errors.ref_id} />
      {tab === 'sync' ? (
        <EBillSync work={work} hideEwayTab={hideEwayTab} />
      ) : (
        <EBillFiling key={tab} tab={tab} {...{ record, draft, work }} />
      )}
    </FormSheet>
  );
}

interface TabsProps {
  tab: SheetTab;
  hideEwayTab: boolean;
  isLocked: boolean;
  choose: (tab: SheetTab) => void;
}

function Tabs({ tab, hideEwayTab, isLocked, choose }: TabsProps) {
  const group = useId();
  return (
    <div className={`nv-segment ${styles.tabs}`} role="radiogroup" aria-label="E-Bill">
      {tabNames
        .filter((each) => each.tab !== 'eway' || !hideEwayTab)
        .map((each) => (
          <label key={each.tab}>
            <input
              type="radio"
              name={group}
              checked={each.tab === tab}
              // The others would change the addresses that are about to be sent.
              disabled={isLocked && each.tab !== 'sync'}
              onChange={() => choose(each.tab)}
            />
            <span>{each.name}</span>
          </label>
        ))}
    </div>
  );
}

function InvoiceDetails({ record, error }: { record: JsonRecord; error: string | undefined }) {
  const id = eBillDocumentId(record);
  return (
    <FormSection title="Invoice Details">
      <div className={styles.invoice}>
        <strong>{textOf(record.trans_number) || (id && `Invoice #${id}`)}</strong>
        <strong>{formatInr(firstFilled(record, ['net_amount', 'total_amount']))}</strong>
        <span>{firstFilled(record, ['party_name', 'customer_name']) || 'Customer'}</span>
        <span>{formatDate(firstFilled(record, ['trans_date', 'date']), '')}</span>
      </div>
      {error && <p className={styles.error}>{error}</p>}
    </FormSection>
  );
}
