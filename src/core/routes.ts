import type { ComponentType } from 'react';
import { matchRoutes } from 'react-router';

/** One path of the client and the screen that stands there. */
export interface RouteRow {
  /** Fixed segments and `:name` parameters; a closing `/*` takes the deeper paths that are left. */
  path: string;
  /** Everybody who is signed in may open the screen, whatever right its path asks. */
  isOpenToAll?: true;
  /** Handed to the screen. */
  props?: Record<string, unknown>;
  /**
   * Loads the screen, the module's default export, when it is first opened. Without it the path is
   * still unknown to the client.
   */
  load?: () => Promise<{ default: ComponentType<never> }>;
}

/** These open without a firm, and stand without menu and tabs. */
export const firmPickerPaths: readonly string[] = ['/firm', '/firms', '/firm-list'];

export type RowWithScreen = RouteRow & Required<Pick<RouteRow, 'load'>>;

export function hasScreen(row: RouteRow): row is RowWithScreen {
  return row.load !== undefined;
}

/** The path whose right opens the screen; null where none is asked. */
export function guardPathOf(row: RouteRow): string | null {
  return row.isOpenToAll ? null : row.path;
}

/** The row that draws a path; the most specific one wins, whatever the order. */
export function findScreen(rows: readonly RouteRow[], path: string): RowWithScreen | undefined {
  const screens = rows.filter(hasScreen);
  // Menus ask about dozens of paths at each drawing, and matching one of them takes a millisecond.
  const itself = screens.find((row) => row.path === path);
  if (itself) return itself;
  const candidates = screens.map((row) => ({ path: row.path, handle: row }));
  return matchRoutes(candidates, path)?.[0]?.route.handle;
}
