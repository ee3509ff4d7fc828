// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { type RecordForm, type RecordFormState, useRecordForm } from '../form/record-form';
import { queryClient } from '../remembered';
import { type NumberWork, useOwnNumber, useVoucherNumber } from './next-number';
import type { NextNumber, NumberRule, VoucherNumber, VoucherSeries } from './voucher-number';

/**
 * Stored values are spread last, so a stored voucher overrides the A/3 that a new one starts with.
 * The body passes through unchanged, which lets a test read the number that was posted straight
 * from the call.
 */
const journal: RecordForm<VoucherNumber, object> = {
  path: 'journals',
  listsAll: true,
  start: (stored) => ({ trans_prefix: 'A/', trans_no: 3, trans_number: 'A/3', ...stored }),
  checks: [],
  body: (values) => values,
  notice: 0,
  closing: 0,
};
/**
 * With one digit asked for nothing is filled up, so 3 under B/ reads B/3 until the service
 * answers.
 */
const kind = {
  path: 'journals',
  code: 'Jrnl',
  rule: { letters: 'JV', asksNext: true, digits: 1 },
  series: [{ vou_prefix: 'A/' }],
};

/**
 * Each render of Journal assigns `form` and `number` again. Read them after the act that changed
 * something; a copy taken before it holds old values.
 */
let root: Root;
let form: RecordFormState<VoucherNumber, object>;
let number: NumberWork;
/**
 * Holds the resolver of each question by its prefix. A key exists only once that prefix was asked
 * for, so the keys also tell which questions were sent.
 */
let answer: Record<string, (next: unknown) => void>;

interface JournalProps {
  stored?: object;
  proposed?: NextNumber;
  rule?: Partial<NumberRule>;
  series?: readonly VoucherSeries[];
}

function Journal({ stored, proposed, rule, series = kind.series }: JournalProps) {
  form = useRecordForm(journal, { isOpen: true, onClose: () => {}, initialData: stored });
  number = useVoucherNumber(form, { ...kind, rule: { ...kind.rule, ...rule }, series });
  useOwnNumber(number, form.values, proposed);
  return null;
}

/**
 * The key is made from the props, so other props mount a new Journal with a fresh form, while
 * equal props would keep the old one with all that was changed in it.
 */
const show = (props: JournalProps) =>
  act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Journal key={JSON.stringify(props)} {...props} />
      </QueryClientProvider>,
    ),
  );

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  answer = {};
  // The promise stays open until `says` resolves it, so a test sets the order of the answers
  // itself.
  vi.spyOn(apiClient, 'get').mockImplementation((_, params) => {
    return new Promise((resolve) => {
      answer[String(params?.trans_prefix)] = resolve as (next: unknown) => void;
    });
  });
  root = createRoot(document.createElement('div'));
  return show({});
});

afterEach(() => act(() => root.unmount()));

/**
 * Does nothing for a prefix that was never asked for. The act is async so that the steps after the
 * answer have run before the test reads the form.
 */
const says = (prefix: string, trans_no: number) =>
  act(async () => answer[prefix]?.({ trans_no, trans_number: `${prefix}${trans_no}` }));

// B/ shows B/3 at once, then C/ takes its place and gets 40. The 12 for B/ comes after that and
// must not bring B/12 back.
test('the number of the prefix chosen last stands, whichever answer comes last', async () => {
  await act(() => number.change('trans_prefix', 'B/'));
  expect(form.values.trans_number).toBe('B/3');
  await act(() => number.change('trans_prefix', 'C/'));
  await says('C/', 40);
  await says('B/', 12);
  expect(form.values).toEqual({ trans_prefix: 'C/', trans_no: 40, trans_number: 'C/40' });
});

// Typing drops the open question, so the 12 finds nobody waiting and B/99 stands.
test('a number typed meanwhile stays', async () => {
  await act(() => number.change('trans_prefix', 'B/'));
  await act(() => number.change('trans_no', '99'));
  await says('B/', 12);
  expect(form.values.trans_number).toBe('B/99');
});

test('Save waits for the number that was asked for', async () => {
  const post = vi.spyOn(apiClient, 'post').mockResolvedValue({ status: true });
  await act(() => number.change('trans_prefix', 'B/'));
  // Not awaited here: the save cannot end before the answer that is given further down, and the
  // test would hang.
  const saving = form.sheet.onSave?.();
  // Gives a save that did not wait the time to post; without this the next check would pass too
  // early to prove anything.
  await act(async () => {});
  expect(post).not.toHaveBeenCalled();
  await says('B/', 12);
  await act(async () => void (await saving));
  expect(post.mock.calls[0]?.[1]).toMatchObject({ trans_no: 12, trans_number: 'B/12' });
});

// The stored number has four digits, while the rule would write A/3. Getting A/0003 back shows
// that it was read from the record and not built again.
test('the own number of a stored voucher comes back with its prefix', async () => {
  await show({ stored: { id: 5, trans_prefix: 'A/', trans_no: 3, trans_number: 'A/0003' } });
  await act(() => number.change('trans_prefix', 'B/'));
  await says('B/', 12);
  await act(() => number.change('trans_prefix', 'A/'));
  expect(answer).not.toHaveProperty('A/');
  expect(form.values).toMatchObject({ trans_no: 3, trans_number: 'A/0003' });
});

// With `doc_no` as the field, the voucher's own number stands there and S-118 in `trans_number` is
// left alone. The 3 stays under B/ because this rule does not ask the service.
test('a voucher keeps its number under another prefix, and beside it the number of the supplier', async () => {
  const bill = { id: 5, trans_prefix: 'A/', trans_no: 3, trans_number: 'S-118', doc_no: 'A/0003' };
  await show({ stored: bill, rule: { field: 'doc_no', asksNext: false } });
  await act(() => number.change('trans_prefix', 'B/'));
  expect(answer).toEqual({});
  expect(form.values).toEqual({ ...bill, trans_prefix: 'B/', doc_no: 'B/3' });
  await act(() => number.change('trans_prefix', 'A/'));
  expect(form.values).toEqual(bill);
});

// A typed prefix takes the path of typed text, which asks nothing; otherwise each letter would
// send its own question.
test.each([
  ['is chosen', {}, ['B/']],
  ['is typed letter by letter', { typedPrefix: true }, []],
])('in a firm without series, a prefix that %s asks for %j', async (_, rule, asked) => {
  await show({ rule, series: [] });
  await act(() => number.change('trans_prefix', 'B/'));
  expect(Object.keys(answer)).toEqual(asked);
});

// The form starts with A/. A proposal for A/ fits and asks nothing, one for B/ does not, so A/ is
// asked for and its 7 replaces the 3.
test('a new voucher asks for the number of its own series where another one was proposed', async () => {
  await show({ proposed: { trans_prefix: 'A/', trans_no: 3 } });
  expect(answer).toEqual({});
  await show({ proposed: { trans_prefix: 'B/', trans_no: 41 } });
  await says('A/', 7);
  expect(form.values.trans_number).toBe('A/7');
});
