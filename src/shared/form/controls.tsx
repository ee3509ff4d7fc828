import { type ClipboardEvent, type ComponentProps, useRef, useState } from 'react';
import { enter } from '@/core/auto-zero';
import { formatDate } from '@/core/dates';
import { sanitizeDecimalInput } from '@/core/decimal';
import { digitsIn, phoneDigits, plainDigits } from '@/core/typed-text';
import { notify } from '../feedback';
import { keepSelected } from '../keys/figures';
import styles from './controls.module.css';
import { readTypedDate } from './typed-date';

type InputProps = Omit<ComponentProps<'input'>, 'onChange' | 'value'>;

export interface TextInputProps extends InputProps {
  value: string;
  change: (value: string) => void;
  /** What becomes of the text as it is typed or pasted. The length is cut afterwards. */
  clean?: (text: string) => string;
}

/** What an input method has in the field while it puts a word together, and what the screen was told of it. */
interface Word {
  text: string;
  told: string;
}

/** The plain field of the theme; `clean` keeps the caret where the user is typing. */
export function TextInput({
  value,
  change,
  clean,
  maxLength,
  className = '',
  ...rest
}: TextInputProps) {
  // Rewritten half-way, a word would begin anew with each letter: "asha" becomes "Aasha".
  const [word, setWord] = useState<Word>();
  const tidy = clean && ((text: string) => clean(text).slice(0, maxLength));
  const finish = (input: HTMLInputElement) => {
    setWord(undefined);
    if (tidy) cleanInPlace(input, tidy);
  };
  return (
    <input
      {...rest}
      className={`nv-input ${className}`}
      maxLength={clean ? undefined : maxLength}
      value={word?.told === value ? word.text : value}
      onChange={({ currentTarget: input, nativeEvent }) => {
        if (tidy && (nativeEvent as InputEvent).isComposing) {
          setWord({ text: input.value, told: tidy(input.value) });
          change(tidy(input.value));
        } else {
          finish(input);
          change(input.value);
        }
      }}
      onCompositionEnd={({ currentTarget: input }) => {
        finish(input);
        if (input.value !== value) change(input.value);
      }}
    />
  );
}

function cleanInPlace(input: HTMLInputElement, clean: (text: string) => string) {
  const cleaned = clean(input.value);
  if (cleaned === input.value) return;
  const caret = clean(input.value.slice(0, input.selectionStart ?? undefined)).length;
  input.value = cleaned;
  input.setSelectionRange(caret, caret);
}

export interface DigitsInputProps extends Omit<TextInputProps, 'clean'> {
  isPhone?: boolean;
}

/** For codes: a zero in front stays, and an empty field stays empty. */
export function DigitsInput({ isPhone, ...rest }: DigitsInputProps) {
  return (
    <TextInput
      {...rest}
      inputMode="numeric"
      data-no-auto-zero="true"
      clean={isPhone ? phoneDigits : digitsIn}
    />
  );
}

export interface NumberInputProps extends Omit<TextInputProps, 'clean' | 'maxLength'> {
  places?: number;
  signed?: boolean;
  format?: (text: string) => string;
}

/** The point of "Rs." is none of the number: Rs. 500 would become .50. */
const pointOfWord = /(?<=[a-z])\./gi;
const negativeFigure = /^(rs|inr)?\W*[-−(]|\d-$/i;
/**
 * With its groups of digits, and without what a mail says after it: "1,500 + 18% GST". Blanks make groups only where
 * all of them are whole: "1 50 000", but not "1500 18%".
 */
const firstFigure =
  /(?:\d{1,3}(?:\s\d{3})+\b|\d{1,2}(?:\s\d\d)+\s\d{3}\b|\d+(?:,\d{2,3}(?!\d))*)(?:\.\d*)?|\.\d+/;
/** What a narrow column shows of 123456 is copied as 1.2E+05. */
const shortened = /\dE[+-]\d/;

/** Takes one figure, as mails and spreadsheets write it: of several cells the first. */
function pasteFigure(
  event: ClipboardEvent<HTMLInputElement>,
  { places, signed }: Pick<NumberInputProps, 'places' | 'signed'>,
) {
  const { currentTarget: field, clipboardData } = event;
  if (field.readOnly) return;
  event.preventDefault();
  const cells = clipboardData
    .getData('text')
    .replace(pointOfWord, '')
    .split(/[\t\r\n]/);
  const cell = cells.find((each) => digitsIn(each) !== '')?.trim();
  if (!cell || shortened.test(cell)) return;
  const figure = sanitizeDecimalInput(firstFigure.exec(plainDigits(cell))?.[0], places);
  const { value, selectionStart, selectionEnd } = field;
  if (!negativeFigure.test(cell)) {
    const before = value.slice(0, selectionStart ?? 0);
    enter(field, before + figure + value.slice(selectionEnd ?? 0));
  } else if (signed) enter(field, `-${figure}`);
  else notify('A negative amount cannot be entered here.', { tone: 'danger' });
}

export function NumberInput({ places = 5, signed, format, onBlur, ...rest }: NumberInputProps) {
  // The whole number that a point has ended: what is typed after it must not move up into it.
  const ended = useRef<string>(undefined);
  const clean = (text: string) => {
    const whole = ended.current;
    if (whole && text.length > whole.length && text.startsWith(whole)) return whole;
    const number = sanitizeDecimalInput(text, places, signed);
    ended.current = places === 0 && text.includes('.') ? number : undefined;
    return number;
  };
  return (
    <TextInput
      {...rest}
      data-figure="number"
      inputMode={places === 0 ? 'numeric' : 'decimal'}
      autoComplete="off"
      className={styles.number}
      clean={clean}
      onPaste={(event) => {
        ended.current = undefined;
        pasteFigure(event, { places, signed });
      }}
      onBlur={(event) => {
        ended.current = undefined;
        onBlur?.(event);
        const left = event.currentTarget.value;
        const formatted = format?.(left) ?? left;
        if (formatted !== left) rest.change(formatted);
      }}
    />
  );
}

export function PasswordInput({ change, ...props }: TextInputProps) {
  const [isShown, setShown] = useState(false);
  const [typed, setTyped] = useState('');
  // Emptied by the form, as after a save: what is typed next is another password.
  if (typed && !props.value) {
    setTyped('');
    setShown(false);
  }
  return (
    <span className={styles.withButton}>
      <TextInput
        {...props}
        type={isShown ? 'text' : 'password'}
        change={(text) => {
          setTyped(text);
          change(text);
        }}
      />
      <button
        type="button"
        tabIndex={-1}
        className={styles.inside}
        disabled={props.disabled}
        aria-label={isShown ? 'Hide password' : 'Show password'}
        onClick={() => setShown(!isShown)}
      >
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path d="M2 12s3.6-7 10-7 10 7 10 7-3.6 7-10 7S2 12 2 12Z" />
          <circle cx="12" cy="12" r="3" />
          {isShown && <path d="m4 4 16 16" />}
        </svg>
      </button>
    </span>
  );
}

export interface DateInputProps extends Omit<InputProps, 'min' | 'max'> {
  /** YYYY-MM-DD or empty. */
  value: string;
  change: (value: string) => void;
  min?: string;
  max?: string;
}

interface TypedDate {
  text: string;
  /** What the screen was told of it; nothing yet while the date is incomplete. */
  date?: string;
}

/**
 * Typed day first, whatever the language of the browser: the platform's own date field would show
 * 04/07 to one user and 07/04 to the next. The button opens the platform's calendar.
 */
export function DateInput({ value, change, min, max, onBlur, ...rest }: DateInputProps) {
  const [latest, setTyped] = useState<TypedDate>();
  // The screen may refuse a date: then its own value is shown, not what was typed.
  const typed = latest?.date === undefined || latest.date === value ? latest : undefined;
  const isUnread = typed?.date === '' && typed.text.trim() !== '';
  const isLocked = rest.disabled || rest.readOnly;

  const tell = (date: string) => {
    if (date !== value) change(date);
  };
  const type = (text: string) => {
    const date = text.trim() ? readTypedDate(text, true) : '';
    setTyped({ text, date });
    if (date !== undefined) tell(date);
  };
  const finish = () => {
    if (!typed || isUnread) return;
    const date = readTypedDate(typed.text) ?? '';
    // An unreadable date stays in sight, and the sheet does not save over it.
    setTyped(date || !typed.text.trim() ? undefined : { text: typed.text, date });
    tell(date);
  };

  return (
    <span className={styles.withButton}>
      <input
        autoComplete="off"
        inputMode="numeric"
        placeholder="DD-MM-YYYY"
        {...rest}
        data-figure
        data-no-auto-zero="true"
        data-unread={isUnread || undefined}
        className="nv-input"
        value={typed?.text ?? formatDate(value, '')}
        onChange={(event) => type(event.currentTarget.value)}
        onKeyDown={(event) => {
          if (event.key === 'Enter') keepSelected(finish);
        }}
        onBlur={(event) => {
          onBlur?.(event);
          finish();
        }}
      />
      <button
        type="button"
        tabIndex={-1}
        className={styles.inside}
        disabled={isLocked}
        aria-label="Open calendar"
        onClick={(event) => {
          (event.currentTarget.nextElementSibling as HTMLInputElement).showPicker();
        }}
      >
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path d="M4 6h16v14H4zM4 10h16M8 3v4M16 3v4" />
        </svg>
      </button>
      <input
        type="date"
        className={styles.calendar}
        tabIndex={-1}
        aria-hidden="true"
        disabled={isLocked}
        value={value.slice(0, 10)}
        min={min}
        max={max}
        onChange={(event) => {
          setTyped(undefined);
          change(event.currentTarget.value);
        }}
      />
    </span>
  );
}

interface MonthInputProps extends InputProps {
  /** YYYY-MM or empty. */
  value: string;
  change: (value: string) => void;
}

/** The browser's own field. While a year is being typed, it passes through the years 2, 20 and 202. */
export function MonthInput({ value, change, onBlur, ...rest }: MonthInputProps) {
  const [typed, setTyped] = useState<string>();
  return (
    <input
      {...rest}
      type="month"
      data-no-auto-zero="true"
      className={`nv-input ${styles.month}`}
      value={typed ?? value}
      onChange={({ currentTarget: { value: text, validity } }) => {
        setTyped(text);
        const isWhole = text ? text >= '1000' : !validity.badInput;
        if (isWhole && text !== value) change(text);
      }}
      onBlur={(event) => {
        onBlur?.(event);
        setTyped(undefined);
        // Half a month counts for nothing, and must not look as if it did.
        if (event.currentTarget.validity.badInput) event.currentTarget.value = value;
      }}
    />
  );
}
