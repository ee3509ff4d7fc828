/*
 * Frames a piece of the dashboard as a section named by its own heading, through a generated id
 * that keeps several cards on one page apart.
 */
import { type ReactNode, useId } from 'react';
import styles from './FigureCard.module.css';

interface FigureCardProps {
  title: string;
  /** Stands opposite the title. */
  aside?: ReactNode;
  /**
   * Left out by a card whose content marks itself as busy, as DueList does.
   */
  isBusy?: boolean;
  children: ReactNode;
}

export function FigureCard({ title, aside, isBusy, children }: FigureCardProps) {
  const id = useId();
  return (
    <section className={styles.card} aria-labelledby={id} aria-busy={isBusy}>
      <header>
        <h2 id={id}>{title}</h2>
        {aside}
      </header>
      {children}
    </section>
  );
}
