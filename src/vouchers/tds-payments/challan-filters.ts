/*
 * Describes the filter panel of the challan list. Its option lists are read through the shared
 * lookups and arrive in sections under the same names, where the entry type decides which tax
 * ledgers are offered. An empty value stands for no restriction in the type and quarter choices.
 */
import { textOf } from '@/core/answers';
import { partyOption } from '@/core/party';
import { dateRange, type ListFilters } from '@/shared/list/filters/list-filters';
import type { ListFilterValues } from '@/shared/list/list-description';
import { type SearchableSelectOption, selectedOption } from '@/shared/picker/options';
import { pickerField } from '@/shared/picker/picker-field';
import { tdsQuarterKeys } from '@/shared/tds-quarters';
import { tcsPayment, tdsPayment } from './challan';
import { type ChallanLedger, readTdsTcsPaymentLookups } from './tds-tcs-payment-lookups';

type Options = readonly SearchableSelectOption[];

/**
 * Serves banks and tax ledgers alike; kind is passed on to partyOption.
 */
const optionsOf = (ledgers: readonly ChallanLedger[], kind: string): Options =>
  ledgers.map((ledger) => ({ ...partyOption(ledger, kind), badge: textOf(ledger.tax_type) }));

/**
 * The values are the same codes that ledgersOf compares with below.
 */
const types = [
  { value: '', label: 'All Types' },
  ...[tdsPayment, tcsPayment].map(({ code, name }) => ({ value: code, label: name })),
];

/**
 * A quarter is labelled with its bare key, since a filter has no challan date to work out a fuller
 * label from.
 */
const keysAsOptions = (keys: readonly string[]): Options =>
  keys.map((key) => ({ value: key, label: key }));

export const challanFilters: ListFilters = {
  title: 'Filter TDS/TCS Payments',
  aboveRows: 'type',
  lists: {
    // Without a table of quarters the list is empty, and sections then offers the fixed quarter
    // keys.
    quarters: async () =>
      keysAsOptions(Object.keys((await readTdsTcsPaymentLookups()).quarters ?? {})),
    banks: async () => optionsOf((await readTdsTcsPaymentLookups()).banks, 'Bank'),
    tdsLedgers: async () => optionsOf((await readTdsTcsPaymentLookups()).tdsLedgers, 'Ledger'),
    tcsLedgers: async () => optionsOf((await readTdsTcsPaymentLookups()).tcsLedgers, 'Ledger'),
  },
  // The defaults let the panel be built when a list is not there; its choices are then just
  // shorter.
  sections({ quarters = [], banks = [], tdsLedgers = [], tcsLedgers = [] }) {
    // Keeps an option only at the first place its value occurs. Values 7, 9 and 9, 12 join to 7,
    // 9, 9, 12; the second 9 is at position 2 but is found at 1, so 7, 9, 12 remain.
    const isFirst = ({ value }: SearchableSelectOption, at: number, all: Options) =>
      all.findIndex((each) => each.value === value) === at;
    // Also used to name the chosen ledger: a TDS ledger keeps its name after a switch to TCS,
    // although ledgersOf no longer lists it.
    const taxLedgers = [...tdsLedgers, ...tcsLedgers].filter(isFirst);
    // A type that is neither of the two codes, such as the empty one of "All Types", gets the
    // joined list.
    const ledgersOf = ({ type }: ListFilterValues): Options => {
      if (type === tdsPayment.code) return tdsLedgers;
      return type === tcsPayment.code ? tcsLedgers : taxLedgers;
    };
    return [
      {
        title: 'Search & Voucher Filters',
        fields: [
          {
            kind: 'text',
            key: 'search',
            label: 'Search',
            placeholder: 'Vou. No., CHL. No. or BSR Code...',
          },
          { kind: 'choice', key: 'type', label: 'Entry Type', options: types },
          {
            kind: 'choice',
            key: 'quarter',
            label: 'Quarter',
            options: [
              { value: '', label: 'All Quarters' },
              ...(quarters.length > 0 ? quarters : keysAsOptions(tdsQuarterKeys)),
            ],
          },
          pickerField<ListFilterValues>({
            key: 'tax_ledger_id',
            label: 'Tax Ledger',
            all: 'All Tax Ledgers',
            options: ledgersOf,
            // Another entry type leaves the chosen ledger as it is.
            chosenName: ({ tax_ledger_id }) =>
              selectedOption(taxLedgers, tax_ledger_id)?.label ?? '',
          }),
          pickerField<ListFilterValues>({
            key: 'bank_id',
            label: 'Bank Account',
            all: 'All Bank Accounts',
            options: banks,
          }),
        ],
      },
      dateRange,
    ];
  },
};
