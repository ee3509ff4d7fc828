/*
 * Pins down how an answer is cut into blocks, bold runs and cells, and how words in its labels and
 * values decide the look.
 */
import { expect, test } from 'vitest';
import {
  answerBlocks,
  boldSpans,
  isNumericHeader,
  metricTone,
  statusPill,
  tableCells,
} from './answer-parts';

test('lines become paragraphs and lists, names between asterisks bold', () => {
  // The line of two spaces splits the bullets, so "Late" opens a second list, while "Ask them."
  // needs no blank line before it.
  const answer =
    'You have two:\r\n- **Asha Traders** owes\n* Others\n  \n- Late\nAsk them. <b>x</b>';
  expect(answerBlocks(answer)).toEqual([
    { kind: 'paragraph', text: 'You have two:' },
    { kind: 'bullets', items: ['**Asha Traders** owes', 'Others'] },
    { kind: 'bullets', items: ['Late'] },
    { kind: 'paragraph', text: 'Ask them. <b>x</b>' },
  ]);
  expect(boldSpans('**Asha Traders** owes **')).toEqual([
    { text: 'Asha Traders', bold: true },
    { text: ' owes **', bold: false },
  ]);
  expect(answerBlocks('')).toEqual([]);
});

// "Overdue amount" also contains "due", and "Cash" is a positive word: the negative checks have to
// come first.
test.each([
  ['Overdue amount', 100, 'negative'],
  ['Cash', -500, 'negative'],
  ['Amount due', 5, 'warning'],
  ['Bank balance', '₹5', 'positive'],
  ['Items', 12, 'neutral'],
])('the figure %s of %s is %s', (label, value, tone) => {
  expect(metricTone(label, value)).toBe(tone);
});

// "partial, paid" holds words of two groups, and the paid group is asked before the partial one.
test.each([
  ['unpaid', 'pending'],
  ['partial, paid', 'paid'],
  ['Overdue by 5 days', 'overdue'],
  ['partial', 'pending'],
  ['open', undefined],
])('a status of %s', (value, pill) => {
  expect(statusPill(value, 'Bill Status')).toBe(pill);
  expect(statusPill(value, 'Party')).toBeUndefined();
});

test('rows are read by place or by heading', () => {
  expect(tableCells(['Asha', 5, 'more'], ['Party', 'Balance']).map((cell) => cell.heading)).toEqual(
    ['Party', 'Balance', ''],
  );
  expect(tableCells({ Balance: 5 }, ['Party', 'Balance']).map((cell) => cell.value)).toEqual([
    undefined,
    5,
  ]);
  expect([isNumericHeader('Net (₹)'), isNumericHeader('Party')]).toEqual([true, false]);
});
