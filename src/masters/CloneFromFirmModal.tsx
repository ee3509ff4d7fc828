/*
 * Lets the user pick another of their firms, tick records there and have them copied into the open
 * one. The outer component settles which kind of record is copied and mounts the inner sheet under
 * a key for each opening. In the sheet, the chosen firm drives the read of its records, the read
 * narrows the ticks to those that can still be copied, and these feed both the button's count and
 * the request body. Loading, ticking and saving share the state of that one sheet, so another key
 * starts them all over.
 */
import { IonSpinner } from '@ionic/react';
import { useQuery } from '@tanstack/react-query';
import { useId, useMemo, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { partyCategory as categories } from '@/core/party';
import { isUnanswered } from '@/core/request-failures';
import { Badge } from '@/shared/Badge';
import { yearHeaders } from '@/shared/code-tables/numbering';
import { inform, notify } from '@/shared/feedback';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { useOpening } from '@/shared/form/opening';
import { type Save, useSaveGuard } from '@/shared/form/save-guard';
import { useRecord } from '@/shared/reads';
import { invalidate } from '@/shared/remembered';
import { CloneCandidates } from './CloneCandidates';
import styles from './CloneFromFirmModal.module.css';
import {
  type CloneKind,
  cloneCounts,
  cloneFailureText,
  cloneKindOf,
  loadSourceFirms,
  type SourceFirm,
  stillNew,
} from './clone-from-firm';

export interface CloneFromFirmModalProps {
  isOpen: boolean;
  onClose: () => void;
  mode: 'party' | 'item';
  /** See `partyCategory`; customers when left out. */
  partyCategory?: number;
  /**
   * Called only once a copy has been answered, with the counts, just before `onClose`; a failure
   * does not reach it.
   */
  onCloned?: (cloned: number, skipped: number) => void;
}

/** Copies parties or products from another firm of the user into the open one. */
export function CloneFromFirmModal({
  mode,
  partyCategory = categories.customer,
  ...props
}: CloneFromFirmModalProps) {
  const opening = useOpening(props.isOpen, `${mode} ${partyCategory}`);
  // Zero renders nothing at all, so the firms are not asked for either.
  if (opening === 0) return null;
  const kind = cloneKindOf(mode, partyCategory);
  // Another key makes React mount a new sheet, so the firm, the search and the ticks of an earlier
  // opening are not carried over.
  if (kind) return <CloneSheet key={opening} kind={kind} {...props} />;
  // Reached only for a party category without a label, since items always have a kind.
  return (
    <FormSheet isOpen={props.isOpen} onClose={props.onClose} title="Clone Party from Firm">
      <p className={styles.state}>Only Customer, Supplier, and Vendor records can be cloned.</p>
    </FormSheet>
  );
}

type CloneSheetProps = Pick<CloneFromFirmModalProps, 'isOpen' | 'onClose' | 'onCloned'> & {
  kind: CloneKind;
};

const duration = 2800;

function CloneSheet({ kind, isOpen, onClose, onCloned }: CloneSheetProps) {
  const { session } = useApp();
  // This id is what `loadSourceFirms` leaves out, so that the open firm is not offered as its own
  // source.
  const openFirmId = apiClient.getFirmId() || session.firmId;
  // `useId` keeps the list of each mounted sheet apart, and a `gcTime` of zero drops it once the
  // sheet is gone, so each opening asks for the firms again.
  const { data: firms } = useQuery({
    queryKey: ['source-firms', useId()],
    gcTime: 0,
    // When the user cannot be fetched, the firms of the session are used instead of failing, so
    // the sheet below can pass a null error and a retry that does nothing.
    queryFn: () => loadSourceFirms(openFirmId, session.firms),
  });
  const [values, setValues] = useState<Entries>({ firm: '', search: '' });
  const [ticked, setChosen] = useState<readonly number[]>([]);

  // Goes with the reading and with the copying, so both name the same firm and category.
  const question = { source_firm_id: values.firm, ...kind.params };
  const headers = yearHeaders(session.financialYear);
  const read = useRecord(values.firm ? kind.path : undefined, question, { strict: true, headers });

  // The ticks are kept raw and narrowed here after each read: with 7, 3 and 1 ticked and 3 now
  // marked as existing, 7 and 1 remain. The count and the request must use `chosen`, not `ticked`.
  const chosen = useMemo(() => stillNew(ticked, read.data), [ticked, read.data]);

  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      const text = cloneFailureText(failure);
      // An answered failure only shows its text; the ticks stay, so the user can try again.
      if (!isUnanswered(failure)) {
        notify(text, { tone: 'danger', duration });
        return;
      }
      void inform(text);
      // They may have been copied all the same.
      void invalidate(...kind.changes);
      // The new read marks what did get copied, `stillNew` then drops it from the ticks, and a
      // second attempt sends only the rest.
      read.again();
    },
  });
  const cloneSelected: Save = async () => {
    // For suppliers this gives, say, `source_firm_id` 5, `party_category` 2 and `party_ids` [7,
    // 1]; for items the list is called `item_ids` and there is no category.
    const body = { ...question, [kind.idsMember]: chosen };
    const answer = await apiClient.post(kind.path, body, { headers });
    const { cloned, skipped } = cloneCounts(answer, chosen.length);
    notify(`Cloned ${cloned} record(s), skipped ${skipped}.`, { tone: 'success', duration });
    void invalidate(...kind.changes);
    // Handed back rather than run here, which leaves it to the guard when the sheet reports and
    // closes.
    return () => {
      onCloned?.(cloned, skipped);
      onClose();
    };
  };

  // False while the firms load as well as when there are none; the status text at the end tells
  // the two apart by `firms` being undefined.
  const hasFirms = firms !== undefined && firms.length > 0;
  const fields = useMemo(() => fieldsOf(kind, firms ?? []), [kind, firms]);
  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      title={kind.title}
      guard={guard}
      read={{ isLoading: firms === undefined, error: null, again: () => {} }}
      footer={
        hasFirms && (
          <div className={styles.clone}>
            <button
              type="button"
              className="nv-button nv-primary"
              disabled={guard.locked || chosen.length === 0}
              onClick={() => guard.run(cloneSelected)}
            >
              {guard.locked && <IonSpinner name="circular" aria-hidden="true" />}
              {guard.locked ? 'Cloning...' : `Clone Selected (${chosen.length})`}
            </button>
          </div>
        )
      }
    >
      {hasFirms ? (
        <>
          <FormFields
            fields={fields}
            values={values}
            onChange={(key, value) => {
              // Only the changed key is replaced, so a search typed for one firm still applies to
              // the next.
              setValues({ ...values, [key]: value });
              // What was chosen belongs to the other firm.
              if (key === 'firm') setChosen([]);
            }}
          />
          <div className={styles.hint}>
            <span>{kind.hint}</span>
            <Badge tone="primary">{chosen.length} selected</Badge>
          </div>
          {values.firm ? (
            <CloneCandidates
              key={values.firm}
              {...{ kind, read, chosen, setChosen }}
              search={values.search}
            />
          ) : (
            <p className={styles.state}>Select a source firm to load records.</p>
          )}
        </>
      ) : (
        <p role="status" className={styles.state}>
          {firms
            ? 'No other firms are available for your account to clone from.'
            : 'Loading accessible firms...'}
        </p>
      )}
    </FormSheet>
  );
}

/**
 * An empty `firm` means that none is picked yet; the read, the search field and the list of
 * candidates all depend on it.
 */
interface Entries {
  firm: number | '';
  search: string;
}

function fieldsOf(kind: CloneKind, firms: readonly SourceFirm[]): readonly Field<Entries>[] {
  return [
    {
      kind: 'choice',
      key: 'firm',
      label: 'Source Firm',
      placeholder: 'Select source firm...',
      options: firms.map(({ id, firm_name }) => ({ value: id, label: firm_name })),
      width: 'half',
    },
    {
      kind: 'text',
      key: 'search',
      label: 'Search',
      placeholder: kind.searchPlaceholder,
      shownWhen: ({ firm }) => firm !== '',
      width: 'half',
    },
  ];
}
