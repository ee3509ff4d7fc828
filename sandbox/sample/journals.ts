/*
 * Writes one journal voucher for each entry of a fixed list, spread from the first day of the
 * firm's first listed financial year up to the given day. An occasion names its ledgers and signs
 * its amounts; these are turned into ids, sides and absolute amounts before journalOf makes the
 * lines. The order of the list decides ids, dates and voucher numbers, and the settlement of the
 * freight depends on the order of lines as well.
 */
import type { Firm, Tables } from '../books';
import { addDays, firstDay } from '../calendar';
import { type JournalRow, journalOf, journalSeries } from '../vouchers/journals';
import { postingId } from '../vouchers/postings';
import type { SettlementRow } from '../vouchers/settlements';
import { nextNumber, seriesOf } from '../vouchers/voucher-types';
import type { PartyRow } from './parties';

/**
 * The amounts of an occasion have to add up to zero, or debits and credits differ: the savings
 * interest is -2025 - 225 + 2250.
 */
interface Occasion {
  /** Of the service's own postings; left out, it was written by hand. */
  series?: string;
  /** Where it is not called like its series. */
  orderType?: string;
  remark: string;
  /** Amounts by the names of their ledgers: credits are above zero, debits below. */
  lines: Record<string, number>;
}

/**
 * Both freight occasions use this name, and journalSettlements finds its pair by it; another
 * occasion with this customer further up would change the pair.
 */
const freightOf = 'Prabhat Stationers';

/**
 * Stands twice in the list. The output tax of 8000 is debited against 2000 of input tax and 6000
 * on the tax ledgers.
 */
const gstSetOff: Occasion = {
  series: 'GSTJRNL',
  remark: 'GST of the month',
  lines: {
    'CGST Output': -4000,
    'SGST Output': -4000,
    'CGST Input': 1000,
    'SGST Input': 1000,
    'CGST Tax': 3000,
    'SGST Tax': 3000,
  },
};

/** In the order in which they happen in a year. */
const occasions: readonly Occasion[] = [
  {
    series: 'PNLHVL',
    remark: 'Net Profit transferred to Capital Account',
    lines: {
      'Profit & Loss A/c': -90_000,
      'Capital - Meera Shah': 45_000,
      'Capital - Karan Bhatt': 45_000,
    },
  },
  {
    remark: 'Freight charged on',
    lines: { [freightOf]: -1500, 'Freight Outward': 1500 },
  },
  gstSetOff,
  {
    series: 'GSTHVL',
    remark: 'Set off against the output tax',
    lines: { 'CGST Tax': -3000, 'SGST Tax': -3000, 'CGST Output': 3000, 'SGST Output': 3000 },
  },
  {
    series: 'BINTHVL',
    remark: 'Interest on the savings account',
    lines: { 'Bank - Savings Account': -2025, 'TDS Receivable': -225, 'Interest Received': 2250 },
  },
  {
    remark: 'Freight received',
    lines: { 'Bank - Current Account': -1500, [freightOf]: 1500 },
  },
  {
    series: 'BINTHVL',
    orderType: 'BANKINTHVL',
    remark: 'Interest on the loan for the van',
    lines: { 'Interest Paid': -9800, 'Delivery Van Loan': 9800 },
  },
  {
    series: 'DEPHVL',
    remark: 'Depreciation on Office Furniture',
    lines: { Depreciation: -9300, 'Office Furniture': 9300 },
  },
  {
    series: 'DEPHVL',
    orderType: 'DEPRHVL',
    remark: 'Depreciation on Delivery Van',
    lines: { Depreciation: -48_000, 'Delivery Van': 48_000 },
  },
  {
    remark: 'Card payment without a bill',
    lines: { 'Suspense A/c': -5000, 'Bank - Current Account': 5000 },
  },
  gstSetOff,
];

export function sampleJournals(firm: Firm, day: string, others: Tables): JournalRow[] {
  const parties = others.read<PartyRow>('parties');
  const year = String(firm.financial_years[0]?.financial_year);
  const first = firstDay(year);
  const days = (Date.parse(day) - Date.parse(first)) / 86_400_000;
  const type = { series: journalSeries };
  const rows: JournalRow[] = [];
  for (const { series = '', orderType = series, remark, lines } of occasions) {
    // The prefix is looked up by the series, not by the order type, so BANKINTHVL takes that of
    // BINTHVL. Handwritten entries look for an empty order type; where nothing matches, the prefix
    // is undefined.
    const { vou_prefix } =
      seriesOf(type, year).find(({ order_type }) => order_type === series) ?? {};
    // Ledgers are matched by their exact names; one that is renamed among the parties would leave
    // acc_id undefined here.
    const sent = Object.entries(lines).map(([ledger, amount]) => ({
      acc_id: parties.find(({ party_name }) => party_name === ledger)?.id,
      c_or_d: amount > 0 ? 'CR' : 'DR',
      amount: Math.abs(amount),
    }));
    const id = rows.length + 1;
    // With 11 occasions and 220 days gone by, the first falls 20 days after the start and the last
    // on the day itself.
    const trans_date = addDays(first, Math.floor((days * id) / occasions.length));
    rows.push({
      id,
      vou_name_s: 'Jrnl',
      order_type: orderType,
      ...nextNumber(type, rows, year, vou_prefix),
      trans_date,
      remark,
      ...journalOf(sent, parties),
      prepared_by: 'Meera Shah',
      created_at: `${trans_date} 17:10:00`,
      updated_at: `${trans_date} 17:10:00`,
    });
  }
  return rows;
}

/** What a customer has paid back is settled with what was charged. */
export function journalSettlements(
  journals: readonly JournalRow[],
  firstId: number,
): SettlementRow[] {
  const [charged, received] = journals.filter(({ itemList }) =>
    itemList.some(({ ledger_name }) => ledger_name === freightOf),
  );
  if (!charged || !received) return [];
  // The last argument is the place of the customer's line in its journal: first where the freight
  // is charged, second where it is received. Reordering the lines of those occasions would settle
  // the wrong postings.
  return [
    {
      id: firstId,
      debit_id: postingId('journal-entries', charged.id, 0),
      credit_id: postingId('journal-entries', received.id, 1),
      amount: received.net_amount,
      created_at: String(received.created_at),
      created_by_name: String(received.prepared_by),
    },
  ];
}
