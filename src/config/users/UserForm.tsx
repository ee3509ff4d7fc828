/*
 * Shows the sheet in which a user is added or updated, and saves it. On mount it reads the firms
 * and, for a new user, the next free code; both are merged into the entries when they arrive.
 * Errors that the service reports for single fields are kept in `refused`, beside those of the
 * form's own checks, until the field is edited or the next save begins.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { useApp } from '@/core/app-context';
import { describeApiError } from '@/core/failure-text';
import { recordOf } from '@/core/json';
import { answerInTime } from '@/core/patience';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { tellFailedSave } from '@/shared/form/failed-save';
import type { FieldErrors } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { newestWork } from '@/shared/newest-work';
import { readFirmChoices } from './firm-choice';
import {
  firstFirm,
  personalFields,
  type UserEntries,
  userFields,
  userForm,
  withFirmsOfOwner,
} from './user-form';
import type { User } from './user-record';

export const UserForm = afresh(UserSheet, (props) => props.initialData);

function UserSheet(props: RecordFormProps<User>) {
  const { session } = useApp();
  const { id, values, change, late, sheet, fields } = useRecordForm(userForm, props);
  const [refused, setRefused] = useState<FieldErrors<UserEntries>>({});

  // Runs on opening and again after a save that was refused for its code. A failed reading yields
  // an empty object, which changes no entry.
  const readCode = () => late('code').run(readNextCode(), (next) => change(() => next));
  const [firmList] = useState(newestWork);
  // As an effect event it sees the current values without being a dependency, so the effect below
  // runs on mount alone. Only a new user is given a first firm; for a stored one `firm_access` is
  // left as it is.
  const read = useEffectEvent(() => {
    firmList.run(readFirmChoices(session.firms), (firms) =>
      change(() => ({ firms, ...(!id && { firm_access: firstFirm(firms, session.firmId) }) })),
    );
    if (!id) readCode();
  });
  useEffect(() => read(), []);

  const saveUser = async () => {
    setRefused({});
    // Everybody else keeps the firms that he has.
    if (!id || values.isOwner) await firmList.settled();
    try {
      return await sheet.onSave();
    } catch (failure) {
      // The text is left empty because only the field errors are used here; `tellFailedSave`
      // brings the message.
      const { fieldErrors } = describeApiError(failure, '');
      setRefused(fieldErrors);
      // Another new user got the code first.
      if (!id && fieldErrors.emp_code) readCode();
      const isForbidden = failure instanceof ApiError && failure.status === 403;
      tellFailedSave(failure, {
        fallback: 'Failed to save user. Please try again.',
        title: isForbidden ? 'Access Restricted' : 'Unable to Save User',
      });
      // The failure has been told by now, so it ends here and is not thrown on.
      return undefined;
    }
  };

  const onChange: typeof fields.onChange = (key, value) => {
    // Drops the refusal of the edited field and keeps the others, since the service has not judged
    // the new value yet.
    setRefused(({ [key]: _, ...others }) => others);
    fields.onChange(key, value);
  };

  const isReadingFirms = values.firms === undefined;
  // The list is rebuilt only when one of the two flags changes, not at each key typed.
  const userSection = useMemo(() => userFields(id === '', isReadingFirms), [id, isReadingFirms]);
  // An owner sees all firms ticked without his entries being altered. The form's own errors are
  // spread last, so they win over a refusal for the same field.
  const shown = {
    ...fields,
    values: withFirmsOfOwner(values),
    errors: { ...refused, ...fields.errors },
    onChange,
  };
  return (
    <FormSheet {...sheet} onSave={saveUser} title={id ? 'Update User' : 'Add User'}>
      <FormSection title="User Information">
        <FormFields fields={userSection} {...shown} />
      </FormSection>
      <FormSection title="Personal Details">
        <FormFields fields={personalFields} {...shown} />
      </FormSection>
    </FormSheet>
  );
}

/** The code and the number of a new user. Without them the service gives both when it saves. */
async function readNextCode(): Promise<Partial<UserEntries>> {
  try {
    // A stored copy would give two people one code.
    const answer = await answerInTime(apiClient.get('users/next-code', {}, { strict: true }));
    const next = recordOf(unwrapData(answer));
    return { emp_code: textOf(next.next_code), biomatric_id: textOf(next.next_no) };
  } catch (failure) {
    console.warn('Failed to fetch next user code:', failure);
    return {};
  }
}
