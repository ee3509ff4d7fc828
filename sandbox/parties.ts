import { bookedPlaces } from '@/core/decimal';
import { indianFormat } from '@/core/rupees';
import { firstDay, lastDay } from './calendar';
import { firmDecimals } from './decimals';
import { type Desk, text } from './desk';
import { placed } from './places';
import type { GroupRow } from './sample/groups';
import { everyFirmsLedgers } from './sample/ledgers';
import type { PartyRow } from './sample/parties';
import { ledgerBalances, postings } from './vouchers/postings';
import { voucherTypes } from './vouchers/voucher-types';

export function groupOf(party: PartyRow, desk: Desk): GroupRow | undefined {
  return desk.read<GroupRow>('groups').find(({ id }) => id === Number(party.group_id));
}

/** A customer, a supplier or a ledger as it is sent, with its balance at the end of the open year. */
export function partyAsSent(party: PartyRow, desk: Desk) {
  const group = groupOf(party, desk);
  const year = { from: firstDay(desk.year), to: lastDay(desk.year) };
  desk.yearBalances ??= ledgerBalances(desk, year);
  const { closing } = desk.yearBalances(party.id);
  const cl_balance = Math.abs(closing);
  const figure = indianFormat(bookedPlaces(firmDecimals(desk).amount));
  const balance = `${figure.format(cl_balance)} ${closing > 0 ? 'Cr' : 'Dr'}`;
  return {
    ...placed(party),
    group_code: group?.group_code ?? '',
    group_name: group?.name ?? '',
    sales_zone_name: nameOf(desk, 'sales-zones', party.sales_zone_id, 'zone_name'),
    sales_executive_name: nameOf(desk, 'users', party.sales_executive, 'emp_name'),
    balance,
    cl_balance,
    cl_balance_text: balance,
  };
}

/** How a row of another table is called; empty without one. */
export function nameOf(desk: Desk, table: string, id: unknown, field: string): string {
  const row = id ? desk.read(table).find((each) => each.id === Number(id)) : undefined;
  return text(row?.[field]);
}

/** Whether anything would be left in the air without it. */
export function isInUse({ id }: PartyRow, desk: Desk): boolean {
  return (
    everyFirmsLedgers.some((ledger) => ledger.id === id) ||
    voucherTypes().some(({ table }) =>
      desk.read(table).some(({ party_id }) => Number(party_id) === id),
    ) ||
    postings(desk).some(({ ledger_id }) => ledger_id === id)
  );
}

const codeLetters: Record<string, string> = { '1': 'C', '2': 'S' };

/** The next free code of a kind of party. */
export function nextPartyCode(parties: readonly PartyRow[], category: unknown): string {
  const letter = codeLetters[String(category)] ?? 'L';
  const used = parties
    .filter(({ party_code }) => party_code.startsWith(letter))
    .map(({ party_code }) => Number(party_code.slice(1)) || 0);
  return letter + String(Math.max(0, ...used) + 1).padStart(3, '0');
}

const moneyGroups = ['BA', 'CS', 'BOL', 'BOA'];

/** The accounts that money is received in and paid from, as form data offers them. */
export function bankLedgers(desk: Desk) {
  return desk
    .read<PartyRow>('parties')
    .filter((party) => moneyGroups.includes(groupOf(party, desk)?.group_code ?? ''))
    .map((party) => partyAsSent(party, desk));
}
