/*
 * Lets the user pick a day or step one day back or on. It keeps no day itself: typing and both
 * buttons call change, and the step counts from the day that the parent last gave.
 */
import { DateInput } from '@/shared/form/controls';
import { addDaysYmd } from '@/shared/report/periods';
import styles from './DayField.module.css';

interface DayFieldProps {
  id: string;
  /** YYYY-MM-DD or empty. */
  day: string;
  change: (day: string) => void;
}

/** A day to leaf through. */
export function DayField({ id, day, change }: DayFieldProps) {
  return (
    <div className={styles.day}>
      <button type="button" className="nv-button" onClick={() => change(addDaysYmd(day, -1))}>
        Prev Day
      </button>
      <DateInput id={id} value={day} change={change} />
      <button type="button" className="nv-button" onClick={() => change(addDaysYmd(day, 1))}>
        Next Day
      </button>
    </div>
  );
}
