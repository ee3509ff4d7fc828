import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import type { ApiResponse } from '@/core/api-types';
import { describeApiError } from '@/core/failure-text';
import { isRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { notify } from '../feedback';
import { type NewestWork, namedWork } from '../newest-work';
import { useRecord } from '../reads';
import { invalidate } from '../remembered';
import { storedAfterAll } from './already-there';
import { changedMeanwhile, listedByNow, mayBeSaved, storedByNow } from './before-save';
import { type Check, firstFailure } from './checks';
import type { FormFieldsProps } from './FormFields';
import type { FormSheetProps, SheetRead } from './FormSheet';
import { tellFailedSave } from './failed-save';
import type { CustomFieldProps, FieldErrors } from './fields';
import { withOthersChanges } from './others-changes';
import { type RecordSaving, savedRecord, saveRecord } from './record-save';
import { refuse } from './refuse';
import { type Save, useSaveGuard } from './save-guard';

/** How a record becomes a form and a form a record. */
export interface RecordForm<Values, R extends object> extends RecordSaving {
  /** The member in which the answer to a single read may hold the record. */
  member?: string;
  /**
   * Finds the record in that answer itself; none is a failed read. What the form was opened with may stand
   * in for an empty answer, where the list holds whole records.
   */
  record?: (answer: unknown, given: R) => R | undefined;
  /** The list already holds whole records, and single ones are not to be had. */
  listsAll?: boolean;
  /** The entry that a record is known by: sent twice, it could not be told from its double. */
  name?: keyof Values & string;
  /** Whether a refusal may be due to the very record, since a browser sends a save again whose connection has broken. */
  isDouble?: (failure: unknown) => boolean;
  /** What others have changed meanwhile stays, as in a master. Any other record is saved as it stands on screen. */
  keepsOthersChanges?: boolean;
  /** What the form stands on beside the record, read strictly: without it there is no Save. */
  reads?: readonly SheetRead[];
  /** The entries that a record, or its absence, starts with. */
  start: (record: R | undefined) => Values;
  /** What else changes when the user changes a field; the change itself is in the values. */
  follow?: (values: Values, changed: keyof Values & string, before: Values) => Partial<Values>;
  /** In the order in which the user is told. */
  checks: readonly Check<Values>[];
  /** A question before anything is sent. After a no, the form stays as it is. */
  confirm?: (values: Values, id: string) => boolean | Promise<boolean>;
  /** What is sent; `id` is empty for a new record. */
  body: (values: Values, id: string) => object | Promise<object>;
  /** The field behind each name of the body that differs: a refusal speaks of those. */
  fieldsByName?: Readonly<Record<string, keyof Values & string>>;
  /** For the texts that are left out: "Unit". */
  noun?: string;
  texts?: {
    /** Heads the alerts of this form; "Validation" when left out. */
    alert?: string;
    created?: SavedText<Values>;
    /** The same as `created` when that alone is given. */
    updated?: SavedText<Values>;
    /** For a failure without words of its own. */
    failed?: string;
    /** Begins the diagnostic line of a record that could not be read. */
    unread?: string;
  };
  /** Milliseconds for which the result is shown, and after which the form closes. */
  notice?: number;
  closing?: number;
  /** Where a refused save is told; an alert when left out. */
  refusal?: 'alert' | 'notice';
  onFailure?: (failure: unknown) => void;
}

/** A function where the service's own words come first. */
type SavedText<Values> = string | ((answer: ApiResponse, values: Values) => string);

/** A form with what it leaves out, as most of them have it. */
function completed<Values, R extends object>(form: RecordForm<Values, R>) {
  const { noun = 'Record', texts } = form;
  return {
    notice: 1500,
    closing: 500,
    ...form,
    texts: {
      alert: 'Validation',
      created: `${noun} created successfully!`,
      updated: texts?.created ?? `${noun} updated successfully!`,
      failed: `Failed to save ${noun}. Please try again.`,
      unread: 'Failed to fetch record:',
      ...texts,
    },
  };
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
  /** Several entries at once, from those that stand in the form by then; `follow` is not asked. */
  change: (by: (values: Values) => Partial<Values>) => void;
  /** For answers that are to change the form: the newest of a name counts, and Save waits for it. */
  late: (name: string) => NewestWork;
  sheet: Pick<FormSheetProps, 'isOpen' | 'onClose' | 'guard' | 'read'> & { onSave: Save };
  fields: Pick<FormFieldsProps<Values>, 'values' | 'onChange' | 'errors'>;
}

/** What became of the records of a list that has not been read again since. */
const savedSince = new WeakMap<object, object>();

function asSaved<R extends object>(record: R): R {
  return (savedSince.get(record) as R | undefined) ?? record;
}

/** The work of a form that keeps one record, for a component that starts `afresh`. */
export function useRecordForm<Values extends object, R extends object>(
  described: RecordForm<Values, R>,
  { isOpen, onClose, initialData, onSaved }: RecordFormProps<R>,
): RecordFormState<Values, R> {
  const form = completed(described);
  // Openers may drop the record as soon as they close the form, which is then still in sight.
  const [given] = useState(() => (initialData ? asSaved(initialData) : undefined));
  const id = blankIfZeroId((given as { id?: unknown } | undefined)?.id);
  const isRead = id !== '' && !form.listsAll;
  const stored = useStoredRecord(isRead ? recordPath(form.path, id) : '', form, given);

  const read = joined(id, isRead ? [stored] : [], form.reads);
  const isUnread = Boolean(read?.error);
  // biome-ignore lint/correctness/useExhaustiveDependencies: one line for each failure.
  useEffect(() => {
    if (isUnread) console.warn(form.texts.unread, read?.error);
  }, [isUnread]);

  const [edits, setEdits] = useState<Partial<Values>>({});
  const [errors, setErrors] = useState<FieldErrors<Values>>({});
  const [late] = useState(namedWork);
  /** Under which a new record went out and may be stored, although its save has failed. */
  const namesSent = useRef<string[]>([]);
  const record = stored.record ?? given;
  const { start: startOf } = form;
  // A form that keeps its function keeps its start: long lists of lines are then not drawn anew.
  const start = useMemo(() => startOf(record), [startOf, record]);
  const values = { ...start, ...edits };

  // Save and late answers go by what was entered a moment ago, drawn or not.
  const now = useRef({ form, start, edits });
  now.current.form = form;
  now.current.start = start;

  const keep = useCallback((edits: Partial<Values>) => {
    now.current.edits = edits;
    setEdits(edits);
  }, []);
  const change = useCallback(
    (by: (values: Values) => Partial<Values>) => {
      const { start, edits } = now.current;
      keep({ ...edits, ...by({ ...start, ...edits }) });
    },
    [keep],
  );

  const onChange: CustomFieldProps<Values>['change'] = (key, value) => {
    setErrors(({ [key]: _, ...others }) => others as FieldErrors<Values>);
    const { start, edits } = now.current;
    const before = { ...start, ...edits };
    const changed = { ...before, [key]: value };
    keep({ ...edits, [key]: value, ...form.follow?.(changed, key, before) });
  };

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      const { texts, refusal, notice, onFailure, fieldsByName } = now.current.form;
      const refused = Object.entries(describeApiError(failure, '').fieldErrors);
      const byField = refused.map(([name, text]) => [fieldsByName?.[name] ?? name, text]);
      setErrors(Object.fromEntries(byField) as FieldErrors<Values>);
      tellFailedSave(failure, { fallback: texts.failed, title: texts.alert, refusal, notice });
      onFailure?.(failure);
    },
  });

  const sentBefore = async () => {
    const { path, name, start } = now.current.form;
    if (!name) return undefined;
    const nameOf = (row: R) => textOf(start(row)[name]);
    const found = namesSent.current.map((sent) => storedAfterAll(path, sent, nameOf));
    return (await Promise.all(found)).find(Boolean);
  };

  const onSave = async () => {
    await late.settled();
    const { form, start, edits } = now.current;
    const values = { ...start, ...edits };
    const failed = firstFailure(form.checks, values);
    if (failed) {
      if (failed.key) setErrors({ [failed.key]: failed.message } as FieldErrors<Values>);
      void refuse(failed, form.texts.alert);
      return undefined;
    }
    if (form.confirm && !(await form.confirm(values, id))) return undefined;
    let isAnother = false;
    const storedBefore = sentBefore().then((question) => {
      isAnother = question !== undefined;
      return question;
    });
    if (!(await mayBeSaved([stored.changedMeanwhile(), storedBefore]))) return undefined;
    if (isAnother) namesSent.current = [];
    const byNow = () => (form.listsAll ? listedByNow<R>(form.path, id) : stored.byNow());
    const newest = form.keepsOthersChanges && (await byNow());
    const whole = newest ? overNewest(form.start(newest), start, edits, form.checks) : values;
    const sent = await saveRecord(form, await form.body(whole, id), id).catch((failure) => {
      const mayBeStored = isUnanswered(failure) || (!isAnother && form.isDouble?.(failure));
      if (!id && mayBeStored && form.name) namesSent.current.push(textOf(values[form.name]));
      throw failure;
    });
    if (!sent) return undefined;
    // Both paths lead to the same records.
    void invalidate(form.path, ...(form.otherPath ? [form.otherPath] : []));
    const saved = id ? form.texts.updated : form.texts.created;
    notify(typeof saved === 'string' ? saved : saved(sent.answer, values), {
      tone: 'success',
      duration: form.notice,
    });
    await new Promise((closed) => setTimeout(closed, form.closing));
    return () => {
      const record = savedRecord(sent, id, form.member) as R;
      if (id && initialData && form.listsAll) savedSince.set(initialData, { ...given, ...record });
      onSaved?.(record, !id);
      onClose();
    };
  };

  return {
    id,
    record,
    values,
    change,
    late: late.of,
    sheet: { isOpen, onClose, onSave, guard, read },
    fields: { values, onChange, errors },
  };
}

/** What was entered, over what others have saved since the form was read. */
function overNewest<Values extends object>(
  newest: Values,
  start: Values,
  edits: Partial<Values>,
  checks: readonly Check<Values>[],
): Values {
  const merged = { ...newest, ...withOthersChanges(edits, start, newest) };
  // Two people who each take one of two away leave none: then it is as it stands on screen.
  return firstFailure(checks, merged) ? { ...newest, ...edits } : merged;
}

/** The reads of a form as one: it waits for all of them, and another try repeats those that failed. */
function joined(
  id: string,
  record: readonly SheetRead[],
  others: readonly SheetRead[] = [],
): SheetRead | undefined {
  const reads = [...record, ...others];
  if (reads.length === 0) return undefined;
  const failed = reads.filter(({ error }) => error);
  return {
    isLoading: reads.some(({ isLoading }) => isLoading),
    error: failed[0]?.error ?? null,
    failure: failed[0]?.failure ?? (id ? undefined : unreadForNew),
    hidesForm: others.some(({ isLoading, error }) => isLoading || error),
    again() {
      for (const { again } of failed) again();
    },
  };
}

const unreadForNew = 'What the form needs could not be read, so nothing can be saved now.';

/** A strict read that also fails when what comes is no record: saved back, it would wipe the true one. */
function useStoredRecord<R extends object>(
  path: string,
  {
    member = '',
    record: find = recordUnder(member),
  }: Pick<RecordForm<never, R>, 'member' | 'record'>,
  given: R | undefined,
) {
  const { data, isLoading, error, again } = useRecord(path || undefined, {}, { strict: true });
  const isAnswered = path !== '' && !isLoading && !error;
  const recordIn = (answer: unknown) => given && find(answer, given);
  const record = isAnswered ? recordIn(data) : undefined;
  return {
    record,
    isLoading,
    error: error ?? (isAnswered && !record ? new Error(`No record at ${path}`) : null),
    again,
    changedMeanwhile: () => changedMeanwhile(path, record, recordIn),
    byNow: () => storedByNow(path, record, recordIn),
  };
}

function recordUnder<R extends object>(member: string) {
  return (data: unknown): R | undefined => {
    const answer = unwrapData<unknown>(data);
    const inner = isRecord(answer) ? answer[member] : undefined;
    return [inner, answer].find(isRecord) as R | undefined;
  };
}
