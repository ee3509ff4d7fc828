import { sumDecimals } from '@/core/decimal';
import type { Row } from '../books';
import { text } from '../desk';
import { refuseFields } from '../envelope';
import type { PartyRow } from '../sample/parties';
import { credit, debit, type Entry } from './postings';
import type { Series } from './voucher-types';
import type { VoucherRow } from './vouchers';

/** An entry on any accounts, written by hand or by a posting of the service itself. */
export interface JournalRow extends VoucherRow {
  /** Which posting it is; empty for one written by hand. */
  order_type: string;
  remark: string;
  itemList: JournalLine[];
  net_amount: number;
  /** The account of the first line. */
  party_id: number;
  party_name: string;
}

export interface JournalLine extends Row {
  row_index: number;
  acc_id: number;
  ledger_name: string;
  party_category: number;
  system_code: string;
  c_or_d: 'CR' | 'DR';
  /** 1 is credit. */
  p_or_m: 1 | -1;
  amount: number;
  remark: string;
}

/** A line as it is sent, which may name no more than account, side and amount. */
export type SentLine = Partial<Record<keyof JournalLine, unknown>>;

const journalSeriesOf = (prefix: string, order_type?: string): Series => ({
  code: 'Jrnl',
  title: 'Journal Entry',
  prefix,
  ...(order_type && { order_type }),
});

export const journalSeries: readonly Series[] = [
  journalSeriesOf('JV'),
  ...['GSTHVL', 'GSTJRNL', 'PNLHVL', 'DEPHVL', 'BINTHVL'].map((name) =>
    journalSeriesOf(name, name),
  ),
];

/** What follows from the lines of an entry. */
export function journalOf(sent: readonly SentLine[], parties: readonly Readonly<PartyRow>[]) {
  const itemList = sent.map((line, row_index): JournalLine => {
    const party = parties.find(({ id }) => id === Number(line.acc_id));
    if (!party) throw refuseFields({ acc_id: 'Please select an account that exists.' });
    const amount = Number(line.amount);
    if (!(amount > 0)) throw refuseFields({ amount: 'Amount must be greater than 0.' });
    const isCredit = text(line.c_or_d) === 'CR';
    return {
      id: row_index + 1,
      row_index,
      acc_id: party.id,
      ledger_name: party.party_name,
      party_category: party.party_category,
      system_code: text(party.system_code),
      c_or_d: isCredit ? 'CR' : 'DR',
      p_or_m: isCredit ? 1 : -1,
      amount,
      remark: text(line.remark),
    };
  });
  const [first] = itemList;
  if (!first) throw refuseFields({ itemData: 'A journal entry needs lines.' });
  const debits = itemList.filter(({ c_or_d }) => c_or_d === 'DR');
  return {
    vou_name_l: 'Journal Entry',
    itemList,
    net_amount: sumDecimals(debits.map(({ amount }) => amount)),
    party_id: first.acc_id,
    party_name: first.ledger_name,
  };
}

export function journalEntries({ itemList }: Pick<JournalRow, 'itemList'>): Entry[] {
  return itemList.map(({ acc_id, c_or_d, amount, remark }) =>
    c_or_d === 'CR' ? credit(acc_id, amount, remark) : debit(acc_id, amount, remark),
  );
}
