/*
 * Copies parties and then items from firm 2 through the clone routes, and checks that a second
 * look offers nothing more. The copy is then searched for in the receiving firm.
 */
import { expect, test } from 'vitest';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

interface Candidate {
  id: number;
  already_exists: boolean;
}

test.each([
  ['parties', { party_category: '1' }, 'party_ids', 'Arnala Fisheries', { party_code: 'C028' }],
  ['items', {}, 'item_ids', 'Hull Paint', { category_name: 'Marine Supplies', unit_name: 'TIN' }],
])('%s of the branch are copied once', async (path, kind, member, name, copy) => {
  const ask = await sandbox.signIn(`cloning ${path}`);
  const question = new URLSearchParams({ source_firm_id: '2', ...kind });
  const offered = async () =>
    ((await ask('GET', `${path}/clone?${question}`)).data as Candidate[]).filter(
      ({ already_exists }) => !already_exists,
    );
  const ids = (await offered()).map(({ id }) => id);
  // Id 1 goes along as a record that must be skipped: with three offered ids, four are sent, three
  // cloned and one skipped.
  const body = { source_firm_id: 2, ...kind, [member]: [1, ...ids] };
  const counts = { cloned_count: ids.length, skipped_count: 1 };
  expect((await ask('POST', `${path}/clone`, body)).data).toEqual(counts);
  expect(await offered()).toEqual([]);
  const found = await ask('GET', `${path}?search=${name}`);
  expect(found.data).toMatchObject([copy]);
});
