/*
 * Builds the sheet in which a challan is entered or edited. The lookups, completed with the
 * quarters of the open year, feed both the starting entries and the field list, while
 * useRecordForm holds the entries and the record and runs the save. A stored challan for which
 * settledWarning has a text closes the form again. The Settlement button opens the settlement
 * sheet on the same stored record, and a change made there reaches onSaved without arguments.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { type Party, partyLabel } from '@/core/party';
import { findById } from '@/core/record-id';
import { notify } from '@/shared/feedback';
import { mayBeSaved } from '@/shared/form/before-save';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { useRecordForm } from '@/shared/form/record-form';
import { lookupRead, useLookup } from '@/shared/reads';
import { invalidate } from '@/shared/remembered';
import { quartersOfOpenYear } from '@/shared/tds-quarters';
import {
  type ChallanEntries,
  challanBody,
  challanChecks,
  challanFieldsByName,
  challanPath,
  enteredBefore,
  followChallanChange,
  newChallan,
  storedChallan,
  type TdsTcsChallan,
} from './challan';
import { challanFields } from './challan-fields';
import { settledWarning } from './shown-challan';
import {
  type ChallanLedger,
  challanFormData,
  loadTdsTcsPaymentLookups,
  noLookups,
} from './tds-tcs-payment-lookups';
import { VoucherSettlementModal } from './VoucherSettlementModal';

interface TdsTcsPaymentFormProps {
  isOpen: boolean;
  onClose: () => void;
  initialData?: TdsTcsChallan | null | undefined;
  /** Hears a saved challan, and nothing when its settlements have changed. */
  onSaved?: (challan?: TdsTcsChallan, isCreate?: boolean) => void;
}

/** Enters and edits a payment of deducted or collected tax to the government. */
export const TdsTcsPaymentForm = afresh(ChallanForm, (props) => props.initialData?.id);

/**
 * Must stay a function declaration: afresh receives it further up while the module loads, and a
 * const at this place would not be initialised by then.
 */
function ChallanForm(props: TdsTcsPaymentFormProps) {
  const { session } = useApp();
  const found = useLookup(challanFormData, loadTdsTcsPaymentLookups);
  // Quarters that the lookups do not give are taken from the open year. The result is memoised
  // because the field list below is rebuilt whenever its identity changes.
  const lookups = useMemo(() => {
    const told = found ?? noLookups;
    return { ...told, quarters: told.quarters ?? quartersOfOpenYear(session) };
  }, [found, session]);
  const form = useRecordForm<ChallanEntries, TdsTcsChallan>(
    {
      path: challanPath,
      // A new challan starts with what they tell.
      reads: [lookupRead(found)],
      start: (challan) => (challan ? storedChallan(challan, lookups) : newChallan(lookups)),
      follow: followChallanChange,
      checks: challanChecks,
      // The order matters: when the date check says no, enteredBefore is not called at all, so
      // nobody is asked about a duplicate of a challan that will not be saved.
      confirm: async (entries, id) =>
        (await belongsInOpenYear(entries.challanDate, session)) &&
        mayBeSaved([enteredBefore(entries, id)]),
      body: challanBody,
      fieldsByName: challanFieldsByName,
      texts: {
        alert: 'Validation Required',
        created: 'TDS/TCS Payment saved successfully!',
        updated: 'TDS/TCS Payment updated successfully!',
        failed: 'Failed to save TDS/TCS payment.',
        unread: 'Could not fetch single TDS/TCS payment:',
      },
      notice: 2500,
      closing: 0,
      refusal: 'notice',
      onFailure: (failure) => console.warn('Save error:', failure),
    },
    props,
  );
  const { id, record, change, late, sheet } = form;
  // An absent sheet.read counts as ready, since there is then nothing to wait for.
  const isReady = !sheet.read?.isLoading && !sheet.read?.error;
  // Undefined for a new challan and while its read is running or has failed. The Settlement
  // button, the refusal and the settlement sheet depend on it, so they wait for the record.
  const stored = id && isReady ? record : undefined;
  useRefusalOfSettled(stored, () => {
    props.onSaved?.();
    props.onClose();
  });

  // Stays set after the lookups have come to include the bank; isListed then keeps it from
  // appearing twice.
  const [createdBank, setCreatedBank] = useState<ChallanLedger>();
  const fields = useMemo(() => {
    const { banks } = lookups;
    // Banks 3 and 5 with a newly created 8 are offered as 8, 3, 5. Once the lookups hold 8
    // themselves, their own list is used unchanged.
    const isListed = !createdBank || findById(banks, createdBank.id);
    // The id is made a text once and used for both the option and the entry, so the two match. The
    // bank is chosen at once; the new read of the lookups is not awaited.
    const selectCreatedBankLedger = (bank: Party) => {
      const id = textOf(bank.id);
      setCreatedBank({ ...bank, id });
      change(() => ({ bankId: id }));
      void invalidate(challanFormData);
    };
    return challanFields(
      { ...lookups, banks: isListed ? banks : [createdBank, ...banks] },
      {
        bank: { late: late('bank'), take: selectCreatedBankLedger },
        taxLedger: {
          late: late('taxLedger'),
          // The name is stored beside the id, so the new ledger can be shown before the lookups
          // list it. That is why it needs no counterpart to createdBank.
          take(ledger) {
            change(() => ({ taxLedger: { id: textOf(ledger.id), name: partyLabel(ledger) } }));
            void invalidate(challanFormData);
          },
        },
      },
      record,
    );
  }, [lookups, createdBank, record, change, late]);

  const [isSettling, setSettling] = useState(false);
  return (
    <>
      <FormSheet
        {...sheet}
        title={`${id ? 'Edit' : 'Add'} TDS/TCS Payment`}
        actions={
          id && (
            <button
              type="button"
              className="nv-button"
              disabled={!stored || sheet.guard?.locked}
              onClick={() => setSettling(true)}
            >
              Settlement
            </button>
          )
        }
      >
        <FormSection title="PAYMENT DETAILS">
          <FormFields fields={fields} {...form.fields} />
        </FormSection>
      </FormSheet>
      {/* On the challan as it is stored: an amount that was never saved must set no limits. */}
      <VoucherSettlementModal
        isOpen={isSettling}
        onClose={() => setSettling(false)}
        voucher={stored}
        onSettlementChanged={() => props.onSaved?.()}
      />
    </>
  );
}

/** A challan that was settled since its list was read is not opened for editing. */
function useRefusalOfSettled(stored: TdsTcsChallan | undefined, close: () => void) {
  // An effect event sees the latest close without being a dependency. The caller passes a new
  // function on each render, which as a dependency would repeat the notice each time.
  const refuse = useEffectEvent((warning: string) => {
    notify(warning, { tone: 'warning', duration: 2500 });
    close();
  });
  const warning = settledWarning(stored, 'edit');
  // Notifying and closing must wait until rendering is over. The warning is compared as text, so a
  // new record object with the same warning does not bring a second notice.
  useEffect(() => {
    if (warning) refuse(warning);
  }, [warning]);
}
