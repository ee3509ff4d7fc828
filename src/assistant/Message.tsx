/*
 * Draws one entry of the thread, with its text, its error and its answer as far as each is
 * present. Asking again goes through `onAsk` with the stored question, while choices and links
 * inside the answer are passed on to `Answer`.
 */
import { IonIcon } from '@ionic/react';
import { person, sparkles } from 'ionicons/icons';
import { Answer } from './Answer';
import styles from './AskCorvelChat.module.css';
import { CopyButton } from './CopyButton';
import type { ChatMessage } from './thread';

interface MessageProps {
  message: ChatMessage;
  isBusy: boolean;
  onAsk: (question: string, options?: { again: boolean }) => void;
  onFollow: (link: string) => void;
}

export function Message({ message, isBusy, onAsk, onFollow }: MessageProps) {
  const { role, text, timestamp, error, response, queryForRegen } = message;
  // Gives no button when the message holds no question to repeat. `again` tells the thread that
  // this is a repeat and not a new question.
  const askAgain = (label: string) =>
    queryForRegen && (
      <button
        type="button"
        className="nv-link"
        disabled={isBusy}
        onClick={() => onAsk(queryForRegen, { again: true })}
      >
        {label}
      </button>
    );
  // `data-failed` is either true or left off. React would write a plain false as the text `false`,
  // and a selector for the bare attribute would still match.
  return (
    <article className={styles.message} data-role={role}>
      <IonIcon icon={role === 'user' ? person : sparkles} aria-hidden="true" />
      <div className={styles.bubble} data-failed={error !== undefined || undefined}>
        {text && <p>{text}</p>}
        {error && <p role="alert">{error}</p>}
        {response && <Answer answer={response} isBusy={isBusy} onAsk={onAsk} onFollow={onFollow} />}
        <footer>
          <time>{timestamp}</time>
          {error && askAgain('Retry')}
          {response && askAgain('Regenerate')}
          {response && <CopyButton text={response.answer ?? ''} />}
        </footer>
      </div>
    </article>
  );
}
