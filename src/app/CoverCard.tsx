import {
  type ReactNode,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { forgetKeys } from '@/shared/keys/typed-ahead';
import { typingPause } from '@/shared/keys/typing-pause';
import styles from './CoverCard.module.css';

interface CoverCardProps {
  title: string;
  text: string;
  icon: ReactNode;
  isShaking?: boolean;
  /** Looks whether the card is still meant, once it has waited. Its owner takes it away. */
  lookAgain?: () => Promise<unknown>;
  /** Left out, nothing takes the card away. */
  onEscape?: () => void;
  children: ReactNode;
}

/** Covers the whole client with a card in its middle, once nobody types any more. */
export function CoverCard({ lookAgain, ...card }: CoverCardProps) {
  const [isTyping, setTyping] = useState(true);
  const wait = useEffectEvent(async () => {
    while (await typingPause()) await lookAgain?.();
    setTyping(false);
  });
  useEffect(() => void wait(), []);
  return !isTyping && <Card {...card} />;
}

function Card({
  title,
  text,
  icon,
  isShaking,
  onEscape,
  children,
}: Omit<CoverCardProps, 'lookAgain'>) {
  const id = useId();
  const dialog = useRef<HTMLDialogElement>(null);

  // A modal dialog of the browser lies above every sheet and alert, and keeps the focus. It is one before it
  // is seen: a key that is pressed at the sight of it must not go to what lies beneath.
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    forgetKeys();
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
