import { describe, expect, test } from 'vitest';
import type { ListRow } from '@/shared/list/list-description';
import { groupForm, groupList } from './groups';
import { hsnForm, hsnList } from './hsn';
import type { MasterForm } from './master-form';
import { salesZoneForm } from './sales-zones';
import { termList } from './terms';
import { transportForm, transportList } from './transports';
import { unitForm, unitList } from './units';
import { voucherSeriesForm, voucherSeriesList } from './voucher-series';

/** What is sent after some entries were changed, each with all that follows from it. */
function sent<Values extends object, R extends object>(
  form: Pick<MasterForm<Values, R>, 'start' | 'follow' | 'body'>,
  record: R | undefined,
  changes: Partial<Values>,
) {
  let values = form.start(record);
  for (const key of Object.keys(changes) as (keyof Values & string)[]) {
    values = { ...values, [key]: changes[key] };
    values = { ...values, ...form.follow?.(values, key) };
  }
  const { id = '' } = (record ?? {}) as { id?: number };
  return form.body(values, String(id));
}

function detail({ details }: ListRow, label: string) {
  return details?.find((each) => each.label === label)?.value;
}

const refusal = expect.objectContaining({ title: 'Not Allowed' });

test.each([
  [0, 'System', 'System (Default)', refusal],
  ['0', 'System', 'System (Default)', refusal],
  [12, 'Custom', 'User #12', true],
  [undefined, 'Custom', '-', true],
])('a unit created by %j', (created_by, badge, creator, permit) => {
  const unit = { id: 1, unit_name: 'PCS', created_by };
  const row = unitList.row(unit, 1, []);
  expect([row.badge, detail(row, 'Created By')]).toEqual([badge, creator]);
  expect(unitList.canEdit?.(unit, '')).toEqual(permit);
  expect(unitList.canDelete?.(unit, '')).toEqual(permit);
});

test('the name of a unit goes out under both of its names', () => {
  expect(sent(unitForm, undefined, { unit_name: ' ROL ', description: ' Rolls ' })).toEqual({
    unit_name: 'ROL',
    description: 'Rolls',
    unit_desc: 'Rolls',
  });
});

test.each([
  ['', null, '-'],
  ['0', 0, '-'],
  ['5', 5, '5'],
])('a group with the sequence %j', (seq, number, shown) => {
  const group = { id: 40, name: 'Vehicles', under_group_id: '40' };
  const body = { id: 40, name: 'Vehicles', under_group_id: 40, seq: number };
  expect(sent(groupForm, group, { seq })).toEqual(body);
  expect(detail(groupList.row({ ...group, seq: number }, 1, []), 'Seq')).toBe(shown);
});

describe('HSN rates', () => {
  test.each([
    [{ tax_1_per: '18' }, [18, 9, 9, 0]],
    [{ tax_1_per: '0.25' }, [0.25, 0.125, 0.125, 0]],
    [{ tax_1_per: '0.1' }, [0.1, 0.05, 0.05, 0]],
    [{ tax_1_per: '18', tax_2_per: '10' }, [18, 10, 9, 0]],
    [{}, [0, 0, 0, 0]],
  ])('%j', (entered, rates) => {
    const [tax_1_per, tax_2_per, tax_3_per, tax_4_per] = rates;
    const body = { type: 'HSN', hsn: '8504', description: '' };
    expect(sent(hsnForm, undefined, { hsn: ' 8504 ', ...entered })).toEqual({
      ...body,
      ...{ tax_1_per, tax_2_per, tax_3_per, tax_4_per },
    });
  });

  test('stay in halves when the whole rate is taken away', () => {
    const stored = { id: 3, hsn: '8504', tax_1_per: '18.00', tax_2_per: '9.00', tax_3_per: 9 };
    expect(hsnForm.start(stored)).toMatchObject({ tax_1_per: '18', tax_2_per: '9', tax_4_per: '' });
    expect(hsnList.row(stored, 1, [])).toMatchObject({ amount: '18% GST', badge: '18%' });
    expect(sent(hsnForm, stored, { tax_1_per: '' })).toMatchObject({
      id: 3,
      tax_1_per: 0,
      tax_2_per: 9,
    });
  });
});

describe('a voucher series', () => {
  const stored = { id: 7, vou_name_s: 'Sale', vou_name: 'Counter Sale', is_default: 0 };

  test('keeps its separator to the blank', () => {
    const separatorOf = (series: object) =>
      voucherSeriesForm.start({ ...stored, ...series }).prefix_separator;
    const given = [{}, { prefix_separator: '' }, { prefix_separator: null }];
    expect(given.map(separatorOf)).toEqual(['/', '', '']);
    expect(sent(voucherSeriesForm, stored, { prefix_separator: ' - ' })).toMatchObject({
      prefix_separator: ' - ',
    });
  });

  test('keeps its stored name until another voucher is chosen', () => {
    const changes = { vou_prefix: ' INV ', auto_start: '', vou_no_digit: '' };
    expect(sent(voucherSeriesForm, stored, changes)).toEqual({
      id: 7,
      vou_name_s: 'Sale',
      vou_name: 'Counter Sale',
      vou_prefix: 'INV',
      prefix_separator: '/',
      fy_format: 'yy-yy',
      auto_start: 1,
      vou_no_digit: 4,
      is_default: 0,
      is_active: 1,
    });
    expect(sent(voucherSeriesForm, stored, { vou_name_s: 'BCRct' })).toMatchObject({
      vou_name: 'Payment Voucher',
    });
  });

  test('is locked as the default one, also when it is discontinued', () => {
    const series = { id: 1, vou_name_s: 'Grn', is_default: '1', is_active: '0', vou_no_digit: 0 };
    const row = voucherSeriesList.row(series, 1, []);
    expect(row).toMatchObject({
      title: 'GRN (Grn)',
      subtitle: 'Prefix: No prefix • Digits: 4 • Start: 1',
      amount: 'Default',
      badge: 'Default',
    });
    expect(detail(row, 'Status')).toBe('Discontinue');
    expect(voucherSeriesList.canDelete?.(series, '')).toEqual({
      title: 'Notice',
      message: 'Default voucher series cannot be deleted.',
    });
  });
});

test('what holds nothing but blanks is sent as nothing', () => {
  const transport = { transport_name: 'VRL', transport_id: '29x' };
  expect(sent(transportForm, undefined, { ...transport, address: ' \n ' })).toEqual({
    ...transport,
    address: null,
  });
  expect(transportList.row({ id: 1, ...transport }, 1, []).subtitle).toBe('ID: 29x');
  expect(sent(salesZoneForm, undefined, { zone_name: ' North ', remark: ' ' })).toEqual({
    zone_name: 'North',
    remark: null,
  });
});

test('long conditions are cut in the row of a term', () => {
  const subtitle = (conditions: string) =>
    termList.row({ title: '', conditions, type: '', is_default: 0 }, 1, []).subtitle;
  expect(subtitle('x'.repeat(55))).toBe('x'.repeat(55));
  expect(subtitle('x'.repeat(56))).toBe(`${'x'.repeat(55)}...`);
  expect(subtitle('')).toBe('No conditions');
});
