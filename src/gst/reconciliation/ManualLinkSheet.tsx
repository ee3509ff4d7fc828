/*
 * Joins a line found only in the portal statement to one found only in the books. The loaded lines
 * are split into those two groups, and each group feeds one choice field. The picks are held as id
 * texts and looked up again in the groups on every render, which decides whether saving is
 * possible. Saving posts both ids for the run, reports success, tells the parent through onLinked
 * and then hands onClose back to the form sheet.
 */
import { useMemo, useState } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { findById } from '@/core/record-id';
import { notify } from '@/shared/feedback';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { useSaveGuard } from '@/shared/form/save-guard';
import { noticeDuration } from '@/shared/report/export-csv';
import { formatInr } from '@/shared/report/formats';
import { postReconLineAction } from '../gst-api';
import { isBooksOnly, isPortalOnly, type ReconLine } from './records';

interface ManualLinkSheetProps {
  isOpen: boolean;
  onClose: () => void;
  runId: string;
  /** All that are loaded. */
  lines: readonly ReconLine[];
  onLinked: () => void;
}

/** Ids as texts, empty without a choice. */
interface Picks {
  portal: string;
  books: string;
}

/** Makes a pair of a line that only the statement has and one that only the books have. */
export function ManualLinkSheet({ isOpen, onClose, runId, lines, onLinked }: ManualLinkSheetProps) {
  const [picks, pick] = useState<Picks>({ portal: '', books: '' });
  // The failure text covers a rejected link request; the success notice is given in onSave
  // instead.
  const guard = useSaveGuard(isOpen, {
    onFailure: (failure) =>
      notify(apiErrorText(failure, 'Failed to link lines.'), {
        tone: 'danger',
        duration: noticeDuration,
      }),
  });
  // Filtering makes new arrays, so without the memo the fields below would be rebuilt on every
  // render, not just when the lines change.
  const [filed, booked] = useMemo(
    () => [lines.filter(isPortalOnly), lines.filter(isBooksOnly)],
    [lines],
  );
  const fields = useMemo<readonly Field<Picks>[]>(
    () => [
      {
        kind: 'choice',
        key: 'portal',
        label: 'Portal Line (Missing in Books)',
        placeholder: 'Select Portal Line',
        options: optionsOf('Select Portal Line', filed, 'portal_amount'),
        width: 'full',
      },
      {
        kind: 'choice',
        key: 'books',
        label: 'Books Line (Missing in Portal)',
        placeholder: 'Select Books Line',
        options: optionsOf('Select Books Line', booked, 'books_amount'),
        width: 'full',
      },
    ],
    [filed, booked],
  );
  // A pair that has been linked is in the lists no more.
  const portalLine = findById(filed, picks.portal);
  const booksLine = findById(booked, picks.books);

  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      guard={guard}
      title="Manual Link Portal ↔ Books"
      saveLabel="Link Selected Lines"
      canSave={portalLine !== undefined && booksLine !== undefined}
      onSave={async () => {
        // The same condition as canSave, repeated because it also narrows both types for the ids
        // below. Nothing is posted when either line is absent.
        if (!portalLine || !booksLine) return undefined;
        await postReconLineAction(runId, {
          op: 'link',
          portal_line_id: portalLine.id,
          books_line_id: booksLine.id,
        });
        // Reached only once the post has succeeded. A rejection skips the notice, onLinked and the
        // returned onClose, and the picks stay as they were.
        notify('Lines linked successfully.', { tone: 'success', duration: noticeDuration });
        onLinked();
        return onClose;
      }}
    >
      <FormFields
        fields={fields}
        values={picks}
        onChange={(key, value) => pick((before) => ({ ...before, [key]: String(value) }))}
      />
    </FormSheet>
  );
}

/**
 * The first entry has the empty value that the picks start with, so "no choice" is a real option.
 * The ids become texts to match the picks. A line without a party name is labelled by its GSTIN,
 * and the amount argument makes each group show the figure of its own side.
 */
function optionsOf(
  none: string,
  lines: readonly ReconLine[],
  amount: 'portal_amount' | 'books_amount',
) {
  return [
    { value: '', label: none },
    ...lines.map((line) => ({
      value: String(line.id),
      label: `${line.party_name || line.gstin} • ${line.invoice_no} (${formatInr(line[amount])})`,
    })),
  ];
}
