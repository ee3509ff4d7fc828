import { invalidate } from '@/shared/remembered';

/** Lists and records that tell who still owes, or what a payment has been settled with. */
const paths = ['bill-settlements', 'parties', 'payments', 'sales-invoices', 'purchase-invoices'];

/** To be called after whatever may have settled a bill, or opened one again. */
export function billsChanged(): Promise<void> {
  return invalidate(...paths);
}
