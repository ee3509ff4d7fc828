import { useEffect, useRef, useState } from 'react';
import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { ApiResponse } from '@/core/api-types';
import { describeApiError, saveFailureText } from '@/core/failure-text';
import { isRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { recordPath } from '@/core/record-id';
import { inform, notify } from '../feedback';
import { invalidate, useRecord } from '../reads';
import { type Check, firstFailure } from './checks';
import { type FormFieldsProps, focusField } from './FormFields';
import type { FormSheetProps } from './FormSheet';
import type { CustomFieldProps, FieldErrors } from './fields';
import { useSaveGuard } from './save-guard';

/** How a record becomes a form and a form a record. */
export interface RecordForm<Values, R extends object> {
  /** Of the list; `/id` is added for one record. */
  path: string;
  /** The member in which the answer to a single read may hold the record. */
  member?: string;
  /** The list already holds whole records, and single ones are not to be had. */
  listsAll?: boolean;
  /** The entries that a record, or its absence, starts with. */
  start: (record: R | undefined) => Values;
  /** What else changes when the user changes a field; the change itself is in the values. */
  follow?: (values: Values, changed: keyof Values & string) => Partial<Values>;
  /** In the order in which the user is told. */
  checks: readonly Check<Values>[];
  /** What is sent; `id` is empty for a new record. */
  body: (values: Values, id: string) => object | Promise<object>;
  texts: {
    /** Heads the alerts of this form. */
    alert: string;
    created: string;
    updated: string;
    /** For a failure without words of its own. */
    failed: string;
    /** Begins the diagnostic line of a record that could not be read. */
    unread?: string;
  };
  /** Milliseconds for which the result is shown, and after which the form closes. */
  notice: number;
  closing: number;
  onFailure?: (failure: unknown) => void;
}

export interface RecordFormProps<R> {
  isOpen: boolean;
  onClose: () => void;
  /** The record to edit; one without an id fills a new record. */
  initialData?: R | null;
  onSaved?: (record: R, isCreate: boolean) => void;
}

export interface RecordFormState<Values, R> {
  /** Empty for a new record. */
  id: string;
  /** The record as it is stored or, until it is read and for a new one, as it was handed in. */
  record: R | undefined;
  values: Values;
  sheet: Pick<FormSheetProps, 'isOpen' | 'onClose' | 'onSave' | 'guard' | 'read'>;
  fields: Pick<FormFieldsProps<Values>, 'values' | 'onChange' | 'errors'>;
}

/** The work of a form that keeps one record, for a component that is mounted at each opening. */
export function useRecordForm<Values extends object, R extends object>(
  form: RecordForm<Values, R>,
  { isOpen, onClose, initialData, onSaved }: RecordFormProps<R>,
): RecordFormState<Values, R> {
  // Openers may drop the record as soon as they close the form, which is then still in sight.
  const [given] = useState(initialData ?? undefined);
  const id = blankIfZeroId((given as { id?: unknown } | undefined)?.id);
  const isRead = id !== '' && !form.listsAll;
  const stored = useStoredRecord<R>(isRead ? recordPath(form.path, id) : '', form.member);

  const isUnread = stored.error !== null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: one line for each failure.
  useEffect(() => {
    if (isUnread) console.warn(form.texts.unread ?? 'Failed to fetch record:', stored.error);
  }, [isUnread]);

  const [edits, setEdits] = useState<Partial<Values>>({});
  const [errors, setErrors] = useState<FieldErrors<Values>>({});
  const record = stored.record ?? given;
  const start = form.start(record);
  const values = { ...start, ...edits };

  const latest = useRef({ form, values });
  latest.current = { form, values };

  const onChange: CustomFieldProps<Values>['change'] = (key, value) => {
    setErrors(({ [key]: _, ...others }) => others as FieldErrors<Values>);
    setEdits((current) => {
      const changed = { ...start, ...current, [key]: value };
      return { ...current, [key]: value, ...form.follow?.(changed, key) };
    });
  };

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      const { texts, onFailure } = latest.current.form;
      setErrors(describeApiError(failure, '').fieldErrors as FieldErrors<Values>);
      void inform(saveFailureText(failure, texts.failed), { title: texts.alert });
      onFailure?.(failure);
    },
  });

  const onSave = async () => {
    const { form, values } = latest.current;
    const failed = firstFailure(form.checks, values);
    if (failed) {
      if (failed.key) setErrors({ [failed.key]: failed.message } as FieldErrors<Values>);
      void inform(failed.message, { title: form.texts.alert }).then(() => {
        if (failed.key) focusField(failed.key);
      });
      return undefined;
    }
    const body = await form.body(values, id);
    const answer = id
      ? await apiClient.put(recordPath(form.path, id), body)
      : await apiClient.post(form.path, body);
    void invalidate(form.path);
    notify(id ? form.texts.updated : form.texts.created, {
      tone: 'success',
      duration: form.notice,
    });
    await new Promise((closed) => setTimeout(closed, form.closing));
    return () => {
      onSaved?.(savedRecord<R>(answer, body, id), !id);
      onClose();
    };
  };

  return {
    id,
    record,
    values,
    sheet: { isOpen, onClose, onSave, guard, read: isRead ? stored : undefined },
    fields: { values, onChange, errors },
  };
}

/** A strict read that also fails when what comes is no record: saved back, it would wipe the true one. */
function useStoredRecord<R extends object>(path: string, member = '') {
  const { data, isLoading, error, again } = useRecord(path || undefined, {}, { strict: true });
  const answer = unwrapData<unknown>(data);
  const inner = isRecord(answer) ? answer[member] : undefined;
  const record = [inner, answer].find(isRecord) as R | undefined;
  const isMissing = path !== '' && !isLoading && !record;
  return {
    record,
    isLoading,
    error: error ?? (isMissing ? new Error(`No record at ${path}`) : null),
    again,
  };
}

/** What was saved: some answers hold the whole record, some its id alone, some neither. */
function savedRecord<R extends object>(answer: ApiResponse, sent: object, id: string): R {
  const { status, message, data, ...rest } = answer;
  return { ...(id && { id }), ...sent, ...(isRecord(data) ? data : rest) } as R;
}
