/*
 * Checks both directions of making a firm: the record that newFirmRequest builds from a draft, and
 * what savedFirm finds in an answer. The request tests share one draft and change it by spreading
 * it into a new object, so neither depends on the other. No service is asked, as both functions
 * only turn input into output.
 */
import { expect, test } from 'vitest';
import { emptyDraft } from './draft';
import { newFirmRequest, savedFirm } from './new-firm';

/**
 * The blanks around the name and the small letters of the IFSC code must be gone from the record.
 * The two pincodes differ, so that the result shows which address was sent as the delivery
 * address.
 */
const draft = {
  ...emptyDraft(),
  tinNo: '24ABCDE1234F1Z5',
  firmName: ' Sunrise ',
  firmCode: 'SUN',
  fyStartDate: '2026-04-01',
  stateId: '4008',
  pincode: '400001',
  ifscCode: 'sbin0001234 ',
  deliveryPincode: '395003',
  deliveryStateId: '',
};

test('a firm is sent with all its fields, in their order', () => {
  // Compared as lists of entries, because toEqual on two objects passes whatever the order of
  // their keys.
  expect(Object.entries(newFirmRequest(draft))).toEqual(
    Object.entries({
      firm_name: 'Sunrise',
      firm_code: 'SUN',
      contact_person: '',
      mobile_no: '',
      firm_email: '',
      firm_website: '',
      fy_start_date: '2026-04-01',
      country_id: 101,
      state_id: 4008,
      district_name: '',
      village_name: '',
      pincode: '400001',
      address: '',
      tin_no: '24ABCDE1234F1Z5',
      pan_no: '',
      reg_no: '',
      cin_no: '',
      lic_no: '',
      bank_name: '',
      bank_branch: '',
      acc_name: '',
      acc_no: '',
      ifsc_code: 'SBIN0001234',
      swift_code: '',
      firm_slogan: '',
      firm_logo: '',
      auth_sign: '',
      print_header: '',
      print_footer: '',
      delivery_country_id: 101,
      delivery_state_id: 4008,
      delivery_district_name: '',
      delivery_village_name: '',
      delivery_pincode: '400001',
      delivery_address: '',
    }),
  );
});

test('another delivery address, and no GSTIN in spite of an earlier one', () => {
  const sent = newFirmRequest({ ...draft, hasGstin: false, sameDelivery: false });
  expect(sent).toMatchObject({ tin_no: '', delivery_state_id: 4030, delivery_pincode: '395003' });
});

test.each([
  [{ data: { firm: { id: 5, firm_name: 'A' } } }, 5, { id: 5, firm_name: 'A' }],
  [{ data: { firm_id: '6', firm_name: 'A' } }, 6, { firm_id: '6', firm_name: 'A' }],
  [{ firm: { id: 7 } }, 7, { status: true, firm: { id: 7 } }],
  [{ data: { firm_name: 'A' } }, undefined, { firm_name: 'A' }],
])('the new firm in %j', (answer, id, record) => {
  // The status is added to each answer, so it comes back in the third case, where the whole answer
  // is the record.
  expect(savedFirm({ status: true, ...answer })).toEqual({ id, record });
});
