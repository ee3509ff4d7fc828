import { useState } from 'react';
import type { Option, TicksField } from './fields';
import styles from './TicksInput.module.css';

interface TicksInputProps extends Pick<TicksField<never>, 'unlisted' | 'folded'> {
  id: string;
  disabled: boolean;
  /** The element that names the field. */
  labelId: string;
  'aria-describedby'?: string | undefined;
  options: readonly Option[];
  value: readonly string[];
  change: (value: readonly string[]) => void;
}

/** Several of a list, kept in the order in which they were ticked. */
export function TicksInput(props: TicksInputProps) {
  const { id, disabled, labelId, options, value, change, unlisted, folded, ...described } = props;
  const [isOpen, setOpen] = useState(false);
  const isListed = (each: string) => options.some((option) => String(option.value) === each);
  const others = unlisted ? value.filter((each) => !isListed(each)) : [];
  const shown: readonly Option[] = [
    ...options,
    ...others.map((each) => ({ value: each, label: unlisted?.(each) ?? each })),
  ];
  const chosen = shown.filter((option) => value.includes(String(option.value)));

  const list = (
    <fieldset
      {...described}
      aria-labelledby={labelId}
      // Takes the focus from a press between the ticks, so that it stays within the open list.
      tabIndex={folded ? -1 : undefined}
      className={styles.list}
    >
      {shown.map((option) => {
        const key = String(option.value);
        return (
          <label key={key}>
            <input
              type="checkbox"
              className="nv-tick"
              disabled={disabled || option.disabled}
              checked={value.includes(key)}
              onChange={({ currentTarget }) => {
                const rest = value.filter((each) => each !== key);
                change(currentTarget.checked ? [...rest, key] : rest);
              }}
            />
            {option.label}
          </label>
        );
      })}
    </fieldset>
  );
  if (!folded) return list;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears the keys of what stands in it.
    <div
      className={styles.folded}
      onBlur={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget)) setOpen(false);
      }}
      onKeyDown={(event) => {
        if (event.key !== 'Escape' || !isOpen) return;
        // Closes the list, not the form around it.
        event.stopPropagation();
        event.currentTarget.querySelector('button')?.focus();
        setOpen(false);
      }}
    >
      <button
        type="button"
        id={id}
        className={`nv-input nv-choice ${styles.button}`}
        aria-labelledby={`${labelId} ${id}`}
        aria-expanded={isOpen}
        disabled={disabled}
        onClick={() => setOpen(!isOpen)}
      >
        <span className={chosen.length > 0 ? undefined : styles.none}>{folded(chosen)}</span>
      </button>
      {isOpen && list}
    </div>
  );
}
