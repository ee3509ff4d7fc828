import type { ComponentType } from 'react';
import { isFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { type Party, partyText } from '@/core/party';
import type { RecordId } from '@/core/record-id';
import type { Labels } from '@/shared/code-tables/options';
import type { ClassFields, DocumentTexts, PartyRule } from '@/shared/document-form/document-form';
import { wordField } from '@/shared/document-form/header-fields';
import { rowWithRate, totalsReader } from '@/shared/document-form/totals';
import { documentTexts } from '@/shared/document-form/usual-rules';
import type { CreateSheetProps } from '@/shared/form/create-sheet';
import { fetchedSheet } from '@/shared/SheetOnDemand';

/** What notes and the vouchers on ledgers have in common. */

export const noClass: ClassFields = {
  tax_class_id: '',
  tax_type: '1',
  tax_class: '',
  sp_acc_id: '',
};

/** Creates a party of the category that a voucher usually goes to. */
export function partySheet(category: number): ComponentType<CreateSheetProps<Party>> {
  return fetchedSheet(async () => {
    const { PartyFormModal } = await import('@/masters/parties/PartyFormModal');
    return (props) => <PartyFormModal {...props} category={category} />;
  });
}

const categories: Labels = { 1: 'Customer', 2: 'Supplier', 4: 'Ledger' };

/** Anybody may be the party of such a voucher. */
export const anyParty = {
  placeholder: 'Select Party',
  createLabel: 'Create Party',
  option: (party) => ({
    sublabel: partyText(party, 'mobile') || textOf(party.tin_no) || undefined,
    badge: categories[textOf(party.party_category)],
  }),
} satisfies Partial<PartyRule>;

export const usualMemo = 'DEBIT';
export const usualCredit = 'Inputs';

export const memoField = wordField('memo_type', 'Memo Type', [usualMemo, 'CASH']);
export const taxCreditField = wordField('itc', 'Eligibility For ITC', [
  usualCredit,
  'Capital Goods',
  'Input Services',
  'Ineligible',
]);

export function memoOf({ memo_type }: JsonRecord): string {
  return textOf(memo_type).toUpperCase() === 'CASH' ? 'CASH' : usualMemo;
}

/** What was stored without a number is not given one that may be another voucher's. */
export function storedNumber({ trans_prefix, trans_no }: JsonRecord) {
  return { trans_prefix: textOf(trans_prefix), trans_no: (trans_no ?? '') as RecordId };
}

/** They speak alike of what went wrong. */
export function voucherTexts(
  title: string,
  own: Pick<DocumentTexts, 'titles' | 'sections'>,
): DocumentTexts {
  const opening = `Error initializing ${title} modal:`;
  return documentTexts(title, {
    ...own,
    alert: 'Validation Error',
    failed: `Failed to save ${title}`,
    logs: { lookups: opening, details: opening, save: `Error saving ${title}:` },
  });
}

/** The totals of an answer, or of a stored voucher. */
export const readVoucherTotals = totalsReader({
  taxable: ['summary.sub_total', 'taxable_amount', 'columns.taxable_amount'],
  tax: ['summary.tax_amount', 'tax_amount', 'columns.item_tax_amount'],
  roundOff: [
    'summary.round_off_amount',
    'summary.expenseData.exp_1_amount',
    'expenseData.exp_1_amount',
    'round_off_amount',
  ],
  net: ['summary.net_amount', 'net_amount'],
  counts: isFilled,
  row: rowWithRate,
});
