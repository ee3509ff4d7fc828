// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { queryClient } from '../remembered';
import { storedClass, taxTypeOf } from './document-class';
import type { DocumentForm } from './document-form';
import type { DocumentContext } from './lookups';
import { type DocumentReads, useDocumentReads } from './use-document-reads';

const noClass = { tax_class_id: '', tax_type: '1', tax_class: '', sp_acc_id: '' };

/**
 * Only the parts of a form that these tests need are there. What comes in `more` is spread last
 * and replaces a part such as `taxClass` whole, so the caller has to repeat `usual`.
 */
function formOf(path: string, more: object = {}): DocumentForm {
  return {
    ...{ path, formData: `form-data/${path}`, side: 'sales', party: {}, lines: {} },
    ...{ taxClass: { usual: noClass }, texts: { logs: { lookups: '', details: '' } } },
    ...more,
  } as unknown as DocumentForm;
}
const invoice = formOf('sales-invoices');
const note = formOf('credit-notes', { taxClass: { usual: noClass, ofBothSides: true } });

const classes = [
  { id: 1, tax_class: 'PURGSTACC', tax_type: 1, sp_type: 1 },
  { id: 9, tax_class: 'SALESGSTACC', tax_type: 1, sp_type: 2 },
];
/**
 * These lists hold only the class with id 9, while `tax-classes` tells both. Finding one class or
 * two therefore shows which source was used.
 */
const formData = (tax_1_per: number) => ({
  lookups: { tax_classes: classes.slice(1), hsn: [{ hsn: '8536', tax_1_per }] },
});
/** A line under IGST, in a note that names its class and no type. */
const stored = {
  ...{ id: 5, tax_class_id: 10, tax_class_name: 'Sales Central GST' },
  itemList: [{ item_id: 3, price: 100, tax_1_per: 18, tax_2_per: 0, tax_3_per: 0 }],
};

let root: Root;
let reads: DocumentReads;
/** What the service answers by path. An error is a failure, told once for each time that it stands there. */
let service: Record<string, unknown[]>;

function Reads({ form, id }: { form: DocumentForm; id: string }) {
  // Hands the latest result of the hook out of the component at each render, so that the tests can
  // wait on it.
  reads = useDocumentReads(form, id);
  return null;
}

/**
 * Another path or id gives another key, which mounts the component anew as a new opening does.
 */
async function open(form: DocumentForm, id = '') {
  const screen = <Reads key={`${form.path} ${id}`} form={form} id={id} />;
  // Renders at once. Otherwise `reads` could still be that of the opening before, and the wait
  // below would end too early.
  flushSync(() =>
    root.render(<QueryClientProvider client={queryClient}>{screen}</QueryClientProvider>),
  );
  await vi.waitFor(() => expect(reads.isLoading).toBe(false), { interval: 1 });
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The client is shared by all tests, and what one of them read would be remembered in the next.
  queryClient.clear();
  service = {
    'form-data/sales-invoices': [formData(18)],
    'form-data/credit-notes': [formData(18)],
    'tax-classes': [classes],
    'credit-notes/5': [stored],
    hsn: [[{ hsn: '8536', tax_1_per: 18 }]],
  };
  // Answers are used up from the front until one is left, which then stays. An error reaches only
  // strict readers; the others get an empty list, which is what makes the hook ask strictly for
  // its lists.
  vi.spyOn(apiClient, 'get').mockImplementation(async (path, _, { strict } = {}) => {
    const answers = service[path] ?? [[]];
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    if (!(answer instanceof Error)) return answer;
    if (strict) throw answer;
    return [];
  });
  root = createRoot(document.createElement('div'));
});

afterEach(() => {
  root.unmount();
  vi.restoreAllMocks();
});

test('an invoice has its own tax classes, also after a note has read those of both sides', async () => {
  await open(note);
  expect(reads.lookups.taxClasses).toHaveLength(2);
  await open(invoice);
  expect(reads.lookups.taxClasses).toEqual(classes.slice(1));
});

test('a rate that was corrected in the HSN list holds for the stored document that is opened next', async () => {
  await open(note, '5');
  service['form-data/credit-notes'] = [formData(12)];
  // The key is the same both times, so without this the component would stay mounted and nothing
  // would be opened again.
  flushSync(() => root.render(null));
  await open(note, '5');
  // The remembered 18 may come first; the refresh behind it brings the 12.
  await vi.waitFor(() => expect(reads.lookups.hsn).toMatchObject([{ tax_1_per: 12 }]));
});

const failure = new Error('Server error');
// The class with id 10 is in none of the lists, so the document has to supply it. Its line bears
// 18 in `tax_1_per` and no halves, which makes type 2 although the usual class of the form says 1.
test.each([
  ['its class was switched off since', {}],
  ['the lists fail once', { 'form-data/credit-notes': [failure, formData(18)] }],
  ['the lists fail', { 'form-data/credit-notes': [failure], 'tax-classes': [failure] }],
])('a stored note under IGST stays so when %s', async (_, answers) => {
  Object.assign(service, answers);
  await open(note, '5');
  expect(reads.error).toBeNull();
  const context = { form: note, lookups: reads.lookups } as DocumentContext;
  expect(taxTypeOf(storedClass(stored, context), context)).toBe(2);
  expect(reads.lookups.hsn).toHaveLength(1);
  expect(reads.lookups.taxClasses.at(-1)?.tax_class_name).toBe('Sales Central GST');
});

test.each([
  ['how it is taxed', { 'credit-notes/5': [{ ...stored, itemList: [{ item_id: 3 }] }] }],
  ['what goods are taxed with', { hsn: [failure] }],
])('a stored note waits for its lists where nothing else tells %s', async (_, answers) => {
  // The lists of the form fail in both cases. A line without rates tells no tax type, and a failed
  // `hsn` leaves no rates; either is enough for the failure to be shown.
  Object.assign(service, answers, { 'form-data/credit-notes': [failure] });
  await open(note, '5');
  expect(reads.error).toBe(failure);
  service['form-data/credit-notes'] = [formData(18)];
  reads.again();
  await vi.waitFor(() => expect(reads).toMatchObject({ error: null, isLoading: false }));
  expect(reads.lookups.hsn).toHaveLength(1);
});
