export type Tone = 'negative' | 'warning' | 'positive' | 'neutral';
export type StatusPill = 'overdue' | 'pending' | 'paid';

/** A run of text, bold or not. */
export interface Span {
  text: string;
  bold: boolean;
}

export type AnswerBlock =
  { kind: 'paragraph'; text: string } | { kind: 'bullets'; items: string[] };

/** Corvel writes lines, some of them bullets ("- " or "* "). */
export function answerBlocks(text: string): AnswerBlock[] {
  const blocks: AnswerBlock[] = [];
  for (const line of text.split(/\r?\n/)) {
    const trimmed = line.trim();
    const last = blocks.at(-1);
    if (/^[-*] /.test(trimmed)) {
      const item = trimmed.slice(2);
      if (last?.kind === 'bullets') last.items.push(item);
      else blocks.push({ kind: 'bullets', items: [item] });
    } else {
      // An empty paragraph ends the bullets above it; it is dropped below.
      blocks.push({ kind: 'paragraph', text: trimmed && line });
    }
  }
  return blocks.filter((block) => block.kind === 'bullets' || block.text);
}

/** Text between two pairs of asterisks is bold. */
export function boldSpans(text: string): Span[] {
  return text
    .split(/(\*\*[^*]+\*\*)/)
    .filter(Boolean)
    .map((part) =>
      /^\*\*[^*]+\*\*$/.test(part)
        ? { text: part.slice(2, -2), bold: true }
        : { text: part, bold: false },
    );
}

const contains = (text: string, words: string[]) => words.some((word) => text.includes(word));

/** A model may leave a label out, or write a number for it. */
const lowerCase = (text: unknown) => String(text ?? '').toLowerCase();

export function metricTone(label: string, value: unknown): Tone {
  const name = lowerCase(label);
  if (contains(name, ['overdue', 'loss']) || String(value ?? '').startsWith('-')) return 'negative';
  if (contains(name, ['outstanding', 'due', 'payable'])) return 'warning';
  if (contains(name, ['profit', 'cash', 'bank', 'sales'])) return 'positive';
  return 'neutral';
}

const numericWords = [
  'amount',
  'balance',
  'total',
  'outstanding',
  'sales',
  'profit',
  'price',
  'rate',
  'qty',
  'value',
  'tax',
  '₹',
];

export const isNumericHeader = (heading: string) => contains(lowerCase(heading), numericWords);

/** How a cell of a status column looks; "unpaid" is told from "paid" by being asked first. */
export function statusPill(value: unknown, heading: string): StatusPill | undefined {
  if (!lowerCase(heading).includes('status')) return undefined;
  const status = lowerCase(value);
  if (status.includes('overdue')) return 'overdue';
  if (status.includes('unpaid')) return 'pending';
  if (contains(status, ['paid', 'settled', 'clean'])) return 'paid';
  if (contains(status, ['pending', 'partial'])) return 'pending';
  return undefined;
}

export interface TableCell {
  heading: string;
  value: unknown;
}

/** A row comes as a list in the order of the headings, or as a record under them. */
export const tableCells = (
  row: unknown[] | Record<string, unknown>,
  headings: readonly string[],
): TableCell[] =>
  Array.isArray(row)
    ? row.map((value, at) => ({ heading: headings[at] ?? '', value }))
    : headings.map((heading) => ({ heading, value: row[heading] }));
