/*
 * Shows the number of a document in one row, with a button that unfolds a panel for the prefix and
 * the number within the series. Both inputs report through change under their own field names,
 * trans_prefix and trans_no, and the row is drawn from the values that come back. An empty prefix
 * is a choice of its own, labelled as no prefix.
 */
import { settingsOutline } from 'ionicons/icons';
import { useId, useState } from 'react';
import { textOf } from '@/core/answers';
import { DigitsInput } from '../form/controls';
import type { CustomFieldProps } from '../form/fields';
import { IconButton } from '../IconButton';
import type { DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';
import type { VoucherSeries } from './lookups';
import styles from './NumberRow.module.css';
import { prefixChoices } from './numbering';

interface NumberRowProps extends CustomFieldProps<DocumentValues> {
  series: readonly VoucherSeries[];
  form: DocumentForm;
  numberLabel: string;
}

/** Shows the document's number; its series and the number within it unfold under the button. */
export function NumberRow({
  id,
  values,
  disabled,
  change,
  series,
  form,
  numberLabel,
}: NumberRowProps) {
  // Only the folding is kept here. What is entered in the panel goes to the document at once, so
  // closing it loses nothing.
  const [isOpen, setOpen] = useState(false);
  // One generated id ties the button to the panel through aria-controls and, with a suffix, each
  // label to its input, so two such rows on a page cannot clash.
  const panel = useId();
  // These two also stand in for the full number. The row first takes the field that the form
  // names, or trans_number where it names none; if that is empty, it joins prefix and number, so
  // that "INV-" and 12 read INV-12.
  const { trans_prefix: prefix, trans_no: number } = values;
  return (
    <>
      <div className={styles.row}>
        <output id={id} className={styles.number}>
          {values[form.number.field ?? 'trans_number'] || `${prefix}${number}`}
        </output>
        <IconButton
          icon={settingsOutline}
          label="Configure prefix and number"
          aria-expanded={isOpen}
          aria-controls={panel}
          disabled={disabled}
          onClick={() => setOpen(!isOpen)}
        />
      </div>
      {isOpen && (
        <div id={panel} className={styles.panel}>
          <label htmlFor={`${panel}-prefix`}>
            <span>Prefix Series</span>
            <select
              id={`${panel}-prefix`}
              className="nv-input"
              value={prefix}
              disabled={disabled}
              onChange={(event) => change('trans_prefix', event.currentTarget.value)}
            >
              {prefixChoices(prefix, series, form).map((choice) => (
                <option key={choice} value={choice}>
                  {choice || 'No prefix'}
                </option>
              ))}
            </select>
          </label>
          <label htmlFor={`${panel}-number`}>
            <span>{numberLabel}</span>
            <DigitsInput
              id={`${panel}-number`}
              placeholder="No."
              disabled={disabled}
              value={textOf(number)}
              change={(text) => change('trans_no', text)}
            />
          </label>
        </div>
      )}
    </>
  );
}
