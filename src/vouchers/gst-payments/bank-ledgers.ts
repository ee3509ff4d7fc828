import { firstFilled } from '@/core/answers';
import { partyOption } from '@/core/party';
import { formatInr } from '@/core/rupees';
import type { SearchableSelectOption } from '@/shared/picker/options';
import type { MoneyLedger } from '../payments/payment-voucher';

/** With exactly as many decimals as asked for, else two or three. */
export function bankBalance(ledger: MoneyLedger, places?: number): string {
  return formatInr(firstFilled(ledger, ['cl_balance', 'op_balance']), places);
}

/** An account that GST is paid from, to be chosen by name. */
export function bankOption(ledger: MoneyLedger): SearchableSelectOption {
  return {
    ...partyOption(ledger, 'Account'),
    badge: ledger.group_code === 'CS' ? 'Cash' : 'Bank',
  };
}
