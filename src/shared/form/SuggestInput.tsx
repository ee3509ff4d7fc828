import { useEffect, useRef, useState } from 'react';
import { TextInput, type TextInputProps } from './controls';
import styles from './SuggestInput.module.css';

export interface SuggestInputProps extends TextInputProps {
  /** The best ones first; no more than eight are shown. */
  suggestions: readonly string[];
  /** For searches that are wanted only while somebody looks. */
  onOpenChange?: (isOpen: boolean) => void;
}

/** A text field that offers names and takes any other as well. */
export function SuggestInput({ suggestions, onOpenChange, change, ...rest }: SuggestInputProps) {
  const [isOpen, setOpen] = useState(false);
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const show = (open: boolean) => {
    clearTimeout(closing.current);
    setOpen(open);
    onOpenChange?.(open);
  };
  useEffect(() => () => clearTimeout(closing.current), []);

  return (
    <>
      <TextInput
        autoComplete="off"
        {...rest}
        change={(text) => {
          show(true);
          change(text);
        }}
        onFocus={() => show(true)}
        onBlur={() => {
          closing.current = setTimeout(() => show(false), 150);
        }}
      />
      {isOpen && suggestions.length > 0 && (
        <ul className={styles.suggestions} aria-label="Suggestions">
          {suggestions.slice(0, 8).map((name) => (
            <li key={name}>
              <button
                type="button"
                tabIndex={-1}
                onPointerDown={(event) => {
                  // By the time of a click the field has lost the focus, and the list is gone.
                  event.preventDefault();
                  change(name);
                  show(false);
                }}
              >
                {name}
              </button>
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
