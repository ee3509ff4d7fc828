/*
 * Offers a button for each dialog and notice to be tried by hand: questions, text prompts, a
 * message, a cover and the four tones of a notice. What a question or prompt answers is kept in
 * one state and written to the output element; the other buttons leave it unchanged.
 */
import { useState } from 'react';
import { apiClient } from '@/core/api-client';
import { busy, confirm, inform, notify, prompt, type TextQuestion } from './feedback';

const mail: TextQuestion = {
  title: 'Email Credit Note PDF',
  message: 'Confirm recipient email address:',
  value: 'accounts@shree.example',
  placeholder: 'Recipient email',
  type: 'email',
  action: 'Send Email',
};
/**
 * Being dangerous, this prompt gets no key handler on its field, so Enter there does not confirm,
 * unlike in the email prompt.
 */
const remark: TextQuestion = {
  title: 'Cancel E-Way Bill',
  message: 'Enter remark to cancel E-Way Bill for CN/0007:',
  value: 'Cancelled by user',
  cancel: 'Back',
  action: 'Confirm Cancel',
  danger: true,
};
/**
 * Carries tags, so the dialog shows what becomes of markup in a message.
 */
const message = 'Delete quotation SQ/0012 of <b>Shree Traders</b>? This cannot be undone.';

export default function FeedbackSpecimen() {
  const [answer, setAnswer] = useState('');
  const ask = async (question: Parameters<typeof confirm>[0]) =>
    setAnswer((await confirm(question)) ? 'yes' : 'no');

  // Quotes tell an emptied field from no answer: an empty text shows as "", while undefined has no
  // JSON form and falls back to "nothing".
  const askText = async (question: TextQuestion) =>
    setAnswer(JSON.stringify(await prompt(question)) ?? 'nothing');

  const wait = async () => {
    const cover = busy('Reading 1 of 2 …');
    await apiClient.get('parties/1');
    // Changes the text on the cover that already stands; no second one is opened.
    cover.update('Reading 2 of 2 …');
    await apiClient.get('parties/2');
    // Waits for the cover to be presented before dismissing it, so reads that end early do not
    // leave it standing.
    cover.done();
  };

  return (
    <main>
      <button
        type="button"
        className="nv-button"
        onClick={() => ask({ title: 'Delete', message, action: 'Delete', danger: true })}
      >
        Delete
      </button>{' '}
      <button type="button" className="nv-button" onClick={() => ask({ message: 'Log out?' })}>
        Ask
      </button>{' '}
      <button type="button" className="nv-button" onClick={() => askText(mail)}>
        Email
      </button>{' '}
      <button type="button" className="nv-button" onClick={() => askText(remark)}>
        Remark
      </button>{' '}
      <button
        type="button"
        className="nv-button"
        onClick={() => inform('Party is required.\nDate is required.')}
      >
        Inform
      </button>{' '}
      <button type="button" className="nv-button" onClick={wait}>
        Wait
      </button>{' '}
      {(['neutral', 'success', 'warning', 'danger'] as const).map((tone) => (
        <button
          key={tone}
          type="button"
          className="nv-button"
          onClick={() => notify(`A ${tone} notice`, { tone })}
        >
          {tone}
        </button>
      ))}
      <output>{answer}</output>
    </main>
  );
}
