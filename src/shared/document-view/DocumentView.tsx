/*
 * Shows one document in a frame, with its cards, its history, a sheet of further actions and a bar
 * for PDFs and editing. The record is loaded first, or taken from the row in hand; related data is
 * then laid over it, and lines and totals are worked out from the result. The cards, the history
 * and the PDFs get this merged record, while editing and the sheet of actions get the record
 * without the related data.
 */
import { IonIcon } from '@ionic/react';
import {
  createOutline,
  downloadOutline,
  ellipsisVertical,
  eyeOutline,
  printOutline,
  shareSocialOutline,
  timeOutline,
} from 'ionicons/icons';
import { useMemo } from 'react';
import type { JsonRecord } from '@/core/json';
import { openActionSheet } from '../action-sheet';
import { inform } from '../feedback';
import { IconButton } from '../IconButton';
import { NoRecord, RecordFrame } from '../record-view/RecordFrame';
import type { RecordViewProps } from '../record-view/record-handlers';
import { useShownRecord } from '../record-view/use-shown-record';
import { capitalised, inSentence } from '../wording';
import styles from './DocumentView.module.css';
import { linesOf, totalsOf } from './display-lines';
import { documentChanges, historyOf, runPdf, sheetEntries } from './document-actions';
import { type DocumentDescription, numberOf, type ShownDocument } from './document-description';
import { useRelated } from './use-related';

export interface DocumentViewProps extends RecordViewProps {
  /** These three stand in place of what the kind of document says. */
  title?: string;
  endpoint?: string;
  voucherCode?: string;
}

/** One document, to be read. */
export function DocumentView({
  document: described,
  title = described.title,
  endpoint = described.endpoint,
  voucherCode,
  ...props
}: DocumentViewProps & { document: DocumentDescription }) {
  // The title, endpoint and voucher code given as props are settled here once, so the cards and
  // actions that receive this object agree on them.
  const document = {
    ...described,
    title,
    endpoint,
    voucherCode: voucherCode ?? described.voucherCode,
  };
  const { isOpen = true, isTabletPane = false, refreshKey = 0, initialData } = props;
  const shown = useShownRecord({
    endpoint,
    isOpen,
    inHand: initialData as JsonRecord | undefined,
    refreshKey,
    name: document.unreadName ?? document.noun ?? title,
    pick: document.pick,
    fromRow: document.fromRow,
  });
  const { id } = shown;
  const card = useShownDocument(document, shown.record, shown.isWhole);

  const noun = inSentence(document.noun ?? title);
  // With neither an id nor a record, a tablet pane shows a placeholder, while elsewhere the frame
  // stays. This return has to remain below the hooks, which must run in the same order on every
  // render.
  if (isTabletPane && id === undefined && !shown.record) return <NoRecord noun={noun} />;

  // This is an object even while nothing is loaded, so it cannot tell whether there is a record;
  // the footer and the cards ask shown.record for that.
  const { record } = card;
  const number = numberOf(document, record);
  const openMore = () =>
    void openActionSheet(number, sheetEntries(document, shown.record, id, props));
  const openHistory = () =>
    void inform(historyOf(card), { title: `${title} History`, subtitle: number });
  return (
    <RecordFrame
      {...props}
      shown={shown}
      noun={noun}
      title={number}
      label={title}
      buttons={
        <>
          <IconButton icon={timeOutline} label="History" onClick={openHistory} />
          <IconButton icon={ellipsisVertical} label="More" onClick={openMore} />
        </>
      }
      footer={
        shown.record && (
          <BottomBar
            document={document}
            record={record}
            isHidden={shown.isLoading}
            edit={documentChanges(document, shown.record, props).edit}
          />
        )
      }
    >
      {shown.record &&
        document.body.map((Card, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the cards of a document keep their places.
          <Card key={place} {...card} />
        ))}
    </RecordFrame>
  );
}

/**
 * Lays the related data over the record and derives from both what the cards need.
 */
function useShownDocument(
  document: DocumentDescription,
  own: JsonRecord | undefined,
  isWhole: boolean,
): ShownDocument {
  // Related data is asked for only once the record is whole, as a row in hand may lack what the
  // request is made from.
  const related = useRelated(own && isWhole ? document.related?.(own) : undefined);
  // Where both have a key, the related data wins. Spreading undefined adds nothing, so with
  // neither part this is an empty object.
  const record = useMemo(() => ({ ...own, ...related }), [own, related]);
  // Taken out of the document because that object is made anew on each render; as a dependency it
  // would have the totals worked out every time.
  const { amounts } = document;
  const figures = useMemo(() => {
    const lines = linesOf(record);
    return { lines, totals: totalsOf(record, lines, amounts || undefined) };
  }, [record, amounts]);
  // A whole record whose related data is still undefined counts as not whole. Until then the items
  // card does not claim that there are no items, and the usual breakdown is held back.
  return { document, record, isWhole: isWhole && related !== undefined, ...figures };
}

interface BottomBarProps {
  document: DocumentDescription;
  record: JsonRecord;
  /**
   * False is turned into undefined on the footer, because React would write a data attribute as
   * "false" and a selector for its mere presence would still match.
   */
  isHidden: boolean;
  /**
   * When this is undefined, the bar has no edit button.
   */
  edit: (() => void) | undefined;
}

function BottomBar({ document, record, isHidden, edit }: BottomBarProps) {
  const name = capitalised(document.noun ?? 'document');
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
      {edit && (
        <IconButton
          icon={createOutline}
          label={document.editLabel ?? `Edit ${name}`}
          onClick={edit}
        />
      )}
    </footer>
  );
}
