/*
 * Supplies what can be done with a shown document: the entries under "More", the PDF work behind
 * them, and the text of its history. `sheetEntries` walks the order given by the description and
 * asks one builder per part, and a builder with nothing to offer contributes an empty list. The
 * handlers for PDF and sending are closures over the document and record, and end in `runPdf` or
 * `sendPdf`. Both of these return at once for a record without an id and otherwise start work that
 * they do not wait for.
 */
import {
  createOutline,
  downloadOutline,
  eyeOutline,
  logoWhatsapp,
  mailOutline,
  printOutline,
  shareSocialOutline,
  trashOutline,
} from 'ionicons/icons';
import { textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { RowButton } from '../list/row-menu';
import { detailActionButtons } from '../list/saved-record';
import {
  onScreen,
  type PdfMode,
  pdfProgress,
  runVoucherPdfAction,
  tellWork,
} from '../pdf/pdf-action';
import { emailVoucherPdf, whatsappVoucherPdf } from '../pdf/send-voucher';
import { changesOf, type RecordHandlers } from '../record-view/record-handlers';
import { capitalised } from '../wording';
import {
  type DocumentDescription,
  dateOf,
  numberOf,
  partyWordsOf,
  pdfTitleOf,
  type SheetPart,
  type ShownDocument,
  voucherCodeOf,
} from './document-description';
import { partyOf } from './document-party';
import { seriesOf } from './facts';

const noticeDuration = 2000;

export function runPdf(mode: PdfMode, document: DocumentDescription, record: JsonRecord): void {
  const id = record.id as RecordId | null | undefined;
  // Compared with undefined and null, not by truthiness, so an id of 0 still goes through.
  if (id === undefined || id === null) return;
  const { noun = 'document' } = document;
  // `view`, `share` and `print` have no `done` text; only a download announces its success. That
  // message names the document only if the description has a noun, since the default "document" is
  // not put in front of "PDF".
  const texts = {
    view: { failed: 'Failed to open PDF.' },
    share: { failed: `Failed to share ${noun}.` },
    print: { failed: `Failed to print ${noun}.` },
    download: {
      done: `${document.noun ? `${capitalised(noun)} ` : ''}PDF downloaded successfully!`,
      failed: `Failed to download ${noun}.`,
    },
  };
  const request = {
    voucherCode: voucherCodeOf(document, record),
    id,
    title: pdfTitleOf(document, record),
  };
  void runVoucherPdfAction(mode, request, onScreen(noticeDuration), {
    progress: pdfProgress(mode, noun),
    ...texts[mode],
  });
}

export function documentChanges(
  document: DocumentDescription,
  record: JsonRecord | undefined,
  handlers: RecordHandlers,
) {
  // The lock is worked out here, so whoever takes edit and delete from this function gets the same
  // answer for the same record. Without a record `isLocked` is not called.
  return changesOf(record, handlers, record && document.isLocked?.(record));
}

/**
 * `send` is absent, so sending by e-mail or WhatsApp appears only where a description names that
 * part in its own `sheet`.
 */
const usualOrder: readonly SheetPart[] = ['edit', 'own', 'actions', 'pdf', 'delete'];

/** The entries under "More". */
export function sheetEntries(
  document: DocumentDescription,
  record: JsonRecord | undefined,
  id: RecordId | undefined,
  handlers: RecordHandlers,
): RowButton[] {
  if (!record) return [];
  const { title, noun = 'document', sheet = usualOrder } = document;
  // Returns a list so that an entry without a handler vanishes when the lists are joined; edit and
  // delete disappear this way when they are not allowed.
  const entry = (text: string, icon: string, handler: (() => void) | undefined): RowButton[] =>
    handler ? [{ text, icon, handler }] : [];
  const pdf = (mode: PdfMode) => () => runPdf(mode, document, record);
  const send = (way: SendWay) => () => sendPdf(way, document, record);
  const { edit, remove } = documentChanges(document, record, handlers);
  const { customActions = [] } = handlers;
  // A list brings the same downloads and recipients among its actions.
  const isAlone = customActions.length === 0;
  // Functions, not finished lists: only the parts named in `sheet` are built. The `Record` type
  // demands a builder for each `SheetPart`.
  const parts: Record<SheetPart, () => RowButton[]> = {
    edit: () => entry(`Edit ${title}`, createOutline, edit),
    own: () => (isAlone ? document.ownEntries?.(record) : undefined) ?? [],
    actions: () =>
      detailActionButtons<object>(customActions, record, id, numberOf(document, record)),
    pdf: () => [
      ...entry('View PDF', eyeOutline, pdf('view')),
      ...entry('Share PDF', shareSocialOutline, pdf('share')),
      ...entry(`Print ${capitalised(noun)}`, printOutline, pdf('print')),
      ...entry('Download PDF', downloadOutline, pdf('download')),
    ],
    send: () =>
      isAlone
        ? [
            ...entry('Email PDF', mailOutline, send('email')),
            ...entry('WhatsApp PDF', logoWhatsapp, send('whatsapp')),
          ]
        : [],
    delete: () =>
      entry(`Delete ${title}`, trashOutline, remove).map((button) => ({
        ...button,
        role: 'destructive',
      })),
  };
  // The order of `sheet` is the order on screen, and a part it leaves out is not offered, even if
  // its handler exists.
  return sheet.flatMap((part) => parts[part]());
}

type SendWay = 'email' | 'whatsapp';

function sendPdf(way: SendWay, document: DocumentDescription, record: JsonRecord): void {
  const { title } = document;
  const voucherCode = voucherCodeOf(document, record);
  const id = record.id as RecordId | null | undefined;
  if (id === undefined || id === null) return;
  const { email, whatsapp, mobile } = partyOf(record);
  // Wrapped in functions because both ways are listed but only the chosen one may run; calling
  // them here would send the PDF twice.
  const work = {
    email: () => emailVoucherPdf({ voucherCode, id, email }),
    whatsapp: () => whatsappVoucherPdf({ voucherCode, id, mobile: whatsapp || mobile }),
  };
  const texts = {
    email: {
      progress: 'Sending Email PDF...',
      done: `${title} emailed successfully!`,
      failed: 'Failed to email PDF.',
      log: 'Email PDF error:',
    },
    whatsapp: {
      progress: 'Sending WhatsApp PDF...',
      done: `${title} sent via WhatsApp!`,
      failed: 'Failed to send WhatsApp PDF.',
      log: 'WhatsApp PDF error:',
    },
  };
  void tellWork(work[way], texts[way], onScreen(noticeDuration));
}

export function historyOf(shown: ShownDocument): string {
  const { document, record } = shown;
  const { label, unknown } = partyWordsOf(document);
  // A description that brings its own history replaces all six lines; nothing is merged. An empty
  // list it returns also counts, because `??` gives way only to null and undefined.
  const lines = document.history?.(shown) ?? [
    `Series: ${seriesOf(record, document)}`,
    `Date: ${dateOf(document, record)}`,
    `${label}: ${partyOf(record).name || unknown}`,
    `Created: ${textOf(record.created_at) || '-'}`,
    `Updated: ${textOf(record.updated_at) || '-'}`,
    `Status: ${document.status(record).label}`,
  ];
  return lines.join('\n');
}
