import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { busy, confirm } from './feedback';

/**
 * Gives `signOut`, which asks first and ends at the sign-in screen. Each place that offers it asks
 * in words of its own.
 */
export function useSignOut(): (question: { title: string; message: string }) => Promise<void> {
  const { logout } = useApp();
  const navigate = useNavigate();
  return useCallback(
    async function signOut({ title, message }) {
      const loss = apiClient.holdsEntries() ? 'You have unsaved changes. ' : '';
      const question = { title, message: loss + message, action: 'Log Out', danger: true };
      if (!(await confirm(question))) return;
      // The service is given a moment to take its part.
      const cover = busy('Signing out...');
      try {
        await logout();
      } finally {
        // It takes the focus along as it goes, and the sign-in form wants it.
        await cover.done();
      }
      navigate('/login', { replace: true });
    },
    [logout, navigate],
  );
}
