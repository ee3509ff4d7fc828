import { firstFilled } from '@/core/answers';
import { newVoucherDate } from '@/core/financial-years';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { RecordId } from '@/core/record-id';
import type { SearchableSelectOption } from '@/shared/picker/options';
import {
  firstNumber,
  type NumberRule,
  type VoucherNumber,
} from '@/shared/voucher-number/voucher-number';

/** What every journal holds that the service posts at a year's end. */
export interface HavalaValues extends VoucherNumber {
  trans_date: string;
  remark: string;
}

/** An account as the service offers it, under either pair of names. */
export interface HavalaAccount {
  acc_id?: RecordId | null;
  id?: RecordId | null;
  ledger_name?: string | null;
  party_name?: string | null;
  group_name?: string | null;
}

export const havalaNumber = (key: string): NumberRule => ({
  letters: key,
  asksNext: true,
  withoutYear: true,
  digits: 4,
});

export function newHavala(key: string, trans_date = newVoucherDate()): HavalaValues {
  const number = firstNumber(havalaNumber(key), { series: [], next: {} });
  return { ...number, trans_date, remark: '' };
}

/** The number as it is sent. */
export function numberPart({ trans_prefix, trans_no, trans_number }: VoucherNumber, key: string) {
  return { trans_prefix: trans_prefix || `${key}/`, trans_no, trans_number };
}

/** A field may hold a sign or a point that no digit follows yet. */
export function isTypedNumber(text: string): boolean {
  return /\d/.test(text);
}

export function accountId({ acc_id, id }: HavalaAccount): string {
  return blankIfZeroId(acc_id) || blankIfZeroId(id);
}

/** The accounts to choose from. One without a name is called by its id. */
export function accountOptions(
  accounts: readonly HavalaAccount[] | null | undefined,
  noun: string,
): SearchableSelectOption[] {
  if (!Array.isArray(accounts)) return [];
  return accounts.map((account: HavalaAccount) => {
    const value = accountId(account);
    const label = firstFilled(account, ['party_name', 'ledger_name']);
    return { value, label: label || `${noun} #${value}` };
  });
}
