/*
 * Puts a whole voucher on one sheet: party and goods lines on one side, document fields and totals
 * on the other. The outer component decides when a sheet exists; EntrySheet builds its starting
 * entry once, hands it to the record form and draws from the form's values. Both the drawn values
 * and the sent body pass through withListedParty first, so the tax type on screen and the one that
 * is saved agree. A party picked from the list and one created on the spot both enter the form
 * through takeParty.
 */
import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import type { HsnRow } from '@/core/hsn';
import { type Party, partyCategory, partyLabel, partyOption, partyText } from '@/core/party';
import type { Item } from '@/core/product';
import { findById, recordPath } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { isFirmUnregistered, registeredGstin } from '@/core/tax';
import { Badge } from '@/shared/Badge';
import { useCreateSheet } from '@/shared/form/create-sheet';
import { createdRecord } from '@/shared/form/created-record';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { MoreFields } from '@/shared/form/MoreFields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { useOpening } from '@/shared/form/opening';
import { withChosen } from '@/shared/form/options';
import { useRecordForm } from '@/shared/form/record-form';
import { SummaryCard } from '@/shared/form/SummaryCard';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { useCatalogue } from '@/shared/reads';
import { billsChanged } from '../settlement/bills-changed';
import { partySheet } from '../taxed-vouchers';
import styles from './QuickEntry.module.css';
import { QuickLines } from './QuickLines';
import {
  entryBody,
  entryChecks,
  followEntryChange,
  partySide,
  type QuickEntry,
  startingEntry,
  summaryRows,
  withListedParty,
} from './quick-entry';
import { useChoices } from './use-choices';

export interface QuickTransactionEntryModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** The kind of document, such as "sales-invoice". */
  voucherType: string;
  /**
   * Heads the sheet and begins the success message; "Transaction Entry" stands in when it is left
   * out.
   */
  voucherTitle?: string;
  /** A document to start from, or an answer that holds one as its `data`. */
  initialData?: object | null;
  /**
   * Called once the refresh of the bills has been started, not once it has finished.
   */
  onSaved?: () => void;
}

/** A whole document on one sheet, without series, tax class or lots: for the counter. */
export function QuickTransactionEntryModal(props: QuickTransactionEntryModalProps) {
  // Zero means there is nothing to show yet, and the component then returns false, which React
  // draws as nothing.
  const opening = useOpening(props.isOpen, props.initialData);
  // The key joins the opening and the voucher type, so a change of either mounts a new EntrySheet.
  // Its state, such as `first`, is set up only on mounting and would otherwise carry over from the
  // document before.
  return opening > 0 && <EntrySheet key={`${opening} ${props.voucherType}`} {...props} />;
}

/**
 * The keys are the two answers of partySide, so `partySheets[side]` always finds a sheet.
 */
const partySheets = {
  customer: partySheet(partyCategory.customer),
  supplier: partySheet(partyCategory.supplier),
};

const memoTypes = ['Credit', 'Cash', 'Bank'].map((value) => ({ value, label: value }));

const documentFields: readonly Field<QuickEntry>[] = [
  { kind: 'text', key: 'doc_no', label: 'Doc No.', required: true, width: 'half' },
  { kind: 'date', key: 'trans_date', label: 'Date', required: true, width: 'half' },
  {
    kind: 'choice',
    key: 'memo_type',
    label: 'Memo Type',
    // An opened document keeps whatever memo type it came with, which may be none of the three
    // above; the current value is therefore passed along with them.
    options: ({ memo_type }) => withChosen(memoTypes, memo_type),
    width: 'half',
  },
  {
    kind: 'text',
    key: 'challan_no',
    label: 'Challan / PO No.',
    placeholder: 'Optional',
    width: 'half',
  },
];

/**
 * Freight is signed because it can be given back: with goods of 1000 and tax of 400, a freight of
 * -50 brings the grand total to 1350.
 */
const moreFields: readonly Field<QuickEntry>[] = [
  { kind: 'number', key: 'freight', label: 'Freight / Charges (₹)', signed: true, width: 'half' },
  {
    kind: 'long-text',
    key: 'remarks',
    label: 'Remarks',
    placeholder: 'Notes / Terms',
    rows: 3,
    width: 'full',
  },
];

/**
 * Held outside the component so that useCatalogue gets the same object on each render.
 */
const hsnPage = { page: 1, per_page: 500 };
/**
 * One shared empty list while the codes are not there; a literal `[]` in the component would be a
 * new value on each render.
 */
const noCodes: readonly HsnRow[] = [];

function EntrySheet({
  voucherType,
  voucherTitle = 'Transaction Entry',
  initialData,
  ...props
}: QuickTransactionEntryModalProps) {
  const { session } = useApp();
  const { amount_decimal } = useFirmSettings();
  // Decides three things at once: which parties are listed, which sheet creates a new one, and
  // whether the lines bear tax. A supplier's document bears it in any case, a customer's only when
  // the firm is registered.
  const side = partySide(voucherType);
  const parties = useChoices<Party>(side);
  const products = useChoices<Item>('product');
  const hsnCodes = useCatalogue<HsnRow>('hsn', hsnPage).data ?? noCodes;
  // The function form matters: startingEntry draws a random document number for a new entry, and a
  // plain call would draw another on each render.
  const [first] = useState(() => startingEntry(initialData, voucherType, session));
  const [showsMore, setShowsMore] = useState(false);

  const form = useRecordForm<QuickEntry, object>(
    {
      path: recordPath('vouchers', voucherType),
      // Hands back the same object whenever it is asked, so the start of the form stays fixed
      // while the sheet is mounted.
      start: () => first,
      follow: followEntryChange,
      checks: entryChecks,
      // The service says whether it takes a document without a date.
      confirm: ({ trans_date }) => !trans_date || belongsInOpenYear(trans_date, session),
      // The form may still hold the party as it was chosen or opened. Without this step the body
      // could carry the old tax type while the summary already shows the new one.
      body: (entry) => entryBody(withListedParty(entry, parties.rows), voucherType),
      texts: {
        alert: 'Notice',
        created: `${voucherTitle} recorded successfully!`,
        failed: 'Failed to save the document.',
      },
      notice: 2000,
      closing: 700,
    },
    {
      isOpen: props.isOpen,
      onClose: props.onClose,
      onSaved() {
        // Not awaited, so the caller's onSaved does not wait for it.
        void billsChanged();
        props.onSaved?.();
      },
    },
  );
  const { change } = form;
  // Derived on each render and not written back to the form, so a party list that arrives late
  // takes effect without counting as a change by the user.
  const values = withListedParty(form.values, parties.rows);
  const { party } = values;

  const takeParty = (chosen: Party) => form.fields.onChange('party', chosen);
  const creation = useCreateSheet<Party>(partySheets[side], (saved) => {
    // A saved answer need not be the party itself, so the record is looked up under the same path
    // as the list, with the name to tell it by.
    const found = createdRecord({ path: side, params: {} }, saved, (each) =>
      partyText(each, 'name'),
    );
    form.late('party').run(found, (created) => {
      // No record was found: the party that stands in the form is left alone.
      if (!created) return;
      // Joins the choices before it is chosen, because the select and withListedParty both look a
      // party up in those rows.
      parties.add(created);
      takeParty(created);
    });
  });
  const options = useMemo(() => parties.rows.map(optionOf), [parties.rows]);

  return (
    <FormSheet {...form.sheet} title={voucherTitle}>
      <FormColumns leads>
        <div>
          <FormSection title="Party Details">
            <div data-field="party">
              <SearchableSelect
                label="Party Name"
                required
                placeholder="Select Party / Customer"
                headerTitle="Select Party"
                options={options}
                read={parties.read}
                value={textOf(party?.id)}
                selectedLabel={party && partyLabel(party)}
                onSelect={(id) => {
                  const chosen = findById(parties.rows, id);
                  // An id that is not among the rows changes nothing.
                  if (!chosen) return;
                  // Choosing by hand gives up the late party work that a creation may have
                  // started, so the two do not compete for the field.
                  form.late('party').drop();
                  takeParty(chosen);
                }}
                createNewLabel="Create Party"
                onCreateNew={creation.open}
              />
              {creation.element}
            </div>
            {party && (
              <p className={styles.registration}>
                GSTIN <strong>{registeredGstin(party) || 'URP'}</strong>
                <Badge tone="primary">{values.tax_type === 2 ? 'IGST' : 'CGST+SGST'}</Badge>
              </p>
            )}
          </FormSection>
          <QuickLines
            lines={values.lines}
            taxType={values.tax_type}
            bearsTax={side === 'supplier' || !isFirmUnregistered()}
            hasParty={party !== undefined}
            products={products}
            hsnCodes={hsnCodes}
            change={change}
          />
        </div>
        <div>
          <FormSection title="Document Information">
            <FormFields fields={documentFields} {...form.fields} />
            <MoreFields
              isShown={showsMore}
              onShow={setShowsMore}
              fields={moreFields}
              {...form.fields}
            />
          </FormSection>
          <FormSection title="Summary Totals">
            <SummaryCard rows={summaryRows(values)} places={amount_decimal} isCalculating={false} />
          </FormSection>
        </div>
      </FormColumns>
    </FormSheet>
  );
}

/**
 * The sublabel comes after the spread and so replaces one from partyOption; a party without a city
 * reads "Local".
 */
function optionOf(party: Party) {
  return { ...partyOption(party), sublabel: textOf(party.city) || 'Local' };
}
