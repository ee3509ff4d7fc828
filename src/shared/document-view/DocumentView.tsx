import { IonIcon, IonSpinner } from '@ionic/react';
import {
  arrowBack,
  createOutline,
  downloadOutline,
  ellipsisVertical,
  eyeOutline,
  printOutline,
  shareSocialOutline,
  timeOutline,
} from 'ionicons/icons';
import { useEffect, useMemo } from 'react';
import { useParams } from 'react-router';
import type { JsonRecord } from '@/core/json';
import { showStatusBar } from '@/core/phone';
import type { RecordId } from '@/core/record-id';
import { openActionSheet } from '../action-sheet';
import { FailedRead } from '../FailedRead';
import { inform } from '../feedback';
import { IconButton } from '../IconButton';
import { capitalised } from '../list/list-texts';
import { Sheet } from '../Sheet';
import { useGoBack } from '../use-go-back';
import styles from './DocumentView.module.css';
import { linesOf, totalsOf } from './display-lines';
import { type DocumentHandlers, editOf, historyOf, runPdf, sheetEntries } from './document-actions';
import { type DocumentDescription, numberOf, type ShownDocument } from './document-description';
import { type ShownRecord, useDocumentRecord } from './use-document-record';

export interface DocumentViewProps extends DocumentHandlers {
  isOpen?: boolean;
  /** Left out, the view shows the record that the path names. */
  voucherId?: RecordId;
  initialData?: object;
  /** These three stand in place of what the kind of document says. */
  title?: string;
  endpoint?: string;
  voucherCode?: string;
  isTabletPane?: boolean;
  /** A change reads the record again. */
  refreshKey?: number;
}

/**
 * One document, to be read. It is a sheet where it can be closed, a pane beside its list, and
 * otherwise a page.
 */
export function DocumentView({
  document: described,
  title = described.title,
  endpoint = described.endpoint,
  voucherCode = described.voucherCode,
  ...props
}: DocumentViewProps & { document: DocumentDescription }) {
  const document = { ...described, title, endpoint, voucherCode };
  const { isOpen = true, isTabletPane = false, refreshKey = 0, onClose, initialData } = props;
  const { id: idOfPath } = useParams();
  const id = props.voucherId ?? idOfPath;
  const shown = useDocumentRecord({
    id,
    endpoint,
    isOpen,
    inHand: initialData as JsonRecord | undefined,
    refreshKey,
    name: document.noun ?? title,
  });

  useEffect(() => {
    if (isOpen) void showStatusBar();
  }, [isOpen]);

  const view = <Frame {...props} document={document} id={id} shown={shown} />;
  if (isTabletPane || !onClose) return view;
  return (
    <Sheet isOpen={isOpen} onClose={onClose} label={title}>
      {view}
    </Sheet>
  );
}

interface FrameProps extends DocumentHandlers {
  document: DocumentDescription;
  id: RecordId | undefined;
  shown: ShownRecord;
  isTabletPane?: boolean;
}

function Frame({ document, id, shown, isTabletPane, ...handlers }: FrameProps) {
  const goBack = useGoBack();
  const { record, isWhole, isLoading, isMissing, again } = shown;
  const { amounts } = document;
  const figures = useMemo(() => {
    const lines = linesOf(record ?? {});
    return { lines, totals: totalsOf(record ?? {}, lines, amounts || undefined) };
  }, [record, amounts]);

  const noun = (document.noun ?? document.title).toLowerCase();
  if (isTabletPane && id === undefined && !record) {
    const article = /^[aeiou]/.test(noun) ? 'an' : 'a';
    return (
      <p className={styles.nothing}>
        Select {article} {noun} from the list to view details
      </p>
    );
  }

  const number = numberOf(document, record ?? {});
  const card: ShownDocument = { document, record: record ?? {}, isWhole, ...figures };
  const openMore = () => void openActionSheet(number, sheetEntries(document, record, id, handlers));
  const openHistory = () =>
    void inform(historyOf(card), { title: `${document.title} History`, subtitle: number });

  return (
    <article className={styles.view}>
      <header className={`nv-title-bar ${styles.header}`}>
        {!isTabletPane && (
          <IconButton icon={arrowBack} label="Back" onClick={handlers.onClose ?? goBack} />
        )}
        <h1>{number}</h1>
        <IconButton icon={timeOutline} label="History" onClick={openHistory} />
        <IconButton icon={ellipsisVertical} label="More" onClick={openMore} />
      </header>
      {isMissing && (
        <FailedRead again={again}>The details of this {noun} could not be loaded.</FailedRead>
      )}
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keys scroll a long document. */}
      <div className={styles.content} aria-busy={isLoading} tabIndex={0}>
        {record &&
          document.body.map((Card, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the cards of a document keep their places.
            <Card key={place} {...card} />
          ))}
        {isLoading && (
          <p role="status" className={styles.loading}>
            <IonSpinner name="circular" aria-hidden="true" />
            Loading {noun} details...
          </p>
        )}
      </div>
      {record && (
        <BottomBar document={document} record={record} isHidden={isLoading} handlers={handlers} />
      )}
    </article>
  );
}

interface BottomBarProps {
  document: DocumentDescription;
  record: JsonRecord;
  isHidden: boolean;
  handlers: DocumentHandlers;
}

function BottomBar({ document, record, isHidden, handlers }: BottomBarProps) {
  const { noun = 'document' } = document;
  const name = capitalised(noun);
  const edit = editOf(record, handlers);
  return (
    <footer className={styles.bar} data-hidden={isHidden || undefined}>
      <button
        type="button"
        className="nv-button nv-primary"
        onClick={() => runPdf('share', document, record)}
      >
        <IonIcon icon={shareSocialOutline} aria-hidden="true" />
        Share PDF
      </button>
      <IconButton
        icon={eyeOutline}
        label="Download / View PDF"
        onClick={() => runPdf('view', document, record)}
      />
      <IconButton
        icon={printOutline}
        label={`Print ${name}`}
        onClick={() => runPdf('print', document, record)}
      />
      <IconButton
        icon={downloadOutline}
        label={`Download ${name}`}
        onClick={() => runPdf('download', document, record)}
      />
      {edit && <IconButton icon={createOutline} label={`Edit ${name}`} onClick={edit} />}
    </footer>
  );
}
