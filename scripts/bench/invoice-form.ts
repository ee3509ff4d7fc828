/*
 * Measures an invoice at three lengths, then the opening of a new one with 20,000 products and
 * parties. The long invoices come from a route that rewrites the service's answer, so the sample
 * books need none. The steps on one invoice build on each other: it is opened, a line edit is
 * discarded, the party changed, a line added and the whole saved, and each step leaves the form as
 * the next one needs it. A bare field is timed first to compare the keys with.
 */
import type { Page } from '@playwright/test';
import { discard } from '../../tests/harness/document-form';
import { atTheDesk, fillList, timesOfKeys, timeUntil } from './parts/desk';
import { tell } from './parts/figures';

/**
 * Laid over the copies of the first line, so that the fields named here are the same in all lines.
 */
const switches = { id: null, item_id: 1, item_name: 'Switch', stock_eff: 1, stock_detail: '[]' };
const lineCounts = [10, 100, 500];
const masters = 20_000;
const rounds = 5;

/** Gives each opened invoice as many lines as wanted, of goods without lots. */
async function lengthenInvoices(page: Page, wanted: { lines: number }): Promise<void> {
  // Matches an address that ends in the number of one invoice, so the list of invoices passes
  // unchanged. Requests other than GET, such as a save to the same address, go on untouched.
  await page.route(/\/sales-invoices\/\d+$/, async (route) => {
    if (route.request().method() !== 'GET') return route.fallback();
    const response = await route.fetch();
    // The replacer sees every value at any depth, so the lines are found wherever they stand: an
    // array whose first element has an `item_id`. An empty array has no such element and stays
    // empty.
    const text = JSON.stringify(await response.json(), (_, value) => {
      const isLines = Array.isArray(value) && value[0]?.item_id !== undefined;
      return isLines
        ? Array.from({ length: wanted.lines }, () => ({ ...value[0], ...switches }))
        : value;
    });
    await route.fulfill({ response, body: text });
  });
}

const form = 'ion-modal [data-field="party_id"]';

/** A field that has nothing to work out, for comparison: a key waits for the next frame in any case. */
async function tellBareField(page: Page): Promise<void> {
  await page.setContent('<input>');
  await page.locator('input').focus();
  tell('a bare field: key', await timesOfKeys(page, digits));
}

const digits = '1234567890'.repeat(4);

/** What an invoice costs as it grows, and what it costs to open one in a large firm. */
export default async function invoiceForm(): Promise<void> {
  await atTheDesk(async (page) => {
    await tellBareField(page);
    // The route keeps this object and reads `lines` at each answer, so the loop changes the length
    // without a new route.
    const wanted = { lines: 0 };
    await lengthenInvoices(page, wanted);
    for (const count of lineCounts) {
      wanted.lines = count;
      await page.goto('/sales/invoice');
      const edit = page.getByRole('button', { name: /^Edit/ }).first();
      await edit.waitFor();
      const line = (number: number) => `ion-modal li:nth-child(${number})`;
      // Open means that the last line stands, for 10 lines the tenth `li`.
      tell(`${count} lines: open`, [await timeUntil(page, () => edit.click(), line(count))]);

      await page.getByLabel('Edit item').first().click();
      const quantity = page.getByRole('textbox', { name: /^(Qty|Quantity)/ }).first();
      await quantity.focus();
      tell(`${count} lines: key in a figure`, await timesOfKeys(page, digits), '16 ms');
      // The keyed digits are thrown away, and the next step waits until the line's field is gone.
      await discard(page);
      await quantity.waitFor({ state: 'detached' });

      await page.locator(`${form} button`).first().click();
      await page.keyboard.type('Deccan');
      const choose = () => page.keyboard.press('Enter');
      const changed = await timeUntil(page, choose, form, 'Deccan');
      tell(`${count} lines: change the party`, [changed]);

      await page.getByRole('button', { name: 'Add new line' }).click();
      await page.getByRole('button', { name: 'Select Product' }).click();
      await page.keyboard.type('Ceiling Fan');
      await choose();
      const save = page.getByRole('button', { name: 'Save Item' });
      // The new line is number `count + 1`, the eleventh after 10.
      const added = await timeUntil(page, () => save.click(), line(count + 1));
      tell(`${count} lines: add a line`, [added]);

      const saveAll = page.getByRole('button', { name: 'Save', exact: true });
      // Saving starts once the `dl` is no longer busy, so work left over from the added line is
      // not counted in it.
      await page.locator('ion-modal dl[aria-busy=false]').waitFor();
      const saved = await timeUntil(page, () => saveAll.click(), '.nv-notice-success');
      tell(`${count} lines: save, the service included`, [saved]);
    }
  });

  await atTheDesk(async (page) => {
    await fillList(page, 'items', masters);
    await fillList(page, 'parties', masters);
    await page.goto('/sales/invoice');
    const add = page.getByRole('button', { name: /^Add/ }).first();
    const times: number[] = [];
    // Runs one time more than `rounds`: the first of the six openings is told alone, the other
    // five together.
    for (let round = 0; round <= rounds; round += 1) {
      times.push(await timeUntil(page, () => add.click(), form));
      await page.keyboard.press('Escape');
      await page.locator(form).waitFor({ state: 'detached' });
    }
    tell('20,000 products and parties: first opening', times.slice(0, 1));
    tell('20,000 products and parties: opening again', times.slice(1), '100 ms');
    // The loop left the form closed, so it is opened once more for the picker.
    await add.click();
    await page.locator(`${form} button`).first().click();
    tell('20,000 parties: key in the picker', await timesOfKeys(page, 'traders 19'.repeat(3)));
  });
}
