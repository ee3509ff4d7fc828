import { useCallback } from 'react';
import { useNavigate } from 'react-router';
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
    async function signOut(question) {
      if (!(await confirm({ ...question, action: 'Log Out', danger: true }))) return;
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
