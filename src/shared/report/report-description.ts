import type { ComponentType } from 'react';
import type { LoadedReport, ReportFailures, ReportSearch, ShownReport } from './report-answer';
import type {
  ReportBodyProps,
  ReportButton,
  ReportControls,
  ReportExport,
} from './report-controls';
import type { ReportFilters, ReportStart } from './report-filters';
import type { Figure, ReportCard, ReportLink, ReportTable, RowSurroundings } from './report-rows';

/**
 * All that one report knows and `ReportScreen` does not. Write it as a constant, and make a screen of
 * it with `reportScreen`. Whatever is drawn follows from the answer on screen and the filters that it
 * was asked with, never from filters that were changed since: a table and its file are named for the
 * rows that they hold.
 */
export interface ReportDescription<Filters extends object, Answer, Row extends object> {
  title: string;
  /** In place of the title where that follows the record or the answer. */
  heading?(shown: ShownReport<Filters, Answer, Row> | undefined, start: ReportStart): string;
  /** Where the way back leads in a window that began with this report. */
  backPath: string;
  texts: {
    /** There is nothing to show. */
    empty: string | ((shown: ShownReport<Filters, Answer, Row>) => string);
    /** Stands above it. */
    emptyIcon?: string;
    /** For a failure without words of its own; "Failed to load {title}." when left out. */
    failed?: string;
    /** In place of "Load". Left out, the button is there where a field waits for it. */
    load?: string;
  };

  filters: ReportFilters<Filters, Answer>;
  /** Reads strictly: what is shown can be exported. `search` is empty where the rows are searched here. */
  load(filters: Filters, search: string): Promise<Answer>;
  failures?: ReportFailures;
  /** An answer without anything in it: figures and foot bar stand from the start. */
  nothing?(filters: Filters): Answer;
  rows(answer: Answer, filters: Filters): readonly Row[];
  search?: ReportSearch<Filters, Answer, Row>;

  table(shown: ShownReport<Filters, Answer, Row>): ReportTable;
  /** A row's cells by the keys of the columns; the row itself when left out. */
  cells?(row: Row, loaded: LoadedReport<Filters, Answer>): object;
  /** In their place where the rows take several lines: finds the cells of each. */
  linesOf?(loaded: LoadedReport<Filters, Answer>): ((row: Row) => readonly object[]) | undefined;
  /** Of a row that no search may number anew; the rows on screen are counted when left out. */
  numberOf?(row: Row): number;
  card(row: Row, shown: ShownReport<Filters, Answer, Row>): ReportCard;
  /**
   * A link, or what else a press on the row does. Rows without either lead nowhere; a table without a
   * `clickable` column has none that do.
   */
  leadsTo?(
    row: Row,
    shown: ShownReport<Filters, Answer, Row>,
    around: RowSurroundings,
  ): ReportLink | (() => void) | undefined;
  /** The screen that its rows lead to. For people who may not open it they lead nowhere. */
  leadsInto?: string;

  /** Stand above the rows in both views. */
  figures?(shown: ShownReport<Filters, Answer, Row>): readonly Figure[];
  /** Stand at the foot of the screen in both views. */
  footBar?(shown: ShownReport<Filters, Answer, Row>): readonly Figure[];
  /** Takes the place of table and cards, or stands around them: they are `ReportBody`. */
  body?: ComponentType<ReportBodyProps<Filters, Answer, Row>>;

  buttons?: readonly ReportButton<Filters, Answer, Row>[];
  refreshIsOff?(report: ReportControls<Filters, Answer, Row>): boolean;
  /** What was entered into the rows outlives a pull, as it does a search. */
  pullKeepsEntries?: boolean;
  export?: ReportExport<Filters, Answer, Row>;
}

type RowWords = 'table' | 'cells' | 'linesOf' | 'card' | 'leadsTo' | 'leadsInto' | 'body';

/** A report whose body draws everything, so that it has neither table nor cards to describe. */
export type ReportWithOwnBody<Filters extends object, Answer, Row extends object> = Omit<
  ReportDescription<Filters, Answer, Row>,
  RowWords
> &
  Required<Pick<ReportDescription<Filters, Answer, Row>, 'body'>>;
