// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { inform } from '@/shared/feedback';
import { queryClient } from '@/shared/remembered';
import { useDeliveryAddresses } from './use-delivery-addresses';

// Vitest hoists this above the imports, so the hook already gets the mocks. There is no confirm
// among them, and a test of remove would need one.
vi.mock('@/shared/feedback', () => ({ inform: vi.fn(async () => {}), notify: vi.fn() }));

const saved = [{ id: 3, ship_to: 'Godown' }];
const onChanged = vi.fn();
/**
 * Sheet reads this while rendering, so a new value reaches the hook only with the next render.
 */
let opener: typeof onChanged | undefined;
/**
 * Replaced at every render. Read it afresh after each act, since an older result holds older
 * entries.
 */
let sheet: ReturnType<typeof useDeliveryAddresses>;

function Sheet() {
  sheet = useDeliveryAddresses({ isOpen: true, onClose: vi.fn(), partyId: 12, onChanged: opener });
  return null;
}

beforeEach(async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.clearAllMocks();
  opener = onChanged;
  // The query client is shared by the whole module, and answers cached by one test would otherwise
  // reach the next.
  queryClient.clear();
  // Only the address list of party 12 has a row. Every other read gets an empty list.
  vi.spyOn(apiClient, 'get').mockImplementation(async (path) =>
    path === 'parties/12/addresses' ? saved : [],
  );
  vi.spyOn(apiClient, 'post').mockResolvedValue({ status: true });
  const root = createRoot(document.createElement('div'));
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Sheet />
      </QueryClientProvider>,
    ),
  );
  // Fills in an address that passes validation, one field per act, so that each change is rendered
  // before the next.
  for (const [key, value] of Object.entries({
    ship_to: 'Godown',
    state_id: '4030',
    party_pincode: '360021',
    party_address: '12 Ring Road',
  })) {
    await act(() => sheet.fields.onChange(key as 'ship_to', value));
  }
  // Vitest runs a function returned from beforeEach as the cleanup after the test.
  return () => act(() => root.unmount());
});

const save = () => act(async () => sheet.save?.());

test('the opener hears the list as it is after a save', async () => {
  await save();
  expect(onChanged).toHaveBeenCalledExactlyOnceWith(saved);
  // The form is empty again after the save, and the country is back at its starting value.
  expect(sheet.fields.values).toMatchObject({ ship_to: '', country_id: '101' });
});

test.each([
  ['is not handed on as an empty one', onChanged],
  ['is told, whether or not an opener waits for it', undefined],
])('a list that cannot be read %s', async (_, listener) => {
  opener = listener;
  // This change also forces the render through which the hook picks up the listener set above.
  await act(() => sheet.fields.onChange('ship_to', 'Godown 2'));
  // A lenient read would pass off the failure as an empty list. Only the strict one throws, and
  // that is the one the hook must use here.
  vi.mocked(apiClient.get).mockImplementation(async (_path, _params, options) => {
    if (options?.strict) throw new Error('No connection');
    return [];
  });
  await save();
  expect(apiClient.post).toHaveBeenCalledOnce();
  expect(onChanged).not.toHaveBeenCalled();
  expect(inform).toHaveBeenCalledExactlyOnceWith('No connection', { title: 'Error' });
});

test('what the service refuses stands under its field, and the entries stay', async () => {
  // The service sends a list of messages per field, and the form shows the text alone.
  const errors = { party_pincode: ['No such pincode.'] };
  vi.mocked(apiClient.post).mockRejectedValue({ status: 422, errors });
  await save();
  expect(sheet.fields.errors.party_pincode).toBe('No such pincode.');
  expect(sheet.fields.values.ship_to).toBe('Godown');
  expect(onChanged).not.toHaveBeenCalled();
});
