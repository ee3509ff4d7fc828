import { settingsOutline } from 'ionicons/icons';
import { useId, useState } from 'react';
import { textOf } from '@/core/answers';
import type { RecordId } from '@/core/record-id';
import { DigitsInput } from '../form/controls';
import { IconButton } from '../IconButton';
import styles from './NumberRow.module.css';

interface NumberRowProps {
  /** For the control itself, so that the label of the field belongs to it. */
  id: string;
  disabled?: boolean;
  /** The whole number, as it is printed. */
  full: string;
  prefix: string;
  /** To choose from, the present one among them. */
  prefixes: readonly string[];
  number: RecordId;
  numberLabel: string;
  change: (part: 'trans_prefix' | 'trans_no', text: string) => void;
}

/** Shows a voucher's number; its series and the number within it unfold under the button. */
export function NumberRow(props: NumberRowProps) {
  const { id, disabled, full, prefix, prefixes, number, numberLabel, change } = props;
  const [isOpen, setOpen] = useState(false);
  const panel = useId();
  return (
    <>
      <div className={styles.row}>
        <output id={id} className={styles.number}>
          {full || `${prefix}${number}`}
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
              {prefixes.map((choice) => (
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
