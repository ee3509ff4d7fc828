/*
 * Draws a form from a list of field descriptions, while the values stay with the caller.
 * `FormFields` leaves out what does not apply, works out hints, options and limits from the
 * current values, and hands each field to a memoised `FieldCell`. The cell adds label and note,
 * and `Control` picks the input by the field's kind. A change travels back as key and value
 * through one function that stays the same between draws. `focusField` works apart from this and
 * finds a cell in the page by its `data-field`.
 */
import { memo, type ReactNode, useId, useRef } from 'react';
import { officialCode } from '@/core/typed-text';
import {
  DateInput,
  DigitsInput,
  MonthInput,
  NumberInput,
  PasswordInput,
  TextInput,
} from './controls';
import styles from './FormFields.module.css';
import { type CustomFieldProps, type Field, type FieldErrors, type Option, told } from './fields';
import { TicksInput } from './TicksInput';

export interface FormFieldsProps<Values> {
  fields: readonly Field<Values>[];
  /** Kept by the screen. */
  values: Values;
  onChange: CustomFieldProps<Values>['change'];
  /** Texts to stand under their fields. */
  errors?: FieldErrors<Values>;
  disabled?: boolean;
  /**
   * Reaches custom fields alone.
   */
  read?: CustomFieldProps<Values>['read'];
}

/** The fields of a typed description. Typing in one of them draws that one anew, not its neighbours. */
export function FormFields<Values extends object>({
  fields,
  values,
  onChange,
  errors = {},
  disabled = false,
  read,
}: FormFieldsProps<Values>) {
  // Sets the ids of this form apart from those of another one on the page with the same keys.
  const prefix = useId();
  const latest = useRef(onChange);
  latest.current = onChange;
  // Keeps its identity for as long as the form lives, though callers often pass a new `onChange`
  // at each draw. Without it the memo of `FieldCell` would never hold. The ref is read at the time
  // of the call, so the newest handler gets the change.
  const change = useRef<typeof onChange>((key, value) => latest.current(key, value)).current;

  return (
    <div className={styles.area}>
      <div className={styles.fields}>
        {fields.map((field) => {
          // A hidden field is not drawn, but its value stays in `values` and shows again when the
          // field does.
          if (field.shownWhen && !field.shownWhen(values)) return null;
          // The whole `values` object goes to custom fields alone. It is a new object after each
          // change, so passing it to the others would draw every cell anew at each key.
          return (
            <FieldCell
              key={field.key}
              id={`${prefix}${field.key}`}
              field={field as unknown as AnyField}
              value={values[field.key]}
              values={field.kind === 'custom' ? values : undefined}
              read={field.kind === 'custom' ? read : undefined}
              change={change as unknown as Change}
              error={errors[field.key]}
              disabled={disabled || (field.disabledWhen?.(values) ?? false)}
              hint={field.hint && told(field.hint, values)}
              options={'options' in field ? told(field.options, values) : undefined}
              min={field.kind === 'date' && field.min ? told(field.min, values) : undefined}
              max={field.kind === 'date' && field.max ? told(field.max, values) : undefined}
            />
          );
        })}
      </div>
    </div>
  );
}

/** A titled part of a form. */
export function FormSection({ title, children }: { title: string; children: ReactNode }) {
  const id = useId();
  return (
    <section className={styles.section} aria-labelledby={id}>
      <h2 id={id}>{title}</h2>
      {children}
    </section>
  );
}

/** Of several in one field, what is to be typed counts before what is chosen, and a button comes last. */
const controls = [':is(input, textarea):enabled', 'select:enabled', 'button, [tabindex]'];

/** Leads to a field of the sheet on top. As with the tab key, what is typed next replaces its text. */
export function focusField(key: string) {
  // Sheets can lie over each other and hold fields of the same key; the last one in the page is
  // taken as the one on top. Where none is found, `cell` is undefined and the steps below do
  // nothing.
  const cells = document.querySelectorAll(`[data-field="${CSS.escape(key)}"]`);
  const cell = cells[cells.length - 1];
  cell?.scrollIntoView({ block: 'nearest' });
  // The order of `controls` decides, not the order in the page: a button that stands before a text
  // input still loses to it.
  const control = controls
    .map((kind) => cell?.querySelector<HTMLElement>(kind))
    .find((found) => found != null);
  control?.focus();
  // Text areas, selects and buttons get the focus only.
  if (control instanceof HTMLInputElement) control.select();
}

/**
 * The cell does without the type of the values, so that one memoised component serves every form;
 * `FormFields` casts where it hands them over.
 */
type AnyField = Field<Record<string, never>>;
type Change = (key: string, value: unknown) => void;

/**
 * The memo compares these one by one by identity, so an object or function made anew at each draw
 * would cost the cell its saving.
 */
interface CellProps {
  id: string;
  field: AnyField;
  value: unknown;
  values: object | undefined;
  read: FormFieldsProps<never>['read'];
  change: Change;
  error: string | undefined;
  disabled: boolean;
  hint: string | undefined;
  options: readonly Option[] | undefined;
  min: string | undefined;
  max: string | undefined;
}

const FieldCell = memo(function FieldCell(props: CellProps) {
  const { id, field, error, hint } = props;
  // Stays undefined without a text, so that `aria-describedby` never names an element that is not
  // there. An error takes the place of the hint.
  const noteId = error || hint ? `${id}-note` : undefined;
  // Several inputs share one title here, so a `label` for a single id would not do; the group
  // points to the title's id instead.
  const isGroup = field.kind === 'segment' || field.kind === 'ticks';
  // A tick carries its label beside the box, drawn by `Control`. A switch gets the usual one
  // above.
  const hasOwnLabel = field.kind === 'tick';
  const label = (
    <>
      {field.label}
      {field.required && (
        <span className={styles.required} aria-hidden="true">
          {' '}
          *
        </span>
      )}
    </>
  );
  return (
    // The two plain class names tell the page-wide zero handling which label belongs to a field.
    <div
      className={`form-grid-cell ${styles.cell} ${styles[field.width ?? 'third']}`}
      data-field={field.key}
    >
      {isGroup && (
        <span id={`${id}-label`} className="form-cell-label nv-label">
          {label}
        </span>
      )}
      {!isGroup && !hasOwnLabel && (
        <label htmlFor={id} className="form-cell-label nv-label">
          {label}
        </label>
      )}
      <Control {...props} noteId={noteId} label={label} />
      {noteId && (
        <div id={noteId} className={error ? styles.error : styles.hint}>
          {error || hint}
        </div>
      )}
    </div>
  );
});

function Control({
  id,
  field,
  value,
  values,
  read,
  change,
  error,
  disabled,
  options = [],
  min,
  max,
  noteId,
  label,
}: CellProps & { noteId: string | undefined; label: ReactNode }) {
  const set = (next: unknown) => change(field.key, next);
  const common = {
    id,
    disabled,
    'aria-required': field.required || undefined,
    'aria-invalid': error ? true : undefined,
    'aria-describedby': noteId,
  };
  // Null and undefined become an empty text, 4030 becomes '4030' and 0 stays visible as '0'.
  const text = typeof value === 'string' ? value : String(value ?? '');

  switch (field.kind) {
    case 'number': {
      const { placeholder, readOnly, places, signed, format, staysEmpty } = field;
      const own = {
        ...{ placeholder, readOnly, places, signed, format },
        'data-stays-empty': staysEmpty || undefined,
      };
      return <NumberInput {...common} {...own} value={text} change={set} />;
    }
    case 'digits': {
      const { placeholder, readOnly, autoComplete = 'off', maxLength, isPhone } = field;
      const own = { placeholder, readOnly, autoComplete, maxLength, isPhone };
      return <DigitsInput {...common} {...own} value={text} change={set} />;
    }
    case 'date':
      return (
        <DateInput
          {...common}
          readOnly={field.readOnly}
          {...{ min, max }}
          value={text}
          change={set}
        />
      );
    case 'month':
      return <MonthInput {...common} value={text} change={set} />;
    case 'long-text': {
      const { placeholder, readOnly, rows = 2, keepsSize, maxLength } = field;
      return (
        <textarea
          {...common}
          {...{ placeholder, readOnly, rows, maxLength }}
          className="nv-input"
          style={keepsSize ? { resize: 'none' } : undefined}
          value={text}
          onChange={(event) => set(event.currentTarget.value)}
        />
      );
    }
    case 'choice': {
      // Options are compared as text, since their values may be numbers. A value that is not among
      // them brings the hidden placeholder option, without which the browser would show the first
      // option as if it were chosen.
      const isChosen = options.some((option) => String(option.value) === text);
      return (
        <select
          {...common}
          className={`nv-input ${isChosen ? '' : styles.unchosen}`}
          value={text}
          onChange={(event) => {
            const chosen = event.currentTarget.value;
            // The page gives back text only, so the option is looked up for its own value: '4008'
            // leads to the number 4008.
            set(options.find((option) => String(option.value) === chosen)?.value ?? chosen);
          }}
        >
          {!isChosen && (
            <option value={text} disabled hidden>
              {field.placeholder ?? 'Select'}
            </option>
          )}
          {options.map((option, at) => (
            <option
              key={option.value || `at ${at}`}
              value={option.value}
              disabled={option.disabled}
            >
              {option.label}
            </option>
          ))}
        </select>
      );
    }
    case 'segment':
      // The radios share the cell's id as their name, which keeps the browser from mixing them
      // with another group.
      return (
        <div className="nv-segment" role="radiogroup" aria-labelledby={`${id}-label`}>
          {options.map((option) => (
            <label key={option.value}>
              <input
                type="radio"
                name={id}
                disabled={disabled || option.disabled}
                checked={String(option.value) === text}
                onChange={() => set(option.value)}
              />
              <span>{option.label}</span>
            </label>
          ))}
        </div>
      );
    case 'ticks': {
      const { unlisted, folded } = field;
      // Anything but an array counts as nothing ticked.
      return (
        <TicksInput
          {...{ id, disabled, options, unlisted, folded }}
          labelId={`${id}-label`}
          aria-describedby={noteId}
          value={Array.isArray(value) ? value : []}
          change={set}
        />
      );
    }
    case 'switch':
    case 'tick': {
      // Only a real `true` shows as checked; 1 or 'true' does not.
      const box = (
        <input
          {...common}
          type="checkbox"
          role={field.kind === 'switch' ? 'switch' : undefined}
          className={field.kind === 'switch' ? 'nv-switch' : 'nv-tick'}
          checked={value === true}
          onChange={(event) => set(event.currentTarget.checked)}
        />
      );
      if (field.kind === 'switch') return <div className={styles.switchRow}>{box}</div>;
      return (
        <label htmlFor={id} className={styles.tickRow}>
          {box}
          <span>{label}</span>
        </label>
      );
    }
    case 'custom':
      // Gets `change` itself rather than `set`, so that a custom field can write to other keys
      // than its own.
      return field.render({
        id,
        values: values as never,
        disabled,
        error,
        read,
        change: change as never,
      });
    default: {
      // The remaining kinds are one-line texts, and the kind itself serves as the input's `type`.
      const { kind, placeholder, readOnly, autoComplete, maxLength, capitals } = field;
      const own = { placeholder, readOnly, autoComplete, maxLength, type: kind };
      const clean = capitals ? officialCode : undefined;
      const Input = kind === 'password' ? PasswordInput : TextInput;
      return <Input {...common} {...own} clean={clean} value={text} change={set} />;
    }
  }
}
