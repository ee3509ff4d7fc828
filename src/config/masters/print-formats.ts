/*
 * Describes the print formats: the paper, margins and watermark used for a type of voucher. A
 * stored format is opened as text entries, with the defaults of newFormat filling what is absent,
 * and is converted back to numbers when it is sent. Choosing a named paper fills in the page
 * measures and locks them, whereas the custom size leaves them to the user. The same paper table
 * feeds both the choice in the form and this filling in. The list shows stored records directly,
 * with fallbacks of its own, and opens the form built from the description above it.
 */
import { textOf } from '@/core/answers';
import { type DecimalInput, toNumber } from '@/core/decimal';
import type { RecordId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import type { NumberField } from '@/shared/form/fields';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { withChosen } from '@/shared/form/options';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { printFormatVoucherCodes, voucherTypeName } from './voucher-types';

export interface PaperSize {
  /**
   * The value is what is stored in a record's format, and it is compared exactly when the measures
   * are looked up.
   */
  value: string;
  label: string;
  /** In millimetres. A custom size has none: the user's own figures stay. */
  width?: number;
  /**
   * Give both measures or neither. Only the width is tested before the two are copied, so a width
   * alone would put the text "undefined" into the height.
   */
  height?: number;
}

export const paperSizes: readonly PaperSize[] = [
  { value: 'A4', label: 'A4', width: 210, height: 297 },
  // Not the measures of the sheet: the stored formats of this name carry these.
  { value: 'A5', label: 'A5', width: 297, height: 210 },
  { value: 'C', label: 'Custom' },
];

/** The page on which the vouchers of one type are printed. Lengths are in millimetres. */
interface PrintFormat {
  id: RecordId;
  vou_name_s?: string | null;
  format_name?: string | null;
  /** 0 a whole page, 1 a sticker with a QR code. */
  format_type?: number | string | null;
  /** P or L. */
  orientation?: string | null;
  /** The paper: A4, A5, or C for a size of its own. */
  format?: string | null;
  page_width?: DecimalInput;
  page_height?: DecimalInput;
  margin_top?: DecimalInput;
  margin_right?: DecimalInput;
  margin_bottom?: DecimalInput;
  margin_left?: DecimalInput;
  /** 1 prints a watermark. */
  watermark_image?: number | string | null;
  watermark_opacity?: DecimalInput;
  watermark_width?: DecimalInput;
  watermark_height?: DecimalInput;
}

/**
 * Every field but the id is held as text while it is edited, numbers and flags included. A field
 * added to PrintFormat is therefore demanded in newFormat and in start by the compiler.
 */
type FormatEntries = Record<Exclude<keyof PrintFormat, 'id'>, string>;

/**
 * These values are used in three ways: as the entries of a new format, as the replacement for
 * fields a stored one lacks, and as the placeholders of the measure fields. Changing one affects
 * all three.
 */
const newFormat: FormatEntries = {
  vou_name_s: '',
  format_name: '',
  format_type: '0',
  orientation: 'P',
  format: 'A4',
  page_width: '210',
  page_height: '297',
  margin_top: '5',
  margin_right: '5',
  margin_bottom: '5',
  margin_left: '10',
  watermark_image: '1',
  watermark_opacity: '0.03',
  watermark_width: '120',
  watermark_height: '45',
};

const custom = 'C';

const vouchers = printFormatVoucherCodes.map(({ code, name }) => ({
  value: code,
  label: `${name} (${code})`,
}));

/** What is typed is sent as it stands: the service sets no range. */
function measureField(key: keyof FormatEntries, label: string): NumberField<FormatEntries> {
  // The placeholder shows the default, such as 5 for the top margin, but an emptied field does not
  // return to it: it is sent as 0. The sign is allowed, so -3 can be entered.
  return {
    kind: 'number',
    key,
    label,
    placeholder: newFormat[key],
    signed: true,
    width: 'quarter',
  };
}

/**
 * Locks width and height for any format other than custom, including a stored one that is not in
 * the paper table.
 */
const isPaper = ({ format }: FormatEntries) => format !== custom;

export const printFormatForm: MasterForm<FormatEntries, PrintFormat> = {
  noun: 'Print Format',
  path: 'print-formats',
  name: 'format_name',
  start(format) {
    // Only null and undefined give way to the default. A stored 0 becomes "0" and an empty string
    // stays empty, so a height of 0 is not turned into 297. Orientation and format also replace an
    // empty string, because the form requires a choice for both.
    const given = (key: keyof FormatEntries) => textOf(format?.[key] ?? newFormat[key]);
    return {
      vou_name_s: given('vou_name_s'),
      format_name: given('format_name'),
      format_type: given('format_type'),
      orientation: given('orientation') || newFormat.orientation,
      format: given('format') || newFormat.format,
      page_width: given('page_width'),
      page_height: given('page_height'),
      margin_top: given('margin_top'),
      margin_right: given('margin_right'),
      margin_bottom: given('margin_bottom'),
      margin_left: given('margin_left'),
      watermark_image: given('watermark_image'),
      watermark_opacity: given('watermark_opacity'),
      watermark_width: given('watermark_width'),
      watermark_height: given('watermark_height'),
    };
  },
  follow({ format }, changed) {
    // Choosing A5 enters 297 and 210. The custom size has no width and returns no changes, so the
    // former figures remain as a starting point. A change of any other field also returns nothing,
    // which keeps stored measures from being overwritten by those of their paper.
    const paper = paperSizes.find(({ value }) => value === format);
    if (changed !== 'format' || !paper?.width) return {};
    return { page_width: String(paper.width), page_height: String(paper.height) };
  },
  sections: () => [
    {
      title: 'Print Format Details',
      fields: [
        {
          kind: 'choice',
          key: 'vou_name_s',
          label: 'Voucher',
          required: true,
          placeholder: 'Select Voucher',
          // The present code is passed along with the table because a stored record may carry one
          // that the table does not list.
          options: ({ vou_name_s }) => withChosen(vouchers, vou_name_s),
        },
        {
          kind: 'text',
          key: 'format_name',
          label: 'Format Name',
          required: true,
          placeholder: 'Format Name',
        },
        {
          kind: 'segment',
          key: 'format_type',
          label: 'Format Type',
          required: true,
          options: [
            { value: '0', label: 'Regular' },
            { value: '1', label: 'QR Code Sticker' },
          ],
        },
      ],
    },
    {
      title: 'Page Setup',
      fields: [
        {
          kind: 'segment',
          key: 'orientation',
          label: 'Orientation',
          required: true,
          width: 'half',
          options: [
            { value: 'P', label: 'Portrait (Vertical)' },
            { value: 'L', label: 'Landscape (Horizontal)' },
          ],
        },
        {
          kind: 'segment',
          key: 'format',
          label: 'Page Format',
          required: true,
          width: 'half',
          options: paperSizes,
        },
        { ...measureField('page_width', 'Page Width (mm)'), disabledWhen: isPaper },
        { ...measureField('page_height', 'Page Height (mm)'), disabledWhen: isPaper },
      ],
    },
    {
      title: 'Margins (mm)',
      fields: [
        measureField('margin_top', 'Top'),
        measureField('margin_right', 'Right'),
        measureField('margin_bottom', 'Bottom'),
        measureField('margin_left', 'Left'),
      ],
    },
    {
      title: 'Watermark Settings',
      fields: [
        {
          kind: 'segment',
          key: 'watermark_image',
          label: 'Show Watermark ?',
          width: 'quarter',
          options: [
            { value: '0', label: 'No' },
            { value: '1', label: 'Yes' },
          ],
        },
        measureField('watermark_opacity', 'Opacity'),
        measureField('watermark_width', 'Width (mm)'),
        measureField('watermark_height', 'Height (mm)'),
      ],
    },
  ],
  checks: [
    missing('vou_name_s', 'Voucher is required.'),
    missing('format_name', 'Format Name is required.'),
    missing('orientation', 'Orientation is required.'),
    missing('format', 'Page Format is required.'),
  ],
  // The id given to body is left unused, so an update is sent without it, unlike in the HSN form.
  // An entry that is no number becomes 0: "abc" as a margin is sent as 0, not as the default.
  body: (entries) => ({
    vou_name_s: entries.vou_name_s,
    format_name: entries.format_name.trim(),
    format_type: toNumber(entries.format_type),
    orientation: entries.orientation,
    format: entries.format,
    page_width: toNumber(entries.page_width),
    page_height: toNumber(entries.page_height),
    margin_top: toNumber(entries.margin_top),
    margin_right: toNumber(entries.margin_right),
    margin_bottom: toNumber(entries.margin_bottom),
    margin_left: toNumber(entries.margin_left),
    watermark_image: toNumber(entries.watermark_image),
    watermark_opacity: toNumber(entries.watermark_opacity),
    watermark_width: toNumber(entries.watermark_width),
    watermark_height: toNumber(entries.watermark_height),
  }),
  texts: {
    alert: 'Validation Error',
    updateTitle: 'Edit Print Format',
    created: 'Print Format added successfully!',
    updated: 'Print Format updated successfully!',
    failed: 'Failed to save Print Format.',
  },
  notice: 2000,
  onFailure: (failure) => console.warn('Failed to save print format:', failure),
};

const PrintFormatForm = masterForm(printFormatForm);

export const printFormatList: ListDescription<PrintFormat> = {
  title: 'Print Formats',
  moduleCode: 'printFormats',
  noun: 'print format',
  searchPlaceholder: 'Search voucher or format name...',
  noticeDuration: 2500,
  texts: {
    // A format without a name is called by its id, for example "#12", so that the question still
    // tells which one is meant.
    deleteQuestion: ({ id, format_name }) =>
      `Are you sure you want to delete print format "${textOf(format_name) || `#${id}`}"?`,
    deleteFailed: 'Failed to delete Print Format.',
  },
  path: 'print-formats',
  row(format) {
    const code = textOf(format.vou_name_s);
    const name = textOf(format.format_name);
    const paper = textOf(format.format);
    // A missing paper is shown as A4, the same default that the form uses. A code that is not
    // known is shown as it stands.
    const size = paper === custom ? 'Custom' : paper || 'A4';
    const width = toNumber(format.page_width);
    const height = toNumber(format.page_height);
    const orientation = textOf(format.orientation) === 'L' ? 'Landscape' : 'Portrait';
    const isSticker = textOf(format.format_type) === '1';
    // The order has to match the label "T/R/B/L" below, since the figures are joined without names
    // of their own.
    const margins = [
      format.margin_top,
      format.margin_right,
      format.margin_bottom,
      format.margin_left,
    ].map(toNumber);
    // The subtitle puts 210 and 297 in place of zero measures, while the page size in the details
    // gives the figures as stored. A custom page of 0 by 80 thus reads 210×80 above and 0×80
    // below.
    return {
      title: `${voucherTypeName(code)} (${code})`,
      subtitle: `${name || 'Default'} • ${size} (${width || 210}×${height || 297} mm) • ${orientation}`,
      amount: size,
      badge: isSticker ? 'QR Sticker' : 'Regular',
      badgeColor: isSticker ? 'tertiary' : 'primary',
      details: [
        { label: 'Format Name', value: name || '-' },
        { label: 'Format Type', value: isSticker ? 'QR Code Sticker' : 'Regular' },
        { label: 'Page Size', value: `${size} (${width}×${height} mm)` },
        { label: 'Orientation', value: orientation },
        { label: 'Margins (T/R/B/L)', value: `${margins.join(' / ')} mm` },
      ],
    };
  },
  canDelete: () => true,
  form: PrintFormatForm,
};

const PrintFormatList = listScreen(printFormatList);
export default PrintFormatList;
