import type { ComponentType } from 'react';
import type { FinancialYearRange } from '@/core/financial-years';
import type { Check } from '../form/checks';
import type { Field } from '../form/fields';
import type { CsvTable } from './csv';
import type { ReportOption } from './option-lists';
import type { ReportColumn } from './table/grid-rows';

/**
 * All that one report knows and `ReportScreen` does not. Write it as a constant. Whatever is drawn
 * follows from the answer on screen and the filters that it was asked with, never from filters that
 * were changed since: a table and its file are named for the rows that they hold.
 */
export interface ReportDescription<Filters extends object, Answer, Row extends object> {
  title: string;
  /** Where the way back leads in a window that began with this report. */
  backPath: string;
  texts: {
    /** There is nothing to show. */
    empty: string;
    /** For a failure without words of its own; "Failed to load {title}." when left out. */
    failed?: string;
  };

  filters: ReportFilters<Filters>;
  /** Reads strictly: what is shown can be exported. `search` is empty where the rows are searched here. */
  load(filters: Filters, search: string): Promise<Answer>;
  rows(answer: Answer, filters: Filters): readonly Row[];
  search?: ReportSearch<Row>;

  table(shown: ShownReport<Filters, Answer, Row>): ReportTable;
  /** A row's cells by the keys of the columns; the row itself when left out. */
  cells?(row: Row): object;
  card(row: Row, shown: ShownReport<Filters, Answer, Row>): ReportCard;
  /** Stand above the rows in both views. */
  figures?(shown: ShownReport<Filters, Answer, Row>): readonly Figure[];
  /** Stand at the foot of the screen in both views. */
  footBar?(shown: ShownReport<Filters, Answer, Row>): readonly Figure[];

  /** Rows without a place to go to lead nowhere. */
  leadsTo?(row: Row, shown: ShownReport<Filters, Answer, Row>): ReportLink | undefined;

  buttons?: readonly ReportButton<Filters, Answer, Row>[];
  /** A file beside the one that the table writes. */
  export?: {
    text: string;
    file(shown: ShownReport<Filters, Answer, Row>): CsvTable;
    failed?: string;
  };
  /** Takes the place of table and cards. */
  body?: ComponentType<ReportControls<Filters, Answer, Row>>;
}

/** The answer on screen, what it was asked with, and the rows that the search leaves of it. */
export interface ShownReport<Filters, Answer, Row> {
  answer: Answer;
  filters: Filters;
  rows: readonly Row[];
}

export interface ReportPeriod {
  from_date: string;
  to_date: string;
}

export interface ReportFilters<Filters extends object> {
  start(from: ReportStart): Filters;
  fields?(choices: ReportChoices): readonly Field<Filters>[];
  /** Lists for the fields to choose from. One that cannot be read stays empty. */
  lists?: Readonly<Record<string, () => Promise<readonly ReportOption[]>>>;
  /** Adds the date fields, the chips that set them, and the check that they stand in order. */
  hasPeriod?: Filters extends ReportPeriod ? boolean : never;
  /** Asked in their order before anything is read. A failure without a text says nothing. */
  checks?: readonly Check<Filters>[];
  /** A change of these loads at once; the others wait for "Load". */
  loadAtOnce?: readonly (keyof Filters & string)[];
}

export interface ReportStart {
  year: FinancialYearRange;
  /** From the address where it names one, else the open year until today. */
  period: ReportPeriod;
  /** What a link has handed over: parts of the path, query and navigation state under their names. */
  address: Readonly<Record<string, string>>;
}

export interface ReportChoices {
  year: FinancialYearRange;
  lists: Readonly<Record<string, readonly ReportOption[]>>;
}

export interface ReportSearch<Row> {
  placeholder: string;
  /** Milliseconds that typing must rest. */
  delay?: number;
  /** The texts of a row to look through; left out, the service searches. */
  fields?(row: Row): readonly unknown[];
}

export interface ReportTable {
  /** Another id is another report: its table starts afresh. */
  id: string;
  /** The report's own title when left out. Names the file. */
  title?: string;
  banner?: string;
  columns: readonly ReportColumn[];
  badges?: readonly string[];
}

export interface Figure {
  label: string;
  value: string;
}

export interface ReportCard {
  title: string;
  subtitle?: string;
  amount?: string;
  tone?: 'success' | 'danger';
  figures?: readonly Figure[];
}

export interface ReportLink {
  path: string;
  state?: object;
}

export interface ReportControls<Filters, Answer, Row> {
  /** None until the first answer. */
  shown: ShownReport<Filters, Answer, Row> | undefined;
  /** As they stand in the fields now. */
  filters: Filters;
  reload(): void;
}

export interface ReportButton<Filters, Answer, Row> {
  text: string;
  icon: string;
  /** A Corvel task that must be switched on for the user. */
  corvelTask?: string;
  run(report: ReportControls<Filters, Answer, Row>): void;
}

/** The choices of a list, after one that stands for all of them. */
export function choicesOf(options: readonly ReportOption[] | undefined, all: string) {
  const choices = (options ?? []).map(({ id, name }) => ({ value: id, label: name }));
  return [{ value: '', label: all }, ...choices];
}
