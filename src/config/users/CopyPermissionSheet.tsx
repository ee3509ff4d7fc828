/*
 * Has the service copy the rights of a chosen user to the target. If the service refuses, the
 * rights of the source are read and handed to the page through `onRead`, where they still have to
 * be saved. If no answer came, the sheet closes and the page is told through `onCopied` all the
 * same. The copying returns a step that closes the sheet, or undefined when the attempt ended
 * without one.
 */
import { useMemo, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { apiErrorText } from '@/core/failure-text';
import { isUnanswered } from '@/core/request-failures';
import { notify } from '@/shared/feedback';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { tellFailedSave } from '@/shared/form/failed-save';
import type { Field } from '@/shared/form/fields';
import type { AfterSave } from '@/shared/form/save-guard';
import { keepsAccess } from './own-rights';
import { type ChosenUser, labelOf } from './user-choice';
import { permissionsPath, readUserPermissions, type UserPermissions } from './user-permissions';
import { sentId } from './user-record';

interface CopyPermissionSheetProps {
  isOpen: boolean;
  onClose: () => void;
  target: ChosenUser;
  /** The target is who is signed in. */
  isSelf: boolean;
  /** Everybody else. */
  sources: readonly ChosenUser[];
  /** The service has given the rights to the target. */
  onCopied: () => void;
  /** It would not. Here are the rights of the source, to be saved like any others. */
  onRead: (permissions: UserPermissions) => void;
}

const notice = 2200;

/** Gives a user all the rights of another one. */
export function CopyPermissionSheet(props: CopyPermissionSheetProps) {
  const { isOpen, onClose, target, isSelf, sources, onCopied, onRead } = props;
  const fields = useMemo(() => copyFields(sources), [sources]);
  const [chosen, setChosen] = useState('');
  // With nothing chosen yet, or a choice that has left the list, the first user stands in. An
  // empty list gives undefined, and then nothing can be saved.
  const source = sources.find(({ id }) => id === chosen) ?? sources[0];

  const copyUserPermissions = async (from: ChosenUser): Promise<AfterSave | undefined> => {
    // Only builds the closing step. Nothing is closed or told until the returned function is
    // called.
    const done = (message: string, follow: () => void) => () => {
      onClose();
      follow();
      notify(message, { tone: 'success', duration: notice });
    };
    // Copying onto oneself can take away one's own access, so the rights of the source are read
    // first. When `keepsAccess` gives false, the attempt ends before anything is posted.
    const own = isSelf ? await readOf(from) : undefined;
    if (own?.isStored && !(await keepsAccess(own.rights, target))) return undefined;
    try {
      // The path names the user who receives the rights, the body the one they come from.
      await apiClient.post(`${permissionsPath(target.id)}/copy`, {
        source_emp_id: sentId(from.id),
      });
      return done(`Permissions copied from ${from.name} successfully!`, onCopied);
    } catch (refusal) {
      const fallback = 'Failed to copy permissions from selected user.';
      if (isUnanswered(refusal)) {
        // The rights may be there already: they are read again, to be looked at.
        return () => {
          onClose();
          onCopied();
          tellFailedSave(refusal, { fallback, title: 'Copy Permission', notice });
        };
      }
      console.warn('API copy failed, attempting local fallback:', refusal);
      // Read at this point even if it was read above, so the page gets the rights as they are
      // after the refusal.
      const found = await readOf(from);
      if (found?.isStored) {
        const message = `Permissions copied from ${from.name}. Click 'Save Permission' to apply.`;
        return done(message, () => onRead(found));
      }
      // A read that worked but found nothing stored has its own reason; a read that failed too
      // gets the general one.
      const reason = found ? 'No permissions returned from source user.' : fallback;
      notify(apiErrorText(refusal, reason), { tone: 'danger', duration: notice });
      return undefined;
    }
  };

  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      title="Copy Permission"
      saveLabel="Apply Copy"
      canSave={source !== undefined}
      onSave={() => source && copyUserPermissions(source)}
    >
      <FormSection title="Copy Permission Settings">
        <FormFields
          fields={fields}
          values={{ target: labelOf(target), source: source?.id ?? '' }}
          onChange={(_, value) => setChosen(value)}
        />
        <p>
          This will copy all module, screen, and report permissions from the selected source user to{' '}
          <b>{target.name}</b> using the permission copy API.
        </p>
      </FormSection>
    </FormSheet>
  );
}

/**
 * `source` holds the id of a user, while `target` holds only a label to look at.
 */
interface CopyEntries {
  target: string;
  source: string;
}

/**
 * The target is read-only, so the source is the one entry that can change. That is why the sheet
 * takes the new value without looking at its key.
 */
function copyFields(sources: readonly ChosenUser[]): readonly Field<CopyEntries>[] {
  return [
    { kind: 'text', key: 'target', label: 'Target User', readOnly: true, width: 'half' },
    {
      kind: 'choice',
      key: 'source',
      label: 'Copy From',
      required: true,
      placeholder: 'Select Source User',
      options: sources.map((user) => ({ value: user.id, label: labelOf(user) })),
      width: 'half',
    },
  ];
}

/**
 * Undefined means that the read failed. A user without stored rights still gives an object, with
 * `isStored` not set, and the caller words its message by that difference.
 */
async function readOf({ id }: ChosenUser): Promise<UserPermissions | undefined> {
  try {
    return readUserPermissions(await apiClient.get(permissionsPath(id), {}, { strict: true }));
  } catch {
    return undefined;
  }
}
