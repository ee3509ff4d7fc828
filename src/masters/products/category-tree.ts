import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { isRecord, type JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { ItemCategory } from '@/core/product';

/** A category as a choice, in the order of the tree. */
export interface CategoryOption {
  id: string;
  /** The name, with "- " for each level above it. */
  label: string;
  category_name: string;
  /** "0" at the top level. */
  parent_id: string;
}

const top = '0';
const parentOf = (category: JsonRecord) => blankIfZeroId(category.parent_id) || top;

/** The categories of an answer as they were sent, each once. */
export function categoriesOf(answer: unknown): readonly ItemCategory[] {
  return [...readCategories(unwrapData(answer)).records.values()];
}

/**
 * The categories of an answer, parents before their children. The service sends them as a list, as a
 * list of lists, or as lists under the ids of their parents; whatever the shape, each comes once,
 * also those whose parent is missing or that are their own ancestors.
 */
export function flattenCategoryTree(answer: unknown): CategoryOption[] {
  const { records, groups } = readCategories(unwrapData(answer));
  const options = new Map<string, CategoryOption>();
  const add = (category: JsonRecord, prefix: string) => {
    const id = textOf(category.id);
    const category_name = textOf(category.category_name);
    const label = prefix + category_name;
    options.set(id, { id, label, category_name, parent_id: parentOf(category) });
  };
  const walk = (parent: string, prefix: string) => {
    for (const category of groups[parent] ?? []) {
      const id = textOf(category.id);
      if (!id || options.has(id)) continue;
      add(records.get(id) ?? category, prefix);
      if (id !== parent) walk(id, `${prefix}- `);
    }
  };
  walk(top, '');
  // Children of a missing parent begin a tree of their own; what is left then goes in circles.
  const parents = Object.keys(groups);
  for (const parent of parents) if (!records.has(parent)) walk(parent, '');
  for (const parent of parents) if (!options.has(parent)) walk(parent, '');
  for (const [id, category] of records) if (!options.has(id)) add(category, '');
  return [...options.values()];
}

export async function readCategoryTree(path: string): Promise<CategoryOption[]> {
  return flattenCategoryTree(await apiClient.get(path, {}, { strict: true }));
}

interface Categories {
  /** By id; a repeated one counts as it was sent last. */
  records: Map<string, JsonRecord>;
  /** By the id of the parent. */
  groups: Record<string, JsonRecord[]>;
}

function readCategories(answer: unknown): Categories {
  const members = typeof answer === 'object' && answer !== null ? Object.entries(answer) : [];
  const sent = members.flatMap(([, member]) => member).filter(isRecord);
  const records = new Map(
    sent.map((category) => [textOf(category.id), category] as const).filter(([id]) => id),
  );
  const isKeyed = !Array.isArray(answer);
  const groups = Object.fromEntries(
    members
      .filter(([, member]) => isKeyed && Array.isArray(member))
      .map(([parent, children]) => [parent, children.filter(isRecord)]),
  );
  if (Object.keys(groups).length > 0) return { records, groups };
  for (const category of records.values()) {
    const siblings = groups[parentOf(category)] ?? [];
    groups[parentOf(category)] = [...siblings, category];
  }
  return { records, groups };
}
