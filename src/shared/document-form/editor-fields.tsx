/*
 * Turns a form's wording, the firm's settings and the lookups into the field descriptions by which
 * one line is edited: its figures, its HSN code and tax rates, and its remark. The functions keep
 * no state; each takes the line context and returns field objects whose callbacks are given the
 * entry as it stands. Amounts that follow from the figures are drawn as read-only inputs.
 */
import { textOf } from '@/core/answers';
import { finestPlaces } from '@/core/places';
import type { Field, NumberField } from '../form/fields';
import { withChosen } from '../form/options';
import styles from './DocumentFormSheet.module.css';
import { discountText, grossText } from './entered-line';
import { hsnRates } from './goods-rates';
import { keptFigureText, type LineContext, type LineEntry } from './line-entry';

type LineField = Field<LineEntry>;

/** Quantity, unit, price and discount, with what they come to. */
export function figureFields(context: LineContext): readonly LineField[] {
  const { form, lookups, settings } = context;
  const { editor, lines } = form;
  // A figure keeps to the firm's decimal places only where the form sets cutsFigures; otherwise
  // finestPlaces holds, whatever the firm has set.
  const figure = (
    key: 'qty' | 'price' | 'disc_per',
    label: string,
    firmPlaces: number,
  ): NumberField<LineEntry> => ({
    kind: 'number',
    key,
    label,
    placeholder: '0',
    places: lines.cutsFigures ? firmPlaces : finestPlaces,
    // An empty text is passed through as it is, so a cleared field is not handed to
    // keptFigureText.
    format: (text) => text && keptFigureText(key, text, context),
    width: 'half',
  });
  // A unit without a description repeats its name: PCS alone reads "PCS (PCS)".
  const units = lookups.units.map((unit) => {
    const name = textOf(unit.unit_name);
    return { value: textOf(unit.id), label: `${name} (${textOf(unit.description) || name})` };
  });
  return [
    { ...figure('qty', 'Quantity', settings.qty_decimal), required: true },
    {
      kind: 'choice',
      key: 'unit_id',
      label: editor.unit ?? 'Unit (UOM)',
      placeholder: 'Select Unit',
      // The entry's own unit goes along with its name, so that one missing from the lookups can
      // still be shown as chosen.
      options: ({ unit_id, unit_name }) => withChosen(units, unit_id, unit_name),
      width: 'half',
    },
    {
      ...figure('price', editor.price, settings.amount_decimal),
      required: true,
      placeholder: '0.00',
    },
    figure('disc_per', 'Discount (%)', settings.percentage_decimal),
    workedOut('disc_amount', editor.discount, (entry) => discountText(entry, context)),
    workedOut('under', editor.gross, (entry) => grossText(entry, context)),
  ];
}

/** An amount that follows from the others and cannot be typed. */
function workedOut(
  key: 'disc_amount' | 'under',
  label: string,
  text: (entry: LineEntry) => string,
): LineField {
  return {
    kind: 'custom',
    key,
    label,
    width: 'half',
    // The text is worked out from the entry at each drawing, so it follows the figures without
    // being stored. tabIndex -1 keeps the field out of the way of the Tab key.
    render: ({ id, values }) => (
      <input
        id={id}
        className={`nv-input ${styles.workedOut}`}
        readOnly
        tabIndex={-1}
        value={`₹${text(values)}`}
      />
    ),
  };
}

const slots = [
  ['tax_1_per', 'IGST (%)'],
  ['tax_2_per', 'CGST (%)'],
  ['tax_3_per', 'SGST (%)'],
  ['tax_4_per', 'CESS (%)'],
] as const;

/** The HSN code and the rates, as far as the document lets them be chosen. */
export function taxFields(context: LineContext): readonly LineField[] {
  const { form, lookups } = context;
  // Without tax rules in the editor both are false, and the list comes back empty.
  const { hsn = false, rates = false } = form.editor.tax ?? {};
  // With rates set to 'shown' the rate fields are read-only, and the HSN options tell the rate
  // instead; with any other truthy value they can be typed.
  const isFixed = rates === 'shown';
  const codes = lookups.hsn.map((row) => {
    const code = textOf(row.hsn) || textOf(row.hsn_code);
    const description = textOf(row.description);
    // Code 1006 with the description Rice reads "1006 (Rice)" where rates can be typed, and "1006
    // - Rice (GST 5%)" where they are fixed and hsnRates gives 5.
    if (!isFixed) return { value: code, label: description ? `${code} (${description})` : code };
    const name = description ? `${code} - ${description}` : code;
    return { value: code, label: `${name} (GST ${hsnRates(row, context).gst}%)` };
  });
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
      width: 'quarter',
    }),
  );
  return [...(hsn ? [hsnField] : []), ...(rates ? rateFields : [])];
}

export function remarkFields({ form }: LineContext): readonly LineField[] {
  const { placeholder } = form.editor.remark;
  return [
    { kind: 'long-text', key: 'item_remark', label: 'Remark', placeholder, rows: 3, width: 'full' },
  ];
}
