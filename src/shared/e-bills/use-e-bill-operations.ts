/*
 * Carries out one operation on the e-bill or e-invoice of the sheet's record and tells the result
 * by notices, alerts and field errors. The function made by saveOf finds the document id, waits
 * for the settled values, posts the body built from them, and then saves a JSON file or takes over
 * the answer's message. Saving, syncing, cancelling and the PDF download go through the one guard
 * of this hook. A failed post fills the shared errors, and a successful one empties them.
 */
import { useState } from 'react';
import { messageOf } from '@/core/answer-signals';
import { apiClient } from '@/core/api-client';
import type { JsonRecord } from '@/core/json';
import { confirm, inform, notify, prompt, type Tone } from '../feedback';
import { focusField } from '../form/FormFields';
import { isToldElsewhere } from '../form/failed-save';
import { type Save, type SaveGuard, useSaveGuard } from '../form/save-guard';
import { recordNumber } from '../list/list-texts';
import type { EBillValues } from './e-bill-entries';
import { formatApiValidationErrors, type ValidationErrors } from './e-bill-failures';
import {
  type EBillOperation,
  type EBillOperations,
  jsonContentOf,
  saveJsonFile,
  selectRecords,
} from './e-bill-operations';
import { downloadEBillPdf, type EBill } from './e-bills';
import { eBillDocumentId } from './e-documents';
import { noticeDuration } from './use-e-bill-draft';

interface SheetOfDocument {
  record: JsonRecord;
  /** What is to be sent, once no answer can change it any more. */
  settled: () => Promise<EBillValues>;
  isOpen: boolean;
  onClose: () => void;
  onSuccess: ((message: string) => void) | undefined;
}

export interface EBillWork {
  guard: SaveGuard;
  /** By the names of the fields that the service has refused. */
  errors: Record<string, string>;
  /** For a field that was changed since. */
  forgetError: (field: string) => void;
  saveOf: (operation: EBillOperation) => Save;
  run: (operation: EBillOperation) => void;
  askToSync: (operations: EBillOperations) => Promise<void>;
  askToCancel: (operations: EBillOperations) => Promise<void>;
  downloadPdf: (bill: EBill) => void;
}

const failed = { title: 'Validation Failed' };

/**
 * Replaces notify's default of 3000 milliseconds by the duration that the draft's notices use.
 */
const say = (message: string, tone: Tone) => notify(message, { tone, duration: noticeDuration });

/** Has the portals do one thing at a time with the document of the sheet, and tells how it went. */
export function useEBillOperations(sheet: SheetOfDocument): EBillWork {
  const { record, settled, isOpen, onClose, onSuccess } = sheet;
  const guard = useSaveGuard(isOpen);
  const [errors, setErrors] = useState<Record<string, string>>({});
  const number = recordNumber(record);

  // The errors are set before the alert opens, but the focus moves only once inform has settled,
  // which is after the alert is closed; while it stands, the alert holds the focus.
  const tellFailure = ({ errors, alertMessage, toastMessage }: ValidationErrors) => {
    setErrors(errors);
    say(toastMessage, 'danger');
    const [first = ''] = Object.keys(errors);
    void inform(alertMessage, failed).then(() => focusField(first));
  };

  // Stands in for the post when the record has no document id. Without a text for that case
  // nothing is told, and the errors stay as they were.
  const missDocument = ({ withoutDocument, closing }: EBillOperation) => {
    if (!withoutDocument) return;
    setErrors({ ref_id: selectRecords });
    if (closing) say(selectRecords, 'danger');
    void inform(withoutDocument, failed);
  };

  const saveOf = (operation: EBillOperation) => async () => {
    const { path, body, done, closing, passesWords, file } = operation;
    const id = eBillDocumentId(record);
    if (id === undefined) {
      missDocument(operation);
      return undefined;
    }
    // An operation that saves a file keeps this text; for others a non-empty message from the
    // service replaces it.
    let told = done;
    try {
      // Awaited inside the try, so values that fail to settle are reported like a refused post.
      const values = await settled();
      const filing = { record, id, documentType: values.document_type, values };
      const answer = await apiClient.post(path, body(filing));
      if (file) {
        // The document number names the file, or the id if there is no number: with file "irn" and
        // id 44 it is irn_44.json.
        await saveJsonFile(`${file}_${number || id}.json`, jsonContentOf(answer));
      } else told = messageOf(answer) || done;
    } catch (failure) {
      // A failure that is told elsewhere is not told twice, but it still ends the save here.
      if (!isToldElsewhere(failure)) {
        tellFailure(formatApiValidationErrors(failure, closing !== undefined));
      }
      return undefined;
    }
    setErrors({});
    say(told, 'success');
    if (!file) onSuccess?.(passesWords ? told : done);
    // Compared with undefined because 0 is a valid delay: it closes without a noticeable pause.
    if (closing === undefined) return undefined;
    await new Promise((passed) => setTimeout(passed, closing));
    // Handed back uncalled; closing is up to whoever runs the save.
    return onClose;
  };
  const run = (operation: EBillOperation) => guard.run(saveOf(operation));

  return {
    guard,
    errors,
    // Builds a new object without the field and leaves the other errors as they are.
    forgetError: (field) => setErrors(({ [field]: _, ...others }) => others),
    saveOf,
    run,
    async askToSync({ bill: { name, registered }, sync }) {
      const isMeant = await confirm({
        title: `Confirm ${name} Sync`,
        message: `Are you sure you want to sync ${registered} with the Government Portal for Invoice #${number}?`,
        action: 'Yes, Sync Now',
      });
      if (isMeant) run(sync);
    },
    async askToCancel({ bill: { registered }, cancel }) {
      const remark = await prompt({
        title: `Cancel ${registered}`,
        message: `Enter cancellation remark to cancel ${registered} for #${number}:`,
        value: 'Cancelled by user',
        placeholder: 'Cancellation reason / remark',
        action: 'Confirm Cancel',
        cancel: 'Back',
        danger: true,
      });
      // An emptied field answers an empty text and still cancels the document; only undefined,
      // from Back, Escape or a click beside, stops here.
      if (remark !== undefined) run(cancel(remark));
    },
    downloadPdf(bill) {
      guard.run(async () => {
        await downloadEBillPdf(bill, record, undefined, {
          onSuccess: (message) => say(message, 'success'),
          onError: (message) => say(message, 'danger'),
        });
        return undefined;
      });
    },
  };
}
