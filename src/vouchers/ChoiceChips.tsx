import styles from './ChoiceChips.module.css';

interface ChoiceChipsProps<Value extends string> {
  /** For screen readers: what the choices are about. */
  label: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  choose: (value: Value) => void;
}

/** Which part of what follows is in sight. */
export function ChoiceChips<Value extends string>({
  label,
  options,
  value: chosen,
  choose,
}: ChoiceChipsProps<Value>) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset does not wrap its buttons.
    <div role="group" aria-label={label} className={styles.chips}>
      {options.map(({ value, label }) => (
        <button
          key={value}
          type="button"
          className="nv-chip"
          aria-pressed={value === chosen}
          onClick={() => choose(value)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}
