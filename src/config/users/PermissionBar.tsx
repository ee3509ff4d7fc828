/*
 * Draws the controls above the list of pages and keeps no state of its own. What is chosen comes
 * in through `view`, and each control hands back only the part it changes through `changeView`.
 * The counts are worked out from `pages` and `rights` at each render.
 */
import { useId } from 'react';
import { ListSearch } from '@/shared/list/ListSearch';
import styles from './PermissionBar.module.css';
import type { PermissionView } from './permission-view';
import {
  hasAny,
  type Page,
  type PageGroup,
  type PermissionTab,
  pagesOfTab,
  type RightsByKey,
} from './user-permissions';

/**
 * The order here is the order on screen. A tab that is not counted shows its label without a
 * number.
 */
const tabs: readonly { tab: PermissionTab; label: string; isCounted: boolean }[] = [
  { tab: 'screens', label: 'Screens', isCounted: true },
  { tab: 'reports', label: 'Reports', isCounted: true },
  { tab: 'dashboard', label: 'Dashboard', isCounted: false },
];

interface PermissionBarProps {
  /** Of all tabs. */
  pages: readonly Page[];
  rights: RightsByKey;
  view: PermissionView;
  changeView: (change: Partial<PermissionView>) => void;
  /** Those in the list. */
  groups: readonly PageGroup[];
}

/** Tabs, search and folding above the pages, and how many of them are allowed. */
export function PermissionBar({ pages, rights, view, changeView, groups }: PermissionBarProps) {
  // Joins the radio buttons into one group, under a name that no other bar on the same page
  // shares.
  const name = useId();
  const shown = pagesOfTab(pages, view.tab);
  // A page without an entry in `rights` counts as not allowed.
  const allowed = shown.filter(({ key }) => rights[key] && hasAny(rights[key]));
  // Adds the listed groups to those already folded, so groups that are not in the list now stay
  // folded. With A and B folded and B and C listed, the result is A, B and C. Expanding empties
  // the whole list instead.
  const foldAll = () =>
    changeView({ folded: [...new Set([...view.folded, ...groups.map((group) => group.name)])] });
  return (
    <div className={styles.bar}>
      <div className={`nv-segment ${styles.tabs}`} role="radiogroup" aria-label="Pages">
        {tabs.map(({ tab, label, isCounted }) => (
          <label key={tab}>
            <input
              type="radio"
              name={name}
              checked={tab === view.tab}
              onChange={() => changeView({ tab })}
            />
            <span>
              {label}
              {isCounted && pages.length > 0 && <small>{pagesOfTab(pages, tab).length}</small>}
            </span>
          </label>
        ))}
      </div>
      <ListSearch
        text={view.search}
        change={(search) => changeView({ search })}
        placeholder="Find a page..."
      />
      {pages.length > 0 && (
        <span className={styles.count}>{`${allowed.length} of ${shown.length} pages allowed`}</span>
      )}
      <button
        type="button"
        className="nv-link"
        title="Expand all sections"
        onClick={() => changeView({ folded: [] })}
      >
        Expand all
      </button>
      <button type="button" className="nv-link" title="Collapse all sections" onClick={foldAll}>
        Collapse all
      </button>
    </div>
  );
}
