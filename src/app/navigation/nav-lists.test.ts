// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { loadBottomTabs, loadQuickActions, saveQuickActions } from './nav-lists';

/**
 * Labels rather than ids, in the order of the catalogue's defaults.
 */
const defaultTabs = ['Home', 'Customer', 'Sales Invoice', 'GST Expense'];
const defaultActions = ['Customer', 'Sales Invoice', 'GST Expense', 'Products'];

// The rows share one storage, and the row that stores nothing would otherwise find the list of the
// row before.
beforeEach(() => localStorage.clear());

// Each row is stored under both keys, then names the tabs and the actions expected. In the second,
// `customers` turns into `customer` and merges with it, so six ids leave five screens, of which
// the tabs keep four.
test.each([
  [
    'ids of an earlier catalogue, repeats and strangers',
    '["invoices","customer","customer","xyz","home","grn"]',
    ['Sales Invoice', 'Customer', 'Home', 'GRN'],
    ['Sales Invoice', 'Customer', 'Home', 'GRN'],
  ],
  [
    'two names of one screen',
    '["customer","customers","bills","grn","home","ledger"]',
    ['Customer', 'Purchase Invoice', 'GRN', 'Home'],
    ['Customer', 'Purchase Invoice', 'GRN', 'Home', 'Ledger'],
  ],
  ['an empty list', '[]', defaultTabs, []],
  ['an unreadable text', '["home"', defaultTabs, defaultActions],
  ['another kind of record', '{"0":"home"}', defaultTabs, defaultActions],
  ['nothing', null, defaultTabs, defaultActions],
])('%s', (_, stored, tabs, actions) => {
  if (stored) {
    localStorage.setItem('nv_custom_bottom_tabs', stored);
    localStorage.setItem('nv_custom_quick_actions', stored);
  }
  expect(loadBottomTabs().map(({ label }) => label)).toEqual(tabs);
  expect(loadQuickActions().map(({ label }) => label)).toEqual(actions);
});

test('the client hears of a choice only when it was stored', () => {
  const heard = vi.fn();
  addEventListener('custom-quick-actions-changed', heard);
  saveQuickActions(['grn']);
  expect(heard).toHaveBeenCalledOnce();
  vi.stubGlobal('localStorage', {
    setItem() {
      throw new Error('full');
    },
  });
  saveQuickActions(['ledger']);
  vi.unstubAllGlobals();
  expect(heard).toHaveBeenCalledOnce();
  expect(loadQuickActions().map(({ id }) => id)).toEqual(['grn']);
});
