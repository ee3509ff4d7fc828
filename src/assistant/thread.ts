/*
 * Keeps the messages of the chat and puts each question to the service. `ask` adds the user's
 * message, waits for the answer, and adds either that or an error as a bot message. Both carry the
 * question, so that it can be asked again.
 */
import { useState } from 'react';
import { aiService } from './ai-service';
import type { AiAnswer } from './ai-types';

export interface ChatMessage {
  id: string;
  role: 'user' | 'bot';
  timestamp: string;
  /** What the user asked. */
  text?: string;
  /** The question that this answer or failure belongs to. */
  queryForRegen?: string;
  response?: AiAnswer;
  error?: string;
}

export const assistantPrompts = [
  'Who are my top overdue customers?',
  'What is my current cash and bank balance?',
  'Show monthly sales performance.',
  'What is my current net profit?',
  'Which products are selling the most?',
  'Show my outstanding supplier payments.',
];

export const timeNow = () =>
  new Date().toLocaleTimeString('en-IN', { hour: '2-digit', minute: '2-digit', hour12: true });

/** The talk with Corvel: one question at a time, kept for as long as the chat is mounted. */
export function useThread() {
  const [messages, setMessages] = useState<ChatMessage[]>([]);
  const [isBusy, setIsBusy] = useState(false);

  // The updater form adds to the thread as it is when the answer arrives, not as it was when the
  // question was asked. The prefix keeps ids of different kinds apart within one millisecond.
  const append = (id: string, message: Omit<ChatMessage, 'id' | 'timestamp'>) =>
    setMessages((thread) => [
      ...thread,
      { id: `${id}-${Date.now()}`, timestamp: timeNow(), ...message },
    ]);

  const ask = async (query: string, { again = false } = {}) => {
    if (!query || isBusy) return;
    // A repeated question is not shown twice; its new answer joins the end of the thread.
    if (!again) append('u', { role: 'user', text: query });
    setIsBusy(true);
    try {
      const response = await aiService.askCopilot({ query });
      append('b', { role: 'bot', queryForRegen: query, response });
    } catch (failure) {
      const error = (failure as Error).message || 'Unable to reach Corvel Copilot right now.';
      append('e', { role: 'bot', queryForRegen: query, error });
    } finally {
      setIsBusy(false);
    }
  };

  return { messages, isBusy, ask, clear: () => setMessages([]) };
}
