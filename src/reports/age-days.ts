/**
 * The ages by which dues are sorted, as a list of days such as "30,60,90". It is typed into four fields and
 * travels as it was typed; the buckets follow from its whole days, in their order and each once.
 */

export const defaultAgeDays = '30,60,90';

const slotCount = 4;

const itemsOf = (list: string) =>
  list
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean);

export function parseAgeDays(list: string): number[] {
  const days = itemsOf(list).map((item) => Number.parseInt(item, 10));
  return [...new Set(days)].filter((day) => Number.isFinite(day) && day > 0).sort((a, b) => a - b);
}

/** One heading more than there are edges, or none at all. */
export function ageBucketLabels(list: string): string[] {
  const edges = parseAgeDays(list);
  if (edges.length === 0) return [];
  return [
    ...edges.map((edge, at) =>
      at === 0 ? `Below ${edge}` : `${Number(edges[at - 1]) + 1} - ${edge}`,
    ),
    `Above ${edges.at(-1)}`,
  ];
}

export function splitAgeDays(list: string): string[] {
  const items = itemsOf(list);
  return Array.from({ length: slotCount }, (_, at) => items[at] ?? '');
}

export function joinAgeDays(slots: readonly string[]): string {
  return slots
    .map((slot) => slot.trim())
    .filter((slot) => Number(slot) > 0)
    .join(',');
}
