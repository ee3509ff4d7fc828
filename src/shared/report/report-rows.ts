import type { NavigateFunction } from 'react-router';
import type { BadgeTone } from '../Badge';
import type { ReportColumn } from './table/grid-rows';

/** What a report shows of its answer: a table, cards, and figures beside them. */

export interface ReportTable {
  /** Another id is another report: its table starts afresh. */
  id: string;
  /** The report's own title when left out. Names the file. */
  title?: string;
  banner?: string;
  /** Found from the rows when left out. */
  columns?: readonly ReportColumn[];
  /** Names to show for the ids of categories, products and parties. */
  namesMap?: Readonly<Record<string, string>>;
  /** Its cells come as they are to be read; others are written by the names of their fields. */
  hasReadyCells?: boolean;
  badges?: readonly string[];
}

export interface Figure {
  label: string;
  value: string;
  tone?: FigureTone;
}

export type FigureTone = Extract<BadgeTone, 'success' | 'warning' | 'danger' | 'primary'>;

export interface CardText {
  title: string;
  subtitle?: string;
  amount?: string;
  tone?: FigureTone;
  figures?: readonly Figure[];
  /** The figures stand three to a row, each under its name. */
  inColumns?: boolean;
}

export interface ReportCard extends CardText {
  badge?: { text: string; tone?: BadgeTone };
  /** Of a statement: its entries stand indented below their group. */
  level?: 'group' | 'entry' | 'total';
  /** Unfold on a tap. */
  sections?: readonly CardSection[];
}

export interface CardSection {
  title: string;
  items: readonly CardText[];
}

export interface ReportLink {
  path: string;
  state?: object;
}

/** What a row may need to lead somewhere. */
export interface RowSurroundings {
  /** The key of the column in which the row was pressed, if it was in one. */
  column?: string | undefined;
  navigate: NavigateFunction;
  canOpen: (path: string) => boolean;
}
