import { roundDecimal } from '@/core/decimal';
import { firstDay, lastDay } from './calendar';
import type { Desk } from './desk';
import { placed } from './places';
import { ledgerBalances } from './postings';
import type { GroupRow } from './sample/groups';
import type { PartyRow } from './sample/parties';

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
  const balance = `${roundDecimal(cl_balance, 2)} ${closing > 0 ? 'Cr' : 'Dr'}`;
  return {
    ...placed(party),
    group_code: group?.group_code ?? '',
    group_name: group?.name ?? '',
    balance,
    cl_balance,
    cl_balance_text: balance,
  };
}

const moneyGroups = ['BA', 'CS', 'BOL', 'BOA'];

/** The accounts that money is received in and paid from, as form data offers them. */
export function bankLedgers(desk: Desk) {
  return desk
    .read<PartyRow>('parties')
    .filter((party) => moneyGroups.includes(groupOf(party, desk)?.group_code ?? ''))
    .map((party) => partyAsSent(party, desk));
}
