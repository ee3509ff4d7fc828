// @vitest-environment happy-dom
import { act, type ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { saveRecord } from '../form/record-save';
import { type NumberWork, useVoucherNumber } from './next-number';
import type { NumberRule, VoucherNumber } from './voucher-number';

/**
 * Vitest moves `vi.mock` above the imports, so the function that its factory uses has to be
 * created just as early.
 */
const confirm = vi.hoisted(() => vi.fn<(question: { message: string }) => Promise<boolean>>());
vi.mock('../feedback', () => ({ confirm }));

/**
 * The path must be the one that `save` posts to, since lost saves are counted by path and compared
 * with the count at mounting.
 */
const kind = { path: 'payments', code: 'RV', series: [] };
const proposed = { trans_prefix: 'RV/', trans_no: 65, trans_number: 'RV/0065' };
const sent = { ...proposed, party_id: '7', net_amount: 100 };
const inUse = new ApiError('Number RV/0065 is already in use.', {
  status: 422,
  response: { status: false, errors: { trans_number: 'Number RV/0065 is already in use.' } },
});
/**
 * The same voucher as `sent`, told the way a list may tell it: party 7 for '7' and '100.00' for
 * 100. These have to count as equal.
 */
const stored = { trans_number: 'RV/0065', party_id: 7, party_name: 'Asha', net_amount: '100.00' };

const post = vi.spyOn(apiClient, 'post');
const get = vi.spyOn(apiClient, 'get');
/**
 * Takes the place of the form's values: `change` in Form writes it, and the tests read it.
 */
let shown: VoucherNumber;
let number: NumberWork;

function Form({ rule = { letters: 'RV' } }: { rule?: NumberRule }) {
  const change = (by: (values: VoucherNumber) => VoucherNumber) => {
    shown = by(shown);
  };
  // Nothing runs late here. The next number for a refused save is awaited within `resend` itself
  // and does not pass through `late`.
  const late = () => ({ run() {}, drop() {}, settled: async () => {} });
  number = useVoucherNumber({ change, late }, { ...kind, rule });
  return null;
}

beforeEach(async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  confirm.mockReset();
  shown = proposed;
  // The first save is refused and any later one succeeds, so the count of posts tells whether the
  // voucher was sent again.
  post.mockReset().mockRejectedValueOnce(inUse).mockResolvedValue({ status: true });
  // A newly mounted form has no typed number and takes the present count of lost saves as its
  // start, so an earlier test cannot make this one uncertain.
  await open(<Form />);
});

const open = (form: ReactElement) =>
  act(() => createRoot(document.createElement('div')).render(form));

/**
 * One spy serves two questions: the list of payments gets the rows, any other path gets 66 as the
 * next number.
 */
function serviceHas(...rows: object[]) {
  get.mockImplementation(async (path) =>
    path === 'payments' ? rows : { trans_no: 66, trans_number: 'RV/0066' },
  );
}

/**
 * `number` is looked up when the save is refused, so the form opened last answers.
 */
const save = (body: VoucherNumber = sent) =>
  saveRecord(
    { path: 'payments', resend: (failure, refused) => number.resend(failure, refused) },
    body,
    '',
  );

// One differing fact is enough to make it somebody else's voucher. The new number goes into the
// form, but the user has to save again: one post, no question.
test.each([
  ['another party', { ...stored, party_id: 8 }],
  ['another amount', { ...stored, net_amount: '100.50' }],
])('a number that went to %s gives way to the next one, and the user is told', async (_, row) => {
  serviceHas(row);
  await expect(save()).rejects.toThrow(/^Number RV\/0065 is already in use\.\n.+ RV\/0066, stands/);
  expect(shown).toMatchObject({ trans_no: 66, trans_number: 'RV/0066' });
  expect([post.mock.calls.length, confirm.mock.calls]).toEqual([1, []]);
});

// Without a net amount or a debit line, the goods decide. '2.000' and 2 both become 28 × 2 and
// lead to the question; '3.000' becomes 28 × 3, so it is another voucher and the save fails, which
// the catch swallows.
test.each([
  ['the same goods', '2.000', 1],
  ['other goods', '3.000', 0],
])('a stock journal has neither party nor amount: %s tell it', async (_, qty, questions) => {
  const { trans_number } = proposed;
  serviceHas({ trans_number, total_amount: 344, itemList: [{ id: 1, item_id: 28, qty }] });
  confirm.mockResolvedValue(true);
  await save({ ...proposed, itemData: [{ item_id: 28, qty: 2 }] } as VoucherNumber).catch(() => {});
  expect(confirm).toHaveBeenCalledTimes(questions);
});

// Declining ends the save without an error and without a second post. Agreeing posts the same body
// once more, with only the number changed.
test.each([
  ['is not saved again', false, []],
  ['is saved under the next number', true, [{ ...sent, trans_no: 66, trans_number: 'RV/0066' }]],
])('a voucher that may be there already %s', async (_, answer, further) => {
  serviceHas(stored);
  confirm.mockResolvedValue(answer);
  const outcome = await save();
  expect(Boolean(outcome)).toBe(answer);
  expect(post.mock.calls.slice(1).map(([, body]) => body)).toEqual(further);
  expect(confirm.mock.calls[0]?.[0].message).toContain(
    'RV/0065 is in the books by now: Asha, ₹100',
  );
});

// The stored row is found by `doc_no`, and only `doc_no` and `trans_no` move on to 66.
test('a bill under the next number of the firm keeps the number of its supplier', async () => {
  await open(<Form rule={{ letters: 'RV', field: 'doc_no' }} />);
  serviceHas({ ...stored, trans_number: 'S-118', doc_no: 'RV/0065' });
  confirm.mockResolvedValue(true);
  const bill = { ...sent, trans_number: 'S-118', doc_no: 'RV/0065' };
  const next = { ...bill, trans_no: 66, doc_no: 'RV/0066' };
  shown = bill;
  expect(await saveRecord({ path: 'payments', resend: number.resend }, bill, '')).toMatchObject({
    body: next,
  });
  expect(shown).toMatchObject({ trans_no: 66, trans_number: 'S-118', doc_no: 'RV/0066' });
});

// The first save raises the lost count above the one taken at mounting. From then on neither a
// differing row nor a missing one proves that the voucher was not stored, so the user is asked in
// both cases.
test.each([
  [
    'party and amount may have been changed since',
    [{ ...stored, party_id: 8, net_amount: '90.00' }],
  ],
  ['the list may lack the voucher', []],
])('after a lost answer, %s', async (_, rows) => {
  serviceHas(...rows);
  confirm.mockResolvedValue(false);
  post
    .mockReset()
    .mockRejectedValueOnce(new TypeError('Failed to fetch'))
    .mockRejectedValueOnce(inUse);
  await expect(save()).rejects.toThrow(TypeError);
  expect(await save()).toBeUndefined();
  expect(confirm).toHaveBeenCalledOnce();
});

// A typed number makes `resend` step aside before it reads the list. The other refusal names
// neither a number field nor RV/0065, so it is raised again as the same error.
test.each([
  ['a number typed by hand', inUse, () => number.change('trans_no', '65')],
  ['any other refusal', new ApiError('The year is closed.', { response: { status: false } })],
])('%s stays as it is', async (_, refusal, first = () => {}) => {
  serviceHas(stored);
  first();
  // Taken after `first`, because typing already changes what is shown.
  const before = shown;
  post.mockReset().mockRejectedValue(refusal);
  await expect(save()).rejects.toBe(refusal);
  expect(shown).toBe(before);
});
