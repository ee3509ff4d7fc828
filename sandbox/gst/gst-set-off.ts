import { sumDecimals } from '@/core/decimal';
import { financialYearOf, firstDay } from '../calendar';
import { type Desk, text } from '../desk';
import { ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import type { SentLine } from '../vouchers/journals';
import { ledgerBalances } from '../vouchers/postings';

type Fields = Record<string, unknown>;

/** What the named GST ledgers hold on a day, each on the side that sets it off. */
export function gstClosing(desk: Desk, { to_date, system_code, balance_condition }: Fields) {
  const to = text(to_date);
  const codes = text(system_code).replaceAll("'", '').split(',');
  const balanceOf = ledgerBalances(desk, { from: firstDay(financialYearOf(to)), to });
  const parties = desk.read<PartyRow>('parties');
  return codes
    .flatMap((code) => parties.filter((party) => party.system_code === code))
    .map(({ id, party_name, party_category, system_code }) => {
      const cl_balance = balanceOf(id).closing;
      const isCredit = cl_balance > 0;
      return {
        acc_id: id,
        ledger_name: party_name,
        party_category,
        system_code,
        cl_balance,
        amount: Math.abs(cl_balance),
        c_or_d: isCredit ? 'DR' : 'CR',
        p_or_m: isCredit ? -1 : 1,
      };
    })
    .filter(({ cl_balance }) => (balance_condition === '>' ? cl_balance > 0 : cl_balance !== 0));
}

const heads = ['IGST', 'CGST', 'UTGST', 'SGST', 'CESS'];
const cashHeads: Record<string, string> = { UTGST: 'SGST', CESS: 'GSTCESS' };

/**
 * Output and input tax are set off against the cash ledger of the same tax, and what stands there against
 * its output tax. Other accounts have no such partner.
 */
function partnerOf(systemCode: string): string {
  const head = heads.find((each) => systemCode.includes(each)) ?? '';
  return systemCode.startsWith('CL') ? `${head}OPACC` : `CL${cashHeads[head] ?? head}ACC`;
}

/** The sent lines with the opposite ones, one for each tax. */
export function withOppositeLines(sent: readonly SentLine[], desk: Desk): SentLine[] {
  const parties = desk.read<PartyRow>('parties');
  const partnerIdOf = ({ acc_id }: SentLine) => {
    const own = parties.find(({ id }) => id === Number(acc_id));
    const code = partnerOf(text(own?.system_code));
    return parties.find(({ system_code }) => system_code === code)?.id ?? ledgerIds.suspense;
  };
  const opposite = [...new Set(sent.map(partnerIdOf))].map((acc_id) => {
    const sum = sumDecimals(
      sent
        .filter((line) => partnerIdOf(line) === acc_id)
        .map(({ amount, c_or_d }) => (c_or_d === 'CR' ? Number(amount) : -Number(amount))),
    );
    return { acc_id, amount: Math.abs(sum), c_or_d: sum > 0 ? 'DR' : 'CR' };
  });
  return [...sent, ...opposite.filter(({ amount }) => amount > 0)];
}
