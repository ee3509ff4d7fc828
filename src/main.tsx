import { setupIonicReact } from '@ionic/react';
import '@ionic/react/css/core.css';
import '@ionic/react/css/normalize.css';
import '@ionic/react/css/structure.css';
import '@ionic/react/css/typography.css';
import '@ionic/react/css/palettes/dark.system.css';
import '@fontsource-variable/inter';
import '../assets/theme.css';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { AppRoot } from '@/app/AppRoot';
import { loadFirstScreen } from '@/app/screens';
import { initNumericInputAutoZero } from '@/core/auto-zero';
import { keepEntries } from '@/shared/form/unsaved';
import { watchKeys } from '@/shared/keys/watch-keys';

setupIonicReact();
initNumericInputAutoZero();
watchKeys();
keepEntries();

// A page that the browser kept when another firm or year was opened, or a session ended, would go on in
// what was left.
addEventListener('pageshow', ({ persisted }) => {
  if (persisted) location.reload();
});

const root = document.getElementById('root');
if (root) {
  const draw = () =>
    createRoot(root).render(
      <StrictMode>
        <AppRoot />
      </StrictMode>,
    );
  // A screen that cannot be loaded now is asked for again, and missed, when it is drawn.
  loadFirstScreen().then(draw, draw);
}
