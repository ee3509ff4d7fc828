/*
 * Holds what forms need for TDS and TCS: the shape of the entries, the fields to draw and the body
 * to send. Entries stay text while they are edited, and taxBody turns them into numbers at the
 * end. Both the visibility of the figures and the sending of them hang on the same test, that the
 * tax's choice is not "NO".
 */
import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import type { TdsClass } from '@/core/lookups/catalogues';
import { type Party, partyLabel } from '@/core/party';
import type { RecordId } from '@/core/record-id';
import type { ChoiceField, NumberField, Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';

/** Which taxes are deducted or collected, as the forms of parties and of ledgers hold it. */
export interface TaxEntries {
  /**
   * One of the values offered by tdsFields. Everything other than "NO" counts as applying, a blank
   * included.
   */
  tds_applicable: string;
  tds_per: string;
  tds_limit: string;
  tds_acc_id: RecordId;
  tds_class_id: RecordId;
  tcs_applicable: string;
  tcs_per: string;
  tcs_limit: string;
}

/**
 * The choice itself is not among these, so spreading them over entries clears the figures and
 * leaves tds_applicable alone.
 */
export const noTds = { tds_per: '', tds_limit: '', tds_acc_id: '', tds_class_id: '' };

/** What is sent; a tax that does not apply has no figures. */
export function taxBody(entries: TaxEntries) {
  // Figures left over from before the choice became "NO" must not be sent. With "NO" a tds_per of
  // "2" goes out as 0, with "YES-FROM-START" as 2. A blank account or class id also becomes 0,
  // since Number('') is 0.
  const withTds = entries.tds_applicable !== 'NO';
  const withTcs = entries.tcs_applicable !== 'NO';
  return {
    tds_applicable: entries.tds_applicable,
    tds_per: withTds ? toNumber(entries.tds_per) : 0,
    tds_limit: withTds ? toNumber(entries.tds_limit) : 0,
    tds_acc_id: withTds ? Number(entries.tds_acc_id) : 0,
    tds_class_id: withTds ? Number(entries.tds_class_id) : 0,
    tcs_applicable: entries.tcs_applicable,
    tcs_per: withTcs ? toNumber(entries.tcs_per) : 0,
    tcs_limit: withTcs ? toNumber(entries.tcs_limit) : 0,
  };
}

export type TaxField = ChoiceField<TaxEntries> | NumberField<TaxEntries>;

export const plainOptions = (...values: string[]): Option[] =>
  values.map((value) => ({ value, label: value }));

/**
 * Without "as const" the kind would widen to string, and the spreads below would no longer fit
 * NumberField.
 */
const figure = { kind: 'number', placeholder: '0.00' } as const;

/** The figures of a tax ledger stand alone; with a party they show while TDS applies. */
export const tdsFigures: readonly TaxField[] = [
  { ...figure, key: 'tds_per', label: 'TDS Per. (%)' },
  { ...figure, key: 'tds_limit', label: 'TDS Limit' },
];

export function tdsClassField(
  classes: readonly TdsClass[],
  texts: { label: string; placeholder: string },
): TaxField {
  // Ids become text because the entries are compared with option values as strings.
  const options = classes.map(({ id, class_name }) => ({ value: textOf(id), label: class_name }));
  return {
    kind: 'choice',
    key: 'tds_class_id',
    ...texts,
    // A function of the entries, because a stored class may be absent from the list. Id 7 would
    // then be labelled "Class #7".
    options: ({ tds_class_id }) => withChosen(options, tds_class_id, `Class #${tds_class_id}`),
  };
}

export function tdsFields(
  accounts: readonly Party[],
  classes: readonly TdsClass[],
  classPlaceholder: string,
): readonly TaxField[] {
  const options = accounts.map((account) => ({
    value: textOf(account.id),
    label: partyLabel(account, 'Account'),
  }));
  const figures: readonly TaxField[] = [
    ...tdsFigures,
    {
      kind: 'choice',
      key: 'tds_acc_id',
      label: 'TDS Account',
      placeholder: 'Select Account',
      options: ({ tds_acc_id }) => withChosen(options, tds_acc_id, `Account #${tds_acc_id}`),
    },
    tdsClassField(classes, { label: 'TDS Class', placeholder: classPlaceholder }),
  ];
  return [
    {
      kind: 'choice',
      key: 'tds_applicable',
      label: 'TDS',
      options: plainOptions('NO', 'YES-FROM-START', 'YES-FROM-LIMIT'),
    },
    ...figures.map((field) => ({
      ...field,
      // The condition is put on copies, so the exported tdsFigures stay unconditional for forms
      // that have no such choice.
      shownWhen: ({ tds_applicable }: TaxEntries) => tds_applicable !== 'NO',
    })),
  ];
}

/**
 * The same test as in taxBody, so a hidden TCS figure is also one that is sent as 0.
 */
const withTcs = ({ tcs_applicable }: TaxEntries) => tcs_applicable !== 'NO';

export const tcsFields: readonly TaxField[] = [
  {
    kind: 'choice',
    key: 'tcs_applicable',
    label: 'TCS',
    options: plainOptions('NO', 'YES-SALES'),
  },
  { ...figure, key: 'tcs_per', label: 'TCS Rate (%)', shownWhen: withTcs },
  { ...figure, key: 'tcs_limit', label: 'TCS Limit', shownWhen: withTcs },
];
