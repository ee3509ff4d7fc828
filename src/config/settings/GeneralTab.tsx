/*
 * Keeps the firm's general settings in step with those of the whole client and draws them as a
 * form. The hook owns the stored form and belongs in a component that outlives the tab; the tab
 * only draws what the hook returns. They share a ref to the element around the fields, which the
 * tab attaches and both search for dates that cannot be read. That search is needed because such a
 * text exists only in the input and never reaches the entries.
 */
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useApp } from '@/core/app-context';
import { today } from '@/core/dates';
import { recordOf } from '@/core/json';
import { type FirmSettings, saveFirmSettings } from '@/core/settings';
import { itemOptionalFields, partyOptionalFields } from '@/shared/code-tables/parties';
import { notify } from '@/shared/feedback';
import { DateInput, TextInput } from '@/shared/form/controls';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { CustomFieldProps, Field } from '@/shared/form/fields';
import { complainOfDateIn } from '@/shared/form/typed-date';
import { type StoredFormState, useStoredForm } from '../stored-form';
import type { OnFatalError } from './closure';
import {
  errorsWhileTyping,
  type GeneralEntries,
  generalForm,
  type PlacesKey,
  placesAfter,
  placesLabels,
} from './general';
import styles from './general.module.css';

/**
 * The hook makes the ref, GeneralTab attaches it to its outer element, and it is null while the
 * tab is not drawn.
 */
interface GeneralSettings extends StoredFormState<GeneralEntries, FirmSettings> {
  area: RefObject<HTMLDivElement | null>;
}

/** The form, whose record is that of the whole client: what is read or saved here counts everywhere. */
export function useGeneralSettings(onFatalError: OnFatalError): GeneralSettings {
  const { loadFirmSettings } = useApp();
  const area = useRef<HTMLDivElement>(null);
  const form = useStoredForm({
    ...generalForm,
    onFailure: onFatalError,
    // The answer to the save goes into the client's settings first. The reload after it is not
    // waited for, so the save does not depend on how long that takes.
    onSaved(body) {
      saveFirmSettings(recordOf(body));
      void loadFirmSettings();
    },
  });
  const { record } = form;
  // Passes on each record that the form comes to hold. While there is none the effect does
  // nothing, so the client's settings are not overwritten with an empty value.
  useEffect(() => {
    if (record) saveFirmSettings(record);
  }, [record]);
  return {
    ...form,
    area,
    // Takes the place of the form's own save, which was spread in above. The call to form.save
    // below still reaches the original.
    save() {
      // A lock date that cannot be read counts as none, and would open the books.
      const complaint = complainOfDateIn(area.current);
      // A complaint ends the matter here: the entries stay as typed and the form is not saved.
      if (complaint) notify(complaint, { tone: 'danger' });
      else form.save();
    },
  };
}

interface GeneralTabProps {
  form: GeneralSettings;
  canWrite: boolean;
}

export function GeneralTab({ form, canWrite }: GeneralTabProps) {
  const { fields, saved, area, change } = form;
  // The entries outlive the tab, the text of a date that cannot be read does not: all that would be
  // left of it is an empty lock date.
  const keepLockDate = useEffectEvent(() => {
    // The lock date is the only date among the sections, so a mark found in this area is taken to
    // be its own.
    const isUnread = area.current?.querySelector('[data-unread]');
    // Puts back the last saved date: if 31 March was saved and is overtyped with something
    // unreadable, leaving the tab restores 31 March. Without a mark the entry stays as it is, even
    // when it was cleared on purpose.
    if (isUnread && saved) change(() => ({ books_locked_upto: saved.books_locked_upto }));
  });
  // Has to be the cleanup of a layout effect: that runs before React empties the refs of the
  // removed elements, whereas the cleanup of a plain effect would find area.current null. The list
  // can stay empty because the effect event sees the values of the latest render.
  useLayoutEffect(() => () => keepLockDate(), []);
  if (!fields || !saved) return null;
  // The form's own errors are spread last, so they win where both name the same field.
  const errors = { ...errorsWhileTyping(fields.values, saved), ...fields.errors };
  return (
    <div ref={area}>
      {sections.map((section) => (
        <FormSection key={section.title} title={section.title}>
          <FormFields {...fields} fields={section.fields} errors={errors} disabled={!canWrite} />
        </FormSection>
      ))}
    </div>
  );
}

/**
 * The three fields made here differ only in key and label.
 */
function places(key: PlacesKey): Field<GeneralEntries> {
  return {
    kind: 'custom',
    key,
    label: placesLabels[key],
    required: true,
    render: (props) => <PlacesStepper {...props} name={key} />,
  };
}

function PlacesStepper({
  id,
  name,
  values,
  disabled,
  error,
  change,
}: CustomFieldProps<GeneralEntries> & { name: PlacesKey }) {
  const text = values[name];
  // Both steps are worked out before drawing. Where one is undefined there is no step that way:
  // its button is disabled and its arrow key changes nothing.
  const more = placesAfter(text, 1);
  const less = placesAfter(text, -1);
  // Typing, buttons and arrow keys all come through here. An undefined step is dropped, but an
  // empty text is passed on, so that the figure can be deleted and typed anew.
  const set = (next: string | undefined) => {
    if (next !== undefined) change(name, next);
  };
  const button = (sign: string, next: string | undefined, what: string, className = '') => (
    <button
      type="button"
      className={`nv-button ${className}`}
      // As in any number field, the arrow keys do the same.
      tabIndex={-1}
      aria-label={`${what} ${placesLabels[name]}`}
      disabled={disabled || next === undefined}
      onClick={() => set(next)}
    >
      {sign}
    </button>
  );
  return (
    <div className={styles.stepper}>
      <TextInput
        id={id}
        inputMode="numeric"
        data-figure
        data-no-auto-zero="true"
        autoComplete="off"
        disabled={disabled}
        aria-required
        aria-invalid={error ? true : undefined}
        value={text}
        change={set}
        onKeyDown={(event) => {
          // Any key but the two arrows finds undefined and keeps its usual effect, as does an
          // arrow that has no step left.
          const step = { ArrowUp: more, ArrowDown: less }[event.key];
          if (step === undefined) return;
          // Otherwise the browser would also move the caret within the text.
          event.preventDefault();
          set(step);
        }}
      />
      {button('−', less, 'Less', styles.less)}
      {button('+', more, 'More')}
    </div>
  );
}

/**
 * An empty text stands for no lock date, which is what Clear writes. The button is there only when
 * there is a date to clear and the field may be changed.
 */
function LockDate({ id, values, disabled, error, change }: CustomFieldProps<GeneralEntries>) {
  const date = values.books_locked_upto;
  return (
    <div className={styles.date}>
      <DateInput
        id={id}
        disabled={disabled}
        aria-invalid={error ? true : undefined}
        max={today()}
        value={date}
        change={(next) => change('books_locked_upto', next)}
      />
      {date && !disabled && (
        <button
          type="button"
          className="nv-button"
          aria-label="Clear lock date"
          onClick={() => change('books_locked_upto', '')}
        >
          Clear
        </button>
      )}
    </div>
  );
}

/**
 * The values are the texts '1' and '0', not numbers or booleans.
 */
const rounding = [
  { value: '1', label: 'Enable' },
  { value: '0', label: 'Disabled' },
];

/**
 * Anything but the text '1' counts as no expiry tracking. The FEFO choice is then disabled, and
 * its hint says why.
 */
const hasNoExpiry = ({ expiry_wise_stock }: GeneralEntries) => expiry_wise_stock !== '1';

/**
 * Built once when the module loads, so the field objects and their render functions stay the same
 * from render to render.
 */
const sections: readonly { title: string; fields: readonly Field<GeneralEntries>[] }[] = [
  {
    title: 'DECIMAL PLACES',
    fields: [places('qty_decimal'), places('amount_decimal'), places('percentage_decimal')],
  },
  {
    title: 'ROUND OFF',
    fields: [
      { kind: 'segment', key: 'sales_apply_round', label: 'Sales Round off', options: rounding },
      {
        kind: 'segment',
        key: 'purchase_apply_round',
        label: 'Purchase Round off',
        options: rounding,
      },
    ],
  },
  {
    title: 'STOCK & ACCOUNTS',
    fields: [
      {
        kind: 'choice',
        key: 'closing_stock_type',
        label: 'Closing Stock Type',
        options: [
          { value: 'MANUAL', label: 'MANUAL' },
          { value: 'FIFO', label: 'FIFO' },
          { value: 'LIFO', label: 'LIFO' },
          { value: 'LASTPRICE', label: 'LAST PRICE' },
          { value: 'AVGPRICE', label: 'AVG. PRICE' },
        ],
      },
      {
        kind: 'segment',
        key: 'due_payment_type',
        label: 'Due Payment Calcu. Type',
        options: [
          { value: 'AUTO', label: 'AUTO' },
          { value: 'BILLWISE', label: 'BILLWISE' },
        ],
      },
      {
        kind: 'segment',
        key: 'expiry_wise_stock',
        label: 'Expiry Date Wise Stock',
        options: [
          { value: '0', label: 'No' },
          { value: '1', label: 'Yes' },
        ],
      },
      {
        kind: 'custom',
        key: 'books_locked_upto',
        label: 'Books Locked Up To',
        render: (props) => <LockDate {...props} />,
      },
      {
        kind: 'segment',
        key: 'fefo_mode',
        label: 'FEFO Rule (Sale / Challan)',
        disabledWhen: hasNoExpiry,
        // Worked out from the current entries, so the explanation comes and goes with the expiry
        // choice, before anything is saved.
        hint: (entries) =>
          hasNoExpiry(entries)
            ? 'FEFO Rule applies only when Expiry Date Wise Stock is set to Yes.'
            : '',
        options: [
          { value: 'OFF', label: 'Off' },
          { value: 'WARN', label: 'Warn only' },
          { value: 'BLOCK', label: 'Block' },
        ],
      },
    ],
  },
  {
    title: 'DROPDOWN DETAILS',
    fields: [
      {
        kind: 'ticks',
        key: 'party_option_fields',
        label: 'Party Dropdown Fields',
        options: partyOptionalFields,
        width: 'full',
      },
      {
        kind: 'ticks',
        key: 'item_option_fields',
        label: 'Item Dropdown Fields',
        options: itemOptionalFields,
        width: 'full',
      },
    ],
  },
];
