/*
 * Adds a numbering series for quotations and follows which number is offered next as the series
 * becomes the everyday one. No quotation is saved here, so the same number can be asked for
 * repeatedly.
 */
import { expect, test } from 'vitest';
import { financialYearOf, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const [first = '', last = ''] = financialYearOf(today()).split('-');

test('vouchers are numbered by the series that the firm keeps', async () => {
  const ask = await sandbox.signIn('series');
  const next = async (query = '') =>
    (await ask('GET', `vouchers/next-number?vou_name_s=SQuot${query}`)).data.trans_number;
  const everyday = await next();
  const sent = {
    vou_name_s: 'SQuot',
    vou_prefix: 'EXP',
    prefix_separator: '-',
    fy_format: 'Y-yy',
    auto_start: 50,
    vou_no_digit: 3,
    is_default: 0,
    is_active: 1,
  };
  const { data: series } = await ask('POST', 'voucher-series', sent);
  // For the year 2026-2027, "Y-yy" gives 2026-27, and 50 padded to three digits gives
  // EXP-2026-27-050.
  const number = `EXP-${first}-${last.slice(2)}-050`;
  expect(await next(`&series_id=${series.id}`)).toBe(number);
  // A series that is not the default leaves the everyday number alone.
  expect(await next()).toBe(everyday);

  const path = `voucher-series/${series.id}`;
  await ask('PUT', path, { is_default: 1 });
  expect(await next()).toBe(number);
  // With no number used yet, the count begins at `auto_start` itself.
  expect((await ask('GET', 'form-data/sales-quotation')).data.next_number.trans_no).toBe(50);
  expect((await ask('PUT', path, { auto_start: 1 })).http).toBe(422);
  expect((await ask('DELETE', path)).http).toBe(422);

  // An inactive series can be saved but is not offered in the form.
  const { data: other } = await ask('POST', 'voucher-series', { ...sent, is_active: 0 });
  const { data: formData } = await ask('GET', 'form-data/sales-quotation');
  expect(formData.series.map(({ id }: { id: number }) => id)).not.toContain(other.id);
});
