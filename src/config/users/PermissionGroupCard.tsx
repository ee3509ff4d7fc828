/*
 * Draws one group of pages as a card: a header that folds it and switches full access, and below
 * it a table with a row for a page and a tick for a right. No rights are kept in state here. They
 * come in from the parent, a tick works out the whole new rights of its page and hands them to
 * `change`, and the result shows once the parent passes it back. Where `change` is left out, the
 * switch and the ticks are disabled.
 */
import { IonIcon } from '@ionic/react';
import { chevronDownOutline } from 'ionicons/icons';
import { memo, useId } from 'react';
import type { PermissionAction } from '@/core/rights';
import styles from './PermissionGroupCard.module.css';
import { permissionGroupIcon } from './permission-group-icon';
import {
  hasAll,
  type Page,
  type PageGroup,
  type Rights,
  type RightsByKey,
  withAllToggled,
  withToggled,
} from './user-permissions';

/**
 * The order matters: reports show the first entry alone, taken with `slice(0, 1)`, so "read" has
 * to stay in front.
 */
const columns: readonly (readonly [action: PermissionAction, label: string])[] = [
  ['read', 'View'],
  ['write', 'Add'],
  ['modify', 'Edit'],
  ['remove', 'Delete'],
  ['approve', 'Approve'],
];

interface PermissionGroupCardProps {
  group: PageGroup;
  rights: RightsByKey;
  isFolded: boolean;
  onFold: () => void;
  onToggleAccess: () => void;
  /** Always the same one: a page is drawn anew when its own rights change. Left out, nothing can change. */
  change: ChangePage | undefined;
}

type ChangePage = (key: string, rights: Rights) => void;

/** The pages of one group, which unfold under its name. */
export function PermissionGroupCard({
  group: { name, pages, allowed, hasFullAccess },
  rights,
  isFolded,
  onFold,
  onToggleAccess,
  change,
}: PermissionGroupCardProps) {
  const id = useId();
  // A single report among the pages gives the whole table the headings of reports, "Page" and
  // "View". A row decides by its own page, so headings and cells match as long as a group does not
  // mix reports with screens.
  const isOfReports = pages.some(({ isReport }) => isReport);
  return (
    <section className={styles.card} aria-labelledby={id}>
      <header className={styles.header}>
        <IonIcon icon={permissionGroupIcon(name)} aria-hidden="true" />
        <button type="button" className={styles.fold} aria-expanded={!isFolded} onClick={onFold}>
          <span id={id}>{name}</span>
          <small>{`${allowed} of ${pages.length} pages allowed`}</small>
        </button>
        <label className={styles.access} title="Toggle Full Access for category">
          Full access
          <input
            type="checkbox"
            role="switch"
            className="nv-switch"
            aria-label={`Full access: ${name}`}
            aria-checked={hasFullAccess}
            checked={hasFullAccess}
            disabled={!change}
            onChange={onToggleAccess}
          />
        </label>
        <IonIcon icon={chevronDownOutline} className={styles.chevron} aria-hidden="true" />
      </header>
      {!isFolded && (
        <table className={styles.pages}>
          <thead>
            <tr>
              <th scope="col">Page</th>
              {(isOfReports ? columns.slice(0, 1) : columns).map(([action, label]) => (
                <th key={action} scope="col">
                  {label}
                </th>
              ))}
              {!isOfReports && <th scope="col">All</th>}
            </tr>
          </thead>
          <tbody>
            {pages.map((page) => {
              // A page without an entry in the rights gets no row, as React draws nothing for
              // undefined.
              const own = rights[page.key];
              return own && <PageRow key={page.key} page={page} rights={own} change={change} />;
            })}
          </tbody>
        </table>
      )}
    </section>
  );
}

interface PageRowProps {
  page: Page;
  rights: Rights;
  change: ChangePage | undefined;
}

/**
 * `memo` skips a row while `page`, `rights` and `change` are the same objects as before. A change
 * must therefore replace the rights of its own page alone and leave the other objects as they are.
 */
const PageRow = memo(function PageRow({ page, rights, change }: PageRowProps) {
  const { key, name, isReport, canApprove } = page;
  // Where a page cannot be approved, a dash fills the cell, which keeps the later columns under
  // their headings.
  const right = ([action, label]: (typeof columns)[number]) => (
    <td key={action}>
      {action === 'approve' && !canApprove ? (
        '—'
      ) : (
        <Tick
          title={`${label} ${name}`}
          isOn={rights[action] === 1}
          toggle={change && (() => change(key, withToggled(rights, action)))}
        />
      )}
    </td>
  );
  return (
    <tr>
      <th scope="row">{name}</th>
      {(isReport ? columns.slice(0, 1) : columns).map(right)}
      {!isReport && (
        <td>
          <Tick
            title={`Toggle All permissions for ${name}`}
            isOn={hasAll(page, rights)}
            toggle={change && (() => change(key, withAllToggled(page, rights)))}
          />
        </td>
      )}
    </tr>
  );
});

interface TickProps {
  title: string;
  isOn: boolean;
  toggle: (() => void) | undefined;
}

/**
 * The box is controlled: it shows `isOn`, and a click alone does not move it until new rights come
 * down. Without `toggle` it is disabled.
 */
function Tick({ title, isOn, toggle }: TickProps) {
  return (
    <label title={title}>
      <input
        type="checkbox"
        className="nv-tick"
        aria-label={title}
        checked={isOn}
        disabled={!toggle}
        onChange={toggle}
      />
    </label>
  );
}
