import { ebillStates } from '@/core/lookups/states';
import type { EBillEntries } from './e-bill-entries';
import { type EBillState, resolveStateId } from './e-bill-places';

/** The entries of an open sheet. */
export interface EBillDraft {
  entries: EBillEntries;
  /** Changed by the user: these outlive what the service says. */
  edited: ReadonlySet<string>;
  /** By their country, as far as they have been read. */
  states: Readonly<Record<string, readonly EBillState[]>>;
}

export function draftOf(entries: EBillEntries): EBillDraft {
  return { entries, edited: new Set(), states: { [entries.from_country]: ebillStates } };
}

const statesByCountry = [
  ['from_country', 'from_state'],
  ['billing_country', 'billing_state'],
  ['ship_country', 'ship_state'],
] as const;

export function withEntry(draft: EBillDraft, key: keyof EBillEntries, value: string): EBillDraft {
  const entries = { ...draft.entries, [key]: value };
  const [, state] = statesByCountry.find(([country]) => country === key) ?? [];
  // Without a state, the first one of the new country is meant.
  return state
    ? { ...draft, entries: { ...entries, [state]: '' }, edited: new Set([...draft.edited, state]) }
    : { ...draft, entries, edited: new Set([...draft.edited, key]) };
}

/** Another kind of document or transaction has addresses of its own. */
export function withoutEdits(draft: EBillDraft): EBillDraft {
  return { ...draft, edited: new Set() };
}

export function withFound(draft: EBillDraft, found: Partial<EBillEntries>): EBillDraft {
  const news = Object.entries(found).filter(([key]) => !draft.edited.has(key));
  return { ...draft, entries: { ...draft.entries, ...Object.fromEntries(news) } };
}

/** The entries with each state by its id in the list on offer, as they are shown and sent. */
export function entriesOf({ entries, states }: EBillDraft): EBillEntries {
  const ids = statesByCountry.map(([country, state]) => [
    state,
    resolveStateId(entries[state], states[entries[country]] ?? []),
  ]);
  return { ...entries, ...Object.fromEntries(ids) };
}
