import type { ReactNode } from 'react';
import type { ChoicesRead } from '../choice-lists';

/** The keys of a form whose values are of one type. */
type KeysOf<Values, Type> = {
  [Key in keyof Values]-?: Values[Key] extends Type ? Key : never;
}[keyof Values] &
  string;

export interface Option {
  value: string | number;
  label: string;
  disabled?: boolean;
}

export type Told<Values, Type> = Type | ((values: Values) => Type);

interface Common<Values> {
  label: string;
  required?: boolean;
  /** Left out of the form while this says no; its value stays as it is. */
  shownWhen?: (values: Values) => boolean;
  disabledWhen?: (values: Values) => boolean;
  /** A line under the field. */
  hint?: Told<Values, string>;
  /**
   * Share of a full row on a wide sheet, a third when not said. On a phone all are full rows but the
   * quarters, which stand in pairs.
   */
  width?: 'quarter' | 'third' | 'half' | 'two-thirds' | 'full';
}

interface Typed {
  placeholder?: string;
  readOnly?: boolean;
  autoComplete?: string;
}

export interface TextField<Values> extends Common<Values>, Typed {
  kind: 'text' | 'email' | 'tel' | 'url' | 'password';
  key: KeysOf<Values, string>;
  maxLength?: number;
  /** For codes such as a GSTIN: turned to capitals as it is typed, and without blanks. */
  capitals?: boolean;
}

/** Many lines of text. */
export interface LongTextField<Values> extends Common<Values>, Typed {
  kind: 'long-text';
  key: KeysOf<Values, string>;
  rows?: number;
  /** The user cannot draw it larger. */
  keepsSize?: boolean;
  maxLength?: number;
}

/** An amount, quantity or rate, held as the text that was typed. */
export interface NumberField<Values> extends Common<Values>, Typed {
  kind: 'number';
  key: KeysOf<Values, string>;
  /** Decimal places that can be typed. */
  places?: number;
  /** Lets a minus sign through. */
  signed?: boolean;
  /** Left empty it says nothing, where 0 would say something. */
  staysEmpty?: boolean;
  /** Puts the text into its final form when the user leaves the field. */
  format?: (text: string) => string;
}

/** Codes, phone and account numbers: digits that are no amount, so an empty one never becomes 0. */
export interface DigitsField<Values> extends Common<Values>, Typed {
  kind: 'digits';
  key: KeysOf<Values, string>;
  /** Counts digits, after everything else was taken out of what was pasted. */
  maxLength?: number;
  /** An Indian number is kept without its country code. */
  isPhone?: boolean;
}

/** Shown as DD-MM-YYYY, held as YYYY-MM-DD or empty. */
export interface DateField<Values> extends Common<Values> {
  kind: 'date';
  key: KeysOf<Values, string>;
  min?: Told<Values, string>;
  max?: Told<Values, string>;
  readOnly?: boolean;
}

/** Held as YYYY-MM or empty. */
export interface MonthField<Values> extends Common<Values> {
  kind: 'month';
  key: KeysOf<Values, string>;
}

export interface ChoiceField<Values> extends Common<Values> {
  kind: 'choice';
  key: KeysOf<Values, string | number>;
  options: Told<Values, readonly Option[]>;
  /** Shown while nothing is chosen. To let the user choose nothing, add an option with the value ''. */
  placeholder?: string;
}

/** Two or three choices side by side, all in sight. */
export interface SegmentField<Values> extends Common<Values> {
  kind: 'segment';
  key: KeysOf<Values, string | number>;
  options: Told<Values, readonly Option[]>;
}

/** Several of a list, in the order in which they were ticked. Values that the list lacks stay. */
export interface TicksField<Values> extends Common<Values> {
  kind: 'ticks';
  key: KeysOf<Values, readonly string[]>;
  options: Told<Values, readonly Option[]>;
  /** Names a value that the list lacks, so that it can be taken away; without it, none is shown. */
  unlisted?: (value: string) => string;
  /** For a long list: it unfolds under a button that says what is chosen. */
  folded?: (chosen: readonly Option[]) => string;
}

export interface SwitchField<Values> extends Common<Values> {
  kind: 'switch' | 'tick';
  key: KeysOf<Values, boolean>;
}

export interface CustomFieldProps<Values> {
  /** For the control itself, so that the label belongs to it. */
  id: string;
  values: Values;
  disabled: boolean;
  error: string | undefined;
  /** How the lists were read from which fields choose, where the form tells. */
  read?: ChoicesRead | undefined;
  change: <Key extends keyof Values & string>(key: Key, value: Values[Key]) => void;
}

/** A control that the screen brings along: a picker, suggestions, a picture. */
export interface CustomField<Values> extends Common<Values> {
  kind: 'custom';
  key: keyof Values & string;
  render: (props: CustomFieldProps<Values>) => ReactNode;
}

/**
 * One field of a form. Write a form's fields as a constant outside the component, or keep them with
 * `useMemo` when they depend on loaded lists: a field is drawn anew when its description changes.
 */
export type Field<Values> =
  | TextField<Values>
  | LongTextField<Values>
  | NumberField<Values>
  | DigitsField<Values>
  | DateField<Values>
  | MonthField<Values>
  | ChoiceField<Values>
  | SegmentField<Values>
  | TicksField<Values>
  | SwitchField<Values>
  | CustomField<Values>;

export type FieldErrors<Values> = Partial<Record<keyof Values & string, string>>;

export function told<Values, Type>(value: Told<Values, Type>, values: Values): Type {
  return typeof value === 'function' ? (value as (values: Values) => Type)(values) : value;
}
