/*
 * Provides the list actions that send the PDF of a note by email or by WhatsApp. Each asks for the
 * recipient first, with the answer of `recipientOf` filled in, and then sends to what the user has
 * confirmed. The note contributes its id and voucher code to the request.
 */
import { logoWhatsapp, mailOutline } from 'ionicons/icons';
import { firstFilled, textOf } from '@/core/answers';
import { type JsonRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { ListAction } from '@/shared/list/list-description';
import { emailVoucherPdf, whatsappVoucherPdf } from '@/shared/pdf/send-voucher';
import type { NoteListSetup } from './note-setup';

/** The party's own address or number, from the note or from the party within it. */
export function recipientOf(note: JsonRecord, ...fields: string[]): string {
  const party = recordOf(note.party_details);
  // Fields are tried in the order given, each in the note before the party. For WhatsApp, the
  // party's `whatsapp_no` therefore wins over a `party_mobile` on the note itself.
  const found = fields.map((field) => firstFilled(note, [field]) || firstFilled(party, [field]));
  return found.find(Boolean) ?? '';
}

/** Sends the PDF of a note, once the user has seen to whom. */
export function sendActions({ title, voucherCode }: NoteListSetup): ListAction<JsonRecord>[] {
  // The code stored with the note goes before the general one of its type.
  const voucherOf = ({ id, vou_name_s }: JsonRecord) => ({
    voucherCode: textOf(vou_name_s) || voucherCode,
    id: id as RecordId,
  });
  // Takes the standard text now and the answer later: a message from the service replaces the
  // standard text.
  const toldBy = (done: string) => (answer: unknown) => textOf(recordOf(answer).message) || done;
  return [
    {
      text: 'Email PDF',
      icon: mailOutline,
      question: {
        title: `Email ${title} PDF`,
        message: () => 'Confirm recipient email address:',
        action: 'Send Email',
        prompt: (note) => ({
          value: recipientOf(note, 'party_email'),
          placeholder: 'Recipient email',
          type: 'email',
        }),
        progress: 'Emailing PDF...',
        // `email` is what the prompt returned, which may differ from the address it started with.
        request: (note, email) => emailVoucherPdf({ ...voucherOf(note), email }),
        done: toldBy(`${title} emailed successfully!`),
        failed: 'Failed to email PDF.',
        log: 'Email PDF error:',
        keepsList: true,
      },
    },
    {
      text: 'WhatsApp PDF',
      icon: logoWhatsapp,
      question: {
        title: `WhatsApp ${title} PDF`,
        message: () => 'Confirm recipient WhatsApp number:',
        action: 'Send WhatsApp',
        prompt: (note) => ({
          value: recipientOf(note, 'whatsapp_no', 'party_mobile'),
          placeholder: '10-digit WhatsApp number',
          type: 'tel',
        }),
        progress: 'Sending via WhatsApp...',
        // As with the email, the number comes from the prompt and not from the note.
        request: (note, mobile) => whatsappVoucherPdf({ ...voucherOf(note), mobile }),
        done: toldBy(`${title} sent on WhatsApp!`),
        failed: 'Failed to send WhatsApp PDF.',
        log: 'WhatsApp PDF error:',
        keepsList: true,
      },
    },
  ];
}
