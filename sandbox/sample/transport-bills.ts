/*
 * Builds the journal rows of one transporter's bills and of the payments made to him. The loop
 * works out a date and a signed amount for each trip, and `enter` turns them into a balanced pair
 * of lines, which `journalOf` completes with the help of the party table. The new rows are
 * returned apart from `journals`, which only tells where their ids begin.
 */
import type { Firm, Tables } from '../books';
import { addDays, financialYearOf, firstDay } from '../calendar';
import { type JournalRow, journalOf, journalSeries } from '../vouchers/journals';
import { nextNumber } from '../vouchers/voucher-types';
import { currentAccount, ledgerIds } from './ledgers';
import type { PartyRow } from './parties';

const transporter = 'Om Sai Transport';
const trips = 200;
const tripsToPayment = 50;

/** Last year's bills of a transporter who writes one for each trip, and now and then gets a round sum. */
export function sampleTransportBills(
  firm: Firm,
  others: Tables,
  journals: readonly JournalRow[],
): JournalRow[] {
  const parties = others.read<PartyRow>('parties');
  const party = parties.find(({ party_name }) => party_name === transporter)?.id;
  const first = firstDay(String(firm.financial_years[1]?.financial_year));
  const rows: JournalRow[] = [];
  const enter = (trans_date: string, remark: string, amount: number, ledger: number) => {
    // The sign picks the sides: a bill of 1,220 credits the party and debits freight, while a
    // payment of -40,000 debits the party and credits the current account. The lines themselves
    // hold the amount without its sign.
    const [own, other] = amount > 0 ? ['CR', 'DR'] : ['DR', 'CR'];
    const lines = [
      { acc_id: party, c_or_d: own, amount: Math.abs(amount) },
      { acc_id: ledger, c_or_d: other, amount: Math.abs(amount) },
    ];
    rows.push({
      id: journals.length + rows.length + 1,
      vou_name_s: 'Jrnl',
      order_type: '',
      ...nextNumber({ series: journalSeries }, rows, financialYearOf(trans_date)),
      trans_date,
      remark,
      ...journalOf(lines, parties),
      prepared_by: 'Meera Shah',
      created_at: `${trans_date} 18:20:00`,
      updated_at: `${trans_date} 18:20:00`,
    });
  };
  for (let trip = 1; trip <= trips; trip += 1) {
    // 200 trips are spread over 360 days: trip 1 falls one day after the first day of the year,
    // trip 200 falls 360 days after it.
    const date = addDays(first, Math.floor((trip * 360) / trips));
    // Amounts vary but are the same on each run: trip 7 gives 2590 % 2400 = 190, hence 1,040.
    enter(date, `Trip ${trip}`, 850 + ((trip * 370) % 2400), ledgerIds.freight);
    if (trip % tripsToPayment === 0) enter(date, 'On account', -40_000, currentAccount);
  }
  return rows;
}
