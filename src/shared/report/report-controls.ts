import type { ComponentType } from 'react';
import type { Choices } from '../choice-lists';
import type { CsvTable } from './csv';
import type { ShownReport } from './report-answer';

/** An open report in the hands of its buttons, its sheets and its body. */
export interface ReportControls<Filters, Answer, Row> {
  /** None until the first answer. */
  shown: ShownReport<Filters, Answer, Row> | undefined;
  /** Another one with each answer that what was entered into the rows does not outlive. */
  reading: number | undefined;
  /** As they stand in the fields now, loaded or not. Whatever belongs to the rows goes by those of `shown`. */
  filters: Filters;
  /** What the fields choose from. */
  lists: Choices;
  isLoading: boolean;
  /** The place under which `useUnsaved` is told of what is entered into the rows. */
  entryPlace: object;
  /** For a press that reads the rows anew: what was entered into them goes only if the user agrees. */
  leaveRows(goOn: () => void): Promise<void>;
  /** As if it were typed into the fields. */
  change(changes: Partial<Filters>): void;
  /** For a write that has changed single rows: the answer on screen tells of it, and nothing is asked. */
  amend(change: (answer: Answer) => Answer): void;
  /** With `isSilent` the rows stay in sight meanwhile, with `keepsEntries` also what was entered into them. */
  reload(options?: { isSilent?: boolean; keepsEntries?: boolean }): Promise<void>;
  /** Whether the filters may be asked with. If not, the user is told, as by "Load". */
  check(): boolean;
}

export interface ReportBodyProps<Filters, Answer, Row>
  extends ReportControls<Filters, Answer, Row> {
  shown: ShownReport<Filters, Answer, Row>;
}

export interface ReportSheetProps<Filters, Answer, Row>
  extends ReportControls<Filters, Answer, Row> {
  isOpen: boolean;
  onClose: () => void;
}

export interface ReportButton<Filters, Answer, Row> {
  text: string;
  icon: string;
  /** A Corvel task that must be switched on for the user. */
  corvelTask?: string;
  isOff?(report: ReportControls<Filters, Answer, Row>): boolean;
  run?(report: ReportControls<Filters, Answer, Row>): void;
  /** Asked before the sheet opens. Whoever says no tells the user why, as `check` does. */
  mayOpen?(report: ReportControls<Filters, Answer, Row>): boolean;
  /** Opened by the button. It comes with its first opening and stays while the report is open. */
  sheet?: ComponentType<ReportSheetProps<Filters, Answer, Row>>;
}

/** A file beside the one that the table writes. */
export interface ReportExport<Filters, Answer, Row> {
  text: string;
  file(shown: ShownReport<Filters, Answer, Row>): CsvTable;
  failed?: string;
  /** Where it would say the same as the table's own file. */
  inCardsOnly?: boolean;
}
