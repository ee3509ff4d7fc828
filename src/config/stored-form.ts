import { useCallback, useEffect, useRef, useState } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { apiErrorText, flattenFieldErrors } from '@/core/failure-text';
import { isRecord } from '@/core/json';
import { noneIfMissing } from '@/core/request-failures';
import { inform, notify } from '@/shared/feedback';
import { allFailures, type Check } from '@/shared/form/checks';
import { type FormFieldsProps, focusField } from '@/shared/form/FormFields';
import type { SheetRead } from '@/shared/form/FormSheet';
import { isToldElsewhere, tellFailedSave } from '@/shared/form/failed-save';
import type { CustomFieldProps, FieldErrors } from '@/shared/form/fields';
import { changesTo, withOthersChanges } from '@/shared/form/others-changes';
import { useSaveGuard } from '@/shared/form/save-guard';
import { useUnsaved } from '@/shared/form/unsaved';
import { newestWork } from '@/shared/newest-work';
import { invalidate, useInvalidated } from '@/shared/remembered';

/** A record of which there is one, such as the settings of the firm: it is read and saved at one path. */
export interface StoredForm<Values, R extends object> {
  path: string;
  /** The record in the answer to a read, where it is not the answer itself; none is a failed read. */
  record?: (answer: unknown) => R | undefined;
  /** Nobody may have saved it yet: then it begins with nothing in it. */
  mayBeMissing?: boolean;
  start: (record: R) => Values;
  /** What else changes when the user changes a field; the change itself is in the values. */
  follow?: (values: Values, changed: keyof Values & string) => Partial<Values>;
  /** In the order in which the user is told; each field shows its own. */
  checks: readonly Check<Values>[];
  /** Given what is stored by now, as entries and as the record itself. */
  body: (values: Values, saved: Values, record: R) => object;
  /** What of the sent entries stands in the form from then on, where some do not: a password is gone. */
  stored?: (sent: Values) => Values;
  /** The service completes what was sent, so it is read once more after a save. */
  readsAgain?: boolean;
  texts: {
    /** Heads the alerts of this form. */
    alert: string;
    /** Where the answer to a save has no words of its own; a function has the last word. */
    saved: string | (() => string);
    /** Where the answer has no words of its own. */
    failed: string;
  };
  /** Milliseconds for which a notice stands. */
  notice: number;
  /** Where failed checks and saves are told; an alert when left out. */
  refusal?: 'alert' | 'notice';
  onSaved?: (body: object) => void;
  /** True for a failed read or save that the page itself shows: nothing more is said. */
  onFailure?: (failure: unknown) => boolean;
}

export interface StoredFormState<Values, R> {
  /** Until there is a record, there are no fields, and nothing can be saved. */
  fields: Pick<FormFieldsProps<Values>, 'values' | 'onChange' | 'errors'> | undefined;
  record: R | undefined;
  /** As the service has them. */
  saved: Values | undefined;
  /** Several entries at once; `follow` is not asked. */
  change: (by: (values: Values) => Partial<Values>) => void;
  read: SheetRead;
  /** Reads the record anew, unless something in the form is not saved yet. */
  refresh: () => Promise<void>;
  save: () => void;
  isSaving: boolean;
  /** Whether anything in the form is not saved yet. */
  isChanged: boolean;
  /** Back to what is saved. */
  discard: () => void;
  /** What is found wrong with the fields elsewhere, in place of what stands under them. */
  showErrors: (errors: FieldErrors<Values>) => void;
}

interface Held<Values, R> {
  record?: R;
  saved?: Values;
  /** What was entered since; an entry may be the same as the saved one. */
  edits: Partial<Values>;
  errors: FieldErrors<Values>;
  isReading: boolean;
  failure: unknown;
}

const nothingYet = {
  record: undefined,
  saved: undefined,
  edits: {},
  errors: {},
  isReading: true,
  failure: null,
};

/**
 * The work of such a form, for a component of its own for each record. The form stays open after a
 * save and can be changed while one is out: what was sent is saved then, and the rest is not. Each
 * opening starts afresh.
 */
export function useStoredForm<Values extends object, R extends object>(
  form: StoredForm<Values, R>,
  isOpen = true,
): StoredFormState<Values, R> {
  const [held, setHeld] = useState<Held<Values, R>>(nothingYet);
  const [reads] = useState(newestWork);
  const now = useRef({ form, held });
  now.current.form = form;

  const keep = useCallback((change: Partial<Held<Values, R>>) => {
    now.current.held = { ...now.current.held, ...change };
    setHeld(now.current.held);
  }, []);

  const load = useCallback(
    (tellsFailure = false) => {
      keep({ isReading: true });
      reads.run(readStored(now.current.form), ({ record, failure }) => {
        const { form, held } = now.current;
        if (record) {
          const saved = form.start(record);
          const { saved: before = saved } = held;
          const edits = withOthersChanges(changesTo(before, held.edits), before, saved);
          keep({ record, saved, edits, errors: {} });
        } else if (!form.onFailure?.(failure) && held.record && tellsFailure) {
          notify(apiErrorText(failure, unread), { tone: 'danger', duration: form.notice });
        }
        keep({ isReading: false, failure });
      });
    },
    [keep, reads],
  );
  useEffect(() => {
    if (!isOpen) return;
    load();
    return () => {
      reads.drop();
      keep(nothingYet);
    };
  }, [isOpen, load, reads, keep]);

  const onChange: CustomFieldProps<Values>['change'] = (key, value) => {
    const { saved, edits, errors } = now.current.held;
    if (!saved) return;
    const { [key]: _, ...others } = errors;
    const changed = { ...saved, ...edits, [key]: value };
    keep({
      edits: { ...edits, [key]: value, ...form.follow?.(changed, key) },
      errors: others as FieldErrors<Values>,
    });
  };
  const change = useCallback(
    (by: (values: Values) => Partial<Values>) => {
      const { saved, edits } = now.current.held;
      if (saved) keep({ edits: { ...edits, ...by({ ...saved, ...edits }) } });
    },
    [keep],
  );

  const tell = (message: string) => {
    const { refusal, notice, texts } = now.current.form;
    if (refusal !== 'notice') return inform(message, { title: texts.alert });
    notify(message, { tone: 'danger', duration: notice });
    return Promise.resolve();
  };

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      const { form } = now.current;
      if (form.onFailure?.(failure)) return;
      const told = failure instanceof ApiError ? failure.errors : undefined;
      const errors = flattenFieldErrors(told, { shortNames: true });
      keep({ errors: errors as FieldErrors<Values> });
      const { refusal, notice, texts } = form;
      const [first] = Object.values(errors);
      if (refusal === 'notice' && first) void tell(first);
      else {
        const { failed: fallback, alert: title } = texts;
        tellFailedSave(failure, { fallback, title, refusal, notice });
      }
    },
  });

  // Another form may have saved the record, or this one in an earlier opening.
  useInvalidated(form.path, () => {
    if (isOpen && !guard.isLocked()) load();
  });

  const save = async () => {
    const { form, held } = now.current;
    const { saved, edits } = held;
    if (!saved) return undefined;
    const [first, ...others] = allFailures(form.checks, { ...saved, ...edits });
    if (first) {
      const errors = [first, ...others].flatMap(({ key, message }) =>
        key ? [[key, message]] : [],
      );
      keep({ errors: Object.fromEntries(errors) });
      void tell(first.message).then(() => first.key && focusField(first.key));
      return undefined;
    }
    keep({ errors: {} });
    // The body is the whole record, and must not undo what was saved elsewhere since this form was read.
    const { record, failure } = await readStored(form);
    if (!record) {
      const isTold = form.onFailure?.(failure) || isToldElsewhere(failure);
      if (!isTold) void tell(apiErrorText(failure, form.texts.failed));
      return undefined;
    }
    const newest = form.start(record);
    const changes = withOthersChanges(changesTo(saved, edits), saved, newest);
    const values = { ...newest, ...changes };
    const body = form.body(values, newest, record);
    const answer = await apiClient.put(form.path, body);
    void invalidate(form.path);
    form.onSaved?.(body);
    const { texts, notice: duration } = form;
    const words =
      typeof texts.saved === 'function' ? texts.saved() : textOf(answer.message) || texts.saved;
    notify(words, { tone: 'success', duration });
    return () => {
      // A record that was read meanwhile may be the one from before.
      reads.drop();
      const later = changedSince(edits, now.current.held.edits);
      keep({
        saved: form.stored?.(values) ?? values,
        edits: withOthersChanges(later, { ...saved, ...edits }, values),
        isReading: false,
      });
      guard.unlock();
      if (form.readsAgain) load();
    };
  };

  const { record, saved, edits, errors, isReading, failure } = held;
  const isChanged = saved !== undefined && Object.keys(changesTo(saved, edits)).length > 0;
  useUnsaved(isChanged);
  return {
    fields: saved && { values: { ...saved, ...edits }, onChange, errors },
    record,
    saved,
    change,
    read: {
      isLoading: isReading && !record,
      error: record ? null : failure,
      again: () => load(),
    },
    async refresh() {
      if (isChanged) return;
      load(true);
      await reads.settled();
    },
    save: () => guard.run(save),
    isSaving: guard.locked,
    isChanged,
    discard: () => keep({ edits: {}, errors: {} }),
    showErrors: (errors) => keep({ errors }),
  };
}

const unread = 'The record could not be read again.';

async function readStored<R extends object>({
  path,
  record = asRecord,
  mayBeMissing = false,
}: Pick<StoredForm<unknown, R>, 'path' | 'record' | 'mayBeMissing'>) {
  try {
    const asked = apiClient.get(path, {}, { strict: true });
    const answer = await (mayBeMissing ? asked.catch(noneIfMissing) : asked);
    const found = record(answer) ?? (mayBeMissing && isNothing(answer) ? ({} as R) : undefined);
    return { record: found, failure: found ? null : new Error(`No record at ${path}`) };
  } catch (failure) {
    console.warn(`Failed to read ${path}:`, failure);
    return { failure };
  }
}

function asRecord<R extends object>(answer: unknown): R | undefined {
  const record = unwrapData(answer);
  return isRecord(record) ? (record as R) : undefined;
}

function isNothing(answer: unknown): boolean {
  const told = unwrapData(answer);
  return told === null || (Array.isArray(told) && told.length === 0);
}

function changedSince<Values>(before: Partial<Values>, edits: Partial<Values>): Partial<Values> {
  const entries = Object.entries(edits);
  const later = entries.filter(([key, value]) => value !== before[key as keyof Values]);
  return Object.fromEntries(later) as Partial<Values>;
}
