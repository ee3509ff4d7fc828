/*
 * Loads the rights of one user into a form, lets them be ticked group by group, and saves what
 * differs from the stored ones. `useStoredForm` holds the values; the cards alter them through
 * `change`, and the groups, the number of changes and the footer are worked out again from them at
 * each render. Leaving for another user is refused while a save runs and asks first if something
 * is unsaved. When somebody's own stored rights have changed, those of the session are loaded
 * again as well.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { copyOutline } from 'ionicons/icons';
import { useCallback, useEffect, useId, useState } from 'react';
import { useApp } from '@/core/app-context';
import { sameId } from '@/core/record-id';
import { Badge } from '@/shared/Badge';
import { FailedRead } from '@/shared/FailedRead';
import { confirm, notify } from '@/shared/feedback';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { type StoredForm, useStoredForm } from '../stored-form';
import { CopyPermissionSheet } from './CopyPermissionSheet';
import { DashboardWidgets } from './DashboardWidgets';
import { keepsAccess } from './own-rights';
import { PermissionBar } from './PermissionBar';
import { PermissionGroupCard } from './PermissionGroupCard';
import styles from './PermissionMatrix.module.css';
import type { PermissionView } from './permission-view';
import type { ChosenUser } from './user-choice';
import {
  changedScreens,
  copiedRights,
  groupsOf,
  pagesOfTab,
  permissionsPath,
  type Rights,
  type RightsByKey,
  readUserPermissions,
  type UserPermissions,
  withGroupAccess,
} from './user-permissions';

/**
 * Shared by the form and by the message after discarding, so that both use the same duration.
 */
const notice = 2200;

/**
 * The path is left out because it depends on the user; the component adds it, together with
 * `onSaved`.
 */
const permissionForm: Omit<StoredForm<RightsByKey, UserPermissions>, 'path'> = {
  record: readUserPermissions,
  mayBeMissing: true,
  start: ({ rights }) => rights,
  checks: [],
  // Compares with the saved rights where there are any, and with an empty object where nothing is
  // stored.
  body(rights, saved, { isStored }) {
    // Where nothing is stored, pages that were left out might stay open.
    const changed = changedScreens(rights, isStored ? saved : {});
    // The footer allows saving with 0 changes, so an empty difference does occur. All the rights
    // are sent then, instead of an empty object.
    return { screens: Object.keys(changed).length > 0 ? changed : rights };
  },
  texts: {
    alert: '',
    saved: () => 'User permissions updated successfully!',
    failed: 'Failed to save permissions.',
  },
  notice,
  refusal: 'notice',
};

interface PermissionMatrixProps {
  user: ChosenUser;
  users: readonly ChosenUser[];
  /** The user was chosen here, not by the address. */
  isChosen: boolean;
  view: PermissionView;
  changeView: (change: Partial<PermissionView>) => void;
  onChoose: (user: ChosenUser) => void;
  /** The service has other rights by now. */
  onCopied: () => void;
}

/** The rights of one user, from reading to saving. For a component of its own for each user. */
export function PermissionMatrix(props: PermissionMatrixProps) {
  const { user, users, isChosen, view, changeView, onChoose, onCopied } = props;
  const { session, loadUserPermissions, hasPermission } = useApp();
  // Once a save went through, the hint that nothing is stored has to go, even if `record` still
  // says so.
  const [isSaved, setSaved] = useState(false);
  const isSelf = sameId(user.id, session.userId);
  // Otherwise a firm whose stored rights give the owner too little could never change them.
  const isOwner = users.some((each) => each.isOwner && sameId(each.id, session.userId));
  // Either of the two rights is enough, and an owner needs neither. `keepsAccess` judges by the
  // same pair, so its warning fits what is allowed here.
  const canChange =
    isOwner || hasPermission('permission', 'modify') || hasPermission('permission', 'write');
  const { fields, record, saved, change, read, save, isSaving, discard } = useStoredForm({
    ...permissionForm,
    path: permissionsPath(user.id),
    // Nothing waits for the session rights to load, hence `void`. They are needed only where the
    // saved user is the one who is signed in.
    onSaved() {
      setSaved(true);
      if (isSelf) void loadUserPermissions(session.userId);
    },
  });
  const [isCopying, setCopying] = useState(false);
  const pickerId = useId();
  // The picker that was used a moment ago went with the user who was shown before.
  useEffect(() => {
    if (isChosen) document.getElementById(pickerId)?.focus();
  }, [isChosen, pickerId]);

  // Kept stable with `useCallback`, because the memoised rows compare it; a new function at each
  // render would draw all of them again. The result holds one key alone, so it relies on `change`
  // merging it into the known values.
  const changePage = useCallback(
    (key: string, rights: Rights) => change(() => ({ [key]: rights })),
    [change],
  );

  // Before the record is read there are no fields. The rights are then empty and the changes 0, so
  // the frame and the picker can be drawn at once.
  const rights = fields?.values ?? {};
  const changes = saved ? Object.keys(changedScreens(rights, saved)).length : 0;
  // `||` and not `??`: an empty name in the record also falls back to the one from the list.
  const shownUser = { ...user, name: record?.userName || user.name };

  // The order of the checks counts. An unknown id or the user already shown does nothing, a
  // running save blocks the switch, and only then are unsaved changes asked about; with 0 changes
  // there is no question. `onChoose` makes the parent mount a new matrix, and the edits held here
  // go with the old one.
  const choose = async (id: string) => {
    const next = users.find((each) => each.id === id);
    if (!next || id === user.id) return;
    if (isSaving) {
      notify('The permissions are still being saved.');
      return;
    }
    const mayLeave =
      changes === 0 ||
      (await confirm({
        title: 'Unsaved Changes',
        message:
          'You have unsaved permission changes. Do you want to discard them and switch user?',
        action: 'Discard & Switch',
        danger: true,
      }));
    if (mayLeave) onChoose(next);
  };

  // The rights of others are saved without a question. For one's own, `keepsAccess` answers at
  // once if access remains and otherwise asks; a "no" leaves the edits in the form, unsaved.
  const saveUserPermissions = async () => {
    if (!isSelf || (await keepsAccess(rights, user))) save();
  };

  const pages = pagesOfTab(record?.pages ?? [], view.tab);
  const isDashboard = view.tab === 'dashboard';
  // The dashboard has no groups, so no cards are drawn for it and the bar gets an empty list.
  const groups = isDashboard ? [] : groupsOf(pages, rights, view.search);
  // Takes the name out first. If the list got shorter, the group was folded and now opens;
  // otherwise the name is added. From ['Sales', 'Store'], folding 'Sales' gives ['Store'], and
  // once more gives ['Store', 'Sales'].
  const fold = (name: string) => {
    const others = view.folded.filter((each) => each !== name);
    changeView({ folded: others.length < view.folded.length ? others : [...others, name] });
  };

  return (
    <div className={styles.frame}>
      <div className={styles.page}>
        <p className={styles.lead}>
          Choose which screens each user can view, add, edit, or delete.
        </p>
        <div className={styles.user}>
          <SearchableSelect
            id={pickerId}
            className={styles.picker}
            aria-label="User"
            headerTitle="Select User"
            options={users.map(({ id, name, code }) => ({ value: id, label: name, code }))}
            value={user.id}
            selectedLabel={shownUser.name}
            onSelect={(id) => void choose(id)}
          />
          {user.role && <Badge tone="primary">{user.role}</Badge>}
          {canChange && (
            <button
              type="button"
              className="nv-button"
              disabled={!record || isSaving}
              onClick={() => setCopying(true)}
            >
              <IonIcon icon={copyOutline} aria-hidden="true" />
              Copy Permission
            </button>
          )}
        </div>
        <PermissionBar
          pages={record?.pages ?? []}
          rights={rights}
          view={view}
          changeView={changeView}
          groups={groups}
        />
        {read.isLoading && (
          <div className={styles.loading} role="status">
            <IonSpinner name="circular" aria-hidden="true" />
            Loading permissions...
          </div>
        )}
        {read.error ? (
          <FailedRead error={read.error} again={read.again}>
            The permissions of this user could not be read, so they cannot be changed now.
          </FailedRead>
        ) : null}
        {record && !record.isStored && !isSaved && (
          <p className={styles.open}>
            No rights are stored for this user. Everything is open until you save.
          </p>
        )}
        {record && isDashboard && <DashboardWidgets />}
        {groups.map((group) => (
          <PermissionGroupCard
            key={group.name}
            group={group}
            rights={rights}
            isFolded={view.folded.includes(group.name)}
            onFold={() => fold(group.name)}
            onToggleAccess={() => {
              // Collected from the whole tab and not from `group`, which was built with the search
              // text. The switch thus covers pages of the group that the search may be hiding.
              const whole = pages.filter((page) => page.group === group.name);
              change((known) => withGroupAccess(whole, known, !group.hasFullAccess));
            }}
            change={canChange ? changePage : undefined}
          />
        ))}
        {record && !isDashboard && groups.length === 0 && (
          <p className={styles.none}>{`No pages found matching “${view.search}”`}</p>
        )}
      </div>
      {canChange && !read.error && (
        <PermissionFooter
          changes={changes}
          // Until the users are known, an owner would be warned of losing what he cannot lose.
          canSave={record !== undefined && (!isSelf || users.length > 0)}
          isSaving={isSaving}
          onDiscard={() => {
            // Puts the form back first, then tells so; nothing is sent to the service.
            discard();
            notify('Changes discarded.', { tone: 'success', duration: notice });
          }}
          onSave={() => void saveUserPermissions()}
        />
      )}
      {/* Until the users are known, an owner is not. */}
      {!canChange && users.length > 0 && !read.error && (
        <footer className={styles.footer}>
          <span>You may view these permissions, but not change them.</span>
        </footer>
      )}
      <CopyPermissionSheet
        isOpen={isCopying}
        onClose={() => setCopying(false)}
        target={shownUser}
        isSelf={isSelf}
        sources={users.filter(({ id }) => id !== user.id)}
        onCopied={() => {
          // Copying has changed what is stored. The session takes over its own new rights, and the
          // parent mounts the matrix anew, which reads the record again.
          if (isSelf) void loadUserPermissions(session.userId);
          onCopied();
        }}
        onRead={(source) => change((known) => copiedRights(known, source))}
      />
    </div>
  );
}

interface PermissionFooterProps {
  changes: number;
  canSave: boolean;
  isSaving: boolean;
  onDiscard: () => void;
  onSave: () => void;
}

/**
 * Discarding needs at least one change, saving does not: with 0 changes the rights can still be
 * stored as they are shown, which a user without stored rights needs. A running save disables both
 * buttons.
 */
function PermissionFooter(props: PermissionFooterProps) {
  const { changes, canSave, isSaving, onDiscard, onSave } = props;
  return (
    <footer className={styles.footer}>
      <span role="status">
        {changes === 0 ? 'No changes' : `${changes} unsaved change${changes > 1 ? 's' : ''}`}
      </span>
      <button
        type="button"
        className="nv-button"
        disabled={changes === 0 || isSaving}
        onClick={onDiscard}
      >
        Discard changes
      </button>
      <button
        type="button"
        className="nv-button nv-primary"
        disabled={!canSave || isSaving}
        onClick={onSave}
      >
        {isSaving && <IonSpinner name="circular" aria-hidden="true" />}
        {isSaving ? 'Saving...' : 'Save Permission'}
      </button>
    </footer>
  );
}
