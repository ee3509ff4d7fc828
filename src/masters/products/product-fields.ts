/*
 * Describes the four sections of the product form from the service's lists, the stored record and
 * the firm's settings. `figure` makes the number fields and `record` the choices from other lists,
 * while fixed choices and texts are written out in place. Nothing is kept between calls, so the
 * fields have to be built again once a list has been read.
 */
import { textOf } from '@/core/answers';
import { finestPlaces } from '@/core/decimal-places';
import { type Party, partyLabel } from '@/core/party';
import type { HsnCode, Item, Unit } from '@/core/product';
import type { FirmSettingsSummary } from '@/core/settings';
import { stockEffectOptions } from '@/core/stock-effect';
import type { ChoiceField, Field, NumberField, Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import type { CategoryOption } from './category-tree';
import {
  decimalsOf,
  formatFigure,
  hasSerials,
  type ProductEntries,
  type ProductFigure,
} from './product-entries';

/** The lists of the service behind the choices; absent while they are read. */
export interface ProductLists {
  /**
   * Already in the order of the tree, with the depth written into each label, so they are offered
   * as they come.
   */
  categories: readonly CategoryOption[] | undefined;
  /**
   * unitOption makes the choices from these.
   */
  units: readonly Unit[] | undefined;
  /**
   * hsnOption makes the choices from these, with the code itself as the value.
   */
  hsnCodes: readonly HsnCode[] | undefined;
  suppliers: readonly Party[] | undefined;
}

/**
 * The order within each section is the order in which its fields are listed.
 */
export interface ProductFields {
  details: readonly Field<ProductEntries>[];
  pricing: readonly Field<ProductEntries>[];
  tax: readonly Field<ProductEntries>[];
  stock: readonly Field<ProductEntries>[];
}

/** The fields of each section; `stored` names what the record holds and the lists may not. */
export function productFields(
  { categories, units, hsnCodes, suppliers }: ProductLists,
  stored: Item | undefined,
  settings: FirmSettingsSummary,
): ProductFields {
  // One maker for prices, percentages and quantities; the key alone decides the decimals.
  const figure = (key: ProductFigure, label: string): NumberField<ProductEntries> => {
    // The decimals in which the figure is written, used for the placeholder and for formatting.
    // How finely it may be typed is a separate number: the finest places for the two prices, and
    // the firm's typedPlaces for the rest.
    const places = decimalsOf(key, settings);
    return {
      kind: 'number',
      key,
      label,
      // A price may be finer than the amounts that the firm writes.
      places: key.endsWith('_price') ? finestPlaces : decimalsOf(key, settings.typedPlaces),
      placeholder: formatFigure(0, places),
      // Fills up but does not cut: with two places "12.5" becomes "12.50" and "1.005" stays. Text
      // that is no number empties the field.
      format: (text) => formatFigure(text, places),
      width: 'quarter',
    };
  };
  // The unit, HSN code and supplier spread a choice made by `record` and then add to it or replace
  // its width, so the spread has to come first. The supplier is shown only while hasSerials holds.
  // Its stored label falls back from one name to the other and then to its id, as in "Supplier
  // #9".
  return {
    details: [
      {
        kind: 'text',
        key: 'item_name',
        label: 'Product Name',
        required: true,
        placeholder: 'Tap to Enter',
        width: 'full',
      },
      {
        kind: 'text',
        key: 'item_code',
        label: 'Product Code',
        placeholder: 'e.g. P001',
        width: 'half',
      },
      {
        kind: 'choice',
        key: 'is_kit',
        label: 'Product Type',
        options: [
          { value: '0', label: 'Standard Product' },
          { value: '1', label: 'Product Kit (Combo)' },
        ],
        width: 'half',
      },
      record(
        'category_id',
        'Category',
        'Select Category',
        stored?.category_name,
        categories,
        (row) => ({
          value: row.id,
          label: row.label,
        }),
      ),
      {
        ...record('unit_id', 'Unit', 'Select Unit', stored?.unit_name, units, unitOption),
        required: true,
      },
      {
        kind: 'choice',
        key: 'con_unit',
        label: 'Conversion Unit',
        options: [
          { value: '0', label: 'No' },
          { value: '1', label: 'Yes' },
        ],
        width: 'half',
      },
      {
        kind: 'long-text',
        key: 'description',
        label: 'Description',
        placeholder: 'Product details / specifications',
        rows: 2,
        width: 'full',
      },
    ],
    pricing: [
      figure('sales_price', 'Sales Price'),
      figure('purchase_price', 'Purchase Price'),
      figure('defualt_disc', 'Discount (%)'),
    ],
    tax: [
      {
        ...record('hsn_code', 'HSN Code', 'Select HSN Code', '', hsnCodes, hsnOption),
        width: 'full',
      },
      figure('tax_1_per', 'IGST (%)'),
      figure('tax_2_per', 'CGST (%)'),
      figure('tax_3_per', 'SGST (%)'),
      figure('tax_4_per', 'CESS (%)'),
    ],
    stock: [
      {
        kind: 'choice',
        key: 'stock_eff',
        label: 'Stock Effect',
        options: stockEffectOptions,
        width: 'full',
      },
      {
        ...record(
          'preferred_supplier_id',
          'Preferred Supplier',
          'Select Supplier',
          textOf(stored?.preferred_supplier_name) ||
            textOf(stored?.supplier_name) ||
            `Supplier #${textOf(stored?.preferred_supplier_id)}`,
          suppliers,
          (supplier) => ({ value: textOf(supplier.id), label: partyLabel(supplier, 'Supplier') }),
        ),
        width: 'full',
        shownWhen: hasSerials,
      },
      figure('min_stock_qty', 'Min. Stock'),
      figure('max_stock_qty', 'Max. Stock'),
    ],
  };
}

/** The choice of a record of another list, or of none. */
function record<Row>(
  key: 'category_id' | 'unit_id' | 'hsn_code' | 'preferred_supplier_id',
  label: string,
  placeholder: string,
  storedLabel: string | null | undefined,
  rows: readonly Row[] | undefined,
  optionOf: (row: Row) => Option,
): ChoiceField<ProductEntries> {
  // Tells a list that is still being read from one that came back empty: only the first says
  // 'Loading...', the second shows the placeholder.
  const none = { value: '', label: rows ? placeholder : 'Loading...' };
  // The empty choice stands first, and it is the only one until the rows are there.
  const options = [none, ...(rows ?? []).map(optionOf)];
  return {
    kind: 'choice',
    key,
    label,
    // Worked out from the current entries, because the chosen value may be missing from the list,
    // or the list not read yet. withChosen is given that value and the label that the stored
    // record had for it.
    options: (entries) => withChosen(options, entries[key], storedLabel ?? ''),
    width: 'half',
  };
}

/** "[BOX] Boxes"; a unit without a code goes by its name alone. */
export function unitOption({ id, unit_name, description }: Unit): Option {
  // The field called unit_name holds the short code, and the description holds the full name.
  const code = textOf(unit_name);
  // Without a description the code serves twice, so PCS reads "[PCS] PCS".
  const text = textOf(description) || code;
  // The id becomes text, as option values are: 2 gives '2'.
  return { value: textOf(id), label: code ? `[${code}] ${text}` : text };
}

/**
 * The value is the code and not a record id, because the entries hold hsn_code and
 * followProductChange finds the rates by it.
 */
function hsnOption({ hsn, description }: HsnCode): Option {
  const code = textOf(hsn);
  const text = textOf(description);
  // The dash is written only when a description follows; otherwise the label is the bare code.
  return { value: code, label: text ? `${code} - ${text}` : code };
}
