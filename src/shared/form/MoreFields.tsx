/*
 * Puts further fields behind a button that folds them in and out. The owner keeps `isShown`;
 * folded fields are not drawn at all, but their values stay with the owner and return unchanged.
 */
import { FormFields, type FormFieldsProps } from './FormFields';
import styles from './FormFields.module.css';

interface MoreFieldsProps<Values> extends FormFieldsProps<Values> {
  isShown: boolean;
  onShow: (isShown: boolean) => void;
}

/** The rarer fields of a section, behind "Show More". */
export function MoreFields<Values extends object>({
  isShown,
  onShow,
  ...fields
}: MoreFieldsProps<Values>) {
  return (
    <>
      <button
        type="button"
        className={`nv-link ${styles.more}`}
        aria-expanded={isShown}
        onClick={() => onShow(!isShown)}
      >
        {isShown ? 'Show Less' : 'Show More'}
      </button>
      {isShown && <FormFields {...fields} />}
    </>
  );
}
