import { IonSpinner } from '@ionic/react';
import { createContext, useContext } from 'react';
import { NumberInput } from '../form/controls';
import type { CustomFieldProps } from '../form/fields';
import styles from './DistanceInput.module.css';
import type { EBillValues } from './e-bill-entries';

/** How the sheet around finds the distance between its pincodes. */
export const DistanceFinder = createContext({ isMeasuring: false, measure: () => {} });

/** The kilometres that the goods travel, typed or worked out by the service. */
export function DistanceInput({
  id,
  values,
  disabled,
  error,
  change,
}: CustomFieldProps<EBillValues>) {
  const { isMeasuring, measure } = useContext(DistanceFinder);
  return (
    <div className={styles.distance}>
      <NumberInput
        id={id}
        disabled={disabled}
        aria-invalid={error ? true : undefined}
        // Left empty it shows what is missing.
        data-no-auto-zero
        placeholder="Distance in Km"
        value={values.trans_distance}
        change={(typed) => change('trans_distance', typed)}
      />
      <button type="button" className="nv-button" disabled={isMeasuring} onClick={measure}>
        {isMeasuring && <IonSpinner name="circular" aria-hidden="true" />}
        Auto Calc
      </button>
    </div>
  );
}
