/*
 * Runs the e-invoice and e-way bill endpoints of the sandbox as a signed-in user and checks the
 * stored documents afterwards. The steps within a test build on each other, since each request
 * changes what the next one finds.
 */
import { expect, test } from 'vitest';
import { sandboxForTests } from './test-client';

const sandbox = sandboxForTests();

/**
 * The prefix makes the field names, so 'ship' gives ship_state and ship_pincode.
 */
const address = (side: string, state = '4030', pincode = '380009') => ({
  [`${side}_state`]: state,
  [`${side}_pincode`]: pincode,
});
const abroad = ['96', '999999'] as const;

test('a note to a buyer abroad is filed as a document of its own, whatever invoice has its id', async () => {
  const user = await sandbox.signIn('e-bills');
  // Invoice 5 exists as well, so only document_type tells the two apart.
  const note = { id: 5, document_type: 'CRN', ewb_status: 1, transport_id: '24AAFFA4127K1Z5' };
  const incomplete = await user('POST', 'ebill/irn-generate', { ...note, ...address('ship') });
  expect(incomplete).toMatchObject({ http: 422, status: false });
  // Comparing the keys as a list also fixes their order. The ship fields are missing from it
  // because they were sent.
  expect(Object.keys(incomplete.errors ?? {})).toEqual([
    ...['dispatch_state', 'dispatch_pincode', 'billing_state', 'billing_pincode'],
    'trans_distance',
  ]);

  const buyer = { ...address('billing', ...abroad), ...address('ship', ...abroad) };
  const complete = { ...note, ...address('dispatch'), ...buyer, trans_distance: 12.5 };
  // A function, so that the same body can be filed three times: accepted, refused while the IRN is
  // active, and accepted again after cancelling.
  const file = () => user('POST', 'ebill/irn-generate', complete);
  expect((await file()).status).toBe(true);
  expect((await file()).message).toBe('The document has an active IRN already.');
  const filed = (await user('GET', 'credit-notes/5')).data;
  expect(filed).toMatchObject({ e_inv_status: 1, ewb_status: 1 });
  expect((await user('GET', 'sales-invoices/5')).data).toMatchObject({ e_inv_status: 0 });
  expect((await user('GET', `ebill/einvoice-pdf/${filed.e_inv_no}`)).data.base64).toBeTruthy();

  await user('POST', 'ebill/irn-cancel', note);
  // Cancelling leaves status 2, not the 0 of a document never filed.
  expect((await user('GET', 'credit-notes/5')).data.e_inv_status).toBe(2);
  expect((await file()).status).toBe(true);
});

test('goods go to the delivery address of their invoice, unless the e-way bill knows the buyer alone', async () => {
  const user = await sandbox.signIn('ship-to');
  const [shipTo] = (await user('GET', 'parties/1/addresses')).data;
  const [invoice] = (await user('GET', 'sales-invoices?party_id=1&per_page=1')).data;
  await user('PUT', `sales-invoices/${invoice.id}`, { ship_to_id: shipTo.id });
  // The three requests run together, but Promise.all keeps their order: type '1' expects the
  // buyer's own pincode, the other two that of the delivery address.
  const asked = ['1', '2', 'B2B'].map(async (transaction_type) => {
    const answer = await user('POST', 'ebill/eway-address', { id: invoice.id, transaction_type });
    return answer.data.ship_pincode;
  });
  const { party_pincode: elsewhere } = shipTo;
  expect(await Promise.all(asked)).toEqual([
    invoice.party_details.party_pincode,
    elsewhere,
    elsewhere,
  ]);
});
