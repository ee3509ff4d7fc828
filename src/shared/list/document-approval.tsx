/*
 * Supplies the "Approve" action of a document list and the sheet behind it, in which a user
 * approves or closes one pending document. The action opens the dialog with the clicked record;
 * the sheet turns that record into a form description and leaves its state and saving to
 * useRecordForm. After a save the list is reloaded. The form description is built by a plain
 * function, apart from React, so it can be used without the sheet.
 */
import { checkmarkDoneOutline } from 'ionicons/icons';
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { today } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { recordPath } from '@/core/record-id';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { missing } from '../form/checks';
import { FormFields, FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { Field } from '../form/fields';
import { afresh } from '../form/opening';
import { type RecordForm, useRecordForm } from '../form/record-form';
import { capitalised } from '../wording';
import styles from './document-dialogs.module.css';
import type { ListedDocument } from './document-stage';
import type { ListAction, ListDialogProps } from './list-description';
import { shownNumber } from './list-texts';

export interface Approval {
  /** Where the documents are: `sales-quotations`. */
  path: string;
  /** In the result: "Sales Quotation approved successfully!". */
  title: string;
  /** In everything else: "Approve Quotation". */
  short: string;
  /** Before the name of the party. */
  party: string;
}

export interface Decision {
  approve_date: string;
  /**
   * 1 approves and 2 closes, the same values as in the options of the status field.
   */
  approve_status: 1 | 2;
  approve_note: string;
}

interface DocumentApprovalRequest extends Decision {
  id: number;
}

/** Lets an owner approve a document that is still pending, or close it. */
export function approve<R extends ListedDocument>(approval: Approval): ListAction<R> {
  // Offered on the pending tab alone, and tied to the approve right.
  return {
    text: 'Approve',
    icon: checkmarkDoneOutline,
    tabs: ['pending'],
    right: 'approve',
    dialog: (props) => <ApprovalDialog approval={approval} {...props} />,
  };
}

interface DialogProps extends Omit<ListDialogProps<ListedDocument>, 'list'> {
  approval: Approval;
  /**
   * The sheet needs nothing of the list but its reload, so any list fits, whatever its rows are.
   */
  list: { reload: () => void };
}

/**
 * The sheet builds its form once per mount, so it has to start anew for another record id;
 * otherwise a decision could go to the document opened before.
 */
const ApprovalDialog = afresh(ApprovalSheet, (props) => props.record?.id);

const fieldsOfDecision: readonly Field<Decision>[] = [
  { kind: 'date', key: 'approve_date', label: 'Date', required: true, width: 'half' },
  {
    kind: 'choice',
    key: 'approve_status',
    label: 'Status',
    required: true,
    width: 'half',
    options: [
      { value: 1, label: 'Approve' },
      { value: 2, label: 'Closed' },
    ],
  },
  {
    kind: 'long-text',
    key: 'approve_note',
    label: 'Note',
    placeholder: 'Enter approval note / remarks...',
    rows: 3,
    width: 'full',
  },
];

function ApprovalSheet({ approval, isOpen, onClose, record, list }: DialogProps) {
  const { amount_decimal } = useFirmSettings();
  // The initialiser runs on the first render alone: later changes of approval or record do not
  // reach this form.
  const [form] = useState(() => approvalForm(approval, record));
  const { sheet, fields } = useRecordForm(form, { isOpen, onClose, onSaved: list.reload });
  const number = shownNumber(record);
  const { party_name: party, net_amount: amount } = record ?? {};
  const title = `Approve ${capitalised(approval.short)}`;
  return (
    <FormSheet {...sheet} title={number ? `${title} (${number})` : title}>
      <FormSection title={`${capitalised(approval.short)} Details`}>
        <div className={styles.card}>
          <strong>{number}</strong>
          {amount ? <strong>{plainInr(amount, amount_decimal)}</strong> : null}
          {party && (
            <span className={styles.wide}>
              {approval.party}: <strong>{party}</strong>
            </span>
          )}
        </div>
      </FormSection>
      <FormSection title="Approval Info">
        <FormFields fields={fieldsOfDecision} {...fields} />
      </FormSection>
    </FormSheet>
  );
}

/** Each decision is a record of its own that the service files under the document. */
export function approvalForm(
  { path, title, short }: Approval,
  document: ListedDocument | undefined,
): RecordForm<Decision, object> {
  // A missing record and a record without an id both end as an empty text, which the first check
  // turns down. That check stands before the one for the date, so its message comes first.
  const id = textOf(document?.id);
  return {
    path: `${recordPath(path, id)}/approve`,
    // A function, so that the date is that of the moment the form starts and not of when it was
    // described.
    start: () => ({ approve_date: today(), approve_status: 1, approve_note: '' }),
    checks: [
      { fails: () => id === '', message: `Invalid ${short} selected.` },
      missing('approve_date', 'Approval Date is required.'),
    ],
    // The id goes out as a number, even from a record that holds it as text: "57" becomes 57. The
    // note is taken out of the spread and put back trimmed, so two blanks are sent as an empty
    // text.
    body: ({ approve_note, ...decision }): DocumentApprovalRequest => ({
      id: toNumber(id),
      ...decision,
      approve_note: approve_note.trim(),
    }),
    texts: {
      // The service's own message comes first. Without one, status 2 gives "Sales Order closed
      // successfully!" and status 1 the same with "approved".
      created: ({ message }, { approve_status }) =>
        textOf(message) || `${title} ${approve_status === 2 ? 'closed' : 'approved'} successfully!`,
      failed: `Failed to approve ${short}.`,
    },
    onFailure: (failure) => console.warn(`Approve ${short} error:`, failure),
  };
}
