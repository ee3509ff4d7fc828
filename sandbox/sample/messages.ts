/*
 * Derives the logs of sent mails and WhatsApp messages from the sales invoices. Both go through
 * one helper, which picks the invoices, finds their parties and sets id and time; each log adds
 * its own fields.
 */
import type { Firm, Row, Tables } from '../books';
import { text } from '../desk';

/** More than a page of them. */
const sentInvoices = 32;

type Message = (invoice: Readonly<Row>, party: Readonly<Row>, at: number) => Omit<Row, 'id'>;

/** A message for each of the latest invoices until yesterday, in the evening. */
function messages(day: string, others: Tables, message: Message): Row[] {
  const parties = new Map(others.read('parties').map((party) => [party.id, party]));
  // The last rows count as the latest, which relies on the table being in order of date.
  return others
    .read('sales-invoices')
    .filter(({ trans_date }) => text(trans_date) < day)
    .slice(-sentInvoices)
    .flatMap((invoice, at) => {
      // An invoice whose party is missing gives no message but still uses up its id.
      const party = parties.get(Number(invoice.party_id));
      if (!party) return [];
      const created_at = `${invoice.trans_date} 17:${10 + at}:00`;
      return { id: at + 1, created_at, ...message(invoice, party, at) };
    });
}

export function sampleMails({ firm_name }: Firm, day: string, others: Tables): Row[] {
  // Positions 5, 13, 21 and 29 fail.
  return messages(day, others, ({ trans_number }, { party_email }, at) => ({
    to_email: text(party_email),
    subject: `Sales Invoice ${trans_number} from ${firm_name}`,
    mail_type: 'VOUCHER',
    ...(at % 8 === 5
      ? { status: 'FAILED', error_message: 'The mailbox of the recipient is full.' }
      : { status: 'SENT' }),
  }));
}

export function sampleWhatsappMessages(day: string, others: Tables): Row[] {
  const ways = ['READ', 'DELIVERED', 'READ', 'SENT'];
  return messages(day, others, (_, { whatsapp_no }, at) => ({
    to_mobile: text(whatsapp_no),
    vou_name_s: 'Sale',
    ...(at % 10 === 6
      ? { status: 'FAILED', error_message: 'This number is not on WhatsApp.' }
      : { status: ways[at % ways.length] }),
  }));
}
