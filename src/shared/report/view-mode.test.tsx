// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useReportViewMode } from './view-mode';

/**
 * Both live at module level, so the stubbed query reads the present width and narrow can reach the
 * listeners that the hooks left.
 */
let width = 1024;
let onWidth = () => {};
const modes: string[] = [];
const choose: ((mode: 'grid' | 'table') => void)[] = [];

function Screen({ index }: { index: number }) {
  const { viewMode, setViewMode } = useReportViewMode();
  modes[index] = viewMode;
  choose[index] = setViewMode;
  return null;
}

const narrow = (to: number) =>
  act(() => {
    width = to;
    onWidth();
  });

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.stubGlobal('matchMedia', () => ({
    // A getter, for the width changes after the hook has asked for its query: 1024 counts as wide,
    // 700 does not.
    get matches() {
      return width >= 768;
    },
    // Two mounted hooks each add a listener, so a new one is chained behind those before it and
    // one call reaches both.
    addEventListener: (_: string, listener: () => void) => {
      const before = onWidth;
      onWidth = () => {
        before();
        listener();
      };
    },
    removeEventListener: () => {},
  }));
  width = 1024;
  localStorage.clear();
  const root = createRoot(document.createElement('div'));
  act(() =>
    root.render(
      <>
        <Screen index={0} />
        <Screen index={1} />
      </>,
    ),
  );
});

afterEach(() => vi.unstubAllGlobals());

test('the width decides until somebody chooses', () => {
  expect(modes).toEqual(['table', 'table']);
  narrow(700);
  expect(modes).toEqual(['grid', 'grid']);
  // Only the first screen chooses. The second follows through the window event, and the stored
  // choice then outlasts both changes of width.
  act(() => choose[0]?.('table'));
  narrow(1024);
  narrow(700);
  expect(modes).toEqual(['table', 'table']);
});

test('a choice made in another window counts here, a broken one does not', () => {
  const elsewhere = (mode: string) =>
    act(() => {
      localStorage.setItem('norvane_report_view_mode', mode);
      // Sent by hand, since a browser raises no storage event in the window that wrote the value.
      window.dispatchEvent(new StorageEvent('storage', { key: 'norvane_report_view_mode' }));
    });
  elsewhere('grid');
  expect(modes).toEqual(['grid', 'grid']);
  // No known mode, so the width of 1024 decides again.
  elsewhere('cards');
  expect(modes).toEqual(['table', 'table']);
});
