import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { TextInput, type TextInputProps } from './controls';
import { tellEntry } from './entry';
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
  const [marked, setMarked] = useState(-1);
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const show = (open: boolean) => {
    clearTimeout(closing.current);
    setOpen(open);
    setMarked(-1);
    onOpenChange?.(open);
  };
  const shown = isOpen ? suggestions.slice(0, 8) : [];
  const field = useRef<HTMLDivElement>(null);
  const choose = (name: string) => {
    tellEntry(field.current);
    change(name);
    show(false);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const name = shown[marked];
    if (event.key === 'ArrowDown') setMarked(Math.min(marked + 1, shown.length - 1));
    else if (event.key === 'ArrowUp') setMarked(Math.max(marked - 1, -1));
    else if (event.key === 'Enter' && name) choose(name);
    else if (event.key === 'Escape' && shown.length > 0) {
      // Closes the suggestions, not the form around them.
      event.stopPropagation();
      show(false);
    } else return;
    event.preventDefault();
  };
  useEffect(() => () => clearTimeout(closing.current), []);

  return (
    <div ref={field} className={styles.field}>
      <TextInput
        autoComplete="off"
        {...rest}
        change={(text) => {
          show(true);
          change(text);
        }}
        onKeyDown={onKeyDown}
        onFocus={() => show(true)}
        onBlur={() => {
          closing.current = setTimeout(() => show(false), 150);
        }}
      />
      {shown.length > 0 && (
        <ul className={styles.suggestions} aria-label="Suggestions">
          {shown.map((name, at) => (
            <li key={name}>
              <button
                type="button"
                tabIndex={-1}
                data-marked={at === marked || undefined}
                onPointerDown={(event) => {
                  // By the time of a click the field has lost the focus, and the list is gone.
                  event.preventDefault();
                  choose(name);
                }}
              >
                {name}
              </button>
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
