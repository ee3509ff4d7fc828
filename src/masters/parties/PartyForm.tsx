/*
 * Builds the sheet that creates or edits a party, while `kind` supplies the defaults, the checks,
 * the body and the wording. `usePartyCode` proposes a code that is shown in the starting entries
 * and settled when the body is made. `useRecordForm` runs the reading and saving, and
 * `partySections` turns the kind, its lists and the record into fields. Delivery addresses belong
 * to a stored party, so their section waits for an id.
 */
import { useMemo, useState } from 'react';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { loadTdsClasses, loadTdsLedgers } from '@/core/lookups/ledgers';
import type { Party } from '@/core/party';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useCatalogue, useLookup } from '@/shared/reads';
import { DeliveryAddressesModal } from './DeliveryAddressesModal';
import styles from './PartyForm.module.css';
import { fillPartyForm, followPartyChange, type PartyEntries } from './party-entries';
import { type PartyLists, partySections } from './party-fields';
import { newParty, type PartyKind } from './party-kinds';
import { usePartyCode } from './use-party-code';

export interface PartyFormProps extends RecordFormProps<Party> {
  kind: PartyKind;
  /** The name of a new party. */
  defaultName?: string;
}

/** Creates or edits a party of one kind. */
export const PartyForm = afresh(
  PartySheet,
  ({ kind, initialData }) => `${kind.category} ${initialData?.id ?? ''}`,
);

function PartySheet({ kind, defaultName = '', ...props }: PartyFormProps) {
  const code = usePartyCode(kind, props.initialData);
  // What a new party began with, kept unchanged so that `followPartyChange` can tell a starting
  // value from an entered one. When the state changes, the firm's own pincode is cleared but a
  // typed 411001 stays. A stored party has no such start, hence undefined.
  const [first] = useState(() =>
    blankIfZeroId(props.initialData?.id) ? undefined : newParty(kind, defaultName),
  );
  const form = useRecordForm<PartyEntries, Party>(
    {
      path: 'parties',
      member: 'party',
      keepsOthersChanges: true,
      // The code is spread last to replace the `party_code` of the entries; when none is proposed,
      // spreading false adds nothing.
      start: (record) => ({
        ...(record ? fillPartyForm(record, kind.defaults) : newParty(kind, defaultName)),
        ...(code.isProposed && { party_code: code.shown }),
      }),
      follow: (entries, changed) => followPartyChange(entries, changed, first),
      checks: kind.checks,
      // Sending waits for `settled`, so the code in the body can differ from the one shown before.
      body: async (entries) =>
        kind.body(code.isProposed ? { ...entries, party_code: await code.settled() } : entries),
      noun: kind.word,
      texts: { alert: 'Notice', failed: kind.failed, unread: kind.unread },
      notice: 1800,
      closing: 700,
      resend: code.resend,
      onFailure: code.replaceTaken,
    },
    props,
  );
  const lists = usePartyLists(kind);
  const { id, record } = form;
  // The memo works only because `usePartyLists` returns the same object until one of its lists
  // changes.
  const sections = useMemo(
    () => partySections(kind, lists, record, !id),
    [kind, lists, record, id],
  );
  const [isAddressing, setAddressing] = useState(false);

  return (
    <FormSheet {...form.sheet} title={`${id ? 'Edit' : 'Add'} ${kind.word}`}>
      {sections.map(({ title, fields }) => (
        <FormSection key={title} title={title}>
          <FormFields fields={fields} {...form.fields} />
        </FormSection>
      ))}
      {id && kind.hasDeliveryAddresses && (
        <FormSection title="Delivery Addresses">
          <div className={styles.addresses}>
            <span>Delivery Addresses</span>
            <button type="button" className="nv-button" onClick={() => setAddressing(true)}>
              Manage
            </button>
          </div>
          <DeliveryAddressesModal
            isOpen={isAddressing}
            onClose={() => setAddressing(false)}
            partyId={id}
            partyName={form.values.party_name}
          />
        </FormSection>
      )}
    </FormSheet>
  );
}

/**
 * Hooks have to run on each render, so a kind that needs no list says so through the argument: an
 * undefined name or a false flag. Accounts go without the TDS lists, and kinds without a sales
 * team go without users and zones.
 */
function usePartyLists({ hasSalesTeam, isAccount }: PartyKind): PartyLists {
  const users = useCatalogue<JsonRecord>(hasSalesTeam ? 'users' : undefined).data;
  const zones = useCatalogue<JsonRecord>(hasSalesTeam ? 'sales-zones' : undefined).data;
  const accounts = useLookup('parties?tds', loadTdsLedgers, !isAccount);
  const classes = useLookup('tds-classes?D', () => loadTdsClasses('D'), !isAccount);
  // A list that is not there yet counts as empty, so the fields can be drawn before the reads end.
  return useMemo(
    () => ({
      users: users ?? [],
      zones: zones ?? [],
      tdsAccounts: accounts ?? [],
      tdsClasses: classes ?? [],
    }),
    [users, zones, accounts, classes],
  );
}
