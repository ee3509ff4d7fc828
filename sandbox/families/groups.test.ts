/*
 * Signs in to a sandbox and follows one group under a default parent. The group takes its code and
 * nature from the parent, and its ledger is found by the parent's code. Neither group can then be
 * deleted, and editing the parent is refused too.
 */
import { expect, test } from 'vitest';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

test('a group of the firm counts as the one that it stands under, and so do its ledgers', async () => {
  const ask = await sandbox.signIn('groups');
  const dutiesAndTaxes = 28;
  const sent = { name: 'Local Taxes', under_group_id: dutiesAndTaxes };
  const { data: group } = await ask('POST', 'groups', sent);
  expect(group).toMatchObject({ group_code: 'DT', nature: 'Liabilities', is_default: 0 });

  const ledger = { party_name: 'Octroi', party_category: 4, group_id: group.id };
  await ask('POST', 'parties', ledger);
  const { data } = await ask('GET', 'parties?group_code=DT&search=octroi');
  expect(data).toMatchObject([{ group_name: 'Local Taxes' }]);

  expect((await ask('PUT', `groups/${dutiesAndTaxes}`, { name: 'Taxes' })).http).toBe(422);
  expect((await ask('POST', 'groups', { name: 'Loose', under_group_id: 999 })).http).toBe(422);

  const deletion = async (path: string) => (await ask('DELETE', path)).http;
  expect(await deletion(`resource/groups/${group.id}`)).toBe(422);
  expect(await deletion(`resource/groups/${dutiesAndTaxes}`)).toBe(422);
  // The same body makes a second group. It has no ledger, so the resource path can delete it,
  // while the plain path still answers 405.
  const { data: empty } = await ask('POST', 'groups', sent);
  expect(await deletion(`groups/${empty.id}`)).toBe(405);
  expect(await deletion(`resource/groups/${empty.id}`)).toBe(200);
});
