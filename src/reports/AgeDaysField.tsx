import { NumberInput } from '@/shared/form/controls';
import styles from './AgeDaysField.module.css';

interface AgeDaysFieldProps {
  /** Of the first of them: the others follow it. */
  id: string;
  slots: readonly string[];
  change: (slots: readonly string[]) => void;
}

/** The days at which one age ends and the next begins. */
export function AgeDaysField({ id, slots, change }: AgeDaysFieldProps) {
  return (
    <div className={styles.days}>
      {slots.map((days, at) => (
        <NumberInput
          // biome-ignore lint/suspicious/noArrayIndexKey: a slot is known by its place alone.
          key={at}
          id={at === 0 ? id : undefined}
          aria-label={`Age Days ${at + 1}`}
          data-stays-empty
          placeholder={`D${at + 1}`}
          value={days}
          change={(typed) => change(slots.map((slot, other) => (other === at ? typed : slot)))}
        />
      ))}
    </div>
  );
}
