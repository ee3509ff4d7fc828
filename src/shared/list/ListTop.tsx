import { IonIcon } from '@ionic/react';
import { useId } from 'react';
import { useApp } from '@/core/app-context';
import styles from './ListTop.module.css';
import type { ListDescription, ListTopAction } from './list-description';
import type { ListPages } from './use-list-pages';
import { type ListOpeners, useListRights } from './use-row-actions';

interface ListTopProps<R extends object> {
  list: ListDescription<R>;
  pages: ListPages<R>;
  openers: ListOpeners<R>;
}

export function hasListTop<R extends object>({
  tabs,
  filters,
  topActions,
}: ListDescription<R>): boolean {
  return tabs !== undefined || filters !== undefined || topActions !== undefined;
}

/** What stands above the rows: buttons, filters, tabs. */
export function ListTop<R extends object>({ list, pages, openers }: ListTopProps<R>) {
  const name = useId();
  const { hasAiTaskAccess } = useApp();
  const has = useListRights(list);
  const { filters: Filters, tabs } = list;
  const isOffered = ({ right, corvelTask }: ListTopAction<R>) =>
    (!right || has(right)) && (!corvelTask || hasAiTaskAccess(corvelTask));
  const actions = (list.topActions ?? []).filter(isOffered);

  return (
    <div className={styles.top}>
      {actions.length > 0 && (
        <div className={styles.actions}>
          {actions.map((action) => (
            <button
              key={action.text}
              type="button"
              className="nv-button"
              onClick={() => {
                if (action.dialog) openers.openDialog(action.dialog);
                else action.run?.(openers);
              }}
            >
              {action.icon && <IonIcon icon={action.icon} aria-hidden="true" />}
              {action.text}
            </button>
          ))}
        </div>
      )}
      {Filters && (
        <Filters
          values={pages.filters}
          change={pages.keepFilters}
          apply={(values) => void pages.reload(values)}
        />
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
