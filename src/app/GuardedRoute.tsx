import { type PropsWithChildren, useRef } from 'react';
import { Navigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { firmPickerPaths } from '@/core/routes';
import { RightsPending } from './RightsPending';

interface GuardedRouteProps {
  /** The path whose right opens the screen; null for screens that are open to every user. */
  guardPath: string | null;
}

/** Lets nobody see a screen without being signed in, without an open firm, or without its right. */
export function GuardedRoute({ guardPath, children }: PropsWithChildren<GuardedRouteProps>) {
  const { isAuthenticated, session, permissions, hasPathPermission } = useApp();
  const wasOpen = useRef(false);
  if (!isAuthenticated) return <Navigate to="/login" replace />;
  if (guardPath !== null && firmPickerPaths.includes(guardPath)) return children;
  if (session.firmId === 0) return <Navigate to="/firm" replace />;
  // The right may be taken away over something half entered, which stays: the service decides whether it is saved.
  const staysOpen = wasOpen.current && apiClient.holdsEntries();
  wasOpen.current = guardPath === null || hasPathPermission(guardPath) || staysOpen;
  if (wasOpen.current) return children;
  // Rights that are not known yet are no refusal.
  if (!permissions) return <RightsPending />;
  return <Navigate to="/dashboard" replace />;
}
