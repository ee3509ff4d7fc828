/*
 * Pairs route rows with screens that load on their own, and fetches the first one before anything
 * is drawn. `loadFirstScreen` settles the address, then asks `firstScreen` which screen the
 * address and the session in `apiClient` lead to, and waits for it together with the firm's frame.
 * `firstScreen` looks paths up through `screenAt`, in one of the two tables built here when the
 * module is first read.
 */
import type { ComponentType } from 'react';
import { apiClient } from '@/core/api-client';
import { barePath } from '@/core/rights';
import { findScreen, firmPickerPaths, type RouteRow } from '@/core/routes';
import { firmFrame } from './firm-frame';
import { type LoadedApart, loadedApart } from './load-ahead';
import { changePasswordRoute, signedInRoutes, signedOutRoutes } from './routes';

interface Screen extends LoadedApart<object> {
  row: RouteRow;
}

function screensOf(rows: readonly RouteRow[]): Screen[] {
  return rows.map((row) => ({
    row,
    // The row's properties and the screen's belong together by the table alone.
    ...loadedApart(row.load as () => Promise<{ default: ComponentType }>),
  }));
}

export const signedOutScreens = screensOf(signedOutRoutes);
export const signedInScreens = screensOf(signedInRoutes);
export const [changePasswordScreen] = screensOf([changePasswordRoute]);

/** Loads what will be drawn first, as far as the address and the stored session tell. */
export async function loadFirstScreen(): Promise<void> {
  if (location.pathname === '/' && !apiClient.isAuthenticated()) {
    // Sent on by the router, everything would be drawn twice.
    history.replaceState(null, '', '/login');
  }
  // Read only after the address has been replaced, so that a signed-out start at `/` already
  // counts as `/login`.
  const path = barePath(location.pathname);
  const isFirmOpen = apiClient.isAuthenticated() && apiClient.getFirmId() > 0;
  const needsFrame = isFirmOpen && !firmPickerPaths.includes(path);
  await Promise.all([firstScreen(path, isFirmOpen)?.loadAhead(), needsFrame && firmFrame.load()]);
}

/**
 * The order decides: a demanded password comes before the sign-in, and without an open firm any
 * path ends at `/firm`. Unknown paths fall back to `/login` or `/dashboard`.
 */
function firstScreen(path: string, isFirmOpen: boolean): Screen | undefined {
  if (path === changePasswordRoute.path || apiClient.isPasswordChangeRequired()) {
    return changePasswordScreen;
  }
  if (!apiClient.isAuthenticated()) {
    return screenAt(path, signedOutScreens) ?? screenAt('/login', signedOutScreens);
  }
  if (!isFirmOpen) return screenAt('/firm', signedInScreens);
  return screenAt(path, signedInScreens) ?? screenAt('/dashboard', signedInScreens);
}

export function screenAt(path: string, screens: readonly Screen[]): Screen | undefined {
  const rows = screens.map(({ row }) => row);
  const found = findScreen(rows, path);
  // Matched by identity, which works because the rows searched are the very objects that the
  // screens hold.
  return screens.find(({ row }) => row === found);
}
