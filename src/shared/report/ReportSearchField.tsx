/*
 * Keeps the typed text to itself and hands it on once no key has changed it for the length of the
 * delay.
 */
import { useEffect, useRef, useState } from 'react';
import { told } from '../form/fields';
import styles from './ReportSearchField.module.css';
import type { ReportSearch } from './report-answer';

interface ReportSearchFieldProps<Filters> {
  search: Pick<ReportSearch<Filters, never, never>, 'placeholder' | 'delay'>;
  filters: Filters;
  /** Called when typing has rested. */
  apply: (text: string) => void;
}

export function ReportSearchField<Filters>({
  search: { placeholder, delay = 150 },
  filters,
  apply,
}: ReportSearchFieldProps<Filters>) {
  const [text, setText] = useState('');
  // What was last handed on. Typing a letter and deleting it within the delay brings the text back
  // to this, and apply is not called.
  const applied = useRef('');
  // Holds the apply of the latest render, so a new function neither restarts the wait nor leaves
  // the timer with an old one.
  const latest = useRef(apply);
  latest.current = apply;
  useEffect(() => {
    if (text === applied.current) return;
    const rest = setTimeout(() => {
      applied.current = text;
      latest.current(text);
    }, delay);
    return () => clearTimeout(rest);
  }, [text, delay]);

  const hint = told(placeholder, filters);
  return (
    <input
      type="search"
      className={`nv-input ${styles.search}`}
      placeholder={hint}
      aria-label={hint}
      autoComplete="off"
      value={text}
      onChange={(event) => setText(event.currentTarget.value)}
    />
  );
}
