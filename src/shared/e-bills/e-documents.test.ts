/*
 * Pins down how loosely filled records are read: which statuses and numbers count as set, which
 * field comes first, and which portal code a document gets.
 */
import { expect, test } from 'vitest';
import {
  eBillDocumentId,
  eBillDocumentType,
  eBillPartyId,
  eBillValue,
  hasActiveEInvoice,
  hasEwayBill,
  isEInvoiceCancelled,
  isEInvoiceLocked,
} from './e-documents';

const irn = { e_inv_irn: 'a1b2' };

// A word such as 'CNL' converts to NaN, which is not 0, so it is cancelled and locked but not
// active. A status under raw outranks the row's own.
test.each([
  ['no record', undefined, ''],
  ['no IRN', { e_inv_status: 0 }, ''],
  ['an IRN without a status', irn, 'active'],
  ['"0" with an IRN', { ...irn, e_inv_status: '0' }, 'active'],
  ['a blank status with an IRN', { ...irn, e_inv_status: ' ' }, 'active cancelled'],
  ['1', { e_inv_status: 1 }, 'active locked'],
  ['1 in a list row', { e_inv_status: 2, raw: { e_inv_status: 1 } }, 'active locked'],
  ['"2" with an IRN', { ...irn, e_inv_status: '2' }, 'cancelled locked'],
  ['a word', { e_inv_status: 'CNL' }, 'cancelled locked'],
])('e-invoice status: %s', (_, document, states) => {
  const found = [
    hasActiveEInvoice(document) && 'active',
    isEInvoiceCancelled(document) && 'cancelled',
    isEInvoiceLocked(document) && 'locked',
  ];
  expect(found.filter(Boolean).join(' ')).toBe(states);
});

// The number 0 is falsy and so counts as missing, but the text '0' is a filled number.
test.each([
  [0, false],
  ['0', true],
  ['NULL', false],
  ['  ', false],
  ['1812 3344', true],
])('e-way bill number %j', (eway_bill_no, has) => {
  expect(hasEwayBill({ ewb_status: 0, eway_bill_no })).toBe(has);
  expect(hasEwayBill({ ewb_status: '1', eway_bill_no })).toBe(true);
});

// The blank e_inv_no is skipped and irn comes before ack_no. An id of 0 still hides ref_id,
// because the field is there.
test('values are read from the first field that has one, also through a list row', () => {
  const record = { eway_bill_no: 'NULL', ewb_no: 3910, e_inv_no: ' ', irn: 'f00d', ack_no: '7' };
  expect(eBillValue({ raw: record }, 'ewayBillNumber')).toBe('3910');
  expect(eBillValue(record, 'eInvoiceKey')).toBe('f00d');
  expect(eBillValue(record, 'partyGstin')).toBe('');
  expect(eBillPartyId({ party_id: null, party_details: { id: 4 } })).toBe(4);
  expect(eBillDocumentId({ ref_id: '12' })).toBe(12);
  expect(eBillDocumentId({ id: 0, ref_id: 12 })).toBeUndefined();
});

// Without a doc_type, vou_name_s must match whole. The start of trans_number decides only where
// vou_name_s is missing, so 'Sale' with 'CN/12' stays INV.
test.each([
  [{ doc_type: 'DBN', vou_name_s: 'CN' }, 'DBN'],
  [{ vou_name_s: 'cn' }, 'CRN'],
  [{ trans_number: 'dn/12' }, 'DBN'],
  [{ vou_name_s: 'Sale', trans_number: 'CN/12' }, 'INV'],
  [{ trans_number: 'INV/1' }, 'INV'],
])('%o goes to the portal as %s', (record, type) => {
  expect(eBillDocumentType(record)).toBe(type);
});
