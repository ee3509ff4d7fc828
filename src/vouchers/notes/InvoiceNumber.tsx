/*
 * Ties a note to the invoice it corrects and then offers that invoice's lines. Typed text goes
 * into the note at once through the NoteWork context and starts a search after a pause, while a
 * choice from the list writes number, date, id and voucher code together. The number lives in the
 * note's values; the text searched for, the marked row and the timer are state of the search
 * alone. The button for the lines shows once the note holds both an id and a voucher code.
 */
import { IonSpinner } from '@ionic/react';
import { closeOutline, searchOutline } from 'ionicons/icons';
import { type KeyboardEvent, useContext, useEffect, useRef, useState } from 'react';
import { responseRows } from '@/core/answers';
import { isRecord, type JsonRecord } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { salesSide } from '@/shared/code-tables/tax-classes';
import type { DocumentValues } from '@/shared/document-form/document-values';
import { noticeDuration } from '@/shared/document-form/use-document';
import { notify } from '@/shared/feedback';
import { TextInput } from '@/shared/form/controls';
import { tellEntry } from '@/shared/form/entry';
import { IconButton } from '@/shared/IconButton';
import { useFailureLog, useRecord } from '@/shared/reads';
import { useOnceReady } from '@/shared/use-once-ready';
import { FoundInvoices } from './FoundInvoices';
import styles from './InvoiceNumber.module.css';
import { loadReferenceLines, referenceOf } from './invoices';
import type { NoteKind } from './note-kinds';
import { NoteWork } from './note-work';

interface InvoiceNumberProps {
  id: string;
  kind: NoteKind;
  values: DocumentValues;
}

/**
 * Milliseconds without a further change of the text before it is searched.
 */
const typingPause = 250;

/** The number of the invoice that a note corrects, and the way to its lines. */
export function InvoiceNumber(props: InvoiceNumberProps) {
  const { party_id, order_type } = props.values;
  return (
    <>
      {/* No search outlives a change of party or type. */}
      <InvoiceSearch key={`${party_id} ${order_type}`} {...props} />
      <TakeLines values={props.values} />
    </>
  );
}

/** Finds the number among the invoices of the party. */
function InvoiceSearch({ id, kind, values: { party_id, doc_no } }: InvoiceNumberProps) {
  const work = useContext(NoteWork);
  /** None while the list is closed. */
  const [searched, setSearched] = useState<string>();
  // An index into the invoices found. With -1 no row is marked, and Enter searches instead of
  // choosing.
  const [marked, setMarked] = useState(-1);
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined);
  // The key given above mounts a new search for another party or type, so the timer of the old one
  // has to end with it.
  useEffect(() => () => clearTimeout(waiting.current), []);

  const isOpen = searched !== undefined;
  // An empty text adds neither search nor doc_no, so the first 20 invoices come unfiltered;
  // "INV/1" is sent under both names.
  const search = useRecord(
    isOpen ? `${recordPath('parties', party_id)}/pending-invoices` : undefined,
    {
      type: kind.side === salesSide ? 'sales' : 'purchase',
      order_type: kind.orderType,
      ...(searched && { search: searched, doc_no: searched }),
      page: 1,
      per_page: 20,
    },
    // "No invoices found" has to be true: the note would go without its reference.
    { strict: true },
  );
  useFailureLog('Failed to search party invoices:', search.error);
  const invoices = isOpen ? responseRows(search.data).filter(isRecord) : [];
  // The list may still be that of an earlier text: not the one that is meant.
  const isWaiting = isOpen && (search.isReading || searched !== doc_no.trim());
  // Marks the first row as soon as the list fits the text: three rows give Math.min(0, 2), which
  // is 0, and an empty list gives -1.
  const markOnceRead = useOnceReady(!isWaiting, () => setMarked(Math.min(0, invoices.length - 1)));

  const searchButton = useRef<HTMLButtonElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const close = () => {
    // A search still waiting would open the list again right after it was closed.
    clearTimeout(waiting.current);
    // What was pressed in the list goes with it. The field would begin another search.
    if (list.current?.contains(document.activeElement)) searchButton.current?.focus();
    setSearched(undefined);
  };
  const searchPartyInvoices = (number: string) => {
    clearTimeout(waiting.current);
    // The rows are about to change, and an index into the old ones could make Enter choose a
    // different invoice.
    setMarked(-1);
    // Trimmed as in isWaiting. If only one side were trimmed, a trailing blank would keep the list
    // waiting although its answer is there.
    const wanted = number.trim();
    // The invoice may have been booked a moment ago.
    if (wanted === searched) search.again();
    setSearched(wanted);
  };
  const ask = () => {
    if (party_id) searchPartyInvoices(doc_no);
    else {
      const message = 'Select the Party first to search its invoices.';
      notify(message, { tone: 'danger', duration: noticeDuration });
    }
  };
  const chooseReferenceInvoice = (invoice: JsonRecord) => {
    const reference = referenceOf(invoice);
    if (reference.doc_no !== doc_no) tellEntry(list.current);
    close();
    // All four fields go in as one change. followInNote takes a new number for a typed one, and
    // empties the reference, when id and code stay as they were.
    work?.change((note) => ({ ...note, ...reference }));
  };

  const closeOnEscape = (event: KeyboardEvent) => {
    // With the list closed, Escape passes on untouched to whatever is around the field.
    if (event.key !== 'Escape' || !isOpen) return;
    // The form around the list stays.
    event.stopPropagation();
    event.preventDefault();
    close();
  };
  const walkThrough = (event: KeyboardEvent) => {
    // While the list belongs to an earlier text no row counts as found, so Enter asks again and
    // cannot take a stale invoice.
    const found = isWaiting ? undefined : invoices[marked];
    // During the typing pause nothing is being read yet, so the arrow starts the search at once.
    // The wish to mark the first row is kept until the answer fits the text.
    if (event.key === 'ArrowDown' && isWaiting) {
      if (!search.isReading) ask();
      markOnceRead(doc_no);
    } else if (event.key === 'ArrowDown') setMarked(Math.min(marked + 1, invoices.length - 1));
    else if (event.key === 'ArrowUp') setMarked(Math.max(marked - 1, -1));
    else if (event.key === 'Enter' && found) chooseReferenceInvoice(found);
    else if (event.key === 'Enter') ask();
    else return;
    // Otherwise the arrows would also move the caret, and Enter could submit a form around the
    // field.
    event.preventDefault();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the field and the buttons inside take the key.
    <div
      className={styles.search}
      onKeyDown={closeOnEscape}
      onBlur={({ currentTarget, relatedTarget }) => {
        // Focus may move between field, button and list. When it goes to no element, relatedTarget
        // is null, contains(null) is false, and the list closes.
        if (!currentTarget.contains(relatedTarget)) close();
      }}
    >
      <TextInput
        id={id}
        autoComplete="off"
        placeholder="Search Inv. No."
        readOnly={!party_id}
        value={doc_no}
        onClick={() => isOpen || ask()}
        onFocus={() => party_id && ask()}
        onKeyDown={walkThrough}
        change={(text) => {
          work?.change((note) => ({ ...note, doc_no: text }));
          clearTimeout(waiting.current);
          // Each change restarts the pause: "1", "12" and "123" typed quickly lead to one search,
          // for "123".
          waiting.current = setTimeout(() => searchPartyInvoices(text), typingPause);
        }}
      />
      <IconButton ref={searchButton} icon={searchOutline} label="Search Invoices" onClick={ask}>
        {isOpen && search.isReading && <IonSpinner name="circular" aria-hidden="true" />}
      </IconButton>
      {isOpen && (
        <div ref={list} className={styles.found}>
          <header>
            <span role="status">
              {search.isReading
                ? 'Searching invoices...'
                : `Matching Invoices (${invoices.length})`}
            </span>
            <IconButton icon={closeOutline} label="Close invoice dropdown" onClick={close} />
          </header>
          {invoices.length === 0 && !search.isReading && (
            <p>
              {search.error
                ? 'The invoices could not be searched. Please try again.'
                : 'No invoices found for this party.'}
            </p>
          )}
          <FoundInvoices invoices={invoices} marked={marked} onChoose={chooseReferenceInvoice} />
        </div>
      )}
    </div>
  );
}

/** Offers the lines of the invoice that was found. */
function TakeLines({ values }: Pick<InvoiceNumberProps, 'values'>) {
  const work = useContext(NoteWork);
  const { ref_id: refId, from_vou_name_s: code } = values;
  // A typed number leaves id and code empty, so there is nothing to load lines from and no button.
  if (!refId || !code) return null;
  const openReferencePicker = () =>
    work?.takeFrom({
      id: 'reference',
      label: values.doc_no,
      sourceCode: code,
      docNumberLabel: 'Inv#:',
      // Handed over as a function, so rendering the button loads nothing.
      customLoader: () => loadReferenceLines(values),
      corrects: refId,
    });
  return (
    <button type="button" className={`nv-button ${styles.take}`} onClick={openReferencePicker}>
      Add Item from Invoice ({code})
    </button>
  );
}
