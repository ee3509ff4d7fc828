/*
 * Describes the voucher series master: a form that sets how documents of a voucher type are
 * numbered, and a list of the series. Choosing a type also fills in its name, which is kept next
 * to the code and sent with it. The first number and the count of digits have usual values, which
 * serve as start, placeholder and fallback alike. The default series is picked out by one test,
 * used for both its lock and its badge.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { RecordId } from '@/core/record-id';
import { fyFormatOptions } from '@/shared/code-tables/numbering';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { withChosen } from '@/shared/form/options';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { locked } from './locked';
import { voucherTypeCodes, voucherTypeName } from './voucher-types';

/** How the service numbers the documents of one voucher type. */
interface VoucherSeries {
  id: RecordId;
  vou_name_s?: string | null;
  vou_name?: string | null;
  vou_prefix?: string | null;
  prefix_separator?: string | null;
  fy_format?: string | null;
  auto_start?: number | string | null;
  vou_no_digit?: number | string | null;
  is_default?: number | string | null;
  /** 0 once it is discontinued. */
  is_active?: number | string | null;
  created_at?: string | null;
}

/**
 * Numbers are held as text so that a field can be empty while it is edited; `body` fills in the
 * usual value for an empty one.
 */
interface SeriesEntries {
  vou_name_s: string;
  /** Goes along with the code; a stored name may differ from that of the table. */
  vou_name: string;
  vou_prefix: string;
  prefix_separator: string;
  fy_format: string;
  auto_start: string;
  vou_no_digit: string;
  is_default: string;
  is_active: string;
}

/**
 * Built once when the module loads, as the types do not depend on any entry.
 */
const voucherTypes = voucherTypeCodes.map(({ code, name }) => ({ value: code, label: name }));
/**
 * Used for the start, the placeholder, the body and the row, so that the number shown in an empty
 * field is the one that is sent.
 */
const firstNumber = 1;
const usualDigits = 4;

export const voucherSeriesForm: MasterForm<SeriesEntries, VoucherSeries> = {
  noun: 'Voucher Series',
  path: 'voucher-series',
  name: 'vou_prefix',
  // A separator that is undefined, as for a new series, starts as '/'. A stored null becomes ''
  // and a stored '' stays, so a series saved without a separator does not gain one when it is
  // opened. The other entries fall back on any empty text: year format 'yy-yy', number 1, 4
  // digits, not default, active.
  start: (series) => ({
    vou_name_s: textOf(series?.vou_name_s),
    vou_name: textOf(series?.vou_name),
    vou_prefix: textOf(series?.vou_prefix),
    // Blanks count in a separator, and none at all is one, too.
    prefix_separator:
      series?.prefix_separator === undefined ? '/' : (series.prefix_separator ?? ''),
    fy_format: textOf(series?.fy_format) || 'yy-yy',
    auto_start: textOf(series?.auto_start) || String(firstNumber),
    vou_no_digit: textOf(series?.vou_no_digit) || String(usualDigits),
    is_default: textOf(series?.is_default) || '0',
    is_active: textOf(series?.is_active) || '1',
  }),
  // Replaces the name only when the code itself changes, so a stored name that differs from the
  // table survives edits to other fields.
  follow: ({ vou_name_s }, changed) =>
    changed === 'vou_name_s' ? { vou_name: voucherTypeName(vou_name_s) } : {},
  sections: () => [
    {
      title: 'Voucher Series Information',
      fields: [
        {
          kind: 'choice',
          key: 'vou_name_s',
          label: 'Voucher Name',
          required: true,
          placeholder: 'Select Voucher Name',
          // Passes the stored name along with the code, so that the name kept in the record is at
          // hand for the chosen option and not just that of the table.
          options: ({ vou_name_s, vou_name }) => withChosen(voucherTypes, vou_name_s, vou_name),
        },
        {
          kind: 'text',
          key: 'vou_prefix',
          label: 'Prefix',
          placeholder: 'e.g. INV',
        },
        {
          kind: 'text',
          key: 'prefix_separator',
          label: 'Separator',
          placeholder: 'e.g. /',
        },
        {
          kind: 'choice',
          key: 'fy_format',
          label: 'Year Format',
          placeholder: 'Select Year Format',
          // The current format is handed over with the fixed ones, as a stored one need not be
          // among them.
          options: ({ fy_format }) => withChosen(fyFormatOptions, fy_format),
        },
        {
          kind: 'number',
          key: 'auto_start',
          label: 'Auto Start No.',
          placeholder: String(firstNumber),
          places: 0,
          staysEmpty: true,
        },
        {
          kind: 'number',
          key: 'vou_no_digit',
          label: 'Number of Digits',
          placeholder: String(usualDigits),
          places: 0,
          staysEmpty: true,
        },
        {
          kind: 'segment',
          key: 'is_default',
          label: 'Is Default?',
          options: [
            { value: '0', label: 'No' },
            { value: '1', label: 'Yes' },
          ],
        },
        {
          kind: 'segment',
          key: 'is_active',
          label: 'Is Active?',
          options: [
            { value: '1', label: 'Active' },
            { value: '0', label: 'Discontinue' },
          ],
        },
      ],
    },
  ],
  checks: [missing('vou_name_s', 'Voucher Name is required.')],
  // The separator is the one typed text that is not trimmed, since ' - ' and '-' are different
  // separators. Empty numbers go out as the usual ones: '' becomes 1 for the start and 4 for the
  // digits. A typed '0' is text that is not empty and goes out as 0. The name is looked up by its
  // code if the entry is empty.
  body: (entries, id) => ({
    ...(id && { id: Number(id) }),
    vou_name_s: entries.vou_name_s,
    vou_name: entries.vou_name || voucherTypeName(entries.vou_name_s),
    vou_prefix: entries.vou_prefix.trim(),
    prefix_separator: entries.prefix_separator,
    fy_format: entries.fy_format,
    auto_start: Number(entries.auto_start.trim() || firstNumber),
    vou_no_digit: Number(entries.vou_no_digit.trim() || usualDigits),
    is_default: Number(entries.is_default),
    is_active: Number(entries.is_active),
  }),
};

/**
 * Decides the lock and the badge together. Compares as text, so 1 and '1' count alike.
 */
function isDefaultSeries({ is_default }: VoucherSeries): boolean {
  return textOf(is_default) === '1';
}

const VoucherSeriesForm = masterForm(voucherSeriesForm);

export const voucherSeriesList: ListDescription<VoucherSeries> = {
  title: 'Voucher Series',
  moduleCode: 'voucher_series',
  noun: 'voucher series',
  searchPlaceholder: 'Search voucher name or prefix...',
  noticeDuration: 1800,
  texts: {
    // Names the series by its voucher type, as the prefix may be empty; the code steps in when
    // there is no name.
    deleteQuestion: ({ vou_name, vou_name_s }) =>
      `Are you sure you want to delete voucher series for "${textOf(vou_name) || textOf(vou_name_s)}"?`,
    deleted: 'Voucher series deleted successfully!',
    loadFailed: 'Failed to load voucher series:',
  },
  path: 'voucher-series',
  row(series) {
    const code = textOf(series.vou_name_s);
    const prefix = textOf(series.vou_prefix);
    // Missing, zero and unreadable values alike show the usual number, since Number gives NaN or 0
    // for them and both are falsy. A stored '25' shows as '25', and '007' as '7'.
    const start = String(Number(series.auto_start) || firstNumber);
    const digits = String(Number(series.vou_no_digit) || usualDigits);
    const isDefault = isDefaultSeries(series);
    // Anything but 1 counts as discontinued in the row, a missing flag included.
    const isActive = textOf(series.is_active) === '1';
    // The badge shows this only for a series that is not the default; for the default one it is
    // found in the details.
    const status = isActive ? 'Active' : 'Discontinue';
    return {
      title: `${textOf(series.vou_name) || voucherTypeName(code)} (${code})`,
      subtitle: `Prefix: ${prefix || 'No prefix'} • Digits: ${digits} • Start: ${start}`,
      amount: isDefault ? 'Default' : isActive ? 'Active' : 'Inactive',
      date: formatDate(series.created_at, ''),
      badge: isDefault ? 'Default' : status,
      badgeColor: isDefault ? 'success' : isActive ? 'primary' : 'medium',
      details: [
        { label: 'Prefix', value: prefix || '-' },
        { label: 'Separator', value: series.prefix_separator || '-' },
        { label: 'Year Format', value: textOf(series.fy_format) || '-' },
        { label: 'Auto Start', value: start },
        { label: 'Digits', value: digits },
        { label: 'Default', value: isDefault ? 'Yes' : 'No' },
        { label: 'Status', value: status },
      ],
    };
  },
  ...locked(isDefaultSeries, 'Notice', 'Default voucher series'),
  form: VoucherSeriesForm,
};

const VoucherSeriesList = listScreen(voucherSeriesList);
export default VoucherSeriesList;
