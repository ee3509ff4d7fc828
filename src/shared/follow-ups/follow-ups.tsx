/*
 * Makes the list action that opens the follow-ups of one enquiry. The dialog waits for an opening
 * and mounts a new sheet for each, and the sheet gets its values, reads and handlers from
 * useFollowUps. It draws the entry fields beside the history, so that a row chosen there can be
 * edited here. Saved follow-ups make the list reload.
 */
import { chatbubblesOutline } from 'ionicons/icons';
import { useMemo, useRef } from 'react';
import { textOf } from '@/core/answers';
import { isRecord, type JsonRecord } from '@/core/json';
import { executiveOption } from '../executives';
import { FailedRead } from '../FailedRead';
import { FormFields, FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { Field } from '../form/fields';
import { useOpening } from '../form/opening';
import { withChosen } from '../form/options';
import type { ListedDocument } from '../list/document-stage';
import type { ListAction, ListDialogProps } from '../list/list-description';
import { shownNumber } from '../list/list-texts';
import { FollowUpHistory } from './FollowUpHistory';
import type { FollowUpEntries, FollowUpKind } from './follow-up-kind';
import styles from './follow-ups.module.css';
import { type FollowUpsProps, useFollowUps } from './use-follow-ups';

/** Shows every contact about an enquiry and takes further ones: `followUps(salesFollowUps)`. */
export function followUps<R extends ListedDocument>(kind: FollowUpKind): ListAction<R> {
  return {
    text: 'Follow-up',
    icon: chatbubblesOutline,
    dialog: (props) => <FollowUpDialog kind={kind} {...props} />,
  };
}

/**
 * Asks no more of the list than its reload, and of the record only that it is an object, so the
 * dialog serves any type of row.
 */
interface DialogProps extends Omit<ListDialogProps<object>, 'list'> {
  kind: FollowUpKind;
  list: { reload: () => void };
}

function FollowUpDialog({ record, list, ...props }: DialogProps) {
  // Kept outside the sheet because the key below gives every opening a new one; a ref inside the
  // sheet would be lost with it.
  const lastExecutive = useRef('');
  // A record that is not a JSON record becomes an empty one, so reading its id below cannot throw.
  const enquiry = isRecord(record) ? record : {};
  const opening = useOpening(props.isOpen, textOf(enquiry.id));
  // Until there is an opening no sheet is mounted, so useFollowUps does not run either.
  if (opening === 0) return null;
  return (
    <FollowUpSheet
      key={opening}
      {...props}
      {...{ enquiry, lastExecutive }}
      onFollowupSaved={list.reload}
    />
  );
}

function FollowUpSheet({ onClose, ...props }: FollowUpsProps & { onClose: () => void }) {
  const { isOpen, kind } = props;
  const work = useFollowUps(props);
  const { enquiry, isFollowedUp, history, users, usersRead, guard, save, edit, remove } = work;
  const { values, onChange } = work.fields;
  // The values are not among the dependencies: typing reuses the same field list, and only another
  // kind or other users rebuild it.
  const fields = useMemo(() => entryFields(kind, users), [kind, users]);
  // isFollowedUp decides several things together: without it there is no save, no entry section
  // and no edit or delete button, and only the history remains to be read.
  return (
    <FormSheet
      isOpen={isOpen}
      title={`Follow-up: ${shownNumber(enquiry)}`}
      onClose={onClose}
      onSave={isFollowedUp ? save : undefined}
      guard={guard}
    >
      <div className={styles.columns}>
        {isFollowedUp && (
          <FormSection title={values.id ? 'Edit Follow-up' : 'Add Follow-up'}>
            {usersRead.error && usersRead.data?.length === 0 && (
              <FailedRead error={usersRead.error} again={usersRead.again}>
                The executives could not be read.
              </FailedRead>
            )}
            <FormFields fields={fields} values={values} onChange={onChange} />
            {values.id && (
              <button type="button" className={`nv-button ${styles.cancel}`} onClick={work.addAnew}>
                Cancel Edit
              </button>
            )}
          </FormSection>
        )}
        <FollowUpHistory
          kind={kind}
          read={history}
          users={users}
          editedId={values.id}
          {...(isFollowedUp && { onEdit: edit, onDelete: remove })}
        />
      </div>
    </FormSheet>
  );
}

/**
 * Describes the entry fields for one kind. Date, time and executive are marked as required on both
 * sides, while the kind decides on status and note and gives the executive's label and the note's
 * placeholder.
 */
function entryFields(
  { fields, statuses }: FollowUpKind,
  users: readonly JsonRecord[],
): readonly Field<FollowUpEntries>[] {
  const { executive, nobody, isStatusRequired, isNoteRequired, notePlaceholder } = fields;
  // The empty value comes first and stands for nobody chosen; it matches the blank executive of a
  // row that names none.
  const executives = [{ value: '', label: nobody }, ...users.map(executiveOption)];
  return [
    { kind: 'date', key: 'date', label: 'Follow UP Date', required: true, width: 'quarter' },
    {
      kind: 'custom',
      key: 'time',
      label: 'Time',
      required: true,
      width: 'quarter',
      // The entry is kept as HH:MM, the form that a time input takes and gives, so it needs no
      // conversion.
      render: ({ id, values, change }) => (
        <input
          id={id}
          type="time"
          className="nv-input"
          value={values.time}
          onChange={(event) => change('time', event.currentTarget.value)}
        />
      ),
    },
    {
      kind: 'choice',
      key: 'executive',
      label: executive,
      required: true,
      width: 'half',
      // Here executive is the entered id and hides the label of the same name above. For an id "5"
      // the text passed along is "User #5".
      options: ({ executive }) => withChosen(executives, executive, `User #${executive}`),
    },
    {
      kind: 'choice',
      key: 'status',
      label: 'Status',
      required: isStatusRequired,
      width: 'half',
      placeholder: 'Select Status',
      options: statuses,
    },
    {
      kind: 'long-text',
      key: 'note',
      label: 'Note',
      required: isNoteRequired,
      placeholder: notePlaceholder,
      rows: 3,
      width: 'full',
    },
  ];
}
