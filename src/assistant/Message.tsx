import { IonIcon } from '@ionic/react';
import { person, sparkles } from 'ionicons/icons';
import { useEffect, useState } from 'react';
import { copyToClipboard } from '@/core/clipboard';
import { notify } from '@/shared/feedback';
import { Answer } from './Answer';
import styles from './AskCorvelChat.module.css';
import type { ChatMessage } from './thread';

interface MessageProps {
  message: ChatMessage;
  isBusy: boolean;
  onAsk: (question: string, options?: { again: boolean }) => void;
  onFollow: (link: string) => void;
}

export function Message({ message, isBusy, onAsk, onFollow }: MessageProps) {
  const { role, text, timestamp, error, response, queryForRegen } = message;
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

function CopyButton({ text }: { text: string }) {
  const [copiedAt, setCopiedAt] = useState(0);
  useEffect(() => {
    if (!copiedAt) return;
    const timer = setTimeout(() => setCopiedAt(0), 1800);
    return () => clearTimeout(timer);
  }, [copiedAt]);

  const copy = async () => {
    if (await copyToClipboard(text)) setCopiedAt(Date.now());
    else notify('Failed to copy to clipboard', { tone: 'danger', duration: 2500 });
  };
  return (
    <button type="button" className="nv-link" onClick={copy}>
      {copiedAt ? 'Copied' : 'Copy'}
    </button>
  );
}
