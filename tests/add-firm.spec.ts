/*
 * Goes through the steps of adding a firm, once straight from registration and twice as a user
 * already signed in. A known GSTIN fills in the later steps, while without one the fields are
 * typed and checked step by step. What was entered is kept over a reload and given up once the
 * firm is saved. The last test plans a refusal, a slow answer and one without an id, each set up
 * before the press it is meant for.
 */
import { randomInt } from 'node:crypto';
import { expect, signedInTest, test } from './harness/test';
import { pressTab } from './harness/typing';

/**
 * The same number as the first test enters in small letters and with blanks, here as the field
 * shows it.
 */
const gstin = '24ABCDE1234F1Z5';

test('from a new number to the dashboard of a new firm', async ({ page }) => {
  await page.goto('/register');
  await page.getByLabel('Full Name').fill('Asha Patel');
  // Nine random digits after the 9 make a number that is new to the service, as a registration
  // needs.
  await page.getByLabel('Mobile Number').fill(`9${randomInt(1e8, 1e9)}`);
  await page.getByLabel('Password', { exact: true }).fill('abc123');
  await page.keyboard.press('Enter');
  await page.getByLabel('WhatsApp OTP').fill('123456');
  await page.keyboard.press('Enter');

  await page.getByRole('button', { name: 'Add Firm' }).click();
  await expect(page.getByLabel('Yes, I have a GSTIN')).toBeFocused();
  await pressTab(page);
  // insertText puts the whole text in at once, like a paste, without single key presses. The
  // blanks around and inside it and the small letters must not keep the details from being found.
  await page.keyboard.insertText(' 24abcde 1234f1z5 ');
  await expect(page.getByText('GST details fetched successfully. - ABC')).toBeVisible();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByLabel('Firm Name')).toBeFocused();
  await expect(page.getByLabel('Firm Name')).toHaveValue('ABC Enterprises');
  // The firm name comes from the GST details, but the contact person from the name given at
  // registration.
  await expect(page.getByLabel('Contact Person')).toHaveValue('Asha Patel');
  await page.getByRole('button', { name: 'Next Step' }).click();
  await page.getByRole('button', { name: 'Skip for now' }).click();
  // Nobody typed this address: it came with the GST details and has to survive the skipped step.
  await expect(page.getByText('1234 Station Road')).toBeVisible();
  // A click fails when its locator matches several elements, so last() settles on one.
  await page.getByRole('button', { name: 'Save Firm' }).last().click();
  await expect(page).toHaveURL(/\/dashboard$/);
  await expect(page.locator('#main-content')).toContainText('ABC Enterprises');
});

signedInTest('a firm that was begun waits for the next start', async ({ page }) => {
  await page.goto('/firm');
  await page.getByRole('button', { name: 'Add Firm' }).click();
  await page.getByText('No GSTIN').click();
  // The second click of the two must not fall on the next step: it would send that step empty and
  // bring up the messages that are checked to be absent below.
  await page.getByRole('button', { name: 'Continue' }).dblclick();
  await expect(page.getByLabel('Firm Name')).toBeFocused();
  await expect(page.getByText('is required.')).toBeHidden();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Firm Name is required.')).toBeVisible();
  await expect(page.getByText('Firm Code is required.')).toBeVisible();
  // Only the name is typed, yet the message about the code has to go as well.
  await page.getByLabel('Firm Name').fill('A to Z Stores');
  await expect(page.getByText('is required.')).toBeHidden();
  await page.getByLabel('Firm Code').fill('mine');
  // Auto replaces even a code typed by hand: mine gives way to ZS, made from A to Z Stores.
  await page.getByRole('button', { name: 'Auto' }).click();
  await expect(page.getByLabel('Firm Code')).toHaveValue('ZS');
  // Well formed, but April has 30 days. Continue has to stay on this step until the date is one
  // that exists.
  await page.getByLabel('Books Start').fill('31-04-2026');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('There is no such day as 31-04-2026.')).toBeVisible();
  await page.getByLabel('Books Start').fill('01-04-2026');
  await page.getByRole('button', { name: 'Continue' }).click();

  await page.getByLabel('Firm Logo').setInputFiles('assets/icon-only.png');
  await expect(page.getByText('✓ Attached')).toBeVisible();
  await page.getByText('Same as Business').click();
  await page.getByLabel('Delivery State').selectOption('Maharashtra');
  await page.getByLabel('Bank Name').fill('Bank of Surat');
  // Nothing was saved as a firm, so what is found after the reload can only come from what the
  // page kept by itself, the attached logo included.
  await page.reload();

  await page.getByRole('button', { name: 'Add Firm' }).click();
  // The bank name is there right after Add Firm, so the steps open where they were left and not at
  // the first one.
  await expect(page.getByLabel('Bank Name')).toHaveValue('Bank of Surat');
  await expect(page.getByText('✓ Attached')).toBeVisible();
  // Chosen by its label, Maharashtra, and read back by the value of the option, 4008.
  await expect(page.getByLabel('Delivery State')).toHaveValue('4008');
  await page.getByRole('button', { name: 'GSTIN' }).click();
  await expect(page.getByLabel('No GSTIN')).toBeChecked();
});

signedInTest(
  'a refused firm stays as it was; pressed twice, it is saved once',
  async ({ page, sandbox }) => {
    await page.goto('/firm');
    await page.getByRole('button', { name: 'Add Firm' }).click();
    await page.getByPlaceholder('e.g. 24ABCDE1234F1Z5').fill(gstin);
    await expect(page.getByText('fetched successfully')).toBeVisible();
    const goOn = page.getByRole('button', { name: 'Next Step' });
    await goOn.click();
    // The user's name and number come with an answer of their own, and are needed here.
    await expect(page.getByLabel('Contact Person')).not.toHaveValue('');
    await goOn.click();
    await goOn.click();

    const errors = { firm_code: ['The code is taken.'], mobile_no: ['The number is wrong.'] };
    // The refusal names two fields. Both messages are to show, each on its own line, and the focus
    // returns to the button so that the firm can be sent again.
    await sandbox.next('firms', { status: 422, body: { status: false, errors } });
    const save = page.getByRole('button', { name: 'Save Firm' }).last();
    await save.click();
    await expect(page.getByText('The code is taken.\nThe number is wrong.')).toBeVisible();
    await expect(save).toBeFocused();

    // Half a second keeps the first request under way while the second click arrives.
    await sandbox.next('firms', { delay: 500 });
    // An answer that does not tell the id: the firm is found as the one that is new.
    await page.route('**/v1/firms', async (route) => {
      // The request goes on to the service and the firm is made; only the answer is replaced by
      // one that says nothing but success.
      await route.fulfill({ response: await route.fetch(), json: { status: true } });
    });
    await save.dblclick();
    await expect(page.locator('#main-content')).toContainText('ABC Enterprises');
    await expect(page).toHaveURL(/\/dashboard$/);
    // One request was refused and one saved. A third would mean that both clicks of the double
    // click were sent.
    expect(await sandbox.requests('firms')).toHaveLength(2);

    await page.goto('/firm');
    await page.getByRole('button', { name: 'Add Firm' }).click();
    // The saved firm must not come back as one that was begun: the steps start empty.
    await expect(page.getByPlaceholder('e.g. 24ABCDE1234F1Z5')).toHaveValue('');
  },
);
