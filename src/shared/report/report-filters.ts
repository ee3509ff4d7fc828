import type { FinancialYearRange } from '@/core/financial-years';
import type { ChoiceLists, Choices } from '../choice-lists';
import type { Check } from '../form/checks';
import type { Field } from '../form/fields';

/** What a report is asked for: with which filters it opens, and what happens when one changes. */
export interface ReportFilters<Filters extends object, Answer = unknown> {
  start(from: ReportStart): Filters;
  /**
   * Further start values, where something must be read for them. Nothing is asked before they are
   * here; a failure leaves those of `start`.
   */
  startWith?(from: ReportStart): Promise<Partial<Filters>>;

  fields?(choices: ReportChoices<Answer>): readonly Field<Filters>[];
  /**
   * Lists for the fields to choose from. One that cannot be read stays empty. They are remembered by
   * the report's title: what belongs to a single record comes with the answer.
   */
  lists?: ChoiceLists;
  /** Adds the date fields, the chips that set them, and the check that they stand in order. */
  hasPeriod?: Filters extends ReportPeriod ? boolean | ((filters: Filters) => boolean) : never;
  /** In place of the check that comes with the dates. */
  periodCheck?: Check<Filters>;
  /** Asked in their order before anything is read. A failure without a text says nothing. */
  checks?: readonly Check<Filters>[];

  /**
   * What else changes with a field, as both dates do with a month. All of it is one change. A field that
   * must not be emptied gets back what it held before.
   */
  follow?(filters: Filters, changed: Partial<Filters>, before: Filters): Partial<Filters>;
  /** What "Load", and it alone, puts right before it asks. */
  onLoad?(filters: Filters): Partial<Filters>;
  /** A change of these loads at once; the others wait for "Load". */
  loadAtOnce?: readonly (keyof Filters & string)[];
  /** A change of these draws the answer on screen anew, and asks nothing. */
  drawAtOnce?: readonly (keyof Filters & string)[];
}

export interface ReportPeriod {
  from_date: string;
  to_date: string;
}

export interface ReportStart {
  year: FinancialYearRange;
  /** From the address where it names one, else the open year until today. */
  period: ReportPeriod;
  /** What a link has handed over: parts of the path, query and navigation state under their names. */
  address: Readonly<Record<string, string>>;
}

export interface ReportChoices<Answer> {
  year: FinancialYearRange;
  lists: Choices;
  /** The one on screen; none until the first. */
  answer: Answer | undefined;
}

/** The check that comes with the dates. Both are needed; only its words may be another's. */
export const periodInOrder: Check<ReportPeriod> = {
  key: 'to_date',
  fails: ({ from_date, to_date }) => !from_date || !to_date || to_date < from_date,
  message: 'To Date must be on or after From Date.',
};
