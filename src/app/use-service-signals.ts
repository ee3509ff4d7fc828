import { startTransition, useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { writeText } from '@/core/storage';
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

const passwordChangedKey = 'nv_user_password_changed';

/** Frees the user's other windows, of which the service may have demanded a new password, too. */
export function tellPasswordChange(): void {
  writeText(passwordChangedKey, String(Date.now()));
}

/** Ends the demand once the password has been changed in another window, and not for less. */
export function usePasswordDemand(): void {
  const navigate = useNavigate();
  useEffect(() => {
    const onStored = ({ key, newValue }: StorageEvent) => {
      if (key !== passwordChangedKey || !newValue || !apiClient.isPasswordChangeRequired()) return;
      apiClient.clearPasswordChangeRequired();
      navigate('/dashboard', { replace: true });
    };
    addEventListener('storage', onStored);
    return () => removeEventListener('storage', onStored);
  }, [navigate]);
}
