/*
 * Offers first questions in two groups: four fixed cards with icons, and chips for the suggestions
 * that are not on a card already. A click on either hands its text to `onAsk` as the question, and
 * both groups are disabled while the thread is busy.
 */
import { IonIcon } from '@ionic/react';
import {
  alertCircleOutline,
  barChartOutline,
  cubeOutline,
  sparkles,
  walletOutline,
} from 'ionicons/icons';
import styles from './AskCorvelChat.module.css';
import { assistantPrompts } from './thread';

/**
 * Picks by place, so a new order in `assistantPrompts` changes which text stands beside which
 * icon. Place 3 has no card and can appear among the chips. The cast relies on the list reaching
 * at least to place 4.
 */
const welcomePrompts = [
  { icon: alertCircleOutline, prompt: assistantPrompts[0] },
  { icon: walletOutline, prompt: assistantPrompts[1] },
  { icon: barChartOutline, prompt: assistantPrompts[2] },
  { icon: cubeOutline, prompt: assistantPrompts[4] },
] as { icon: string; prompt: string }[];

interface WelcomeProps {
  suggestions: string[];
  isBusy: boolean;
  onAsk: (question: string) => void;
}

/** What stands in the empty thread. */
export function Welcome({ suggestions, isBusy, onAsk }: WelcomeProps) {
  // Suggestions are matched by their exact text. With the built-in list, places 0, 1, 2 and 4 drop
  // out of the chips.
  const onCards = new Set(welcomePrompts.map(({ prompt }) => prompt));
  return (
    <div className={styles.welcome}>
      <IonIcon icon={sparkles} aria-hidden="true" />
      <h2>Welcome to Ask Corvel</h2>
      <p>
        Your intelligent financial assistant. Get instant insights into your business performance,
        accounting, cash flow, customers, suppliers, and inventory.
      </p>
      <div className={styles.cards}>
        {welcomePrompts.map(({ icon, prompt }) => (
          <button key={prompt} type="button" disabled={isBusy} onClick={() => onAsk(prompt)}>
            <IonIcon icon={icon} aria-hidden="true" />
            {prompt}
          </button>
        ))}
      </div>
      <div className={styles.chips}>
        {suggestions
          .filter((prompt) => !onCards.has(prompt))
          .map((prompt) => (
            <button key={prompt} type="button" disabled={isBusy} onClick={() => onAsk(prompt)}>
              {prompt}
            </button>
          ))}
      </div>
    </div>
  );
}
