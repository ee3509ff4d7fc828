/*
 * Checks the order of `registrationOf`: acknowledgement number, then shortened IRN, then "Active";
 * the text 'null' counts as empty.
 */
import { expect, test } from 'vitest';
import { registrationOf } from './ComplianceCard';

test.each([
  [{ e_inv_no: 112 }, 'Ack No: 112'],
  [{ e_inv_no: 'null', e_inv_irn: '0123456789abcdef0123456789' }, 'IRN: 0123456789abcdef0123...'],
  [{ e_inv_status: 1 }, 'Active'],
])('%o is registered as %s', (invoice, text) => expect(registrationOf(invoice)).toBe(text));
