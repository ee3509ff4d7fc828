/*
 * Shows a new or stored stock journal for editing, with its product lines beside the voucher
 * details and the totals. useJournalReads gathers numbering, products, units, locations and
 * settings; start makes the form's values from them and from the stored record, if there is one.
 * useRecordForm holds those values and is given the checks, the confirmation and the body for
 * saving. JournalLines edits the lines through form.change, and Summary works its totals out from
 * the same values. The form and the voucher number depend on each other, so the order of their two
 * hooks matters.
 */
import { useCallback, useMemo, useState } from 'react';
import { unwrapData } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { formatQty } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { loadLocations } from '@/core/lookups/locations';
import type { Item, Unit } from '@/core/product';
import { plainInr } from '@/core/rupees';
import { type FirmSettingsSummary, useFirmSettings } from '@/core/settings';
import { productList } from '@/shared/document-form/use-document-reads';
import { type Check, missing } from '@/shared/form/checks';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet, type SheetRead } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import summary from '@/shared/form/SummaryCard.module.css';
import { useCatalogue, useLookup, useRecord } from '@/shared/reads';
import { useVoucherNumber } from '@/shared/voucher-number/next-number';
import { type NumberParts, voucherNumberField } from '@/shared/voucher-number/number-field';
import { readNumbering } from '@/shared/voucher-number/voucher-number';
import { JournalLines } from './JournalLines';
import styles from './StockJournalForm.module.css';
import {
  type JournalContext,
  type JournalLine,
  type JournalValues,
  journalBody,
  journalCode,
  journalNumber,
  journalTotals,
  newJournal,
  type StockJournal,
  storedJournal,
  wholeJournal,
} from './stock-journal';

/** A voucher that moves goods by hand, some into the store and some out of it. */
export const StockJournalForm = afresh(JournalForm, (props) => props.initialData?.id);

/**
 * Shared by the record form and the voucher number, which must both speak of the same kind of
 * record.
 */
const journalPath = 'stock-journal';

/**
 * The second check names no key, since an empty list of lines belongs to no single field.
 */
const checks: readonly Check<JournalValues>[] = [
  missing('trans_date', 'JV Date is required.'),
  {
    message: 'Please add at least one product item to the stock journal.',
    fails: ({ lines }) => lines.length === 0,
  },
];

function JournalForm(props: RecordFormProps<StockJournal>) {
  const { session } = useApp();
  const { numbering, context, products, reads } = useJournalReads(props.initialData);
  // Keeps its identity until the numbering or the context changes. It closes over both, so leaving
  // one out of the dependencies would start the form from old data.
  const start = useCallback(
    (journal: StockJournal | undefined) =>
      journal ? storedJournal(journal, context) : newJournal(numbering),
    [context, numbering],
  );
  const form = useRecordForm<JournalValues, StockJournal>(
    {
      path: journalPath,
      record: wholeJournal,
      reads,
      start,
      checks,
      confirm: ({ trans_date }) => belongsInOpenYear(trans_date, session),
      body: (values) => journalBody(values, context.settings),
      // number is declared further down, which works because this function only reads it when
      // called. Calling it while useRecordForm is still running in the first render would throw,
      // as the constant has no value yet.
      resend: (failure, body) => number.resend(failure, body),
      noun: 'Stock Journal',
      texts: {
        alert: 'Validation Required',
        failed: 'Failed to save Stock Journal.',
        unread: 'Failed to read stock journal:',
      },
      notice: 2000,
      closing: 0,
    },
    props,
  );
  const { series } = numbering;
  // Has to follow useRecordForm, because it takes the form itself.
  const number = useVoucherNumber(form, {
    path: journalPath,
    code: journalCode,
    rule: journalNumber,
    series,
  });
  const fields = useMemo(
    () => headerFields({ series, rule: journalNumber, work: number }),
    [series, number],
  );
  // Taken from the form's current values, so the count in the title and the summary follow edits
  // that are not saved yet.
  const { lines } = form.values;

  return (
    <FormSheet {...form.sheet} title={form.id ? 'Edit Stock Journal' : 'New Stock Journal'}>
      <FormColumns leads>
        <div>
          <FormSection title={`PRODUCT ITEMS (${lines.length})`}>
            <JournalLines
              journal={form.values}
              context={context}
              products={products}
              change={form.change}
            />
          </FormSection>
        </div>
        <div>
          <FormSection title="VOUCHER DETAILS">
            <FormFields fields={fields} {...form.fields} />
          </FormSection>
          {lines.length > 0 && <Summary lines={lines} settings={context.settings} />}
        </div>
      </FormColumns>
    </FormSheet>
  );
}

/**
 * What one opening of the form stands on. A new voucher needs its number, a stored one the lists that
 * complete its lines.
 */
function useJournalReads(given: StockJournal | null | undefined) {
  // Decided once, at the first render, and kept: a later change of the given record does not
  // switch the form between new and stored. An id that blankIfZeroId turns into an empty text
  // counts as new.
  const [isStored] = useState(() => blankIfZeroId(given?.id) !== '');
  const settings = useFirmSettings();
  // Read for both kinds of voucher, but strict only for a new one, which cannot do without its
  // number. For a stored one this data merely helps out with units.
  const formData = useRecord('form-data/stock-journal', {}, isStored ? {} : { strict: true });
  const products = useCatalogue<Item>(productList.path, productList.params);
  // Only the data is taken. Units still loading or failing do not hold the form back.
  const units = useCatalogue<Unit>('units').data;
  const locations = useLookup('stock-journal/locations', loadLocations);

  const numbering = useMemo(() => readNumbering(formData.data), [formData.data]);
  // Units come from the catalogue if it has some, and otherwise from the form data: an empty
  // catalogue with two units in the form data gives those two. Products and locations stand as
  // empty lists until they arrive. Memoised because start depends on this object, and a new one at
  // each render would make a new start each time.
  const context = useMemo<JournalContext>(
    () => ({
      items: products.data ?? [],
      units: units?.length ? units : unitsIn(formData.data),
      locations: locations ?? [],
      settings,
    }),
    [products.data, units, formData.data, locations, settings],
  );
  // Locations count as loading only while undefined, so an empty list of them is an answer and
  // ends the wait. Trying again repeats the product list alone.
  const lists: SheetRead = {
    isLoading: products.isLoading || locations === undefined,
    // A line that was stored tells nearly everything itself.
    error: null,
    again: products.again,
  };
  // A single read decides when the form can start: the lists for a stored journal, the form data
  // for a new one.
  return { numbering, context, products, reads: [isStored ? lists : formData] };
}

/**
 * The answer is untyped, so anything but an array under units gives an empty list. The units
 * inside the array are not checked one by one.
 */
function unitsIn(formData: unknown): readonly Unit[] {
  const { units } = recordOf(unwrapData(formData));
  return Array.isArray(units) ? units : [];
}

function headerFields(number: NumberParts): readonly Field<JournalValues>[] {
  return [
    voucherNumberField(number, {
      label: 'JV. No.',
      numberLabel: 'JV Number',
      placeholder: journalNumber.whenBlank,
      width: 'half',
    }),
    { kind: 'date', key: 'trans_date', label: 'JV. Date', required: true, width: 'half' },
    {
      kind: 'text',
      key: 'remark',
      label: 'Remark',
      placeholder: 'General remark / note...',
      width: 'full',
    },
  ];
}

interface SummaryProps {
  lines: readonly JournalLine[];
  settings: FirmSettingsSummary;
}

function Summary({ lines, settings }: SummaryProps) {
  // Worked out anew at each render, with nothing stored. Goods in and goods out stay two separate
  // figures, shown with the places for quantities, while the amount has places of its own.
  const { inward, outward, amount } = journalTotals(lines, settings);
  return (
    <FormSection title="SUMMARY">
      <dl className={summary.card}>
        <div className={styles.inward}>
          <dt>Total In Qty</dt>
          <dd>{formatQty(inward, settings.qty_decimal)}</dd>
        </div>
        <div className={styles.outward}>
          <dt>Total Out Qty</dt>
          <dd>{formatQty(outward, settings.qty_decimal)}</dd>
        </div>
        <div>
          <dt>Total Items</dt>
          <dd>{lines.length}</dd>
        </div>
        <div className={summary.total}>
          <dt>Total Amount</dt>
          <dd>{plainInr(amount, settings.amount_decimal)}</dd>
        </div>
      </dl>
    </FormSection>
  );
}
