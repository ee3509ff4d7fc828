/*
 * Takes a new reconciliation run through its life by way of requests: it is made, its lines are
 * read, two of them are linked, and a claim is entered for its month. The steps build on each
 * other, so their order matters. Run 1 is there from the start and lends a line that does not
 * belong to the new run.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { reconStatuses } from '@/gst/reconciliation/records';
import { financialYearOf, firstDay, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const path = 'gst/reconciliation';

test('a run holds every status, and changes its own lines alone', async () => {
  const ask = await sandbox.signIn('recon');
  const period = today().slice(0, 7);
  const from_date = firstDay(financialYearOf(today()));
  const made = await ask('POST', `${path}/runs`, { period, from_date, gstr2b: {} });
  const lines = `${path}/runs/${made.data.run_id}/lines`;
  const { data } = await ask('GET', lines);
  const counts = Object.keys(reconStatuses).map((status) => data.summary[status].count);
  // The smallest count is above 0 only if each status has at least one line.
  expect(Math.min(...counts)).toBeGreaterThan(0);
  expect(data.summary.MATCHED.count).toBeGreaterThan(data.lines.length / 2);

  const [first] = (await ask('GET', `${path}/runs/1/lines`)).data.lines;
  const ids = [data.lines[0].id, first.id];
  // One foreign id among the two is enough to have the whole request refused.
  expect(await ask('POST', lines, { op: 'accept', ids })).toMatchObject({ http: 422 });

  const only = async (status: string) => (await ask('GET', `${lines}?status=${status}`)).data.lines;
  const [filed] = await only('NOT_IN_BOOKS');
  const booked = (await only('NOT_IN_2B')).at(-1);
  const link = { op: 'link', portal_line_id: filed.id, books_line_id: booked.id };
  // The books line is of run 1, so this link must fail. It must also leave the filed line as it
  // was, since the proper link below uses it.
  expect(await ask('POST', lines, { ...link, books_line_id: first.id })).toMatchObject({
    http: 422,
  });
  await ask('POST', lines, link);
  expect((await ask('GET', `${lines}?action=LINKED`)).data.lines).toHaveLength(1);

  const claimed = { period, igst: 1, cgst: 2, sgst: 2, cess: 0, remark: '' };
  await ask('POST', `${path}/itc`, claimed);
  const credit = (await ask('GET', `${path}/itc?period=${period}`)).data;
  expect(credit.claimed).toMatchObject(claimed);
  const rowOf = (name: string) => credit.rows.find(({ key }: JsonRecord) => key === name);
  expect(rowOf('claimed')).toMatchObject({ total: 5 });
  // Days are compared as text, so 31 closes a shorter month as well.
  const query = `from_date=${from_date}&to_date=${period}-31`;
  const { all_other_itc: returned } = (await ask('GET', `gst/gstr-3b?${query}`)).data.table_4;
  // Both figures come from the books for the same days, with purchase returns taken off, and so
  // have to agree.
  expect(rowOf('books_total')).toMatchObject({
    igst: returned.igst_amount,
    cgst: returned.cgst_amount,
  });
});
