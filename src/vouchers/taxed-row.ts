import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { formatInr, plainInr } from '@/core/rupees';

/** What the rows of notes and of vouchers on ledgers tell alike, and the details that they have in common. */
export function taxedRow(voucher: JsonRecord) {
  const party = textOf(voucher.party_name) || `Party #${textOf(voucher.party_id) || '-'}`;
  const amount = textOf(voucher.net_amount) ? formatInr(voucher.net_amount) : undefined;
  const paisa = (value: unknown) => plainInr(value, 2);
  return {
    row: { subtitle: party, amount, date: formatDate(voucher.trans_date, '') },
    party: { label: 'Party Name', value: party },
    amounts: [
      { label: 'Taxable Amount', value: paisa(voucher.taxable_amount) },
      { label: 'Tax Amount', value: paisa(voucher.tax_amount) },
      { label: 'Net Amount', value: amount ?? '₹0.00' },
    ],
  };
}
