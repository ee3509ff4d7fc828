import { useEffect, useRef, useState } from 'react';
import styles from './ReportSearchField.module.css';
import type { ReportSearch } from './report-description';

interface ReportSearchFieldProps {
  search: Pick<ReportSearch<never>, 'placeholder' | 'delay'>;
  /** Called when typing has rested. */
  apply: (text: string) => void;
}

export function ReportSearchField({
  search: { placeholder, delay = 150 },
  apply,
}: ReportSearchFieldProps) {
  const [text, setText] = useState('');
  const applied = useRef('');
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

  return (
    <input
      type="search"
      className={`nv-input ${styles.search}`}
      placeholder={placeholder}
      aria-label={placeholder}
      autoComplete="off"
      value={text}
      onChange={(event) => setText(event.currentTarget.value)}
    />
  );
}
