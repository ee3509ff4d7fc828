import { useEffect } from 'react';
import { showStatusBar } from '@/core/phone';
import { hasSpecimens, SpecimenPage } from '@/shared/specimens';

export function RouterHost() {
  useEffect(() => {
    void showStatusBar();
  }, []);

  if (hasSpecimens && location.pathname.startsWith('/specimens')) return <SpecimenPage />;
  return <main>Norvane</main>;
}
