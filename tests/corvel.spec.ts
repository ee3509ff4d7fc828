/*
 * Puts questions to the assistant in the chat and in a check on a specimen page, both of which ask
 * the same path of the service. Answers are prepared with `sandbox.next` before the question goes
 * out, while an aborted route plays a broken connection. The chat keeps its earlier answers and
 * failures, so a later step has to pick the last Retry or count the alerts. In the check,
 * `holdNext` decides which of two answers comes last.
 */
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

test('asks about the books, reminds a debtor and goes on to a screen', async ({
  page,
  context,
}) => {
  // Set on the context, since the reminder opens in a new page that a route of this page would not
  // cover.
  await context.route('https://wa.me/**', (route) => route.fulfill({ body: 'WhatsApp' }));
  await page.goto('/sales/quotation');
  await page.getByRole('button', { name: /menu/i }).first().click();
  await page.getByRole('button', { name: 'Ask Corvel' }).click();

  const chat = page.getByRole('region', { name: 'Ask Corvel' });
  await chat.getByRole('button', { name: 'Who are my top overdue customers?' }).click();
  await expect(chat.getByRole('columnheader', { name: 'Overdue Amount' })).toBeVisible();

  // The wait starts before the click, or the new page could open unnoticed.
  const opened = context.waitForEvent('page');
  await chat.getByRole('button', { name: /^Remind / }).click();
  expect((await opened).url()).toContain('https://wa.me/91');

  // Where the platform refuses its clipboard, there is an older way.
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.reject(new Error('Refused'));
  });
  await chat.getByRole('button', { name: 'Copy' }).click();
  await expect(chat.getByRole('button', { name: 'Copied' })).toBeFocused();
  // Pasting proves that the text has reached the clipboard; the caption "Copied" alone would not.
  await chat.getByLabel('Question').press('ControlOrMeta+V');
  await expect(chat.getByLabel('Question')).toHaveValue(/^These customers are past/);

  await chat.getByLabel('Question').fill('half a question');
  await chat.getByRole('button', { name: 'Back' }).click();
  await expect(chat).toBeHidden();
  await page.evaluate(() => window.dispatchEvent(new Event('nv-open-askcorvelai')));
  // Closing only hides the chat: the draft is still there, and so is the answer given before.
  await expect(chat.getByLabel('Question')).toHaveValue('half a question');
  await expect(chat.getByLabel('Question')).toBeFocused();
  await expect(chat.getByText('past their due date')).toBeVisible();
});

test('a failed question stays and can be asked again', async ({ page, sandbox }) => {
  await page.goto('/sales/quotation');
  // An event sent before anyone listens is lost, so the screen has to be there first.
  await expect(page.getByPlaceholder(/Search by quotation/)).toBeVisible();
  await page.evaluate(() => window.dispatchEvent(new Event('nv-open-askcorvelai')));
  const chat = page.getByRole('region', { name: 'Ask Corvel' });

  await page.route('**/ai/copilot/ask', (route) => route.abort(), { times: 1 });
  await chat.getByLabel('Question').fill('What is our profit?');
  await page.keyboard.press('Enter');
  await expect(chat.getByRole('alert')).toHaveText('Unable to reach Corvel Copilot right now.');
  // One question that fails is told in the chat and does not count as being offline.
  await expect(page.getByText('No Internet Connection')).toBeHidden();

  const nothing = { status: true, message: 'Nothing found.', data: { answer: '', keyMetrics: [] } };
  await sandbox.next('ai/copilot/ask', { body: nothing });
  await chat.getByRole('button', { name: 'Retry' }).click();
  await expect(chat.getByRole('alert').last()).toHaveText(nothing.message);

  // Each list holds a null, which has to be left out without spoiling its neighbours. The tag is
  // shown as plain text, and the asterisks are dropped.
  await sandbox.next('ai/copilot/ask', {
    body: {
      status: true,
      data: {
        answer: '<img src=x> **Shown** as text',
        keyMetrics: [null, { label: 'Profit', value: 500 }],
        tableHeaders: [null, 'Party'],
        tableRows: [null, ['1', 'Asha Traders']],
        clarificationOptions: [null],
        actionButtons: [null],
      },
    },
  });
  await chat.getByRole('button', { name: 'Retry' }).last().click();
  await expect(chat.getByText('<img src=x> Shown as text')).toBeVisible();
  await expect(chat.getByText('Profit', { exact: true })).toBeVisible();
  // The text of a row is that of its cells run together: "1" and "Asha Traders". Two entries also
  // prove that the null row is not drawn.
  await expect(chat.getByRole('row')).toHaveText(['Party', '1Asha Traders']);
  // The two are the broken connection and the empty result; the third answer adds none.
  await expect(chat.getByRole('alert')).toHaveCount(2);
});

test('a check is asked anew for another month, and only that answer counts', async ({
  page,
  sandbox,
}) => {
  const path = 'ai/copilot/ask';
  const told = (answer: string) => ({ body: { status: true, data: { answer } } });
  await page.goto('/specimens/corvel-sheet');
  await page.route(`**/${path}`, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(page.getByRole('alert')).toContainText('The books could not be checked.');

  // April's question stays open while May is asked and answered.
  const april = await holdNext(page, /copilot\/ask/, 'POST');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Reading the books of April...')).toBeVisible();
  await sandbox.next(path, told('May is not.'));
  await page.getByRole('button', { name: 'May' }).click();
  await expect(page.getByText('May is not.')).toBeVisible();
  // Prepared only after May has its answer, so that it falls to April, which is let go next.
  await sandbox.next(path, told('April is fine.'));
  await april();
  // The late answer belongs to a month no longer chosen and must not replace the one in sight.
  await expect(page.getByText('May is not.')).toBeVisible();

  await page.getByRole('button', { name: 'Back' }).click();
  await sandbox.next(path, told('May is, by now.'));
  // Holding the answer keeps the waiting text in sight, which shows that opening the check again
  // asks anew and does not repeat the former answer.
  const may = await holdNext(page, /copilot\/ask/, 'POST');
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(page.getByText('Reading the books of May...')).toBeVisible();
  await may();
  await expect(page.getByText('May is, by now.')).toBeVisible();
});
