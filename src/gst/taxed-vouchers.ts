import { firstFilled } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { formatInr } from '@/shared/report/formats';
import type { Figure, ReportCard } from '@/shared/report/report-rows';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import { type GstAmountName, type GstAmounts, gstAmountsOf, sumGstAmounts } from './amounts';
import { dedupeRowsById } from './sections/columns';

/** The vouchers that a return is made of, as its lists show them. */

export interface TaxedVoucher {
  id: string;
  vou_name_s: string;
  number: string;
  /** DD-MM-YYYY */
  date: string;
  party: string;
  gstin: string;
  /** Of supply. */
  place: string;
  amounts: GstAmounts;
}

/** The service's own names count before those of the portal. */
export function taxedVoucherOf(row: JsonRecord, placeFields: readonly string[]): TaxedVoucher {
  return {
    id: firstFilled(row, ['id']),
    vou_name_s: firstFilled(row, ['vou_name_s']),
    number: firstFilled(row, ['trans_number', 'inum', 'invoice_no']),
    date: formatDate(firstFilled(row, ['trans_date', 'idt'])),
    party: firstFilled(row, ['party_name', 'ctin_name']),
    gstin: firstFilled(row, ['gstin', 'tin_no', 'ctin']),
    place: firstFilled(row, placeFields),
    amounts: gstAmountsOf(row),
  };
}

/** A voucher with several rates may come once for each; its whole value counts once. */
export function voucherTotals(vouchers: readonly TaxedVoucher[]): GstAmounts {
  const { net } = sumGstAmounts(dedupeRowsById(vouchers).map(({ amounts }) => amounts));
  return { ...sumGstAmounts(vouchers.map(({ amounts }) => amounts)), net };
}

export const searchedTexts = ({ party, number, gstin }: TaxedVoucher) => [party, number, gstin];

export function voucherBadges(count: number, { taxable, net }: GstAmounts, netLabel: string) {
  return [`Records: ${count}`, `Taxable: ${formatInr(taxable)}`, `${netLabel}: ${formatInr(net)}`];
}

/** The columns of the amounts; only those of the voucher's value and of the whole have other names. */
export function amountColumns(totals: GstAmounts, taxable: string, net: string): ReportColumn[] {
  const titles = { taxable, igst: 'IGST', cgst: 'CGST', sgst: 'SGST', cess: 'Cess', net };
  return Object.entries(titles).map(([key, title]) => ({
    key,
    title,
    numeric: true,
    footer: formatInr(totals[key as GstAmountName]),
  }));
}

export function voucherCells({ amounts, ...texts }: TaxedVoucher) {
  const cells = Object.entries(texts).map(([key, text]) => [key, text || '-']);
  const figures = Object.entries(amounts).map(([key, amount]) => [key, formatInr(amount)]);
  return Object.fromEntries([...cells, ...figures]);
}

export function voucherCard(voucher: TaxedVoucher, taxes: readonly Figure[] = []): ReportCard {
  const { party, number, date, gstin, amounts } = voucher;
  return {
    title: party || '-',
    subtitle: [number || '-', date, ...(gstin ? [`GSTIN: ${gstin}`] : [])].join(' • '),
    figures: [
      { label: 'Taxable', value: formatInr(amounts.taxable) },
      { label: 'Net Amount', value: formatInr(amounts.net) },
      ...taxes,
    ],
  };
}
