/*
 * Draws the controls of a list that are not its rows, and decides which of its buttons a user
 * gets. The buttons are split by their floats flag between the bar above the rows and the group
 * beside the add button, so none appears in both. Both places take them from one hook that applies
 * the rights, and hand a click to one function that opens a dialog or runs the action.
 */
import { IonIcon } from '@ionic/react';
import { useId } from 'react';
import { useApp } from '@/core/app-context';
import { FilterBar } from './filters/FilterBar';
import styles from './ListTop.module.css';
import type { ListDescription, ListTopAction } from './list-description';
import type { ListPages } from './use-list-pages';
import { type ListOpeners, useListRights } from './use-row-actions';

interface ListTopProps<R extends object> {
  list: ListDescription<R>;
  pages: ListPages<R>;
  openers: ListOpeners<R>;
}

/** What stands above the rows: filters, buttons, tabs. */
export function ListTop<R extends object>({ list, pages, openers }: ListTopProps<R>) {
  // The radio inputs need a common name to exclude one another, and a generated one keeps two
  // lists on a page from sharing a group.
  const name = useId();
  const { filters, tabs } = list;
  const actions = useTopActions(list).filter(({ floats }) => !floats);
  // Without this an empty box would stand above the rows. It comes after the hooks, which React
  // needs to run in the same order on every render.
  if (!filters && !tabs && actions.length === 0) return null;

  return (
    <div className={styles.top}>
      {(filters || actions.length > 0) && (
        <div className={styles.actions}>
          {filters && (
            <FilterBar
              filters={filters}
              values={pages.filters}
              change={pages.keepFilters}
              apply={(values) => void pages.reload(values)}
            />
          )}
          {actions.map((action) => (
            <button
              key={action.text}
              type="button"
              className="nv-button"
              title={action.title}
              onClick={() => run(action, openers)}
            >
              {action.icon && <IonIcon icon={action.icon} aria-hidden="true" />}
              {action.text}
            </button>
          ))}
        </div>
      )}
      {tabs && (
        <div className={`nv-segment ${styles.tabs}`} role="radiogroup" aria-label="Status">
          {tabs.map(({ value, label }) => (
            <label key={value}>
              <input
                type="radio"
                name={name}
                checked={value === pages.tab}
                onChange={() => pages.openTab(value)}
              />
              <span>{label}</span>
            </label>
          ))}
        </div>
      )}
    </div>
  );
}

/** Those of a list's buttons that stand beside its add button. */
export function FloatingActions<R extends object>({
  list,
  openers,
}: Omit<ListTopProps<R>, 'pages'>) {
  return useTopActions(list)
    .filter(({ floats }) => floats)
    .map((action) => (
      <button
        key={action.text}
        type="button"
        className={`nv-button ${styles.floating}`}
        title={action.title ?? action.text}
        aria-label={action.title ?? action.text}
        onClick={() => run(action, openers)}
      >
        <IonIcon icon={action.icon} aria-hidden="true" />
      </button>
    ));
}

function useTopActions<R extends object>(list: ListDescription<R>): readonly ListTopAction<R>[] {
  const { hasAiTaskAccess } = useApp();
  const has = useListRights(list);
  // An action that names no right passes the first test, and one without corvelTask the second.
  // One that names both has to pass both.
  return (list.topActions ?? []).filter(
    ({ right, permission, corvelTask }) =>
      (!right || has(right, permission)) && (!corvelTask || hasAiTaskAccess(corvelTask)),
  );
}

function run<R extends object>({ dialog, run }: ListTopAction<R>, openers: ListOpeners<R>): void {
  // A dialog wins over run when an action has both, and with neither the click does nothing. The
  // run called below is the action's own, which hides this function's name.
  if (dialog) openers.openDialog(dialog);
  else run?.(openers);
}
