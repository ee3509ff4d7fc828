/*
 * Keeps the state and the actions of one enquiry's follow-ups: it reads the history and the users,
 * holds the fields of one entry, and saves, edits or deletes rows. The executive is kept apart
 * from the other entries, because the choice outlives a single entry; `values` joins the two
 * again. New and changed follow-ups share `save` and are told apart by `id`, which is empty for a
 * new one. Saving calls `readAgain` and deleting hands it on, so that the history, the enquiry and
 * the owner's list are brought up to date.
 */
import { type RefObject, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { clockTime, today } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { answerInTime } from '@/core/patience';
import { findById, recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { pickVoucherRecord } from '@/core/saved-voucher';
import { notify } from '../feedback';
import { firstFailure } from '../form/checks';
import { focusField } from '../form/FormFields';
import { tellFailedSave } from '../form/failed-save';
import type { CustomFieldProps } from '../form/fields';
import { refuse } from '../form/refuse';
import { type Save, useSaveGuard } from '../form/save-guard';
import type { ListDialogProps } from '../list/list-description';
import { askAbout } from '../list/record-question';
import { newestWork } from '../newest-work';
import { useCatalogue, useFailureLog } from '../reads';
import { invalidate } from '../remembered';
import type { FollowUpEntries, FollowUpKind } from './follow-up-kind';

export interface FollowUpsProps extends Pick<ListDialogProps<object>, 'isOpen'> {
  kind: FollowUpKind;
  enquiry: JsonRecord;
  /** Reloads the list that shows the enquiry. */
  onFollowupSaved: () => void;
  /** Who was chosen last, for this enquiry or another. */
  lastExecutive: RefObject<string>;
}

/** The follow-ups of one enquiry, the one in the entry fields, and what can be done with them. */
export function useFollowUps(props: FollowUpsProps) {
  const { isOpen, kind, onFollowupSaved, lastExecutive } = props;
  const { userId, userCode, userName } = useApp().session;
  // A follow-up may end the enquiry, and with it the right to further ones.
  const [enquiry, setEnquiry] = useState(props.enquiry);
  // A kind that has no such test lets every enquiry be followed up. The test runs on the state, so
  // an enquiry that was read again can change the answer.
  const isFollowedUp = kind.isFollowedUp?.(enquiry) ?? true;
  // Taken from the props, not from the state, so the paths stay the same whatever a later read
  // brings.
  const enquiryId = textOf(props.enquiry.id);
  const enquiryPath = recordPath(kind.path, enquiryId);
  const path = `${enquiryPath}/followups`;

  const history = useCatalogue<JsonRecord>(path);
  const usersRead = useCatalogue<JsonRecord>(isFollowedUp ? 'users' : undefined);
  // An empty answer and a missing one differ: `[]` offers the user himself, while no data yet
  // gives an empty list.
  const users = useMemo(() => {
    const own = { id: userId, emp_code: userCode, emp_name: userName };
    // Whoever may not read the others follows up in his own name.
    return usersRead.data?.length === 0 ? [own] : (usersRead.data ?? []);
  }, [usersRead.data, userId, userCode, userName]);
  useFailureLog('Failed to load enquiry followups:', history.error);
  useFailureLog('Failed to load users for followup:', usersRead.error);

  const [entries, setEntries] = useState(newFollowUp);
  // An empty string in the ref counts as nobody chosen, so that the default below can apply.
  const [chosen, setChosen] = useState(lastExecutive.current || undefined);
  const usual = findById(users, userId) ?? users[0];
  // Once chosen, even an empty text wins over the default: editing a row without an executive
  // calls `choose('')`, and the field stays empty instead of showing the user.
  const executive = chosen ?? (kind.startsWithUser ? textOf(usual?.id) : '');
  const values: FollowUpEntries = { ...entries, executive };

  const choose = (executive: string) => {
    lastExecutive.current = executive;
    setChosen(executive);
  };
  // The executive is no part of `entries`, so its changes are led to `choose`, which also
  // remembers them for the owner.
  const onChange: CustomFieldProps<FollowUpEntries>['change'] = (key, value) => {
    if (key === 'executive') choose(value);
    else setEntries((current) => ({ ...current, [key]: value }));
  };
  const addAnew = () => setEntries(newFollowUp());

  const [reads] = useState(newestWork);
  const readEnquiry = () => {
    // A failed read becomes `undefined` here, so that it does not make `readAgain` fail.
    const answer = apiClient.get(enquiryPath, {}, { strict: true }).catch(() => undefined);
    reads.run(answer, (latest) => setEnquiry((known) => pickVoucherRecord(latest) ?? known));
    return reads.settled();
  };
  const readAgain = async () => {
    // Without `isFollowedUp` there is nothing to learn from the enquiry; `Promise.all` takes the
    // `undefined` as done.
    await Promise.all([invalidate(path), kind.isFollowedUp && readEnquiry()]);
    onFollowupSaved();
  };

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      console.error('Save followup error:', failure);
      tellFailedSave(failure, {
        fallback: 'Failed to save follow-up.',
        title: kind.texts.alert,
        refusal: kind.refusal,
        notice: kind.notice,
      });
      // It may stand in the history all the same.
      if (isUnanswered(failure)) void readAgain();
    },
  });

  // The form sheet takes `undefined` as not saved, which is what a failed check answers.
  const save: Save = async () => {
    const failed = firstFailure(kind.checks, values);
    if (failed) {
      void refuse(failed, kind.texts.alert);
      return undefined;
    }
    // If this rejects, nothing below runs, and the entries stay in the fields for another try.
    await apiClient.post(path, kind.body(values, enquiryId));
    notify(values.id ? kind.texts.updated : kind.texts.added, {
      tone: 'success',
      duration: kind.notice,
    });
    addAnew();
    // It is saved, whatever becomes of the reading.
    await answerInTime(readAgain()).catch(() => undefined);
    return guard.unlock;
  };

  const edit = (row: JsonRecord) => {
    // The row's `id` is among the others, which makes the next `save` a change of that row.
    const { executive = '', ...others } = kind.entered(row);
    setEntries((current) => ({ ...current, ...others }));
    choose(executive);
    // Once the field holds the text that is to be marked.
    queueMicrotask(() => focusField('date'));
  };

  const remove = (row: JsonRecord) => {
    const id = textOf(row.id);
    const question = {
      title: 'Confirm Delete',
      message: () => kind.texts.deleteQuestion,
      action: 'Delete',
      danger: true,
      async request() {
        await apiClient.delete(recordPath(`${kind.path}/followups`, id));
        // If the deleted row is the one in the fields, they start anew, since a later save would
        // still carry its `id`. Any other entry is left alone.
        setEntries((current) => (current.id === id ? newFollowUp() : current));
      },
      done: 'Follow-up deleted successfully!',
      failed: 'Failed to delete follow-up.',
      log: 'Delete followup error:',
    };
    void askAbout(row, question, { path, noticeDuration: kind.notice }, () => void readAgain());
  };

  return {
    ...{ enquiry, isFollowedUp, history, users, usersRead },
    ...{ guard, save, edit, remove, addAnew },
    fields: { values, onChange },
  };
}

/**
 * Called for each new entry, so that date and time are those of that moment.
 */
function newFollowUp(): Omit<FollowUpEntries, 'executive'> {
  return { id: '', date: today(), time: clockTime(new Date()), status: '0', note: '' };
}
