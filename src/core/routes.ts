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
  /** Loads the screen, the module's default export, when it is first opened. */
  load: () => Promise<{ default: ComponentType<never> }>;
}

/** These open without a firm, and stand without menu and tabs. */
export const firmPickerPaths: readonly string[] = ['/firm', '/firms', '/firm-list'];

/** The path whose right opens the screen; null where none is asked. */
export function guardPathOf(row: RouteRow): string | null {
  return row.isOpenToAll ? null : row.path;
}

/** The row that draws a path; the most specific one wins, whatever the order. */
export function findScreen(rows: readonly RouteRow[], path: string): RouteRow | undefined {
  // Menus ask about dozens of paths at each drawing, and matching one of them takes a millisecond.
  const itself = rows.find((row) => row.path === path);
  if (itself) return itself;
  const candidates = rows.map((row) => ({ path: row.path, handle: row }));
  return matchRoutes(candidates, path)?.[0]?.route.handle;
}
