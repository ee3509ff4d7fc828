import { nextId, type Row } from './books';
import { now } from './calendar';
import type { Desk } from './desk';

/** Where the firm's messages are on record, under their paths. */
export const mailLog = 'notifications/email/logs';
export const whatsappLog = 'notifications/whatsapp/logs';

/** Puts a message on record; one that did not arrive says why. */
export function logMessage(desk: Desk, log: string, message: Omit<Row, 'id'>): void {
  const rows = desk.rows(log);
  const status = message.error_message ? 'FAILED' : 'SENT';
  rows.push({ id: nextId(rows), status, created_at: now(), ...message });
}
