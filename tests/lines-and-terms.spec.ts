/*
 * Tries two parts of entering a document: taking over pending lines of sales orders, and choosing
 * and wording the terms. `openOrders` begins a challan for a customer and opens the list of
 * pending orders, where the tests mark lines and turn them into cards. The tests of the terms use
 * a specimen page that lists what was saved with the quotation, so the outcome can be compared as
 * text. Queued replies bring about refusals and unusual answers.
 */
import type { Page } from '@playwright/test';
import { begin, openPending, saved } from './harness/document-chain';
import { cards } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

/**
 * Being exact, this does not match the button whose name carries the count, such as "Create (3)".
 */
const createButton = (page: Page) => page.getByRole('button', { name: 'Create', exact: true });

async function openOrders(page: Page) {
  await begin(page, '/sales/challan', 'Select Customer', 'Ambika');
  await openPending(page, 'Sales Order');
}

test('marked lines of two open orders become the lines of a challan', async ({ page, sandbox }) => {
  // Holds the request back until `letGo` is called. Otherwise the loading text could be gone
  // before it is looked for.
  const letGo = await holdNext(page, /\/items\?/);
  await openOrders(page);
  await expect(page.getByText('Loading pending items...')).toBeVisible();
  await letGo();
  await expect(page.getByText('5 of 5 selected')).toBeVisible();
  await page.getByRole('button', { name: 'Unmark All' }).click();
  await expect(createButton(page)).toBeDisabled();

  const rows = page.getByRole('checkbox');
  // `nth` counts from zero, so these are the second, third and fifth box. They belong to two
  // orders, as the two numbers in `ref_id` show.
  for (const position of [1, 2, 4]) await rows.nth(position).check();
  await expect(page.getByRole('button', { name: 'Create (3)' })).toBeEnabled();
  await createButton(page).click();
  await expect(cards(page)).toHaveCount(3);
  expect(await saved(page, sandbox)).toMatchObject({
    from_vou_name_s: 'SOrd',
    ref_id: expect.stringMatching(/^\d+,\d+$/),
  });
});

test('a refused list says so, and comes with another try', async ({ page, sandbox }) => {
  const message = 'Orders are being closed for the year.';
  // The refusal comes with HTTP status 200 and says no only in its body. The list has to judge by
  // the body, and must not pass the refusal off as an empty list.
  await sandbox.next('sales-orders/pending', { status: 200, body: { status: false, message } });
  await openOrders(page);
  await expect(page.getByRole('alert').getByText(message)).toBeVisible();
  await expect(page.getByText('No pending items')).toBeHidden();
  await expect(createButton(page)).toBeDisabled();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('5 of 5 selected')).toBeVisible();
});

test('two lines made from one source are marked each for itself', async ({ page, sandbox }) => {
  const line = { ref_id: 8, item_name: 'Ceiling Fan', price: 100 };
  // Both lines share their `ref_id` and differ in `id` and quantity. If marks were kept by
  // `ref_id`, one press of Space would change both.
  const body = [
    { ...line, id: 1, pending_qty: 3 },
    { ...line, id: 2, pending_qty: 4 },
  ];
  await sandbox.next('sales-orders/pending', { status: 200, body });
  await openOrders(page);
  await expect(page.getByRole('checkbox').first()).toBeFocused();
  // The lines start out marked, so Space takes the mark off the first, and Enter creates the
  // other: 4 pieces at 100 make ₹400.00.
  await page.keyboard.press('Space');
  await page.keyboard.press('Enter');
  await expect(cards(page)).toHaveCount(1);
  await expect(cards(page)).toContainText('₹400.00');
});

test('terms are reworded for one document, and the firm keeps its own text', async ({
  page,
  sandbox,
}) => {
  await page.goto('/specimens/terms');
  const saved = page.getByRole('list', { name: 'Saved with the quotation' });
  const open = (name: string) => page.getByRole('button', { name }).click();
  const done = () => page.getByRole('button', { name: 'Done' }).click();

  await open('New quotation');
  await page.getByLabel('Payment', { exact: true }).uncheck();
  await page.getByLabel('Conditions of Jurisdiction').fill('Subject to Surat jurisdiction.');
  await done();
  // An array demands exactly these items, so this also proves that the unchecked Payment was left
  // out.
  await expect(saved.getByRole('listitem')).toHaveText([
    '3 Jurisdiction: Subject to Surat jurisdiction.',
  ]);

  // A new quotation has to start from the firm's text again, which shows that the rewording stayed
  // with the one document.
  await open('New quotation');
  await expect(page.getByLabel('Conditions of Jurisdiction')).toHaveValue(
    'Subject to Ahmedabad jurisdiction.',
  );
  await done();
  await open('Quotation without terms');
  await expect(page.getByText('No terms & conditions available.')).toBeVisible();
  await done();
  expect((await sandbox.requests('terms')).filter(({ method }) => method !== 'GET')).toEqual([]);
});

// The list read after adding either holds the new term or does not. In the first case " freight "
// is matched to "Freight" despite blanks and case, and its id 9 is taken. In the second no title
// fits, and the term gets a temporary id.
for (const [listed, id] of [
  [
    [
      { id: 4, title: 'Delivery' },
      { id: 9, title: ' freight ' },
      { id: 12, title: 'Warranty' },
    ],
    '9',
  ],
  [[{ id: 4, title: 'Delivery' }], 'temp-\\d+'],
] as const) {
  test(`a term added without an answer of its id stands on the document as ${id}`, async ({
    page,
    sandbox,
  }) => {
    await page.goto('/specimens/terms');
    await page.getByRole('button', { name: 'Quotation without terms' }).click();
    await page.getByRole('button', { name: 'Add New Term' }).last().click();
    await page.getByLabel('Title').fill('Freight');
    await page.getByRole('textbox', { name: 'Conditions', exact: true }).fill('Paid by the buyer.');
    // The POST succeeds without naming an id, so the terms are read again to find it. The reply to
    // that GET has to be queued before Save is pressed.
    await sandbox.next('terms', { body: { status: true } }, { method: 'POST' });
    await sandbox.next('terms', { body: { status: true, data: listed } }, { method: 'GET' });
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.getByLabel('Freight', { exact: true })).toBeChecked();
    await page.getByRole('button', { name: 'Done' }).click();
    await expect(
      page.getByRole('list', { name: 'Saved with the quotation' }).getByRole('listitem'),
    ).toHaveText([new RegExp(`^${id} Freight: Paid by the buyer\\.$`)]);
  });
}
