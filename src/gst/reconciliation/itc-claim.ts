import { gstChallanHeads as taxes } from '@/shared/code-tables/tax-payments';
import type { ItcClaimed } from './records';

/** The claimed credit as it stands in the fields. */
export type ClaimForm = Readonly<Record<keyof ItcClaimed, string>>;

export function claimForm(claimed?: ItcClaimed): ClaimForm {
  const { igst = 0, cgst = 0, sgst = 0, cess = 0, remark = '' } = claimed ?? {};
  return { igst: `${igst}`, cgst: `${cgst}`, sgst: `${sgst}`, cess: `${cess}`, remark };
}

/** The figures to save; nothing where one of them is no amount that can be claimed. */
export function claimedFigures(form: ClaimForm): ItcClaimed | undefined {
  const [igst = 0, cgst = 0, sgst = 0, cess = 0] = taxes.map((tax) => Number(form[tax]));
  const areAmounts = [igst, cgst, sgst, cess].every((each) => Number.isFinite(each) && each >= 0);
  return areAmounts ? { igst, cgst, sgst, cess, remark: form.remark.trim() } : undefined;
}
