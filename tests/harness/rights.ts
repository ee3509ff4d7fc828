import type { Page } from '@playwright/test';
import type { SampleSession } from './session';
import type { SandboxControl } from './test';

/** Leaves the user of a test this one right, from the next page on. */
export async function restrictTo(
  right: { key: string; [member: string]: unknown },
  { page, sandbox, signedIn }: { page: Page; sandbox: SandboxControl; signedIn: SampleSession },
): Promise<void> {
  const body = { status: true, data: { screens: [right] } };
  const path = `users/${signedIn.userId}/permissions`;
  await sandbox.next(path, { status: 200, body }, { times: 5 });
  await page.addInitScript(
    (rights) => {
      localStorage.setItem('nv_user_permissions', rights);
    },
    JSON.stringify({ [right.key]: right }),
  );
}
