/*
 * Runs the chat sheet: a window event opens it, `useThread` holds its messages, and questions go
 * into that thread. They come from the composer, from the prompts of an empty thread or from
 * buttons inside a message, and all end in `thread.ask`. `thread.isBusy` is handed down to hold
 * back further questions while an answer is due. Links in answers come back through `follow`,
 * which opens them outside or changes the route.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { arrowUp, chevronBack, sparkles } from 'ionicons/icons';
import { type PropsWithChildren, useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { openExternalUrl, readLink } from '@/core/links';
import { onEnter } from '@/shared/form/on-enter';
import { IconButton } from '@/shared/IconButton';
import { focusFirst } from '@/shared/keys/kept-focus';
import { Sheet } from '@/shared/Sheet';
import styles from './AskCorvelChat.module.css';
import { aiService } from './ai-service';
import { Message } from './Message';
import { openChatNotification } from './open-chat';
import { assistantPrompts, useThread } from './thread';
import { Welcome } from './Welcome';

/** Questions about the firm's books, in plain words. */
export function AskCorvelChat() {
  const [isOpen, setIsOpen] = useState(false);
  // Kept here and not in the composer, so closing the sheet leaves a half-written question in
  // place.
  const [draft, setDraft] = useState('');
  // Starts with the built-in prompts, so there is something to offer before the service has
  // answered.
  const [suggestions, setSuggestions] = useState(assistantPrompts);
  const thread = useThread();
  const navigate = useNavigate();

  useEffect(() => {
    // Both calls below need this same function, since `removeEventListener` takes off just the
    // very listener that was added.
    const open = () => setIsOpen(true);
    window.addEventListener(openChatNotification, open);
    return () => window.removeEventListener(openChatNotification, open);
  }, []);

  useEffect(() => {
    if (!isOpen) return;
    // Cleared when the sheet closes or the component goes away, so a late reply no longer changes
    // the state.
    let isWanted = true;
    aiService
      .getCopilotSuggestions()
      .then((list) => {
        // An empty list or another shape leaves the present suggestions standing. Entries are made
        // strings because they serve as keys, labels and questions.
        if (isWanted && Array.isArray(list) && list.length > 0) setSuggestions(list.map(String));
      })
      // The built-in questions stay.
      .catch(() => {});
    return () => {
      isWanted = false;
    };
  }, [isOpen]);

  const follow = (link: string) => {
    const target = readLink(link);
    // An outside page leaves the chat open. For a route the sheet is closed first, so that it does
    // not lie over the new screen. A link without a target does nothing.
    if (target?.kind === 'outside') openExternalUrl(link);
    if (target?.kind !== 'route') return;
    setIsOpen(false);
    navigate(target.path);
  };

  const sendDraft = () => {
    const question = draft.trim();
    // The Enter key reaches this without passing the disabled state of the send button, so blank
    // text and a busy thread are stopped here as well. `'  Cash? '` is sent as `'Cash?'`.
    if (!question || thread.isBusy) return;
    setDraft('');
    void thread.ask(question);
  };

  return (
    <Sheet
      className={styles.modal}
      isOpen={isOpen}
      // The dialog takes the focus for itself while it appears.
      onDidPresent={({ target }) => focusFirst(target as HTMLElement)}
      onClose={() => setIsOpen(false)}
    >
      <section className={styles.chat} aria-label="Ask Corvel">
        <header className={`nv-title-bar ${styles.header}`}>
          <IconButton icon={chevronBack} label="Back" onClick={() => setIsOpen(false)} />
          <h1>Ask Corvel</h1>
          <button
            type="button"
            className="nv-button"
            onClick={() => {
              // The draft is no part of the thread, so clearing the thread would leave it in the
              // field.
              thread.clear();
              setDraft('');
            }}
          >
            New Chat
          </button>
        </header>
        <Scroll position={`${thread.messages.length} ${thread.isBusy}`}>
          {thread.messages.length === 0 && (
            <Welcome suggestions={suggestions} isBusy={thread.isBusy} onAsk={thread.ask} />
          )}
          {thread.messages.map((message) => (
            <Message
              key={message.id}
              message={message}
              isBusy={thread.isBusy}
              onAsk={thread.ask}
              onFollow={follow}
            />
          ))}
          {thread.isBusy && (
            <p className={styles.working} role="status">
              <IonIcon icon={sparkles} aria-hidden="true" />
              <IonSpinner name="dots" aria-hidden="true" />
              Querying live general ledger...
            </p>
          )}
        </Scroll>
        <Composer text={draft} isBusy={thread.isBusy} onChange={setDraft} onSend={sendDraft} />
      </section>
    </Sheet>
  );
}

/** Keeps the end of the thread in view whenever the thread changes. */
function Scroll({ position, children }: PropsWithChildren<{ position: string }>) {
  // `position` is compared by value: going from `3 true` to `4 false` scrolls, while a redraw with
  // the same text, as when the user types, leaves the reader's place alone.
  const content = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new position is what moves the thread.
  useEffect(() => {
    // The height is read when the timer fires, so it includes what was drawn in the meantime. A
    // further change within 80 ms cancels this timer, and one scroll serves both.
    const timer = setTimeout(() => {
      content.current?.scrollTo({ top: content.current.scrollHeight, behavior: 'smooth' });
    }, 80);
    return () => clearTimeout(timer);
  }, [position]);
  return (
    <div ref={content} className={styles.thread}>
      {children}
    </div>
  );
}

interface ComposerProps {
  text: string;
  isBusy: boolean;
  onChange: (text: string) => void;
  onSend: () => void;
}

function Composer({ text, isBusy, onChange, onSend }: ComposerProps) {
  const field = useRef<HTMLTextAreaElement>(null);
  // A disabled field loses the focus; the next question follows the answer without a click.
  useEffect(() => {
    // Also runs when the composer first appears. While busy it does nothing, as a disabled field
    // cannot take the focus.
    if (!isBusy) field.current?.focus();
  }, [isBusy]);

  return (
    <form
      className={styles.composer}
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        onSend();
      }}
    >
      <textarea
        ref={field}
        className="nv-input"
        rows={1}
        aria-label="Question"
        placeholder="Ask about sales, cash, debtors, stock, P&L..."
        value={text}
        disabled={isBusy}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={onEnter(onSend)}
      />
      <button
        type="submit"
        className="nv-button nv-primary"
        aria-label="Send message"
        disabled={isBusy || !text.trim()}
      >
        <IonIcon icon={arrowUp} aria-hidden="true" />
      </button>
    </form>
  );
}
