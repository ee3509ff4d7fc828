import { firstFilled, isMarked, textOf, unwrapData } from '@/core/answers';
import {
  type DecimalInput,
  divideDecimal,
  multiplyDecimal,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { recordOf } from '@/core/json';
import { type Party, partyCategory, partyLabel } from '@/core/party';
import type { RecordId } from '@/core/record-id';
import { plainInr } from '@/core/rupees';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { type BillSettlementEntry, isDebit } from './bill-settlement';

export type SettlementStatus = 'pending' | 'settled';

/** How much of a bill was settled with which other entry of its party. */
export interface BillSettlementRecord {
  id?: RecordId;
  trans_number?: string | null;
  vou_name_s?: string | null;
  trans_date?: string | null;
  bill_trans_number?: string | null;
  bill_vou_name_s?: string | null;
  bill_trans_date?: string | null;
  created_at?: string | null;
  created_by_name?: string | null;
  amount?: DecimalInput;
}

/** What is open with a party, or what has been settled, by what was asked for. */
export interface PartyBillSettlements {
  /** How the firm works out what is due; empty where the answer does not say. */
  mode: string;
  items: readonly BillSettlementEntry[];
  settlements: readonly BillSettlementRecord[];
}

export function readPartyBills(answer: unknown): PartyBillSettlements {
  const { mode, items, settlements } = recordOf(unwrapData(answer));
  return {
    mode: textOf(mode).toUpperCase(),
    items: (Array.isArray(items) ? items : []).map((entry: BillSettlementEntry) => ({
      ...entry,
      can_settle: isMarked(entry.can_settle),
    })),
    settlements: Array.isArray(settlements) ? settlements : [],
  };
}

/** Which of the open entries are in sight. */
export type EntryFilter = 'all' | 'settleable' | 'dr' | 'cr';

export function entriesOf(
  filter: EntryFilter,
  entries: readonly BillSettlementEntry[],
): readonly BillSettlementEntry[] {
  if (filter === 'all') return entries;
  if (filter === 'settleable') return entries.filter(({ can_settle }) => can_settle);
  return entries.filter((entry) => isDebit(entry) === (filter === 'dr'));
}

export interface SettlementSummary {
  drTotal: number;
  drCount: number;
  crTotal: number;
  crCount: number;
  settleableCount: number;
  netDiff: number;
}

export function summaryOf(entries: readonly BillSettlementEntry[]): SettlementSummary {
  const openIn = (side: readonly BillSettlementEntry[]) =>
    sumDecimals(side.map(({ unsettled_amount }) => unsettled_amount));
  const [debits, credits] = [entriesOf('dr', entries), entriesOf('cr', entries)];
  const [drTotal, crTotal] = [openIn(debits), openIn(credits)];
  return {
    drTotal,
    drCount: debits.length,
    crTotal,
    crCount: credits.length,
    settleableCount: entriesOf('settleable', entries).length,
    netDiff: Math.abs(subtractDecimal(drTotal, crTotal)),
  };
}

export function settledTotal(settlements: readonly BillSettlementRecord[]): number {
  return sumDecimals(settlements.map(({ amount }) => amount));
}

/** What has been settled of an entry, in whole percent. */
export function settledShare({ net_amount, unsettled_amount }: BillSettlementEntry): number {
  const whole = toNumber(net_amount);
  const settled = Math.max(0, subtractDecimal(whole, toNumber(unsettled_amount)));
  return whole > 0 ? Math.min(divideDecimal(multiplyDecimal(settled, 100), whole, 0), 100) : 0;
}

/** In rupees and paise, whatever decimals the firm shows. */
export function plainRupees(amount: unknown): string {
  return plainInr(toNumber(amount), 2);
}

/** A customer or supplier as it is chosen here. */
export function traderOption(party: Party): SearchableSelectOption {
  const { party_category, group_code, party_code, party_mobile, city } = party;
  const isCustomer = Number(party_category) === partyCategory.customer;
  const group = firstFilled(party, ['group_name', 'group_code']);
  return {
    value: textOf(party.id),
    label: partyLabel(party),
    code: textOf(party_code),
    sublabel: [group, textOf(party_mobile), textOf(city)].filter(Boolean).join(' • '),
    badge: textOf(group_code) || (isCustomer ? 'SD' : 'SC'),
  };
}
