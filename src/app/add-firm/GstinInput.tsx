/*
 * Draws the GSTIN field, whose text passes through cleanGstin before it reaches the draft. The
 * status message from the draft appears below it only while the field has no error, so the user
 * never sees both a finding and a complaint from here.
 */
import { TextInput } from '@/shared/form/controls';
import type { CustomFieldProps } from '@/shared/form/fields';
import type { AddFirmDraft } from './draft';
import styles from './GstinInput.module.css';
import { cleanGstin } from './gstin';

export function GstinInput({ id, values, error, change }: CustomFieldProps<AddFirmDraft>) {
  return (
    <>
      <TextInput
        id={id}
        placeholder="e.g. 24ABCDE1234F1Z5"
        autoComplete="off"
        spellCheck={false}
        aria-required
        aria-invalid={error ? true : undefined}
        aria-describedby={`${id}-note`}
        clean={cleanGstin}
        value={values.tinNo}
        change={(text) => change('tinNo', text)}
      />
      {!error && values.gstinStatusMsg && (
        <p id={`${id}-note`} className={styles.found} role="status">
          {values.gstinStatusMsg}
        </p>
      )}
    </>
  );
}
