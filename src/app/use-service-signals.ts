import { startTransition, useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { changePasswordRoute } from './routes';

/**
 * The service can end the user's work inside any answer. Answers whether it demands a new password,
 * which a reload does not forget.
 */
export function useServiceSignals(path: string): boolean {
  const navigate = useNavigate();
  const [mustChange, setMustChange] = useState(() => apiClient.isPasswordChangeRequired());
  useEffect(() => {
    const onRequired = (event: Event) => {
      const { message } = (event as CustomEvent<{ message: string }>).detail;
      // Together with the new path, which comes as a transition: drawn before it, the demand would
      // lead there itself, without what the sign-in screen hands over.
      startTransition(() => setMustChange(true));
      if (path !== changePasswordRoute.path) {
        navigate(changePasswordRoute.path, { replace: true, state: { message } });
      }
    };
    const onCompleted = () => setMustChange(false);
    // The address must have changed when this returns: otherwise the client loads the sign-in page
    // anew, and the reason that it shows once is lost.
    const onReplaced = () => {
      setMustChange(false);
      if (path !== '/login') navigate('/login', { replace: true });
    };
    window.addEventListener('nv-password-change-required', onRequired);
    window.addEventListener('nv-password-change-completed', onCompleted);
    window.addEventListener('nv-session-replaced', onReplaced);
    return () => {
      window.removeEventListener('nv-password-change-required', onRequired);
      window.removeEventListener('nv-password-change-completed', onCompleted);
      window.removeEventListener('nv-session-replaced', onReplaced);
    };
  }, [path, navigate]);
  return mustChange;
}

/** A password that the service demanded here may have been changed in another window. */
export function usePasswordDemand(): void {
  const { isAuthenticated } = useApp();
  const navigate = useNavigate();
  useEffect(() => {
    if (!isAuthenticated) return;
    const ask = async () => {
      if (!apiClient.isPasswordChangeRequired()) return;
      await apiClient.get('auth/me', {}, { strict: true });
      apiClient.clearPasswordChangeRequired();
      navigate('/dashboard', { replace: true });
    };
    const onFocus = () => void ask().catch(() => {});
    addEventListener('focus', onFocus);
    return () => removeEventListener('focus', onFocus);
  }, [isAuthenticated, navigate]);
}
