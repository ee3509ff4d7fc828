// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { GuardedRoute } from './GuardedRoute';

/**
 * Read anew at each call of hasPathPermission, so a test can take the right away between two
 * drawings.
 */
let mayOpen: boolean;
vi.mock('@/core/app-context', () => ({
  useApp: () => ({
    isAuthenticated: true,
    session: { firmId: 1 },
    permissions: {},
    hasPathPermission: () => mayOpen,
  }),
}));

// Each row gives the right at the first drawing, whether entries are held, and the text shown
// after the second drawing, which never has the right. In the last row entries are held too, but
// the guarded screen was not open before, so they do not count.
test.each([
  ['keeps what is half entered', true, true, 'invoice'],
  ['closes a screen that holds nothing', true, false, 'dashboard'],
  ['opens none, whatever the screen before still holds', false, true, 'dashboard'],
])('without its right, the guard %s', async (_, mayOpenFirst, holds, shown) => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(apiClient, 'holdsEntries').mockReturnValue(holds);
  const page = document.createElement('div');
  const root = createRoot(page);
  const draw = () =>
    act(() =>
      root.render(
        <MemoryRouter initialEntries={['/sales/invoice']}>
          <Routes>
            <Route
              path="/sales/invoice"
              element={<GuardedRoute guardPath="/sales/invoice">invoice</GuardedRoute>}
            />
            <Route path="/dashboard" element="dashboard" />
          </Routes>
        </MemoryRouter>,
      ),
    );
  mayOpen = mayOpenFirst;
  await draw();
  // The second drawing uses the same root, which keeps the guard mounted and with it what it
  // remembers.
  mayOpen = false;
  await draw();
  expect(page.textContent).toBe(shown);
});
