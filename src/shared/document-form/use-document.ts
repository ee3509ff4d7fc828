/*
 * Carries one opening of a document form from reading to saving. Once the reads are ready, the
 * stored or new document becomes the values, and each later change goes through one function that
 * asks for new totals where they are affected. A ref holds the newest values beside the state,
 * because totals, party, address and number arrive late and must build on what is entered by then.
 * Saving waits for that late work, checks and asks, and only then sends the body.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { isFilled, textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { Party } from '@/core/party';
import { fewSeconds } from '@/core/patience';
import { recordPath } from '@/core/record-id';
import { mergeSavedVoucher, pickVoucherRecord } from '@/core/saved-voucher';
import { useFirmSettings } from '@/core/settings';
import { notify } from '../feedback';
import { changedMeanwhile, mayBeSaved } from '../form/before-save';
import { firstFailure } from '../form/checks';
import type { FormSheetProps } from '../form/FormSheet';
import { tellFailedSave } from '../form/failed-save';
import { belongsInOpenYear } from '../form/open-year';
import { saveRecord } from '../form/record-save';
import { refuse, usualAlert } from '../form/refuse';
import { areSame } from '../form/same-entries';
import { useSaveGuard } from '../form/save-guard';
import { namedWork } from '../newest-work';
import { anywhere, invalidate, useInvalidated } from '../remembered';
import { type NumberedForm, useVoucherNumber } from '../voucher-number/next-number';
import type { NumberParts } from '../voucher-number/number-field';
import { changesTotals } from './changes';
import type { DocumentForm } from './document-form';
import { checksOf } from './document-number';
import { type DocumentValues, noTotals, type StoredDocument } from './document-values';
import type { ShowMore } from './HeaderSection';
import type { DocumentContext } from './lookups';
import { newDocument, storedDocument } from './opening';
import { bookingDate, documentBody } from './sending';
import { takenMeanwhile } from './taken-meanwhile';
import { askForTotals, codeToSend, withTotals } from './totals';
import { type DocumentReads, useDocumentReads } from './use-document-reads';
import { usePartyChoice } from './use-party-choice';
import { type ShipTo, useShipTo } from './use-ship-to';
import { changeDocument, contextFor, type DocumentChange, formFor } from './variants';

export interface DocumentFormProps<R extends object = StoredDocument> {
  isOpen: boolean;
  onClose: () => void;
  /** The document to open, as the list has it; one without an id fills a new document. */
  initialData?: R | null | undefined;
  /** Saves the document as a revision of itself. */
  isRevision?: boolean;
  onSaved?: (record: R, isCreate: boolean) => void;
}

export interface DocumentWork {
  /** None until everything has been read. */
  values: DocumentValues | undefined;
  context: DocumentContext;
  lists: DocumentReads['lists'];
  isCalculating: boolean;
  change: (by: DocumentChange) => void;
  number: NumberParts;
  chooseParty: (party: Party) => Promise<void>;
  /** Takes a party that was created from the form, as if it had been chosen. */
  takeCreatedParty: (saved: Party) => void;
  shipTo: ShipTo;
  sheet: Pick<FormSheetProps, 'isOpen' | 'title' | 'onClose' | 'onSave' | 'guard' | 'read'>;
}

/** Heads what the user has to read before going on. */
export function alertTitle({ texts }: DocumentForm): string {
  return texts.alert ?? usualAlert;
}

export const noticeDuration = 2500;

/** The work of one opening of a document form, for a component that is mounted at each opening. */
export function useDocument(
  description: DocumentForm,
  props: DocumentFormProps & Pick<ShowMore, 'onShowMore'>,
): DocumentWork {
  const { isOpen, onClose, onShowMore } = props;
  // Openers may drop the record as soon as they close the form, which is then still in sight.
  const [given] = useState(props.initialData ?? undefined);
  // Fixed at the first render like the record, so that reading and saving concern the same
  // document. An empty id stands for a new one.
  const [id] = useState(() => blankIfZeroId(given?.id));
  const settings = useFirmSettings();
  const { session } = useApp();
  const reads = useDocumentReads(description, id, { isFilled: !id && given !== undefined });
  const { lookups, record } = reads;

  const [values, setValues] = useState<DocumentValues>();
  // The variant follows the entries; until there are any, the stored record decides, and before
  // that what the opener gave.
  const form = formFor(description, values ?? record ?? given);
  const context = useMemo(() => ({ form, lookups, settings }), [form, lookups, settings]);
  const [isCalculating, setCalculating] = useState(false);
  // One instance for the whole opening. The numbering shares it with the totals, so that saving
  // can wait for both in one place.
  const [late] = useState(namedWork);
  const totals = late.of('totals');
  // Callbacks and steps after an `await` read from here, since the variables of their own render
  // may be outdated. The values are written only by `keep`, the rest at each render.
  const now = useRef({ values, context, record, props });
  now.current.context = context;
  now.current.record = record;
  now.current.props = props;

  // The ref is written first: a second change before the next render then builds on the first
  // instead of losing it.
  const keep = useCallback((next: DocumentValues) => {
    now.current.values = next;
    setValues(next);
  }, []);

  const calculate = useCallback(
    (wait?: number) => {
      const { values, context } = now.current;
      if (!values || !context.form.totals.calculation) return;
      // Without lines there is nothing to ask. The running request is dropped, so that its answer
      // does not put amounts into the emptied document.
      if (values.lines.length === 0) {
        totals.drop();
        setCalculating(false);
        keep({ ...values, totals: noTotals });
        return;
      }
      setCalculating(true);
      // The answer goes into the values as they are when it arrives, not into those that were
      // sent, so entries made in between stay.
      totals.run(askForTotals(values, contextFor(values, context), wait), (told) => {
        setCalculating(false);
        if (now.current.values) keep(withTotals(now.current.values, told));
      });
    },
    [keep, totals],
  );
  // Totals that the form worked out itself, because the service gave none, are asked for again,
  // with a limited wait.
  const replaceStandIn = () => {
    if (now.current.values?.totals.isStandIn) calculate(fewSeconds);
  };
  useInvalidated(anywhere, replaceStandIn);

  const change = useCallback(
    (by: DocumentChange) => {
      const before = now.current.values;
      if (!before) return;
      const after = changeDocument(before, by, now.current.context);
      // The same object back means that nothing changed, which saves a render and a request.
      if (after === before) return;
      keep(after);
      if (changesTotals(before, after)) calculate();
    },
    [keep, calculate],
  );

  // The document as it was opened, for the numbering; unlike `values` it does not move with the
  // entries.
  const [opened, setOpened] = useState<DocumentValues>();
  const { series } = lookups;
  const rule = useMemo(() => ({ takesPrefix: true, ...form.number }), [form]);
  const renumber = useCallback<NumberedForm['change']>(
    (by) => change((values) => ({ ...values, ...by(values) })),
    [change],
  );
  const work = useVoucherNumber(
    { change: renumber, late: late.of, id, record: opened },
    { path: form.path, code: codeToSend(context, 'save'), rule, series },
  );
  const number = useMemo(() => ({ series, rule, work }), [series, rule, work]);

  // The effect also runs at mounting, where `calculate` returns at once because there are no
  // values yet.
  const { amount_decimal, sales_apply_round, purchase_apply_round } = settings;
  // biome-ignore lint/correctness/useExhaustiveDependencies: with the firm's settings, changed in another window.
  useEffect(() => calculate(), [amount_decimal, sales_apply_round, purchase_apply_round]);

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      const { texts, saving } = form;
      console.error(texts.logs.save, failure);
      tellFailedSave(failure, {
        fallback: texts.failed,
        title: alertTitle(form),
        refusal: saving?.refusal,
        notice: noticeDuration,
      });
    },
  });

  const shipTo = useShipTo(description, change);
  const readAddresses = shipTo.read;

  const isReady = !reads.isLoading && !reads.error;
  // Shows a stored document while parties and products are still loading. It is not put into the
  // ref, so `change` does nothing until the values are really there.
  const shown = useMemo(() => {
    const isShownAhead = !values && !isReady && reads.isInSight && record;
    return isShownAhead ? storedDocument(record, id, context) : values;
  }, [values, isReady, reads.isInSight, record, id, context]);
  // Fills the values once. The lookups may be refreshed later and run this again, and without the
  // check for values that would overwrite the entries.
  useEffect(() => {
    const { values, context } = now.current;
    if (!isReady || values) return;
    const opened = record ? storedDocument(record, id, context) : newDocument(context, given);
    setOpened(opened);
    keep(opened);
    // What was read in a bill stands nowhere else.
    if (!record && given) guard.noteEntry();
    // A stored document whose totals are to stand as booked is not calculated on opening; others
    // are, new ones included.
    if (!record || !context.form.totals.asStored) calculate();
    // A stored 0 is a choice too: the goods went to the party's own address.
    readAddresses(opened.party_id, isFilled(record?.ship_to_id));
  }, [isReady, record, id, given, guard.noteEntry, keep, calculate, readAddresses]);

  const party = usePartyChoice(description, lookups.parties, change, readAddresses);
  // Choosing a party may fill in more of the document late, so the comparison waits for the
  // address. Only a real difference counts as an entry for the guard.
  const chooseParty = async (chosen: Party) => {
    const { values: before } = now.current;
    party.choose(chosen);
    await shipTo.settled();
    // The same one may have brought back its usual address, or its GSTIN.
    if (!areSame(before, now.current.values)) guard.noteEntry();
  };

  // Returning undefined at any step leaves the form open. A function is returned only after a
  // successful save.
  const onSave = async () => {
    // The chosen party may still be writing into the document, and the checks have to see the
    // result.
    await party.settled();
    const entered = now.current.values;
    const failed = entered && firstFailure(checksOf(formFor(description, entered)), entered);
    if (failed) {
      // A failed field among the folded ones has to be unfolded, or the user would not see what is
      // refused.
      const isFolded = form.header.more(lookups).some(({ key }) => key === failed.key);
      if (isFolded) onShowMore(true);
      void refuse(failed, alertTitle(form));
    }
    if (!entered || failed) return undefined;
    if (!(await belongsInOpenYear(bookingDate(entered, form), session))) return undefined;
    // Started here but awaited further down, so that these questions and the late work run side by
    // side.
    const isMeant = mayBeSaved([
      changedMeanwhile(recordPath(form.path, id), record, form.record ?? pickVoucherRecord),
      takenMeanwhile(entered),
      ...(form.saving?.question ? [form.saving.question(entered)] : []),
    ]);
    await Promise.all([late.settled(), shipTo.settled()]);
    // A last try to get the service's totals. The request it starts is what the second
    // `late.settled()` waits for.
    replaceStandIn();
    if (!(await isMeant)) return undefined;
    await late.settled();
    // Only a document with an id can be revised.
    const isRevision = id !== '' && now.current.props.isRevision === true;
    const isCreate = id === '' || isRevision;
    // Document 5 is updated under its own id, while its revision goes to the `revise` path below
    // it and is sent without an id, as a new document is.
    const path = isRevision ? `${recordPath(form.path, id)}/revise` : form.path;
    // Read again, because the waits above may have brought totals, a number or an address.
    const { values: latest = entered, context } = now.current;
    const body = documentBody(latest, contextFor(latest, context));
    const saved = await saveRecord({ path, resend: work.resend }, body, isCreate ? '' : id);
    if (!saved) return undefined;
    const { values = entered, props } = now.current;
    void invalidate(form.path);
    const { created, updated, revised = updated } = form.texts;
    notify(isRevision ? revised : id ? updated : created, {
      tone: 'success',
      duration: noticeDuration,
    });
    await new Promise((over) => setTimeout(over, form.saving?.pause ?? 500));
    const { party_id, trans_date, trans_number } = values;
    // Stands in for what the answer leaves open. The id is given only for an update, since a
    // created document or a revision does not carry the old one.
    const sent = { ...(!isCreate && { id: values.id }), party_id, trans_date, trans_number };
    // The opener hears of the saved record before the form closes.
    return () => {
      props.onSaved?.(mergeSavedVoucher(saved.answer, sent) ?? sent, isCreate);
      props.onClose();
    };
  };

  return {
    values: shown,
    context,
    lists: reads.lists,
    isCalculating,
    change,
    number,
    chooseParty,
    takeCreatedParty: party.takeCreated,
    shipTo,
    sheet: {
      isOpen,
      title: titleOf(form, { ...given, id, ...values }, props.isRevision),
      onClose,
      onSave,
      guard,
      read: { ...reads, isLoading: !values, error: values ? null : reads.error },
    },
  };
}

/** Also of a document that is still being read, as far as its opener knows it. */
function titleOf(
  { texts, number }: DocumentForm,
  document: StoredDocument,
  isRevision = false,
): string {
  const id = textOf(document.id);
  if (!id) return texts.titles.new;
  const { edit, revise = edit } = texts.titles;
  // The number is read from the field that the form names, else from `trans_number`. A form
  // without a title for revisions uses that for editing.
  const shown = textOf(document[number.field ?? 'trans_number']);
  return isRevision ? revise(shown, id, document) : edit(shown, id, document);
}
