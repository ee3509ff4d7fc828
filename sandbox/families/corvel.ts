/*
 * Answers questions about the books from the firm's own invoices, without any language model:
 * words in the question choose between two fixed reports. Both build on the sales invoices with
 * their open balance, and add up with decimal helpers. The other routes write a payment reminder
 * as a WhatsApp link and pass bank narrations on to the matching of bank statements.
 */
import { subtractDecimal, sumDecimals } from '@/core/decimal';
import { type Api, bodyOf, type Desk, deskOf, text } from '../desk';
import { type DocumentRow, documentKinds } from '../documents/kinds';
import { withPayment } from '../documents/posting';
import { ok, refuse } from '../envelope';
import { matchNarrations, rememberNarration } from '../vouchers/bank-statement';

/**
 * The minus goes before the currency sign, so the number is formatted without it: -1234567.5
 * becomes -₹12,34,567.50, in Indian grouping.
 */
const rupees = (amount: number) =>
  `${amount < 0 ? '-' : ''}₹${Math.abs(amount).toLocaleString('en-IN', { minimumFractionDigits: 2 })}`;

const sumOf = (rows: readonly DocumentRow[], field: string) =>
  sumDecimals(rows.map((row) => row[field]));

/** With what is still owed on each. */
const salesInvoices = (desk: Desk) =>
  documentKinds
    .filter(({ path }) => path === 'sales-invoices')
    .flatMap((kind) =>
      desk.read<DocumentRow>(kind.path).map((row) => withPayment(row, kind, desk)),
    );

/**
 * An invoice that falls due today is not overdue yet, and a paid one drops out by its balance of
 * 0. The dates are compared as text, which needs the year first.
 */
const overdueInvoices = (desk: Desk) =>
  salesInvoices(desk).filter(
    (row) => Number(row.balance_amount) > 0 && text(row.due_date) < desk.day,
  );

function whoOwes(desk: Desk) {
  const bills = overdueInvoices(desk);
  // Each customer appears once, however many bills are open, with the sum of all of them. Only the
  // five who owe most are shown, while the count in the answer covers every overdue invoice.
  const customers = [...new Set(bills.map(({ party_id }) => party_id))]
    .map((id) => {
      const own = bills.filter(({ party_id }) => party_id === id);
      return { id, name: text(own[0]?.party_name), owes: sumOf(own, 'balance_amount') };
    })
    .sort((a, b) => b.owes - a.owes)
    .slice(0, 5);
  const [first] = customers;
  // Without overdue bills there is no first customer to name, so the table and the button are left
  // out.
  if (!first) return { answer: 'No customer is overdue.' };
  return {
    answer: `These customers are past their due date:\n- **${first.name}** owes the most, ${rupees(first.owes)}.\n- ${bills.length} invoices are overdue in all.`,
    tableHeaders: ['Customer', 'Overdue Amount', 'Status'],
    tableRows: customers.map(({ name, owes }) => [name, rupees(owes), 'Overdue']),
    actionButtons: [{ label: `Remind ${first.name}`, attrs: { 'data-party-id': first.id } }],
    drillDownUrl: '/sales/invoice',
    drillDownText: 'View Sales Invoices',
  };
}

function howMuchIsEarned(desk: Desk) {
  const sales = salesInvoices(desk);
  const sold = sumOf(sales, 'net_amount');
  const bought = sumOf(desk.read<DocumentRow>('purchase-invoices'), 'net_amount');
  // What was received is not read from receipts but derived: 1000 sold with 300 still open means
  // 700 received.
  const received = subtractDecimal(sold, sumOf(sales, 'balance_amount'));
  return {
    answer: `From the invoices of the firm:\n- Sales are ${rupees(sold)}.\n- Purchases are ${rupees(bought)}.`,
    keyMetrics: [
      { label: 'Gross profit', value: rupees(subtractDecimal(sold, bought)) },
      { label: 'Received in cash and bank', value: rupees(received) },
      { label: 'Overdue', value: rupees(sumOf(overdueInvoices(desk), 'balance_amount')) },
    ],
  };
}

const askedBack = {
  isClarification: true,
  clarificationQuestion: 'What would you like to know about your books?',
  clarificationOptions: ['Who is overdue?', 'How much profit did we make?'],
};

/** Corvel knows two subjects here, and asks back about any other. It also reads narrations. */
export default function corvel(api: Api): void {
  api.post('/ai/copilot/ask', (request) => {
    const question = text(bodyOf(request).query).toLowerCase();
    const desk = deskOf(request);
    // Tested first, so a question with both "overdue" and "cash" gets the list of debtors. The
    // question is already in small letters here, and one that has none of the words is answered
    // with a question back.
    if (question.includes('overdue')) return ok(whoOwes(desk));
    return ok(/profit|cash/.test(question) ? howMuchIsEarned(desk) : askedBack);
  });

  api.get('/ai/copilot/getSuggestions', () =>
    ok(['Who is overdue?', 'How much cash came in?', 'How much profit did we make?']),
  );

  api.post('/ai/copilot/remindDebtor', (request) => {
    // Looked up on the open firm's desk, so only its own parties can be reminded.
    const party = deskOf(request).find('parties', bodyOf(request).party_id);
    if (!party) throw refuse('This customer is not in your books.');
    const words = `Dear ${party.party_name}, some of our invoices are past their due date. Please let us know when we may expect the payment.`;
    const number = text(party.whatsapp_no);
    // Without a number the link stays an empty text. The message is encoded, since a name with "&"
    // would otherwise cut it short.
    return ok({
      whatsappUrl: number && `https://wa.me/91${number}?text=${encodeURIComponent(words)}`,
    });
  });

  api.post('/ai/bank/match-narrations', (request) => {
    const { rows } = bodyOf(request);
    // Anything but a list counts as no rows.
    const asked = Array.isArray(rows) ? rows : [];
    return ok({ suggestions: matchNarrations(deskOf(request), asked) });
  });

  api.post('/ai/bank/save-rule', (request) => {
    const { keyword, acc_id } = bodyOf(request);
    rememberNarration(deskOf(request), text(keyword), acc_id);
    return ok({});
  });
}
