import type { HeaderRule } from './document-form';
import type { VoucherHeader } from './document-values';
import { laterDateField, remarkField } from './header-fields';
import { datesInOrder } from './usual-rules';

/** A quotation or an order has a reference, and promises two dates. Neither can lie before its own. */
export const promisingHeader = {
  more: () => [
    laterDateField('delivery_date', 'Delivery Date'),
    laterDateField('due_date', 'Due Date'),
    remarkField(),
  ],
  laterDates: ['delivery_date', 'due_date'],
} satisfies Partial<HeaderRule>;

export const promisesInOrder = datesInOrder('delivery_date', 'due_date');

export function promisesToSend({ challan_no, delivery_date, due_date }: VoucherHeader) {
  return { challan_no, delivery_date: delivery_date || null, due_date: due_date || null };
}
