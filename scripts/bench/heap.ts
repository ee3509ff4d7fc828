import { atTheDesk } from './parts/desk';

const openings = 50;

/** What stays in memory after a form has been opened and closed again and again. */
export default async function heap(): Promise<void> {
  await atTheDesk(async (page) => {
    const devtools = await page.context().newCDPSession(page);
    const used = async () => {
      await devtools.send('HeapProfiler.collectGarbage');
      return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1024;
    };
    const openAndClose = async () => {
      await page.getByRole('button', { name: /^Add/ }).first().click();
      const party = page.locator('ion-modal [data-field="party_id"]');
      await party.waitFor();
      await page.keyboard.press('Escape');
      await party.waitFor({ state: 'detached' });
    };
    await page.goto('/sales/invoice');
    // The first ones load what all share, and fill what is remembered.
    for (let round = 0; round < openings; round += 1) await openAndClose();
    const before = await used();
    for (let round = 0; round < openings; round += 1) await openAndClose();
    const growth = ((await used()) - before) / openings;
    console.log(
      `  the heap grows by ${growth.toFixed(0)} KB with each of ${openings} openings of an invoice   goal: 13 KB`,
    );
  });
}
