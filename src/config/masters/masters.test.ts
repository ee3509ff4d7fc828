/*
 * Checks the master forms and lists as plain descriptions, without rendering any component. The
 * helper sent plays a user's changes through start, follow and body and returns what would be
 * sent, while detail picks one value out of a list row. The cases mostly concern the borders
 * between empty, zero and missing, numbers that arrive as text, entries derived from other
 * entries, and records that may not be changed.
 */
import { describe, expect, test } from 'vitest';
import { allFailures } from '@/shared/form/checks';
import type { MasterForm } from '@/shared/form/master-form';
import type { ListRow } from '@/shared/list/list-description';
import { expenseForm, expenseList } from './expenses';
import { groupForm, groupList } from './groups';
import { hsnForm, hsnList } from './hsn';
import { printFormatForm, printFormatList } from './print-formats';
import { salesZoneForm } from './sales-zones';
import { taxClassForm, taxClassList } from './tax-classes';
import { taxForm, taxList } from './taxes';
import { termList } from './terms';
import { transportForm, transportList } from './transports';
import { unitForm, unitList } from './units';
import { voucherSeriesForm, voucherSeriesList } from './voucher-series';
import { voucherTypeName } from './voucher-types';

/** What is sent after some entries were changed, each with all that follows from it. */
function sent<Values extends object, R extends object>(
  form: Pick<MasterForm<Values, R>, 'start' | 'follow' | 'body'>,
  record: R | undefined,
  ...changes: Partial<Values>[]
) {
  // Changes are applied one key at a time, in the order in which they are written, as if typed one
  // after the other. The order therefore matters: IGST 18 followed by CGST 10 ends as 18, 10, 9,
  // whereas the reverse order would end as 18, 9, 9.
  let values = form.start(record);
  for (const change of changes) {
    for (const key of Object.keys(change) as (keyof Values & string)[]) {
      const changed = { ...values, [key]: change[key] };
      // What follows is spread last, so it wins over the present entries. The third argument is
      // the state before the change, which lets a form compare old and new.
      values = { ...changed, ...form.follow?.(changed, key, values) };
    }
  }
  // A new record has no id and passes an empty string to body, whereas an id of 3 is passed as
  // "3".
  const { id = '' } = (record ?? {}) as { id?: number };
  return form.body(values, String(id));
}

/**
 * Gives undefined when the row has no details or no such label, so a misspelt label fails the
 * comparison instead of throwing.
 */
function detail({ details }: ListRow, label: string) {
  return details?.find((each) => each.label === label)?.value;
}

/**
 * Only the title is compared, so the wording of the message can change without breaking these
 * cases.
 */
const refusal = expect.objectContaining({ title: 'Not Allowed' });

// A creator of 0 marks a system unit whether it arrives as number or text. A missing creator must
// not be taken for 0: that unit counts as custom and may be edited and deleted.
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

// The description is sent under two keys with the same trimmed text, so both have to be kept in
// step.
test('the name of a unit goes out under both of its names', () => {
  expect(sent(unitForm, undefined, { unit_name: ' ROL ', description: ' Rolls ' })).toEqual({
    unit_name: 'ROL',
    description: 'Rolls',
    unit_desc: 'Rolls',
  });
});

// A stored null or 0 both stand for the top level and have to come back exactly as they were,
// without being turned into each other. Renaming such a group raises no failure, yet a new group
// for which no parent was chosen raises exactly one.
test.each([null, 0])('a group at the top, under %j, keeps its place', (under_group_id) => {
  const group = { id: 40, name: 'Vehicles', under_group_id };
  const renamed = { ...groupForm.start(group), name: 'Cars' };
  expect(allFailures(groupForm.checks, renamed)).toEqual([]);
  expect(sent(groupForm, group, { name: 'Cars' })).toMatchObject({
    name: 'Cars',
    under_group_id,
  });
  expect(
    allFailures(groupForm.checks, { ...groupForm.start(undefined), name: 'Cars' }),
  ).toHaveLength(1);
});

// An empty sequence is sent as null and a typed 0 as 0, so the two stay distinct in the data,
// although the row shows a dash for both.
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
  // The expected rates stand in the order IGST, CGST, SGST, CESS. The decimal cases guard the
  // halving against rounding: 0.25 must give 0.125, not 0.13. In the fourth case CGST is typed
  // after IGST and so replaces only its own half.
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

  // Opening the record must not derive anything, and the missing CESS stays empty. Clearing IGST
  // then sends 0 for it but keeps the stored 9, because a rate that is not above zero triggers no
  // halving.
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

  // Here a blank is a real value. A separator that is absent altogether becomes a slash, while an
  // empty string or null means that none is wanted. Blanks around it are kept, unlike those around
  // the prefix in the next test.
  test('keeps its separator to the blank', () => {
    const separatorOf = (series: object) =>
      voucherSeriesForm.start({ ...stored, ...series }).prefix_separator;
    const given = [{}, { prefix_separator: '' }, { prefix_separator: null }];
    expect(given.map(separatorOf)).toEqual(['/', '', '']);
    expect(sent(voucherSeriesForm, stored, { prefix_separator: ' - ' })).toMatchObject({
      prefix_separator: ' - ',
    });
  });

  // The stored name differs from the usual one of its voucher, so it shows whether other changes
  // overwrite it. Emptied numbers fall back to a start of 1 and 4 digits instead of 0, and the
  // series is sent as active though the record does not say so.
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

  // The flags are texts here and the digits 0, which the row shows as 4. The badge says Default
  // even though the series is discontinued; that state appears only among the details.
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
    const notice = (message: string) => ({ title: 'Notice', message });
    expect([
      voucherSeriesList.canEdit?.(series, ''),
      voucherSeriesList.canDelete?.(series, ''),
    ]).toEqual([
      notice('Default voucher series cannot be edited.'),
      notice('Default voucher series cannot be deleted.'),
    ]);
  });
});

// Optional texts made up of blanks and line breaks are sent as null, not as an empty string. The
// transport's own id is free text, so "29x" passes through unchanged.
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

// The limit is 55 characters: a text of exactly that length stays whole, and at 56 the first 55
// are kept and three dots added.
test('long conditions are cut in the row of a term', () => {
  const subtitle = (conditions: string) =>
    termList.row({ title: '', conditions, type: '', is_default: 0 }, 1, []).subtitle;
  expect(subtitle('x'.repeat(55))).toBe('x'.repeat(55));
  expect(subtitle('x'.repeat(56))).toBe(`${'x'.repeat(55)}...`);
  expect(subtitle('')).toBe('No conditions');
});

describe('a tax', () => {
  const cess = { tax_type: '2', tax_name: ' Cess ', acc_id: '66', calculation_type: '1' };

  // Without a typed rate the tax is sent with 0, as an active addition. The second call starts
  // from that very body plus an id, which also checks that stored numbers survive the trip through
  // the text entries.
  test('that adds nothing until a rate is typed', () => {
    const body = {
      tax_type: 2,
      tax_name: 'Cess',
      acc_id: 66,
      calculation_type: 1,
      def_per: 0,
      add_or_deduct: 1,
      is_active: 1,
    };
    expect(sent(taxForm, undefined, cess)).toEqual(body);
    expect(sent(taxForm, { id: 9, ...body }, { def_per: '0.25', add_or_deduct: '-1' })).toEqual({
      id: 9,
      ...body,
      def_per: 0.25,
      add_or_deduct: -1,
    });
    expect(taxList.row({ id: 9, ...body }, 1, [])).toMatchObject({
      title: 'Cess (Sales)',
      subtitle: 'Ledger: 66 • Calcu: Taxable Amount',
      amount: '0% (Add)',
      badge: 'Active',
    });
  });

  // For the badge, inactive goes before system, so the details are where such a tax can still be
  // recognised. Only deletion is refused: the list defines no canEdit at all.
  test('of the system stays, in use or not', () => {
    const tax = { id: 1, is_sys_tax: '1', is_active: 0 };
    expect(taxList.row({ ...tax, is_active: 1 }, 1, []).badge).toBe('System');
    const row = taxList.row(tax, 1, []);
    expect([row.badge, detail(row, 'System Tax')]).toEqual(['Inactive', 'Yes']);
    expect(taxList.canEdit).toBeUndefined();
    expect(taxList.canDelete?.(tax, '')).toEqual({
      title: 'Notice',
      message: 'System tax cannot be deleted.',
    });
  });
});

// A rate of "0.00" is left out of the amount, and "2.50" is shown as 2.5%. Position 1 reads as
// before tax, 2 and 3 as after it. A calculation name that comes with the record is shown as it
// is, and a dash stands where none is known.
test.each([
  [{ def_per: '0.00', position: 1 }, 'Add [Before Tax]', '- (Amount)'],
  [
    { def_per: '2.50', position: '1', calc_type: 2 },
    '2.5% Add [Before Tax]',
    'Percentage (Amount)',
  ],
  [
    { calc_type: 4, calc_on: 3, position: 3, add_or_deduct: -1 },
    'Deduct [After Tax]',
    '- (Amount)',
  ],
  [{ calc_type_name: 'By weight', calc_on: 2, position: 2 }, 'Add [After Tax]', 'By weight (Qty)'],
])('an expense with %j', (stored, amount, calculation) => {
  const row = expenseList.row({ id: 1, add_or_deduct: 1, ...stored }, 1, []);
  expect(row.amount).toBe(amount);
  expect(row.subtitle).toBe(`Ledger: - • Type: ${calculation}`);
});

// The rate is sent although the calculation chosen may not use it. An emptied sequence becomes 0
// here, in contrast to a group, where it becomes null. The locked flag is not part of what is
// sent, yet it does prevent deletion.
test('an expense keeps the rate that was typed, whatever its calculation', () => {
  const stored = { id: 4, expense_type: 2, exp_name: 'Freight', acc_id: 41, seq: 3, locked: 1 };
  const changes = { calc_type: '1', def_per: '2.5', calc_on: '1', position: '2', seq: '' };
  expect(sent(expenseForm, stored, changes)).toEqual({
    id: 4,
    expense_type: 2,
    exp_name: 'Freight',
    acc_id: 41,
    calc_type: 1,
    def_per: 2.5,
    calc_on: 1,
    add_or_deduct: 1,
    position: 2,
    seq: 0,
    is_active: 1,
  });
  expect(expenseList.canDelete?.(stored, '')).toMatchObject({
    message: 'Locked expense cannot be deleted.',
  });
});

describe('a tax class', () => {
  const exports = { tax_class: 'EXPORTGSTACC', sp_acc_id: '47' };

  // With only a code and a ledger given, the name is filled in from the code, and the lists of
  // taxes and expenses go out as empty strings.
  test('begins on the side of sales and takes the name of its code', () => {
    expect(sent(taxClassForm, undefined, exports)).toEqual({
      sp_type: 2,
      tax_class: 'EXPORTGSTACC',
      tax_class_name: 'Export With Payment',
      sp_acc_id: 47,
      tax_ids: '',
      expense_ids: '',
      is_default: 0,
      is_active: 1,
    });
    // The name comes first in this object and so is entered before the code. Choosing the code
    // must then leave it alone.
    const named = { tax_class_name: 'Overseas', ...exports };
    expect(sent(taxClassForm, undefined, named)).toMatchObject({ tax_class_name: 'Overseas' });
  });

  // A name that was filled in from the first code is replaced when a second one is chosen. A name
  // that was stored with the record is kept, even though its code changes.
  test('is not named for a code that was only passed on the way to another', () => {
    const passed = { tax_class: 'SALESGSTACC' };
    expect(sent(taxClassForm, undefined, passed, exports)).toMatchObject({
      tax_class_name: 'Export With Payment',
    });
    const stored = { id: 9, tax_class_name: 'Local GST', ...passed };
    expect(sent(taxClassForm, stored, exports)).toMatchObject({ tax_class_name: 'Local GST' });
  });

  // The codes belong to one side, so changing the side empties the code but not the name or the
  // taxes. The stored list has a blank and an empty item: "3, 5,,7" counts as 3 taxes and is sent
  // as "3,5,7". An unknown code such as OLDACC survives when nothing is changed.
  test('keeps all but its code when its side is changed', () => {
    const stored = {
      id: 12,
      sp_type: '1',
      tax_class: 'OLDACC',
      tax_class_name: 'Counter',
      tax_ids: '3, 5,,7',
    };
    const row = taxClassList.row({ ...stored, is_default: 1, is_active: 0 }, 1, []);
    expect(row).toMatchObject({
      title: 'Counter (Purchase)',
      subtitle: 'Code: OLDACC (OLDACC) • Ledger: -',
      amount: '3 Taxes • 0 Exp',
      badge: 'Default',
    });
    expect(sent(taxClassForm, stored, {})).toMatchObject({ tax_class: 'OLDACC', tax_ids: '3,5,7' });
    expect(sent(taxClassForm, stored, { sp_type: '2' })).toMatchObject({
      sp_type: 2,
      tax_class: '',
      tax_class_name: 'Counter',
      tax_ids: '3,5,7',
    });
  });
});

describe('a print format', () => {
  const stored = { id: 3, format: 'A5', page_width: '148.5', page_height: 0 };

  // Only a change of format to a named paper sets the measures. Turning the orientation leaves 210
  // by 297 alone, and switching to custom keeps the figures already there, including a stored
  // height of 0.
  test.each([
    [undefined, { orientation: 'L' }, [210, 297]],
    [undefined, { format: 'A5' }, [297, 210]],
    [undefined, { format: 'C', page_width: '0' }, [0, 297]],
    [stored, { orientation: 'L' }, [148.5, 0]],
    [stored, { format: 'C' }, [148.5, 0]],
    [stored, { format: 'A4' }, [210, 297]],
  ])('opened on %j and changed to %j', (format, changes, [page_width, page_height]) => {
    expect(sent(printFormatForm, format, changes)).toMatchObject({ page_width, page_height });
  });

  // Three cases meet here: a missing field takes the default, a stored margin of 0 stays 0, and an
  // emptied or unreadable entry is sent as 0 instead of the default. A negative margin is let
  // through. As toEqual is used, an id in the body would make this fail.
  test('is sent without its id, and with 0 for what is no number', () => {
    const slip = {
      id: 3,
      vou_name_s: 'Old',
      format_name: 'Slip',
      orientation: '',
      margin_left: 0,
    };
    const margins = { margin_top: '', margin_right: 'abc', margin_bottom: '-3' };
    expect(sent(printFormatForm, slip, margins)).toEqual({
      vou_name_s: 'Old',
      format_name: 'Slip',
      format_type: 0,
      orientation: 'P',
      format: 'A4',
      page_width: 210,
      page_height: 297,
      margin_top: 0,
      margin_right: 0,
      margin_bottom: -3,
      margin_left: 0,
      watermark_image: 1,
      watermark_opacity: 0.03,
      watermark_width: 120,
      watermark_height: 45,
    });
  });

  // The subtitle replaces a width of 0 by 210, while the details show the stored 0. Without a
  // name, the question before deleting falls back to the id.
  test('is named where it has no name', () => {
    const format = { id: 12, vou_name_s: 'Sale', format: 'C', page_width: 0, page_height: '80.0' };
    const row = printFormatList.row(format, 1, []);
    expect(row.title).toBe('Sales Invoice (Sale)');
    expect(row.subtitle).toBe('Default • Custom (210×80 mm) • Portrait');
    expect(detail(row, 'Page Size')).toBe('Custom (0×80 mm)');
    expect(printFormatList.texts?.deleteQuestion?.(format)).toContain('"#12"');
  });
});

test('a voucher type that is not in the table goes by its code', () => {
  expect([voucherTypeName('Grn'), voucherTypeName('BCPmt')]).toEqual(['GRN', 'BCPmt']);
});
