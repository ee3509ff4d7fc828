// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { bookDay } from './book-day';
import { FirmFigures } from './FirmFigures';
import { figuresInSight } from './figures';

/**
 * Hoisted, because vi.mock is moved above the imports and its factory needs this object by then.
 * The tests share it, and a new userId is all that separates one test's user from the next.
 */
const app = vi.hoisted(() => ({
  session: { userId: 0, firmId: 1, firms: [], financialYear: '' },
  canOpen: () => true,
  // With every right granted, no piece is missing for want of permission, and what the tests see
  // depends on the answers alone.
  hasPermission: () => true,
}));
vi.mock('@/core/app-context', () => ({ useApp: () => app }));
// React expects this flag wherever act is used, and warns about the environment without it.
vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

beforeEach(() => {
  // Somebody else, who has no figures yet.
  app.session.userId += 1;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/** The pieces that stand there when these paths have answered so, and all others with nothing. */
async function piecesWith(answers: Record<string, object>): Promise<string[]> {
  vi.spyOn(apiClient, 'get').mockImplementation(async (path) => {
    const answer = answers[path] ?? {};
    // An error among the answers is thrown, as a failed request would be; a path that is not
    // listed gets an empty object, which counts as an answer without content.
    if (answer instanceof Error) throw answer;
    return answer as never;
  });
  const on = bookDay(app.session as never);
  const place = document.createElement('div');
  await act(async () => {
    createRoot(place).render(
      <MemoryRouter>
        <FirmFigures names={figuresInSight(app as never, on)} on={on} />
      </MemoryRouter>,
    );
  });
  const isBusy = () => place.querySelector('[aria-busy="true"]') !== null;
  // The reads settle over several turns, so this looks again every 10 ms, within act so that React
  // applies what has arrived. A piece that stayed busy would hold the loop until the test times
  // out.
  while (isBusy()) await act(() => new Promise((done) => setTimeout(done, 10)));
  return [...place.querySelectorAll('section')].map(({ textContent }) => textContent ?? '');
}

const failure = new ApiError('Server Error', { status: 500 });
/**
 * Half a rupee over, to show the rounding: 1234567.5 is expected as ₹12,34,568, grouped in the
 * Indian way.
 */
const cash = { ledgers: [{ cl_balance: 1234567.5, cl_type: 'DR' }] };

test('a read that fails spoils its own pieces alone', async () => {
  const pieces = await piecesWith({
    'reports/due-payments': failure,
    'reports/cash-book': cash,
    'sales-orders': { meta: { total: 7 } },
  });
  // The one path for due payments feeds two tiles and two lists, so a single failure has to show
  // in four pieces. Cutting each text at "Could" leaves its title.
  const failed = pieces.filter((text) => text.includes('Could not be read'));
  expect(failed.map((text) => text.split('Could')[0])).toEqual([
    'To receive',
    'To pay',
    'Overdue customers',
    'To pay next',
  ]);
  expect(pieces).toContain('Cash₹12,34,568');
  expect(pieces.find((text) => text.startsWith('To do'))).toContain('Sales orders to approve7');
});

// The last case matters most: when one read has failed, nobody can say that there is no voucher,
// so the firm must not be taken for a new one.
test.each<[string, boolean, Record<string, object>]>([
  ['without a voucher', true, {}],
  ['with money', false, { 'reports/cash-book': cash }],
  ['of which not all is known', false, { 'reports/purchase-summary': failure }],
])('a firm %s sees its first steps: %s', async (_, isNew, answers) => {
  const pieces = await piecesWith(answers);
  expect(pieces.some((text) => text.startsWith('First steps'))).toBe(isNew);
});
