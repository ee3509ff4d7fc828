// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { changeTaxClass, putLine } from '@/shared/document-form/changes';
import { lineOf } from '@/shared/document-form/lines/entered-line';
import { changeEntry, chooseProduct, newEntry } from '@/shared/document-form/lines/line-entry';
import { type DocumentContext, readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { firstFailure } from '@/shared/form/checks';
import { purchaseEnquiryForm } from './purchase-enquiry-form';

/**
 * formData is spread after the lookups, so a case that brought lookups of its own would replace
 * these altogether. Class 7 tells nothing but its id, which shows what the form fills in by
 * itself.
 */
function contextWith(formData: object = {}): DocumentContext {
  const lookups = {
    tax_classes: [{ id: 7 }, { id: 2, tax_class: 'PURIGSTACC', tax_type: '2', sp_acc_id: 21 }],
    hsn: [{ hsn: '8544', tax_1_per: 18 }],
  };
  return {
    form: purchaseEnquiryForm,
    lookups: readLookups({ lookups, ...formData }),
    settings: getFirmSettings(),
  };
}

const context = contextWith();
/**
 * The functions for a line entry also need the tax type. Under type 1 a rate of 18 is split into
 * two slots of 9.
 */
const editing = { ...context, taxType: 1 as const };
/**
 * The product has no rate of its own; its 18 % comes from the HSN list above.
 */
const cable = { id: 4, item_name: 'Cable', hsn_code: '8544' };

// The year chosen here shows up as 26-27 in the numbers expected below.
beforeEach(() => localStorage.setItem('nv_selected_fy', '2026-2027'));

// Without any width the number gets four digits. A width told with the next number gives 00003,
// and in the last case the default series has neither prefix nor width, so both come from the
// other one.
test.each([
  [{}, 'ENQ/26-27/0001'],
  [{ next_number: { trans_no: 3, vou_no_digit: 5 } }, 'ENQ/26-27/00003'],
  [{ series: [{ vou_prefix: 'E/', vou_no_digit: 5 }, { is_default: 1 }] }, 'E/00001'],
])('with %o, the first number is %s', (formData, number) =>
  expect(newDocument(contextWith(formData)).trans_number).toBe(number),
);

test('a line bears no tax, under whatever class, and is sent without rates and amounts', () => {
  const chosen = chooseProduct(newEntry(editing), { ...cable, purchase_price: 100 }, editing);
  expect(chosen).toMatchObject({ tax_2_per: '9', tax_3_per: '9' });
  // 2 × 100 is 200, and 10 % off leaves the 180 expected as taxable amount.
  const entry = { ...changeEntry(chosen, 'disc_per', '10', editing), qty: '2' };
  const asked = putLine(newDocument(context), lineOf(entry, editing));
  // Class 2 has tax type 2, so the two halves of 9 become a single 18 in tax_1_per, and the line
  // must still stay untaxed.
  const central = changeTaxClass(asked, '2', context);
  for (const { lines } of [asked, central]) {
    expect(lines).toMatchObject([{ taxable_amount: 180, tax_amount: 0, net_amount: 180 }]);
  }
  // The rate remains noted in the line although nothing is charged by it; the body below sends
  // gst_per 0 all the same.
  expect(central.lines[0]?.tax_1_per).toBe(18);
  expect(documentBody(central, context)).toMatchObject({
    itemData: [
      {
        item_id: 4,
        qty: 2,
        price: 100,
        disc_per: 10,
        disc_amount: 20,
        hsn_code: '8544',
        gst_per: 0,
      },
    ],
  });
});

// The first price that is filled wins, in the order of the form's list. A field called price is
// not in that list, so the last product is asked for at 0.
test.each([
  [{ purchase_price: 80, sales_price: 90 }, '80'],
  [{ sales_price: 100 }, '100'],
  [{ price: 70 }, '0'],
])('a product with %o is asked for at %s', (prices, price) =>
  expect(chooseProduct(newEntry(editing), { ...cable, ...prices }, editing).price).toBe(price),
);

// The remark of a line may be stored under either name and goes back as remark.
test.each(['remark', 'item_remark'])('an enquiry comes and goes whole, its %s too', (name) => {
  const line = { id: 31, item_id: 4, qty: 2, price: 100, [name]: 'On drums' };
  const record = {
    ...{ id: 7, party_id: 28, party_name: 'Aravalli', trans_date: '2026-07-04', trans_no: 12 },
    ...{ trans_prefix: 'ENQ/', trans_number: 'ENQ/12', tax_class_id: 2, ref_by: ' Fair ' },
    itemList: [line],
  };
  // toEqual also refuses surplus fields, so this proves that totals, expenses and the line's own
  // id 31 are not sent. The spaces around ref_by are trimmed, and the tax type, class name and
  // account come from class 2 of the lookups.
  expect(documentBody(storedDocument(record, '7', context), context)).toEqual({
    id: 7,
    vou_name_s: 'PurEnq',
    from_vou_name_s: '',
    ref_id: '',
    trans_prefix: 'ENQ/',
    trans_no: 12,
    trans_number: 'ENQ/12',
    trans_date: '2026-07-04',
    party_id: 28,
    party_name: 'Aravalli',
    tin_no: '',
    state_code: '',
    ref_by: 'Fair',
    delivery_date: '',
    tax_class_id: 2,
    tax_type: '2',
    tax_class: 'PURIGSTACC',
    sp_acc_id: 21,
    remark: '',
    apply_round: 1,
    p_or_m: 1,
    ledger_eff: 0,
    inv_type: 'PURCHASE',
    itemData: [
      {
        ...{ item_id: 4, qty: 2, price: 100, disc_per: 0, disc_amount: 0 },
        ...{ hsn_code: 'N/A', gst_per: 0, remark: 'On drums' },
      },
    ],
  });
});

test('a new enquiry has a class, one that was stored without must be given one', () => {
  // Class 7 brings just its id, so these three are the form's usual values.
  const usual = { tax_type: '1', tax_class: 'PURGSTACC', sp_acc_id: '20' };
  expect(newDocument(context)).toMatchObject({ tax_class_id: '7', ...usual });
  const record = { party_id: 28, itemList: [{ item_id: 4 }] };
  const stored = storedDocument(record, '7', context);
  // A stored enquiry is not quietly given the first class as a new one is; its gap stays visible
  // until the user chooses.
  expect(stored).toMatchObject({ tax_class_id: '', tax_type: '', sp_acc_id: '0' });
  // Puts faults into the stored enquiry and gives the message of the first check that fails.
  const faultOf = (values: object) =>
    firstFailure(purchaseEnquiryForm.checks, { ...stored, ...values })?.message;
  expect(faultOf({})).toBe('Tax Class is required.');
  // Party, tax class and delivery date are at fault together here, and the party is named because
  // its check stands before the others.
  expect(faultOf({ party_id: '', delivery_date: '2020-01-01' })).toBe(
    'Party (Supplier/Vendor) is required.',
  );
});
