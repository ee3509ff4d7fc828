import { type ReactNode, useId, useLayoutEffect, useRef } from 'react';
import styles from './CoverCard.module.css';

interface CoverCardProps {
  title: string;
  text: string;
  icon: ReactNode;
  isShaking?: boolean;
  /** Left out, nothing takes the card away. */
  onEscape?: () => void;
  children: ReactNode;
}

/** Covers the whole client with a card in its middle. */
export function CoverCard({ title, text, icon, isShaking, onEscape, children }: CoverCardProps) {
  const id = useId();
  const dialog = useRef<HTMLDialogElement>(null);

  // A modal dialog of the browser lies above every sheet and alert, and keeps the focus. It is one before it
  // is seen: a key that is pressed at the sight of it must not go to what lies beneath.
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    return () => element?.close();
  }, []);

  return (
    <dialog
      ref={dialog}
      className={styles.card}
      data-shaking={isShaking}
      aria-labelledby={`${id}-title`}
      aria-describedby={`${id}-text`}
      onCancel={(event) => {
        event.preventDefault();
        onEscape?.();
      }}
      // Pressed again and again, Escape closes a dialog whatever its page says.
      onClose={({ currentTarget }) => {
        if (currentTarget.isConnected) currentTarget.showModal();
      }}
    >
      <span className={styles.icon} aria-hidden="true">
        {icon}
      </span>
      <h2 id={`${id}-title`}>{title}</h2>
      <p id={`${id}-text`}>{text}</p>
      {children}
    </dialog>
  );
}
