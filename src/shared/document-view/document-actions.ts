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
import { capitalised } from '../list/list-texts';
import type { TransactionListAction } from '../list/row';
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
import {
  type DocumentDescription,
  dateOf,
  numberOf,
  pdfTitleOf,
  type SheetPart,
  type ShownDocument,
} from './document-description';
import { partyOf } from './document-party';
import { seriesOf } from './facts';

/**
 * What the opener of a view lets the user do with its record. Lists know their records by types of
 * their own, so that here any record will do.
 */
export interface DocumentHandlers {
  onClose?(): void;
  onEdit?(record: object): void;
  onDelete?(record: object): void;
  /** Absent, every record may be edited. */
  canEdit?(record: object): boolean;
  canDelete?(record: object): boolean;
  customActions?: readonly TransactionListAction<object>[];
  /** Entries under "More" that belong to this view alone. */
  ownEntries?(record: JsonRecord): RowButton[];
}

const noticeDuration = 2000;

export function runPdf(mode: PdfMode, document: DocumentDescription, record: JsonRecord): void {
  const id = record.id as RecordId | null | undefined;
  if (id === undefined || id === null) return;
  const { noun = 'document', voucherCode } = document;
  const texts = {
    view: { failed: 'Failed to open PDF.' },
    share: { failed: `Failed to share ${noun}.` },
    print: { failed: `Failed to print ${noun}.` },
    download: {
      done: `${document.noun ? `${capitalised(noun)} ` : ''}PDF downloaded successfully!`,
      failed: `Failed to download ${noun}.`,
    },
  };
  const request = { voucherCode, id, title: pdfTitleOf(document, record) };
  void runVoucherPdfAction(mode, request, onScreen(noticeDuration), {
    progress: pdfProgress(mode, noun),
    ...texts[mode],
  });
}

export function editOf(
  record: JsonRecord | undefined,
  { onClose, onEdit, canEdit }: DocumentHandlers,
): (() => void) | undefined {
  return whenAllowed(record, onEdit, canEdit, onClose);
}

function whenAllowed(
  record: JsonRecord | undefined,
  act: DocumentHandlers['onEdit'],
  isAllowed: DocumentHandlers['canEdit'],
  onClose: DocumentHandlers['onClose'],
): (() => void) | undefined {
  if (!record || !act || !(isAllowed?.(record) ?? true)) return undefined;
  return () => {
    onClose?.();
    act(record);
  };
}

const usualOrder: readonly SheetPart[] = ['edit', 'own', 'actions', 'pdf', 'delete'];

/** The entries under "More". */
export function sheetEntries(
  document: DocumentDescription,
  record: JsonRecord | undefined,
  id: RecordId | undefined,
  handlers: DocumentHandlers,
): RowButton[] {
  if (!record) return [];
  const { title, noun = 'document', sheet = usualOrder } = document;
  const entry = (text: string, icon: string, handler: (() => void) | undefined): RowButton[] =>
    handler ? [{ text, icon, handler }] : [];
  const pdf = (mode: PdfMode) => () => runPdf(mode, document, record);
  const { onClose, onDelete, canDelete, customActions, ownEntries } = handlers;
  const parts: Record<SheetPart, () => RowButton[]> = {
    edit: () => entry(`Edit ${title}`, createOutline, editOf(record, handlers)),
    own: () => ownEntries?.(record) ?? [],
    actions: () =>
      detailActionButtons<object>(customActions, record, id, numberOf(document, record)),
    pdf: () => [
      ...entry('View PDF', eyeOutline, pdf('view')),
      ...entry('Share PDF', shareSocialOutline, pdf('share')),
      ...entry(`Print ${capitalised(noun)}`, printOutline, pdf('print')),
      ...entry('Download PDF', downloadOutline, pdf('download')),
    ],
    send: () => [
      ...entry('Email PDF', mailOutline, () => send('email', document, record)),
      ...entry('WhatsApp PDF', logoWhatsapp, () => send('whatsapp', document, record)),
    ],
    delete: () =>
      entry(`Delete ${title}`, trashOutline, whenAllowed(record, onDelete, canDelete, onClose)).map(
        (button) => ({ ...button, role: 'destructive' }),
      ),
  };
  return sheet.flatMap((part) => parts[part]());
}

function send(
  way: 'email' | 'whatsapp',
  { title, voucherCode }: DocumentDescription,
  record: JsonRecord,
): void {
  const id = record.id as RecordId | null | undefined;
  if (id === undefined || id === null) return;
  const { email, whatsapp, mobile } = partyOf(record);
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
  const lines = document.history?.(shown) ?? [
    `Series: ${seriesOf(record, document)}`,
    `Date: ${dateOf(document, record)}`,
    `${document.party.label}: ${partyOf(record).name || document.party.unknown}`,
    `Created: ${textOf(record.created_at) || '-'}`,
    `Updated: ${textOf(record.updated_at) || '-'}`,
    `Status: ${document.status(record).label}`,
  ];
  return lines.join('\n');
}
