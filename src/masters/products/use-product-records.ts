/*
 * Reads the records kept under one product, holds one entry in the fields, and saves, edits or
 * removes through one save guard. The read and the requests share a path built from the product's
 * id and the kind's name. An entry goes through the checks, then out as a new or a changed record;
 * a success resets the fields, reads again and moves the focus back to the first field. The hook
 * returns the rows, the field values and the actions for a dialog to show.
 */
import { useEffect, useRef, useState } from 'react';
import { listRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { Item } from '@/core/product';
import { recordPath } from '@/core/record-id';
import { hasNoSubstitute, isUnanswered } from '@/core/request-failures';
import { notify } from '@/shared/feedback';
import { firstFailure } from '@/shared/form/checks';
import { focusField } from '@/shared/form/FormFields';
import { tellFailedSave } from '@/shared/form/failed-save';
import type { CustomFieldProps } from '@/shared/form/fields';
import { saveRecord } from '@/shared/form/record-save';
import { refuse } from '@/shared/form/refuse';
import { type Save, useSaveGuard } from '@/shared/form/save-guard';
import { sendToEither } from '@/shared/list/either-path';
import type { ListDialogProps } from '@/shared/list/list-description';
import { askAbout } from '@/shared/list/record-question';
import { useFailureLog, useRecord } from '@/shared/reads';
import { invalidate } from '@/shared/remembered';
import type { ProductRecord, ProductRecords } from './product-records';

const alert = 'Validation';
const notice = 2000;

/** The records of the chosen product, the one in the fields, and what can be done with them. */
export function useProductRecords<Entry extends object, Row extends ProductRecord>(
  records: ProductRecords<Entry, Row>,
  itemId: string,
  { isOpen, list }: Pick<ListDialogProps<Item>, 'isOpen' | 'list'>,
) {
  const { name, foundIn, texts } = records;
  const path = `${recordPath('items', itemId)}/${name}`;
  // Without a product no path is handed over, since one with an empty id in it would name no
  // record.
  const read = useRecord(itemId ? path : undefined, {}, { strict: true });
  useFailureLog(texts.unread, read.error);

  // Entry and id lie in one state so that they change together; an empty editedId means that the
  // fields hold a new record.
  const [form, setForm] = useState({ entry: records.start(), editedId: '' });
  const { editedId } = form;
  // The fixed values are spread last, so they win over typed ones in the checks, in the body and
  // on the screen.
  const entry = { ...form.entry, ...records.fixed };
  const onChange: CustomFieldProps<Entry>['change'] = (key, value) =>
    setForm((current) => ({ ...current, entry: { ...current.entry, [key]: value } }));
  const clear = () => setForm({ entry: records.start(), editedId: '' });

  // The remembered answers under the product are dropped before the records and the list behind
  // the dialog are read afresh.
  const readAgain = () => {
    void invalidate(recordPath('items', itemId));
    read.again();
    list.reload();
  };

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      tellFailedSave(failure, { fallback: texts.saveFailed, title: alert, notice });
      // It may stand among the records all the same.
      if (isUnanswered(failure)) readAgain();
    },
  });
  const goesOn = useRef(false);
  // Without a dependency list this runs after each render, but it acts only once a save has raised
  // the flag and the guard is unlocked. Lowering the flag first keeps later renders from pulling
  // the focus back.
  useEffect(() => {
    if (guard.locked || !goesOn.current) return;
    goesOn.current = false;
    focusField(records.firstField);
  });

  const save: Save = async () => {
    const failed = itemId
      ? firstFailure(records.checks, entry)
      : { key: 'item_id', message: texts.noProductToSave };
    if (failed) {
      void refuse(failed, alert);
      return undefined;
    }
    // The product's id is spread last, so it replaces an item_id that the record's own body may
    // bring.
    const body = { ...records.body(entry), item_id: Number(itemId) };
    // A changed record goes to the same path as a new one and is told apart by the id in its body:
    // an editedId of "12" is sent as 12.
    const sent = editedId
      ? await change(path, { ...body, id: Number(editedId) })
      : await saveRecord({ path, foundIn }, body, '');
    if (!sent) return undefined;
    const done = (editedId && texts.updated) || texts.saved;
    notify(done, { tone: 'success', duration: notice });
    return () => {
      // The saved entry is passed to start, unlike in clear, so that a kind can carry values over
      // into the next record.
      setForm({ entry: records.start(entry), editedId: '' });
      readAgain();
      goesOn.current = true;
      guard.unlock();
    };
  };

  const edit = (row: Row) => {
    if (!records.entryOf) return;
    setForm({ entry: records.entryOf(row), editedId: textOf(row.id) });
    // Once the field holds the text that is to be marked.
    queueMicrotask(() => focusField(records.firstField));
  };

  const remove = (row: Row) =>
    guard.run(async () => {
      const id = textOf(row.id);
      const owner = recordPath('items', blankIfZeroId(row.item_id) || itemId);
      const question = {
        title: 'Confirm Remove',
        message: texts.removeQuestion,
        action: 'Remove',
        danger: true,
        async request() {
          const paths = [`${owner}/${name}`, `items/${name}`] as const;
          await sendToEither(paths, (each) => apiClient.delete(recordPath(each, id)));
          // Reached only when the deletion went through. If the removed record stood in the
          // fields, a later save would try to change an id that is gone.
          if (id === editedId) clear();
        },
        done: texts.removed,
        failed: texts.removeFailed,
        log: texts.removeFailed,
      };
      await askAbout(row, question, { path, noticeDuration: notice }, readAgain);
      return undefined;
    });

  return {
    ...{ read, guard, editedId, save, edit, remove, clear },
    rows: listRows<Row>(read.data),
    fields: { values: entry, onChange },
  };
}

/** Some services take a changed record only as they take a new one, with the id that it has. */
async function change(path: string, body: object): Promise<object> {
  try {
    return await apiClient.put(path, body);
  } catch (failure) {
    // A PUT without an answer may have been carried out all the same, so a POST after it could
    // store the record twice; such a failure goes on to the caller.
    if (isUnanswered(failure) || hasNoSubstitute(failure)) throw failure;
    return apiClient.post(path, body);
  }
}
