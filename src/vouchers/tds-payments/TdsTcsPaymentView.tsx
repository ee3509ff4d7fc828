/*
 * Describes how one challan is shown as a document and hands that description to viewOfKind, which
 * makes the exported view. Status, facts, breakdown and history are functions of the record they
 * are given. The names of the tax ledger and the bank come from the challan, else from an account
 * read through related, else from the id. The cards and the history share the helpers for this, so
 * they show the same names.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { formatInr } from '@/core/rupees';
import { getFirmSettings, useFirmSettings } from '@/core/settings';
import { isBillSettled } from '@/shared/code-tables/tax-payments';
import { BreakdownCard } from '@/shared/document-view/BreakdownCard';
import type {
  DocumentDescription,
  ShownDocument,
} from '@/shared/document-view/document-description';
import { partyPath } from '@/shared/document-view/document-party';
import { FactsCard } from '@/shared/document-view/FactsCard';
import { dateFact, textFact } from '@/shared/document-view/facts';
import { viewOfKind } from '@/shared/document-view/kind-view';
import { RemarksCard } from '@/shared/document-view/NotesCards';
import { StatusCard } from '@/shared/document-view/StatusCard';
import cards from '@/shared/record-view/cards.module.css';
import { NameCard } from '@/shared/record-view/NameCard';
import { RowList } from '@/shared/record-view/RowList';
import { challanPath, challanText, challanTypeOf, taxLedgerName, voucherCodeOf } from './challan';
import { challanAmounts, entryTypeOf, referenceRows, wholeChallan } from './shown-challan';

const challanDocument: DocumentDescription = {
  title: 'TDS/TCS Payment',
  unreadName: 'TDS/TCS payment',
  endpoint: challanPath,
  pick: wholeChallan,
  voucherCode: voucherCodeOf,
  // What a user may have emptied since is not taken from the row.
  fromRow: [
    ...['vou_name_s', 'vou_name_l', 'trans_number', 'trans_date', 'net_amount', 'settled_amount'],
    ...['trans_no', 'challan_no', 'memo_type', 'quarter', 'ref_by', 'bsr_code'],
    ...['tax_ledger_name', 'opp_acc_name', 'bank_name', 'vou_acc_name'],
  ],
  // An account is asked for only where the challan lacks its name. The keys matter: taxLedgerOf
  // and bankOf look for the accounts under tax_ledger and bank on the record.
  related: (record) => ({
    tax_ledger: taxLedgerName(record) ? undefined : partyPath(record.opp_acc_id),
    bank: challanText(record, 'bank') ? undefined : partyPath(record.vou_acc_id),
  }),

  number: ['trans_number'],
  date: ['trans_date'],
  numberLabel: 'Bank Vou. No.',
  dateLabel: '',
  untitled: { header: ({ vou_name_s }) => challanTypeOf(vou_name_s).word },

  body: [
    StatusCard,
    FactsCard,
    TaxLedgerCard,
    BankCard,
    BreakdownCard,
    ReferencesCard,
    RemarksCard,
  ],
  // Empty parts are dropped before joining, so no bullet is left hanging. Quarter Q1 and number
  // 123 with an empty date give "Q1 • CHL #123"; without a number the entry type takes its place.
  status(record) {
    const number = challanText(record, 'number');
    return {
      look: 'confirmed',
      label: `${challanTypeOf(record.vou_name_s).word} Challan Paid`,
      line: [
        challanText(record, 'quarter'),
        number ? `CHL #${number}` : entryTypeOf(record),
        formatDate(record.trans_date, ''),
      ]
        .filter(Boolean)
        .join(' • '),
      amount: toNumber(record.net_amount),
    };
  },
  facts: [
    { label: 'Entry Type', value: entryTypeOf },
    { label: 'CHL. No.', value: (record) => challanText(record, 'number') || '-' },
    { label: 'CHL. Date', value: ({ trans_date }) => formatDate(trans_date) },
    { label: 'Quarter', value: (record) => challanText(record, 'quarter') || '-' },
    { label: 'BSR Code', value: (record) => challanText(record, 'branch') || '-' },
    textFact('Payment Mode', 'payment_mode'),
    { label: 'Cheque / DD No.', value: ({ doc_no }) => textOf(doc_no) || '-' },
    dateFact('Cheque Date', 'doc_date'),
    { label: 'Section Code', value: (record) => challanText(record, 'section') },
  ],
  // The formatter is passed on, so challanAmounts need not know the firm's decimal places.
  breakdown: ({ record }, inr) => challanAmounts(record, inr),
  noRemarks: '-',

  isLocked: isBillSettled,
  editLabel: 'Edit TDS/TCS Payment',
  // This is a plain function and not a component, so the decimal places come from getFirmSettings
  // instead of the hook that ReferencesCard uses. Missing texts show a dash, but a missing date is
  // given an empty text as its fallback.
  history: ({ record }) => [
    `Type: ${entryTypeOf(record)}`,
    `Challan No: ${challanText(record, 'number') || '-'}`,
    `Date: ${formatDate(record.trans_date, '')}`,
    `Quarter: ${challanText(record, 'quarter') || '-'}`,
    `Tax Ledger: ${taxLedgerOf(record)}`,
    `Bank: ${bankOf(record)}`,
    `Amount: ${formatInr(record.net_amount, getFirmSettings().amount_decimal)}`,
    `Created: ${textOf(record.created_at) || '-'}`,
    `Updated: ${textOf(record.updated_at) || '-'}`,
  ],
};

/** The name of an account that was read for a challan without one. */
function readName(account: unknown): string {
  // A filled party_name wins over name. When neither is filled the result is falsy, and the
  // callers go on to the id.
  return firstFilled(recordOf(account), ['party_name', 'name']);
}

/**
 * Goes from the challan's own name to the name of the account read, then to the id and last to a
 * dash. The steps are joined by || so that an empty text also counts as missing: without names,
 * opp_acc_id 42 gives "Ledger #42".
 */
function taxLedgerOf(record: JsonRecord): string {
  // An id that is blanked here ends in the dash, not in a label with a meaningless number.
  const id = blankIfZeroId(record.opp_acc_id);
  return taxLedgerName(record) || readName(record.tax_ledger) || (id ? `Ledger #${id}` : '-');
}

/**
 * Takes the same steps as taxLedgerOf, for the account in vou_acc_id.
 */
function bankOf(record: JsonRecord): string {
  const id = blankIfZeroId(record.vou_acc_id);
  return challanText(record, 'bank') || readName(record.bank) || (id ? `Account #${id}` : '-');
}

function TaxLedgerCard({ record }: ShownDocument) {
  // Without a section the tag is an empty text, so the prefix "Sec:" is never made without a
  // value.
  const section = challanText(record, 'section');
  return (
    <NameCard
      title="Tax Ledger"
      name={taxLedgerOf(record)}
      tags={[
        challanTypeOf(record.vou_name_s).word,
        challanText(record, 'quarter'),
        section && `Sec: ${section}`,
      ]}
    />
  );
}

function BankCard({ record }: ShownDocument) {
  // Tested before the prefix is added, for the same reason as the section above.
  const mode = textOf(record.payment_mode);
  return <NameCard title="Bank Account" name={bankOf(record)} tags={[mode && `Mode: ${mode}`]} />;
}

function ReferencesCard({ record }: ShownDocument) {
  // The hook has to stay above the early return, because React needs the same hooks in the same
  // order on each render.
  const { amount_decimal: places } = useFirmSettings();
  const rows = referenceRows(record, (amount) => formatInr(amount, places));
  // Without rows the card is left out together with its heading, which would otherwise count 0
  // references.
  if (rows.length === 0) return null;
  return (
    <section className={cards.card}>
      <h2>Settled References ({rows.length})</h2>
      <RowList rows={rows} />
    </section>
  );
}

/** One challan: by its path, over its list and beside it. */
export default viewOfKind(challanDocument);
