/*
 * Describes how a single journal entry is shown and hands that description to `viewOfKind`, which
 * makes the view out of it. The cards in `body` and the functions in the description read the same
 * record, so the status line, the totals and the history agree on the entry type and the voucher
 * amount. The two cards defined here add what the shared ones lack: the primary account and the
 * ledger lines. Lines come through `shownLines`, both for the list and for the sums.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { getFirmSettings, useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { BreakdownCard } from '@/shared/document-view/BreakdownCard';
import {
  type DocumentDescription,
  dateOf,
  numberOf,
  type ShownDocument,
  voucherCodeOf,
} from '@/shared/document-view/document-description';
import { FactsCard } from '@/shared/document-view/FactsCard';
import { textFact } from '@/shared/document-view/facts';
import { viewOfKind } from '@/shared/document-view/kind-view';
import { RemarksCard } from '@/shared/document-view/NotesCards';
import { StatusCard } from '@/shared/document-view/StatusCard';
import type { AmountRow } from '@/shared/record-view/AmountList';
import cards from '@/shared/record-view/cards.module.css';
import { NameCard } from '@/shared/record-view/NameCard';
import { RowList } from '@/shared/record-view/RowList';
import { journalPath } from './entry-modes';
import { journalCode } from './journal-entry';
import { evenTolerance, totalsOf } from './ledger-lines';
import { journalEntryTypeLabel, primaryAccount, shownLines, voucherAmount } from './shown-journal';

/**
 * The description refers to itself inside `status`, which works because that function runs only
 * after the constant is set. `AccountCard` and `LinesCard` can be named in `body` before their
 * place in the file since function declarations are hoisted; as arrow constants they would have to
 * move up.
 */
const journalDocument: DocumentDescription = {
  title: 'Journal Entry',
  unreadName: 'journal entry',
  endpoint: journalPath,
  // An entry without a voucher name of its own goes by the general journal code.
  voucherCode: ({ vou_name_s }) => textOf(vou_name_s) || journalCode,
  // What a user may have emptied since is not taken from the row.
  fromRow: [
    ...['vou_name_s', 'order_type', 'trans_number', 'trans_date', 'net_amount'],
    ...['party_name', 'prepared_by'],
  ],

  number: ['trans_number'],
  date: ['trans_date'],
  numberLabel: 'JV. No.',
  dateLabel: 'JV. Date',
  untitled: { header: 'JV' },

  body: [StatusCard, FactsCard, AccountCard, LinesCard, BreakdownCard, RemarksCard],
  // Number and date go through the description's own field lists, so a change to `number` or
  // `date` also reaches this line.
  status: (record) => ({
    look: 'confirmed',
    label: journalEntryTypeLabel(record),
    line: `${numberOf(journalDocument, record)} • ${dateOf(journalDocument, record)}`,
    amount: voucherAmount(record),
  }),
  facts: [
    { label: 'Entry Type', value: journalEntryTypeLabel },
    textFact('Prepared By', 'prepared_by'),
    textFact('Ref. No.', 'doc_no'),
  ],
  breakdown: ({ record }, inr) => ({ title: 'Summary Totals', rows: totalRows(record, inr) }),
  noRemarks: '-',

  editLabel: 'Edit Journal Entry',
  // These are plain texts made outside a component, so the decimals come from `getFirmSettings`
  // and not from the hook that `LinesCard` uses. Missing texts show as a dash.
  history: ({ record }) => [
    `Type: ${journalEntryTypeLabel(record)}`,
    `Date: ${formatDate(record.trans_date)}`,
    `Primary Account: ${primaryAccount(record)}`,
    `Amount: ${formatInr(voucherAmount(record), getFirmSettings().amount_decimal)}`,
    `Prepared By: ${textOf(record.prepared_by) || '-'}`,
    `Created: ${textOf(record.created_at) || '-'}`,
    `Updated: ${textOf(record.updated_at) || '-'}`,
  ],
};

function AccountCard({ document, record }: ShownDocument) {
  // The tag prefers the entry's own `order_type`; an entry without one shows its voucher code
  // instead.
  const type = firstFilled(record, ['order_type']) || voucherCodeOf(document, record);
  return <NameCard title="Primary Account" name={primaryAccount(record)} tags={[type]} />;
}

function LinesCard({ record }: ShownDocument) {
  const { amount_decimal: places } = useFirmSettings();
  const lines = shownLines(record);
  // Without lines the whole card is left out, heading included. The hook above has to stay ahead
  // of this return, as hooks must run in the same order on each render.
  if (lines.length === 0) return null;
  // The position in the list serves as row id, which is enough for lines that are only shown. A
  // missing remark becomes a dash when there is a system code to show beside it; with neither, the
  // row has no texts at all.
  return (
    <section className={cards.card}>
      <h2>Ledger Entries ({lines.length})</h2>
      <RowList
        rows={lines.map(({ ledger_name: name, c_or_d, amount, remark, system_code }, place) => ({
          id: place,
          name,
          marks: [
            <Badge key="side" tone={c_or_d === 'CR' ? 'success' : 'danger'}>
              {c_or_d}
            </Badge>,
          ],
          amount: formatInr(amount, places),
          texts: remark || system_code ? [remark || '-', system_code] : [],
        }))}
      />
    </section>
  );
}

/**
 * Builds the rows of the summary. A debit of 100 against a credit of 90 gives both totals, a
 * difference of 10 in the danger tone, and the voucher amount.
 */
function totalRows(record: ShownDocument['record'], inr: (amount: unknown) => string): AmountRow[] {
  const lines = shownLines(record);
  const { debit, credit, difference } = totalsOf(lines);
  const totals = [
    { label: 'Total Debit (DR)', amount: inr(debit) },
    { label: 'Total Credit (CR)', amount: inr(credit) },
  ];
  // The row is made in any case and used only if the sides differ by more than the tolerance. It
  // shows the size of the gap without its sign.
  const uneven: AmountRow = {
    label: 'Difference',
    amount: inr(Math.abs(difference)),
    tone: 'danger',
  };
  // An entry that came without lines shows no totals, as two zeros would look like real sums. The
  // voucher amount is shown either way.
  return [
    ...(lines.length > 0 ? totals : []),
    ...(Math.abs(difference) > evenTolerance ? [uneven] : []),
    { label: 'Voucher Amount', amount: inr(voucherAmount(record)) },
  ];
}

/** One journal entry: by its path, over its list and beside it. */
export default viewOfKind(journalDocument);
