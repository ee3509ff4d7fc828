/*
 * Runs the tax, expense and tax class lists through the sandbox's own API, each test signed in
 * under a name of its own. Changes go in by PUT and are judged by what later requests answer: a
 * derived type, a form's lookups, a filtered list. The last test reads ledgers by group.
 */
import { expect, test } from 'vitest';
import type { Row } from '../books';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

test('a tax class follows its code and is offered while it is in use', async () => {
  const ask = await sandbox.signIn('tax-classes');
  const sent = { sp_type: 2, tax_class: 'SEZSGSTACC', sp_acc_id: 47, is_active: 1 };
  const { data: zone } = await ask('POST', 'tax-classes', sent);
  expect(zone).toMatchObject({ tax_type: 2, ledger_name: 'Sales' });
  const path = `tax-classes/${zone.id}`;
  // No tax_type is sent here, so 3 and then 1 can only come from the code being read again on each
  // save.
  expect((await ask('PUT', path, { tax_class: 'SALESCNONGST' })).data.tax_type).toBe(3);
  expect((await ask('PUT', path, { tax_class: 'DEEMEDEXP' })).data.tax_type).toBe(1);

  const offered = async () => {
    const { data } = await ask('GET', 'form-data/sales-invoice');
    return data.lookups.tax_classes.some(({ id }: Row) => id === zone.id);
  };
  expect(await offered()).toBe(true);
  await ask('PUT', path, { is_active: 0 });
  expect(await offered()).toBe(false);
});

test('what documents count on is changed, never deleted', async () => {
  const ask = await sandbox.signIn('taxes');
  for (const path of ['taxes/1', 'expenses/1']) {
    expect((await ask('PUT', path, { is_active: 0 })).data.is_active).toBe(0);
    expect((await ask('DELETE', path)).http).toBe(422);
  }
  // Tax 1 was switched off in the loop above, so the filter on is_active has to leave it out.
  const { data } = await ask('GET', 'taxes?tax_type=1&is_active=1');
  expect(data.map(({ tax_name }: Row) => tax_name)).toEqual(['SGST', 'IGST', 'CESS']);
});

test('ledgers of several groups come in one list', async () => {
  const ask = await sandbox.signIn('ledger-groups');
  const codes = async (query: string) => {
    const { data } = await ask('GET', `parties?party_category=4&${query}`);
    return [...new Set(data.map(({ group_code }: Row) => group_code))].sort();
  };
  expect(await codes('group_code=SA')).toEqual(['SA']);
  // The plain and the bracketed spelling of the parameter add up instead of replacing one another.
  expect(await codes('group_code=SA&group_code[]=PA&group_code[]=FA')).toEqual(['FA', 'PA', 'SA']);
});
