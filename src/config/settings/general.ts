/*
 * Carries the firm's rules between the service's sections GENERAL, SALES and PURCHASE and one flat
 * set of entries. start flattens the sections into strings and lists, and body builds them again
 * with numbers and comma-separated text. The checks judge the entries in between;
 * errorsWhileTyping runs the same checks but tells only of fields that differ from the saved ones.
 * placesAfter steps a field of decimal places within the range that the checks allow.
 */
import { textOf } from '@/core/answers';
import { today } from '@/core/dates';
import { finestPlaces } from '@/core/decimal-places';
import { recordOf } from '@/core/json';
import { type FirmSettings, parseSettingList } from '@/core/settings';
import { allFailures, type Check, missing } from '@/shared/form/checks';
import type { FieldErrors } from '@/shared/form/fields';
import type { StoredForm } from '../stored-form';

/** What the form shows before the service has answered. */
export const firmSettingsDefaults = {
  qty_decimal: '2',
  amount_decimal: '2',
  percentage_decimal: '2',
  sales_apply_round: '1',
  purchase_apply_round: '1',
  closing_stock_type: 'FIFO',
  due_payment_type: 'AUTO',
  expiry_wise_stock: '0',
  books_locked_upto: '',
  fefo_mode: 'OFF',
  party_option_fields: [] as readonly string[],
  item_option_fields: [] as readonly string[],
};

/**
 * Numbers and switches are held as strings here, '0' and '1' included; body turns them into
 * numbers.
 */
export type GeneralEntries = typeof firmSettingsDefaults;

export type PlacesKey = 'qty_decimal' | 'amount_decimal' | 'percentage_decimal';

export const placesLabels: Readonly<Record<PlacesKey, string>> = {
  qty_decimal: 'Qty. Decimal',
  amount_decimal: 'Amount Decimal',
  percentage_decimal: 'Per(%) Decimal',
};

/** Typed as they are sent: cleaning would make 25 places of 2.5. */
function placesChecks(key: PlacesKey): Check<GeneralEntries>[] {
  const label = placesLabels[key];
  // The order matters: an empty field fails both the first check and the integer check, and the
  // tests expect only 'is required' to be told.
  return [
    missing(key, `${label} is required.`),
    {
      key,
      // The minus sign is let through so that -1 is told 'Must be at least 0.' by the next check
      // instead of being called no integer. '03' passes as well.
      fails: (entries) => !/^-?\d+$/.test(entries[key].trim()),
      message: `${label} must be an integer.`,
    },
    { key, fails: (entries) => Number(entries[key]) < 0, message: 'Must be at least 0.' },
    {
      key,
      fails: (entries) => Number(entries[key]) > finestPlaces,
      message: `Must not exceed ${finestPlaces}.`,
    },
  ];
}

/** The whole number in the field, 2 where there is none. */
function placesIn(text: string): number {
  // parseInt reads the leading digits, so '2.5' counts as 2, while '' and 'two' give NaN and fall
  // back to 2.
  const places = Number.parseInt(text, 10);
  return Number.isNaN(places) ? 2 : places;
}

/** One more or one less; none where the field stands at that end already. */
export function placesAfter(text: string, step: 1 | -1): string | undefined {
  const places = placesIn(text);
  // Only the end in the direction of the step counts. With 5 as the finest, '7' has no step up,
  // but one down gives 6, which is cut to 5; '-3' has no step down, and one up gives -2, which is
  // raised to 0.
  const isAtEnd = step > 0 ? places >= finestPlaces : places <= 0;
  return isAtEnd ? undefined : String(Math.min(Math.max(places + step, 0), finestPlaces));
}

/** The rules by which the whole client counts, rounds and locks the books. */
export const generalForm: StoredForm<GeneralEntries, FirmSettings> = {
  path: 'firm/settings',
  mayBeMissing: true,
  start(settings) {
    const general = recordOf(settings.GENERAL);
    const defaults = firmSettingsDefaults;
    const present = (value: unknown, otherwise: string) => String(value ?? otherwise);
    // Stored as null, it rounds no document: a save of something else must not begin to.
    const rounding = (section: unknown, otherwise: string) => {
      // Null and absent differ here: null becomes '0', while a missing section or field takes the
      // default '1'. The ?? in present would treat both alike, so null has to be caught first.
      const { apply_round } = recordOf(section);
      return apply_round === null ? '0' : present(apply_round, otherwise);
    };
    // Fields read through present keep an empty string and take the default only for null or
    // undefined; the choices read with || take it for an empty string too. The lock date keeps its
    // first ten characters, so '2026-03-31 00:00:00' becomes '2026-03-31', the form that the check
    // below compares.
    return {
      qty_decimal: present(general.qty_decimal, defaults.qty_decimal),
      amount_decimal: present(general.amount_decimal, defaults.amount_decimal),
      percentage_decimal: present(general.percentage_decimal, defaults.percentage_decimal),
      sales_apply_round: rounding(settings.SALES, defaults.sales_apply_round),
      purchase_apply_round: rounding(settings.PURCHASE, defaults.purchase_apply_round),
      closing_stock_type: textOf(general.closing_stock_type) || defaults.closing_stock_type,
      due_payment_type: textOf(general.due_payment_type) || defaults.due_payment_type,
      expiry_wise_stock: present(general.expiry_wise_stock, defaults.expiry_wise_stock),
      books_locked_upto: textOf(general.books_locked_upto).slice(0, 10),
      fefo_mode: textOf(general.fefo_mode) || defaults.fefo_mode,
      party_option_fields: parseSettingList(general.party_option_fields),
      item_option_fields: parseSettingList(general.item_option_fields),
    };
  },
  checks: [
    ...placesChecks('qty_decimal'),
    ...placesChecks('amount_decimal'),
    ...placesChecks('percentage_decimal'),
    {
      key: 'books_locked_upto',
      // Dates written year first with fixed widths sort as text, so no parsing is needed. Today
      // itself passes, and so does '', which means no lock date and sorts before any other text.
      fails: ({ books_locked_upto }) => books_locked_upto > today(),
      message: 'Books Locked Up To cannot be a future date.',
    },
  ],
  // Number keeps values beyond the plain switch: a stored apply_round of 2 goes back as 2. The
  // option lists are joined, so ['tin_no', 'ledger_no'] is sent as 'tin_no,ledger_no'.
  body: (entries) => ({
    GENERAL: {
      qty_decimal: Number(entries.qty_decimal),
      amount_decimal: Number(entries.amount_decimal),
      percentage_decimal: Number(entries.percentage_decimal),
      closing_stock_type: entries.closing_stock_type,
      due_payment_type: entries.due_payment_type,
      expiry_wise_stock: Number(entries.expiry_wise_stock),
      books_locked_upto: entries.books_locked_upto.trim(),
      fefo_mode: entries.fefo_mode,
      party_option_fields: entries.party_option_fields.join(','),
      item_option_fields: entries.item_option_fields.join(','),
    },
    SALES: { apply_round: Number(entries.sales_apply_round) },
    PURCHASE: { apply_round: Number(entries.purchase_apply_round) },
  }),
  texts: {
    alert: '',
    saved: 'General settings saved successfully!',
    failed: 'Request failed.',
  },
  notice: 2500,
  refusal: 'notice',
};

/** What is wrong with new entries, told while they are typed. */
export function errorsWhileTyping(
  entries: GeneralEntries,
  saved: GeneralEntries,
): FieldErrors<GeneralEntries> {
  // A saved '7' is over the limit but stays quiet until it is changed, say to '8'. Lists are
  // compared by reference, so a new array counts as changed even with the same items. Failures
  // without a key belong to no field and are dropped.
  const failures = allFailures(generalForm.checks, entries);
  return Object.fromEntries(
    failures.flatMap(({ key, message }) =>
      key && entries[key] !== saved[key] ? [[key, message]] : [],
    ),
  );
}
