import { useEffect } from 'react';
import { BrowserRouter } from 'react-router';
import { showStatusBar } from '@/core/phone';
import { AppRouter } from './AppRouter';
import { hasSpecimens, SpecimenPage } from './specimens';

export function RouterHost() {
  useEffect(() => {
    void showStatusBar();
  }, []);

  if (hasSpecimens && location.pathname.startsWith('/specimens')) return <SpecimenPage />;
  return (
    <BrowserRouter>
      <AppRouter />
    </BrowserRouter>
  );
}
