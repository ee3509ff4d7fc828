/*
 * Checks the list actions for e-bills without a service or a screen. Two kinds of document stand
 * against each other: `invoices`, with only the required texts, and `notes`, with a type of its
 * own and `registersOnce`. The tests cover which actions a record is offered, what body each
 * request sends, and how a downloaded PDF is named.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { JsonRecord } from '@/core/json';
import { downloadPdfFromEndpoint } from '../pdf/voucher-pdf';
import { eBillActions } from './e-bill-actions';
import { downloadEBillPdf, type EBillKind, eInvoice } from './e-bills';

vi.mock('@/core/api-client', () => ({ apiClient: { post: vi.fn() } }));
// Only the download is replaced; the rest of the module stays real for the code that imports it.
vi.mock(import('../pdf/voucher-pdf'), async (original) => ({
  ...(await original()),
  downloadPdfFromEndpoint: vi.fn(),
}));

const invoices: EBillKind = {
  sync: () => ({ title: '', message: () => '', action: '', failed: '' }),
  cancel: () => ({ message: () => '', failed: '' }),
};
const notes: EBillKind = {
  ...invoices,
  documentType: 'CRN',
  title: 'Credit Note',
  code: 'CN',
  registersOnce: true,
};

/**
 * An action without `when` counts as offered, which is why the sync actions appear in every list
 * below.
 */
const offered = (kind: EBillKind, record: JsonRecord) =>
  eBillActions(kind)
    .filter(({ when }) => when?.(record) ?? true)
    .map(({ text }) => text);

test('what is offered follows from what the portals hold', () => {
  // The e-invoice still has its number here, but status 2 marks it as cancelled, so it offers no
  // PDF.
  const cancelled = { ewb_status: 1, e_inv_status: 2, e_inv_no: '112' };
  const ofEwayBill = ['Download E-Way Bill PDF', 'Sync E-Way Bill', 'Cancel E-Way Bill'];
  const anew = [...ofEwayBill, 'Generate E-Invoice', 'Sync E-Invoice'];
  expect(offered(invoices, cancelled)).toEqual(anew);
  // The same record without 'Generate E-Invoice': `registersOnce` bars a second registration after
  // a cancelled one.
  expect(offered(notes, cancelled)).toEqual([...ofEwayBill, 'Sync E-Invoice']);
  expect(offered(notes, { e_inv_status: 0, e_inv_no: '112' })).toEqual([
    ...['Generate E-Way Bill', 'Sync E-Way Bill'],
    ...['Download E-Invoice PDF', 'Sync E-Invoice', 'Cancel E-Invoice IRN'],
  ]);
});

test.each([
  ['Sync E-Invoice', invoices, { gstin: '24', ref_id: 5 }],
  [
    'Sync E-Invoice',
    notes,
    { gstin: '24', ref_id: 5, id: 5, document_type: 'CRN', doc_type: 'CRN' },
  ],
  [
    'Cancel E-Invoice IRN',
    notes,
    {
      ...{ id: 5, ref_id: 5, gstin: '24', document_type: 'CRN', doc_type: 'CRN', irn: 'a9' },
      ...{ cancel_reason: '1', cnl_rsn: '1', cancel_remark: 'Torn', cnl_rem: 'Torn' },
    },
  ],
])('%s sends what the service expects from its list', async (text, kind, body) => {
  const action = eBillActions(kind).find((each) => each.text === text);
  // One call serves both questions: cancelling uses the remark, while syncing takes only the
  // record.
  await action?.question?.request({ id: 5, party_gstin: '24', e_inv_irn: 'a9' }, 'Torn');
  // The second argument of `post` is the body; the first is the path.
  expect(vi.mocked(apiClient.post).mock.lastCall?.[1]).toEqual(body);
});

test('the PDF of a note is named after its kind, with the first letters of a long key', async () => {
  // The key is 64 characters long, of which the file name keeps the first 15.
  const record = { trans_number: 'CN/7', e_inv_irn: 'a91f0c3d5e7b2846'.repeat(4) };
  await downloadEBillPdf(eInvoice, record, notes, {});
  const [request] = vi.mocked(downloadPdfFromEndpoint).mock.lastCall ?? [];
  expect(request?.filename).toMatch(/^CN_EInvoice_a91f0c3d5e7b284_\d{13}\.pdf$/);
  expect(request?.title).toBe('Credit Note E-Invoice CN/7');
});
