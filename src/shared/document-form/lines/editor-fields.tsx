/*
 * Describes the fields of the line editor, each keyed by a property of the entry it edits. The
 * builders keep no state: lookups and settings come from the context, while options and shown
 * amounts are worked out from the entry whenever they are asked for. Typed figures are written by
 * `figureText`. Discount and gross go through the same calculation as `lineOf`, so the editor
 * shows what the finished line will hold.
 */
import { textOf } from '@/core/answers';
import { finestPlaces } from '@/core/decimal-places';
import type { Field, NumberField } from '../../form/fields';
import { withChosen } from '../../form/options';
import type { EditorRule, TaxChoice } from '../document-form';
import styles from '../document-form.module.css';
import { discountText, grossText } from './entered-line';
import { hsnRates } from './goods-rates';
import { figurePlaces, figureText, type LineContext, type LineEntry } from './line-entry';

type LineField = Field<LineEntry>;

/** Quantity, unit, price and discount of a product, with what they come to. */
export function figureFields(context: LineContext, editor: EditorRule): readonly LineField[] {
  return [
    { ...figureField('qty', 'Quantity', context), required: true },
    unitField(context, editor.unit),
    priceField(context, editor.price),
    discountRateField(context),
    discountField(context, editor.discount),
    grossField(context, editor.gross),
  ];
}

/**
 * With `fillsFigures`, quantity and percentage take their decimals from the settings; without it,
 * each figure may be as fine as `finestPlaces`.
 */
function figureField(
  key: keyof typeof figurePlaces,
  label: string,
  context: LineContext,
): NumberField<LineEntry> {
  const { form, settings } = context;
  return {
    kind: 'number',
    key,
    label,
    placeholder: '0',
    // A price is what was agreed on, whatever amounts are rounded to.
    places:
      form.lines.fillsFigures && key !== 'price'
        ? settings.typedPlaces[figurePlaces[key]]
        : finestPlaces,
    // An empty text is handed back as it is and does not reach `figureText`.
    format: (text) => text && figureText(key, text, context),
    width: 'half',
  };
}

export function unitField({ lookups }: LineContext, label = 'Unit (UOM)'): LineField {
  const units = lookups.units.map((unit) => {
    const code = textOf(unit.unit_name);
    const name = textOf(unit.description) || code;
    return { value: textOf(unit.id), label: code ? `${code} (${name})` : name };
  });
  return {
    kind: 'choice',
    key: 'unit_id',
    label,
    placeholder: 'Select Unit',
    // The entry's own unit is passed along, since a product may name one that the list lacks.
    options: ({ unit_id, unit_name }) => withChosen(units, unit_id, unit_name),
    width: 'half',
  };
}

export function priceField(context: LineContext, label: string): LineField {
  return { ...figureField('price', label, context), required: true, placeholder: '0.00' };
}

export function discountRateField(context: LineContext): LineField {
  return figureField('disc_per', 'Discount (%)', context);
}

/** Amounts that follow from the others. */
export function discountField(context: LineContext, label: string): LineField {
  // The entry holds a fixed discount as agreed for the whole line, so this shows the share of the
  // current quantity: 100 agreed on for 10 pieces comes to 40 for 4.
  return shownField('disc_amount', label, (entry) => `₹${discountText(entry, context)}`);
}

export function grossField(context: LineContext, label: string): LineField {
  // An entry has no property for the gross amount, so `under` merely serves as the key; its value,
  // a whole line, is not what is rendered.
  return shownField('under', label, (entry) => `₹${grossText(entry, context)}`);
}

/** What is the same for every line of a kind. */
export function fixedField(key: 'qty' | 'isLedger', label: string, text: string): LineField {
  return shownField(key, label, () => text);
}

/** Something that cannot be typed. */
function shownField(
  key: keyof LineEntry,
  label: string,
  text: (entry: LineEntry) => string,
): LineField {
  return {
    kind: 'custom',
    key,
    label,
    width: 'half',
    render: ({ id, values }) => (
      <input
        id={id}
        className={`nv-input ${styles.workedOut}`}
        readOnly
        tabIndex={-1}
        value={text(values)}
      />
    ),
  };
}

/**
 * `chargedRate` reads the first three slots as one GST rate, IGST if it is not 0, else the two
 * halves: 0, 9 and 9 make 18. Cess stays apart.
 */
const slots = [
  ['tax_1_per', 'IGST (%)'],
  ['tax_2_per', 'CGST (%)'],
  ['tax_3_per', 'SGST (%)'],
  ['tax_4_per', 'CESS (%)'],
] as const;

/** The HSN code and the rates, as far as the document lets them be chosen. */
export function taxFields(context: LineContext, tax?: TaxChoice): readonly LineField[] {
  const { lookups } = context;
  const { hsn = false, rates = false } = tax ?? {};
  // Rates that are only shown follow from the HSN code, so the slots are read-only and each code's
  // label tells its GST rate.
  const isFixed = rates === 'shown';
  const codes = lookups.hsn.map((row) => {
    const code = textOf(row.hsn) || textOf(row.hsn_code);
    const description = textOf(row.description);
    if (!isFixed) return { value: code, label: description ? `${code} (${description})` : code };
    const name = description ? `${code} - ${description}` : code;
    return { value: code, label: `${name} (GST ${hsnRates(row, context).gst}%)` };
  });
  // `chooseHsn` takes N/A as no code and sets the rates to 0, unless the list has a row for it.
  const options = [{ value: 'N/A', label: 'N/A' }, ...codes];
  const hsnField: LineField = {
    kind: 'choice',
    key: 'hsn_code',
    label: 'HSN Code',
    placeholder: 'Select HSN',
    options: ({ hsn_code }) => withChosen(options, hsn_code),
    width: 'full',
  };
  const rateFields = slots.map(
    ([key, label]): LineField => ({
      kind: 'number',
      key,
      label,
      placeholder: '0',
      readOnly: isFixed,
      format: (text) => text && figureText(key, text, context),
      width: 'quarter',
    }),
  );
  return [...(hsn ? [hsnField] : []), ...(rates ? rateFields : [])];
}

export function remarkFields(placeholder: string): readonly LineField[] {
  return [
    { kind: 'long-text', key: 'item_remark', label: 'Remark', placeholder, rows: 3, width: 'full' },
  ];
}
