import type { ReactNode } from 'react';
import styles from './AllocationCard.module.css';

interface AllocationCardProps {
  isChosen: boolean;
  onToggle: (isChosen: boolean) => void;
  number: string;
  date: string;
  /** Whose it is, and what of it is open. */
  texts: readonly string[];
  /** Stands below, and does not choose the card. */
  children?: ReactNode;
}

/** One of several entries that an amount can be set against. It is chosen by a click anywhere on it. */
export function AllocationCard({
  isChosen,
  onToggle,
  number,
  date,
  texts,
  children,
}: AllocationCardProps) {
  return (
    <li className={styles.card} data-chosen={isChosen || undefined}>
      <label className={styles.entry}>
        <input
          type="checkbox"
          className="nv-tick"
          checked={isChosen}
          onChange={(event) => onToggle(event.currentTarget.checked)}
        />
        <strong>{number}</strong>
        <span>{date}</span>
        <span className={styles.texts}>
          {texts.map((text) => (
            <span key={text}>{text}</span>
          ))}
        </span>
      </label>
      {children}
    </li>
  );
}
