/** An answer, and what it was asked with. */
export interface LoadedReport<Filters, Answer> {
  answer: Answer;
  filters: Filters;
}

/** The answer on screen with the rows that the search leaves of it. */
export interface ShownReport<Filters, Answer, Row> extends LoadedReport<Filters, Answer> {
  /** Without the blanks around it; empty while nothing is searched. */
  search: string;
  rows: readonly Row[];
}

export interface ReportSearch<Filters, Answer, Row> {
  placeholder: string | ((filters: Filters) => string);
  /** Milliseconds that typing must rest. */
  delay?: number;
  /** The texts of a row to look through; left out, the service searches. */
  fields?(row: Row, loaded: LoadedReport<Filters, Answer>): readonly unknown[];
  /** Rows that no search hides, such as totals. */
  keeps?(row: Row): boolean;
}

/**
 * What a failed load does besides being told. Any of these takes the place of the rows, of those
 * loaded before as well; without them the last answer stays on screen.
 */
export interface ReportFailure {
  /** Stands over the failure's own words, which may be tried again. */
  heading?: string;
  /** Stands alone, where another try would end the same way. */
  text?: string;
  /** The screen that takes over from this one, a moment after the failure was told. */
  leadsTo?: string;
}

/** By HTTP status, and for all that have none of their own. */
export interface ReportFailures {
  readonly [status: number]: ReportFailure;
  readonly all?: ReportFailure;
}
