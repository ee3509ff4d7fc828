/*
 * Loads, saves and watches two lists of screen ids, which share all their code and differ only in
 * their `NavList` record. Saving writes the ids as they are and then sends an event; the hooks
 * hear it, read the text again and derive the entries. Translating, removing repeats and cutting
 * to size happen on reading.
 */
import { useCallback, useMemo, useSyncExternalStore } from 'react';
import { parseJson } from '@/core/json';
import { readText, writeJson } from '@/core/storage';
import {
  defaultBottomTabs,
  defaultQuickActions,
  navEntriesOf,
  navIdAliases,
  type TabEntry,
} from './nav-catalogue';

/** A choice of screens. It belongs to the device: whoever signs in finds it. */
interface NavList {
  key: string;
  /** Tells the running client of a new choice. */
  notification: string;
  defaults: readonly string[];
  max?: number;
  allowEmpty: boolean;
}

const bottomTabs: NavList = {
  key: 'nv_custom_bottom_tabs',
  notification: 'custom-tabs-changed',
  defaults: defaultBottomTabs,
  max: 4,
  allowEmpty: false,
};

const quickActions: NavList = {
  key: 'nv_custom_quick_actions',
  notification: 'custom-quick-actions-changed',
  defaults: defaultQuickActions,
  allowEmpty: true,
};

export const loadBottomTabs = () => readNavList(bottomTabs);
export const loadQuickActions = () => readNavList(quickActions);
export const saveBottomTabs = (ids: readonly string[]) => saveNavList(bottomTabs, ids);
export const saveQuickActions = (ids: readonly string[]) => saveNavList(quickActions, ids);
export const useBottomTabs = () => useNavList(bottomTabs);
export const useQuickActions = () => useNavList(quickActions);

function readNavList(list: NavList, text = readText(list.key)): TabEntry[] {
  const stored = parseJson(text);
  if (Array.isArray(stored)) {
    // Aliases are resolved before the set removes repeats; the other way round, `customer` and
    // `customers` would give one screen twice.
    const ids = new Set(stored.map((id) => navIdAliases.get(id) ?? id));
    const entries = navEntriesOf([...ids]);
    // Cut after unknown ids have fallen out, so that they use up none of the four places. Without
    // a `max`, `slice` keeps everything.
    if (entries.length > 0 || list.allowEmpty) return entries.slice(0, list.max);
  }
  return navEntriesOf(list.defaults);
}

function saveNavList({ key, notification }: NavList, ids: readonly string[]): void {
  if (writeJson(key, ids)) dispatchEvent(new CustomEvent(notification, { detail: ids }));
}

function useNavList(list: NavList): TabEntry[] {
  const subscribe = useCallback(
    (onChange: () => void) => {
      // Browsers report what another window has stored.
      const names = [list.notification, 'storage'];
      for (const name of names) addEventListener(name, onChange);
      return () => {
        for (const name of names) removeEventListener(name, onChange);
      };
    },
    [list],
  );
  // The snapshot is the raw text because strings compare by value; a newly built array would look
  // like a change at every check.
  const text = useSyncExternalStore(subscribe, () => readText(list.key));
  return useMemo(() => readNavList(list, text), [list, text]);
}
