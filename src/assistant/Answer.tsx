/*
 * Draws one reply of the assistant: its text, then either a row of choices or figures, a table and
 * buttons. Lists are checked before they are mapped, because a model may send another shape than
 * the types promise. Clicks leave by two ways: `onAsk` sends a choice back as the next question,
 * and `onFollow` hands a link to the caller. A reminder is the exception, as it asks `aiService`
 * for its link at the click and opens that itself.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { logoWhatsapp, openOutline } from 'ionicons/icons';
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { openExternalUrl, readLink } from '@/core/links';
import { notify } from '@/shared/feedback';
import styles from './Answer.module.css';
import { aiService } from './ai-service';
import type { AiActionButton, AiAnswer } from './ai-types';
import {
  answerBlocks,
  boldSpans,
  isNumericHeader,
  metricTone,
  statusPill,
  tableCells,
} from './answer-parts';
import { listed } from './CorvelResult';

interface AnswerProps {
  answer: AiAnswer;
  isBusy: boolean;
  onAsk: (question: string) => void;
  onFollow: (link: string) => void;
}

export function Answer({ answer, isBusy, onAsk, onFollow }: AnswerProps) {
  const { canOpen } = useApp();
  /** A screen that the user may not open is not offered; an outside page is. */
  const leadsSomewhere = (link?: string) => {
    // An absent or empty link gives undefined here and so counts as leading nowhere, like one that
    // `readLink` has no target for.
    const target = link ? readLink(link) : undefined;
    return target !== undefined && (target.kind === 'outside' || canOpen(target.path));
  };

  const { drillDownUrl } = answer;
  // `listed` lets objects through, but a choice serves as key, label and next question at once, so
  // it has to be a string. From `['Sales', 5, null, {}]` the first step leaves `'Sales'` and `{}`,
  // the second `'Sales'` alone.
  const choices = listed(answer.clarificationOptions).filter((each) => typeof each === 'string');
  const metrics = listed(answer.keyMetrics);
  // An action with a party id needs no link to be kept, since its button fetches one at the click.
  // The others stay if their link leads somewhere for this user.
  const offered = listed(answer.actionButtons).filter(
    ({ url, attrs }) => attrs?.['data-party-id'] !== undefined || leadsSomewhere(url),
  );
  // With `||` an empty answer gives way to the clarification question too, which `??` would not
  // do. `String` covers a model that sends something other than text.
  const text = String(answer.answer || answer.clarificationQuestion || '');
  // A clarification without usable choices falls through to the full layout below, so its question
  // is still shown.
  if (answer.isClarification && choices.length > 0) {
    return (
      <>
        <Text text={text} />
        <div className={styles.choices}>
          {choices.map((choice) => (
            <button key={choice} type="button" disabled={isBusy} onClick={() => onAsk(choice)}>
              {choice}
            </button>
          ))}
        </div>
      </>
    );
  }
  return (
    <>
      <Text text={text} />
      {metrics.length > 0 && (
        <dl className={styles.metrics}>
          {metrics.map(({ label, value }) => (
            <div key={label} data-tone={metricTone(label, value)}>
              <dt>{textOf(label)}</dt>
              <dd>{String(value ?? '')}</dd>
            </div>
          ))}
        </dl>
      )}
      <Table headings={headingsOf(answer)} rows={listed(answer.tableRows)} />
      <div className={styles.actions}>
        {offered.map((action) => (
          // Reminders to several customers may all have one label.
          <Action key={JSON.stringify(action)} action={action} onFollow={onFollow} />
        ))}
        {drillDownUrl && leadsSomewhere(drillDownUrl) && (
          <button type="button" className="nv-button" onClick={() => onFollow(drillDownUrl)}>
            {answer.drillDownText || 'View Full Ledger Report'}
            <IonIcon icon={openOutline} aria-hidden="true" />
          </button>
        )}
      </div>
    </>
  );
}

/** Each belongs to a column by its place, also an empty one. */
function headingsOf({ tableHeaders }: AiAnswer): readonly string[] {
  // `listed` would not do here: it drops null and numbers, and later headings would move to the
  // wrong cells. `['Item', null, 'Qty']` becomes `['Item', '', 'Qty']`, so `Qty` stays third.
  return Array.isArray(tableHeaders) ? tableHeaders.map((heading) => String(heading ?? '')) : [];
}

/** Corvel's words hold outside text, so they are drawn as elements and never as mark-up. */
function Text({ text }: { text: string }) {
  return answerBlocks(text).map((block, at) =>
    block.kind === 'paragraph' ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: an answer never changes.
      <p key={at}>
        <Spans text={block.text} />
      </p>
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: as above.
      <ul key={at}>
        {block.items.map((item, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: as above.
          <li key={position}>
            <Spans text={item} />
          </li>
        ))}
      </ul>
    ),
  );
}

/**
 * Plain spans are returned as bare strings, which React takes in a list without a key; the
 * `strong` elements do need one.
 */
const Spans = ({ text }: { text: string }) =>
  boldSpans(text).map((span, at) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: an answer never changes.
    span.bold ? <strong key={at}>{span.text}</strong> : span.text,
  );

interface TableProps {
  headings: readonly string[];
  /**
   * A row may come as a list of cells or as a record; `tableCells` turns both into pairs of
   * heading and value.
   */
  rows: readonly (unknown[] | Record<string, unknown>)[];
}

function Table({ headings, rows }: TableProps) {
  if (headings.length === 0 || rows.length === 0) return null;
  // Head and body cells share this rule, so figures stand under their heading. Undefined leaves
  // the attribute off the element.
  const alignment = (heading: string) => (isNumericHeader(heading) ? 'end' : undefined);
  return (
    <div className={styles.table}>
      <table>
        <thead>
          <tr>
            {headings.map((heading) => (
              <th key={heading} data-align={alignment(heading)}>
                {heading}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: an answer never changes.
            <tr key={at}>
              {tableCells(row, headings).map(({ heading, value }, position) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: as above.
                <td key={position} data-align={alignment(heading)}>
                  <span data-pill={statusPill(value, heading)}>{String(value ?? '')}</span>
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

function Action({
  action: { label, url, attrs },
  onFollow,
}: {
  action: AiActionButton;
  onFollow: (link: string) => void;
}) {
  // The state is declared before the early return below, because React needs the same hooks in the
  // same order at each render.
  const [isWorking, setIsWorking] = useState(false);
  const givenParty = attrs?.['data-party-id'];
  if (givenParty === undefined) {
    return (
      <button type="button" className="nv-button nv-primary" onClick={() => url && onFollow(url)}>
        {textOf(label)}
      </button>
    );
  }

  const remind = async () => {
    // The id may arrive as text: `'12'` gives 12, while `'abc'` gives NaN and `''` gives 0, and
    // both of these end here without a request.
    const partyId = Number(givenParty);
    if (!Number.isFinite(partyId) || partyId <= 0) return;
    const say = (message: string) => notify(message, { tone: 'danger', duration: 2500 });
    // Disables the button until the answer is in, so that a second click cannot ask for the same
    // reminder meanwhile.
    setIsWorking(true);
    try {
      const answer = await aiService.remindDebtor(partyId);
      // An answer without a link is no exception, so it needs its own message beside the one in
      // `catch`.
      if (answer.whatsappUrl) openExternalUrl(answer.whatsappUrl);
      else say('WhatsApp link could not be generated for this party.');
    } catch (failure) {
      // With `||` an empty message also gets the fallback; `ai-client` uses an empty one for a
      // lost connection or a time-out.
      say((failure as Error).message || 'Failed to generate WhatsApp reminder');
    } finally {
      // Runs after success, a missing link and a failure alike; otherwise the button would stay
      // disabled.
      setIsWorking(false);
    }
  };
  return (
    <button
      type="button"
      className={`nv-button ${styles.reminder}`}
      disabled={isWorking}
      onClick={remind}
    >
      {isWorking ? (
        <IonSpinner name="circular" aria-hidden="true" />
      ) : (
        <IonIcon icon={logoWhatsapp} aria-hidden="true" />
      )}
      {textOf(label)}
    </button>
  );
}
