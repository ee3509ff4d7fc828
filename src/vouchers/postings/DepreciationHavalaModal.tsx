/*
 * Lets the user load the fixed assets as of a voucher date, choose which to depreciate, and post
 * the charge to an expense account. Loading fills the form's values through withAssets; the asset
 * rows, the default rate and the account field then edit those same values, and the totals are
 * recomputed from them on every render. The account, the assets and the totals stay hidden until
 * values_of is set.
 */
import { IonSpinner } from '@ionic/react';
import { useMemo } from 'react';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { NumberInput } from '@/shared/form/controls';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import type { SearchableSelectOption } from '@/shared/picker/options';
import type { JournalEntry } from '../journals/journal-entry';
import { ledgerGroups } from '../LedgerSelect';
import { AssetRows } from './AssetRows';
import { accountField } from './account-field';
import {
  type DepreciationValues,
  depreciationChecks,
  depreciationHavalaRequest,
  depreciationKey,
  depreciationTotals,
  type FixedAssetOptions,
  newDepreciation,
  otherValuesQuestion,
  withAssets,
  withRateForAll,
} from './depreciation-havala';
import styles from './Havala.module.css';
import { HavalaSheet, SummaryTotals } from './HavalaSheet';
import { dateField, type Havala, remarkField, useHavala } from './use-havala';
import { useProposal } from './use-proposal';

/** Charges depreciation on the fixed assets. */
export const DepreciationHavalaModal = afresh(DepreciationHavala);

/**
 * Depends on nothing in the component, so it stands at module level and useHavala gets the same
 * object at each render.
 */
const havala: Havala<DepreciationValues> = {
  name: 'Depreciation Havala',
  key: depreciationKey,
  path: 'depreciation-havala',
  start: newDepreciation,
  checks: depreciationChecks,
  question: otherValuesQuestion,
  // Ignores the form's values and takes the start of the year it is given.
  since: (_, yearStart) => yearStart,
  request: depreciationHavalaRequest,
};

function DepreciationHavala(props: ListDialogProps<JournalEntry>) {
  const { amount_decimal: places } = useFirmSettings();
  const form = useHavala(havala, props);
  const { values, change, numberField } = form;
  // The flag values_of decides what is shown: while it is empty, entries is empty too, and
  // HavalaSheet then neither allows posting nor draws its button at the foot.
  const { trans_date, assets, values_of } = values;
  const proposal = useProposal<{ trans_date: string }, FixedAssetOptions>({
    path: 'fixed-assets',
    asked: { trans_date },
    // Passes on the date that was asked for, not the one now in the form. If the user asks for 31
    // March and changes the date while the answer is on its way, the assets are still recorded
    // under 31 March.
    take: (options, asked) => change((values) => withAssets(options, asked.trans_date, values)),
    failed: 'Failed to load fixed assets.',
    isOpen: props.isOpen,
    work: form.late('assets'),
  });

  // Apply All hands withRateForAll itself to change, so the rate and the assets it works with are
  // those in the form at the time of the click.
  const fields = useMemo(
    () => voucherFields(numberField, () => change(withRateForAll)),
    [numberField, change],
  );
  const ledger = form.late('ledger');
  const accountFields = useMemo(() => {
    // Puts the new account at the head of the list. The key is ignored, because this form has a
    // single account field and a single list.
    const offer = (_: string, account: SearchableSelectOption) =>
      change(({ accounts }) => ({ accounts: [account, ...accounts] }));
    return [accountField<DepreciationValues>(expenseAccount, { late: ledger, offer })];
  }, [ledger, change]);
  const money = (amount: number) => plainInr(amount, places);
  // Counted over the assets as they stand, so the summary follows each tick and each typed figure
  // without any state of its own.
  const { chosen, bookValue, depreciation } = depreciationTotals(assets);
  return (
    <HavalaSheet
      {...form.sheet}
      name={havala.name}
      proposal={proposal}
      entries={
        values_of && (
          <>
            <FormSection title="Depreciation Expense Account">
              <FormFields fields={accountFields} {...form.fields} />
            </FormSection>
            <AssetRows assets={assets} places={places} change={change} />
          </>
        )
      }
    >
      <FormSection title="Voucher Details">
        <FormFields fields={fields} {...form.fields} />
        <button
          type="button"
          className={`nv-button ${styles.load}`}
          disabled={proposal.isLoading || !trans_date}
          onClick={proposal.load}
        >
          {proposal.isLoading && <IonSpinner name="circular" aria-hidden="true" />}
          Load Fixed Assets
        </button>
      </FormSection>
      {values_of && (
        <SummaryTotals
          totals={[
            { name: 'Selected Assets', value: `${chosen} / ${assets.length}` },
            { name: 'Book Value', value: money(bookValue) },
            { name: 'Total Depreciation', value: money(depreciation), tone: 'primary' },
          ]}
        />
      )}
    </HavalaSheet>
  );
}

/**
 * The const assertion keeps the key as the literal depr_acc_id; widened to a string, it would no
 * longer fit the key that accountField expects.
 */
const expenseAccount = {
  key: 'depr_acc_id',
  label: 'Expense Account',
  placeholder: 'Select Depreciation Expense Account...',
  // Read from the values at each rendering of the field, so a newly created account shows up
  // without rebuilding the field.
  options: ({ accounts }: DepreciationValues) => accounts,
  groupId: ledgerGroups.indirectExpenses,
  required: true,
  width: 'full',
} as const;

/**
 * The callback comes from outside because a field's own change sets one key, while applying the
 * rate touches the assets.
 */
function voucherFields(
  numberField: Field<DepreciationValues>,
  applyToAll: () => void,
): readonly Field<DepreciationValues>[] {
  return [
    numberField,
    dateField,
    {
      kind: 'custom',
      key: 'default_rate',
      label: 'Default Rate (%)',
      width: 'half',
      // Drawn by hand to put a button beside the input. Typing reports only default_rate; the
      // assets get the rate when Apply All is pressed.
      render: ({ id, disabled, values, change }) => (
        <div className={styles.rate}>
          <NumberInput
            id={id}
            disabled={disabled}
            value={values.default_rate}
            change={(rate) => change('default_rate', rate)}
          />
          <button type="button" className="nv-button" disabled={disabled} onClick={applyToAll}>
            Apply All
          </button>
        </div>
      ),
    },
    remarkField,
  ];
}
