/*
 * Changes records over the API while the page has them open, and checks that the page asks before
 * it overwrites them or bills goods twice. `colleague` extends the signed-in test with `ask`,
 * which sends its requests from the test process with the token of the same login, so the page is
 * not told of them. In the tests that save, the order is fixed: the page reads first, then `ask`
 * writes, then Save is pressed. The last test saves nothing and instead announces the change to
 * the page itself.
 */
import { today } from '../sandbox/calendar';
import { begin, openPending, saveButton, take } from './harness/document-chain';
import { type Body, button, cards, choose, field } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

/**
 * The 3 pieces here are the "3 BOX here" in the question about goods already taken.
 */
const wire = { item_id: 8, qty: 3, price: 100, gst_per: 18 };

/** What a colleague does in the same books meanwhile. */
const colleague = test.extend<{
  ask: (method: string, path: string, body?: object) => Promise<Body>;
}>({
  ask: async ({ sandbox, signedIn }, use) =>
    use(async (method, path, body) => {
      const headers = {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${signedIn.token}`,
      };
      const address = `${sandbox.url}/api/v1/${path}`;
      // Without a body the expression stays undefined, which matters for GET: `fetch` throws if
      // such a request has one.
      const response = await fetch(address, {
        method,
        headers,
        body: body && JSON.stringify(body),
      });
      return ((await response.json()) as Body).data;
    }),
});

/**
 * Party 5 is the "Deccan" whom the billing test selects; under another party the order would not
 * be among those pending for that customer.
 */
const order = { trans_number: 'SO/T/1', trans_date: today(), party_id: 5, tax_class_id: 10 };

colleague(
  'a line that a colleague has added to an open order is not lost unasked',
  async ({ page, ask }) => {
    const { id, itemList } = await ask('POST', 'sales-orders', { ...order, itemData: [wire] });
    await page.goto('/sales/order');
    await page.getByRole('option').filter({ hasText: 'SO/T/1' }).click();
    await button(page, /^Edit/).first().click();
    await expect(cards(page)).toHaveCount(1);
    // The stored lines are sent back with their ids and a second one is added, so the order now
    // has a line the open form does not know.
    await ask('PUT', `sales-orders/${id}`, {
      ...order,
      itemData: [...itemList, { ...wire, qty: 9 }],
    });

    await saveButton(page).click();
    await expect(page.getByRole('alertdialog', { name: 'Changed Meanwhile' })).toBeVisible();
    await button(page, 'Cancel').click();
    await expect(saveButton(page)).toBeEnabled();
    // Cancel has written nothing: the colleague's line is still there beside the first.
    expect((await ask('GET', `sales-orders/${id}`)).itemList).toHaveLength(2);
    await saveButton(page).click();
    await button(page, 'Save Mine').click();
    await expect(page.getByText('Sales Order updated successfully!')).toBeVisible();
    // Save Mine writes the form as it stands, so the two lines become one again and that of the
    // colleague is gone.
    expect((await ask('GET', `sales-orders/${id}`)).itemList).toHaveLength(1);
  },
);

colleague(
  'a closing stock that a colleague has corrected is not written over unasked',
  async ({ page, ask }) => {
    const [latest] = await ask('GET', 'stock-in-hand');
    await page.goto('/accounting/stock-in-hand');
    await page
      .getByRole('button', { name: /^Closing Stock/ })
      .first()
      .click();
    await field(page, 'Remark').fill('Counted by me');
    // The colleague changes the amount and the page only the remark, yet the question comes: it
    // does not depend on both having touched the same field.
    await ask('PUT', `stock-in-hand/${latest.id}`, { closing_amount: 5 });

    await saveButton(page).click();
    await expect(page.getByRole('alertdialog', { name: 'Changed Meanwhile' })).toBeVisible();
  },
);

colleague(
  'a component that a colleague has put into a kit is not taken out unasked',
  async ({ page, ask }) => {
    const { item, kit_items } = await ask('GET', 'items/62/kit');
    await page.goto('/products/list');
    await button(page, 'Search').click();
    await page.keyboard.type('Hand Tool');
    await button(page, 'Product Kit').click();
    await page.getByLabel('QTY', { exact: true }).first().fill('7');
    const component = { component_item_id: 8, qty: 1 };
    // The components already in the kit go along with the new one, so that the kit differs from
    // the open form by that addition only.
    await ask('POST', 'items/62/kit', { ...item, kit_items: [...kit_items, component] });

    await button(page, 'Save Product Kit').click();
    await expect(page.getByRole('alertdialog', { name: 'Changed Meanwhile' })).toBeVisible();
  },
);

colleague(
  'goods that a colleague has billed meanwhile are billed again only when that is meant',
  async ({ page, ask }) => {
    const { id, itemList } = await ask('POST', 'sales-orders', { ...order, itemData: [wire] });
    await begin(page, '/sales/invoice', 'Select Customer', 'Deccan');
    await openPending(page, 'Sales Order');
    await take(page, 'SO/T/1');
    // Ties the line of the invoice to the line of the order and to the order itself. All 3 pieces
    // are billed this way, and 3 less 3 leaves the 0 still pending.
    const source = { from_vou_name_s: 'SOrd', ref_id: itemList[0].id, trans_main_id: id };
    const bill = { ...order, trans_number: 'T/1', itemData: [{ ...wire, ...source }] };
    await ask('POST', 'sales-invoices', bill);

    await saveButton(page).click();
    const question = page.getByRole('alertdialog', { name: 'Taken Meanwhile' });
    await expect(question).toContainText(
      'House Wire 1.5 sq mm Red 90 m: 3 BOX here, 0 still pending',
    );
    await button(page, 'Cancel').click();
    await expect(saveButton(page)).toBeEnabled();
    // The one invoice found is the colleague's; the page has not saved its own after Cancel.
    expect(await ask('GET', 'sales-invoices?party_id=5&search=T/')).toHaveLength(1);
  },
);

colleague(
  'a customer whose state has just changed elsewhere is taxed by the new one',
  async ({ page, ask }) => {
    await page.goto('/sales/invoice');
    await button(page, 'Add New').click();
    await choose(page, 'Select Customer', 'Ambika');
    const taxClass = page.getByLabel('Tax Class');
    const former = await taxClass.inputValue();
    // Going to another customer and back makes the form work out the tax class of the first one
    // again.
    await choose(page, 'Ambika', 'Deccan');

    const customer = await ask('GET', 'parties/1');
    await ask('PUT', 'parties/1', { ...customer, tin_no: '27AAACG0123M1Z5', state_id: 4008 });
    // Has to be in place before the message below, which makes the page read the parties again.
    const answer = await holdNext(page, /\/parties\?/);
    // A channel does not hear its own message, but the page's other channels of that name do. This
    // stands in for a write made in another window.
    await page.evaluate(() => new BroadcastChannel('nv-written').postMessage(['parties']));
    await choose(page, 'Deccan', 'Ambika');
    // While the answer is held, the form still goes by the state it knew; once it arrives, the
    // class changes without the customer being chosen again.
    await expect(taxClass).toHaveValue(former);
    await answer();
    await expect(taxClass).not.toHaveValue(former);
  },
);
