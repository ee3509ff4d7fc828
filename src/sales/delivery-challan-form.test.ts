// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import type { DocumentValues } from '@/shared/document-form/document-values';
import { takeLines } from '@/shared/document-form/lines/taken-lines';
import { readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { deliveryChallanForm } from './delivery-challan-form';
import { orderSource } from './sales-documents';

/**
 * The lookups are empty, so the form is tested without any tax class, unit or series from the
 * service.
 */
const context = {
  form: deliveryChallanForm,
  lookups: readLookups({}, {}),
  settings: getFirmSettings(),
};
/**
 * Lays the given values over a fresh document, so that each case names just the values it is
 * about.
 */
const sent = (values: Partial<DocumentValues>) =>
  documentBody({ ...newDocument(context), ...values }, context);

// Without a transport both columns are still sent, as blanks. A chosen one goes out as the number
// 7 although the form holds '7', and the LR number loses the spaces around it.
test.each([
  [{}, { i_col_1: '', s_col_1: '' }],
  [
    { transport_id: '7', lr_no: ' LR-9 ' },
    { i_col_1: 7, s_col_1: 'LR-9' },
  ],
])('transport %o is sent as %o', (transport, masterDetails) =>
  expect(sent(transport)).toMatchObject({ masterDetails }),
);

test('a stored challan is read with its own transport, and sent without dates of delivery', () => {
  // The two transports differ on purpose: 3 stands on the record and 5 in its details, and the
  // body must carry 3. The LR number has the details as its one place.
  const record = {
    ...{ id: 5, ship_to_id: 8, doc_no: 'GP 3', doc_date: '2026-07-04T00:00:00', transport_id: 3 },
    masterDetails: { i_col_1: 5, s_col_1: 'LR-1' },
  };
  const body = sent(storedDocument(record, '5', context));
  expect(body).toMatchObject({
    ship_to_id: 8,
    doc_no: 'GP 3',
    doc_date: '2026-07-04',
    masterDetails: { i_col_1: 3, s_col_1: 'LR-1' },
    ...{ ledger_eff: 0, p_or_m: -1, inv_type: 'SALES' },
  });
  // toMatchObject lets further keys pass, so their absence needs a check of its own.
  const foreign = ['challan_no', 'delivery_date', 'due_date'];
  expect(Object.keys(body).filter((key) => foreign.includes(key))).toEqual([]);
});

test('goods of an order leave without their lots, at the price that was agreed', () => {
  const raw = {
    ...{ id: 301, trans_main_id: 7, item_id: 45, qty: 2, price: 12.345, tax_per: 18 },
    ...{ stock_eff: 2, stock_detail: '[{"batch_no":"B1","batch_qty":2}]' },
  };
  const item = { key: '301', docNo: 'SO/1', docDate: '', productName: 'Oil', pendingQty: 2 };
  const challan = { ...newDocument(context), party_id: '1' };
  const taken = takeLines([{ ...item, selected: true, raw }], orderSource, challan, context);
  const body = sent(taken) as { itemData: object[] };
  // The line refers to the order's line, 301, and not to the order, 7. The price keeps its third
  // decimal.
  expect(body.itemData[0]).toMatchObject({ from_vou_name_s: 'SOrd', ref_id: 301, price: 12.345 });
  expect(body.itemData[0]).not.toHaveProperty('stock_detail');
  expect(body.itemData[0]).not.toHaveProperty('stock_eff');
});
