import { useEffect } from 'react';
import { BrowserRouter } from 'react-router';
import { showStatusBar } from '@/core/phone';
import { hasSpecimens, SpecimenPage } from '@/shared/specimens';
import { AppRouter } from './AppRouter';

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
