/*
 * Draws the field for the firm code, kept in capitals, with an "Auto" button that appears once the
 * name holds more than blanks. Both the code and the flag for a hand-made one live in the draft
 * and are altered through change.
 */
import { TextInput } from '@/shared/form/controls';
import type { CustomFieldProps } from '@/shared/form/fields';
import type { AddFirmDraft } from './draft';
import styles from './FirmCodeInput.module.css';
import { abbreviateFirmCode } from './firm-code';

/** Made from the name until the user types a code; "Auto" makes it anew. */
export function FirmCodeInput({ id, values, error, change }: CustomFieldProps<AddFirmDraft>) {
  return (
    <div className={styles.field}>
      <TextInput
        id={id}
        placeholder="e.g. ABC"
        autoComplete="off"
        aria-required
        aria-invalid={error ? true : undefined}
        aria-describedby={error && `${id}-note`}
        clean={(text) => text.toUpperCase()}
        value={values.firmCode}
        change={(text) => change('firmCode', text)}
      />
      {values.firmName.trim() && (
        <button
          type="button"
          className={`nv-link ${styles.auto}`}
          title="Make the code from the name"
          onClick={() => {
            // This goes through the same change as typing does, so the flag is cleared after it,
            // to leave the code marked as not made by hand.
            change('firmCode', abbreviateFirmCode(values.firmName));
            change('isFirmCodeManual', false);
          }}
        >
          Auto
        </button>
      )}
    </div>
  );
}
