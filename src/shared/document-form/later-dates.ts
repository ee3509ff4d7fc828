import { toIsoDate } from '@/core/dates';
import type { DocumentHeader, StoredDocument } from './document-values';
import { laterDateField } from './header-fields';

/** The dates that a quotation or an order promises. Neither can lie before its own. */
export const laterDates = ['delivery_date', 'due_date'] as const;

export const laterDateFields = [
  laterDateField('delivery_date', 'Delivery Date'),
  laterDateField('due_date', 'Due Date'),
];

type LaterDates = Pick<DocumentHeader, (typeof laterDates)[number]>;

export function storedDates({ delivery_date, due_date }: StoredDocument): LaterDates {
  return { delivery_date: toIsoDate(delivery_date), due_date: toIsoDate(due_date) };
}

export function datesToSend({ delivery_date, due_date }: LaterDates) {
  return { delivery_date: delivery_date || null, due_date: due_date || null };
}
