import { settingsOutline } from 'ionicons/icons';
import { useId, useState } from 'react';
import { textOf } from '@/core/answers';
import { DigitsInput, TextInput } from '../form/controls';
import { IconButton } from '../IconButton';
import styles from './NumberRow.module.css';
import { fullNumber, type VoucherNumber } from './voucher-number';

export interface NumberRowProps {
  /** For the control itself, so that the label of the field belongs to it. */
  id: string;
  disabled?: boolean;
  number: VoucherNumber;
  /** To choose from, the present one among them; none where it is typed. */
  prefixes: readonly string[];
  /** Left out where the service alone gives the number within the series. */
  numberLabel?: string;
  placeholder?: string;
  /** Names the button that unfolds the two fields. */
  buttonLabel?: string;
  change: (part: 'trans_prefix' | 'trans_no', text: string) => void;
}

/** Shows a voucher's number; its series and the number within it unfold under the button. */
export function NumberRow({
  id,
  disabled,
  number,
  prefixes,
  numberLabel,
  placeholder = 'No.',
  buttonLabel = 'Edit series or number',
  change,
}: NumberRowProps) {
  const { trans_prefix, trans_no } = number;
  const [isOpen, setOpen] = useState(false);
  const panel = useId();
  return (
    <>
      <div className={styles.row}>
        <output id={id} className={styles.number}>
          {fullNumber(number)}
        </output>
        <IconButton
          icon={settingsOutline}
          label={buttonLabel}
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
            {prefixes.length > 0 ? (
              <select
                id={`${panel}-prefix`}
                className="nv-input"
                value={trans_prefix}
                disabled={disabled}
                onChange={(event) => change('trans_prefix', event.currentTarget.value)}
              >
                {prefixes.map((choice) => (
                  <option key={choice} value={choice}>
                    {choice || 'No prefix'}
                  </option>
                ))}
              </select>
            ) : (
              <TextInput
                id={`${panel}-prefix`}
                placeholder="Prefix"
                disabled={disabled}
                value={trans_prefix}
                change={(text) => change('trans_prefix', text)}
              />
            )}
          </label>
          {numberLabel && (
            <label htmlFor={`${panel}-number`}>
              <span>{numberLabel}</span>
              <DigitsInput
                id={`${panel}-number`}
                placeholder={placeholder}
                disabled={disabled}
                value={textOf(trans_no)}
                change={(text) => change('trans_no', text)}
              />
            </label>
          )}
        </div>
      )}
    </>
  );
}
