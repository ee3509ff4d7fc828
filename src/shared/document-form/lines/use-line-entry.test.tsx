// @vitest-environment happy-dom
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { afterEach, expect, test, vi } from 'vitest';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { NumberInput } from '../../form/controls';
import { useLineEntry } from './use-line-entry';

/**
 * Each render of Line stores the hook's newest result here, which lets a test call choose and
 * settled from outside React.
 */
let line: ReturnType<typeof useLineEntry<{ item_id: string; price: string }>>;

function Line({ isReading, error }: { isReading: boolean; error: Error | null }) {
  line = useLineEntry({
    start: () => ({ item_id: '', price: '' }),
    change: (entry) => entry,
    // The price is taken from whichever item is passed in, so the final price tells whether the
    // list item or the later answer won.
    choose: (_, { id, price }) => ({ item_id: textOf(id), price: textOf(price) }),
    // With false here, only isReading or an error in products can start the read of the product's
    // record.
    readsAgain: () => false,
    products: { isReading, error },
    movesLots: false,
  });
  return <NumberInput value={line.entry.price} change={() => {}} />;
}

afterEach(() => void vi.restoreAllMocks());

const now = { id: 7, price: 250 };

// In the last row nothing calls for a read, so the 100 of the chosen item stays although the
// mocked answer says 250.
test.each([
  ['the price that its product has now, while the list is read anew', true, null, now, '250'],
  ['the same from an answer that holds the product', true, null, { item: now }, '250'],
  ['the same from one with another envelope', true, null, { data: now }, '250'],
  ['the same where the list could not be read', false, new Error('Down'), now, '250'],
  ['the price of a list that was just read', false, null, now, '100'],
])('a line takes %s', async (_, isReading, error, answer, price) => {
  vi.spyOn(apiClient, 'get').mockResolvedValue(answer);
  const root = createRoot(document.createElement('div'));
  flushSync(() => root.render(<Line {...{ isReading, error }} />));
  // The list's price of 100 differs from the 250 in the answer on purpose.
  line.choose({ id: 7, price: 100 });
  expect(await line.settled()).toEqual({ item_id: '7', price });
  root.unmount();
});

test('a price that was about to be typed over still is when a later answer has changed it', async () => {
  vi.spyOn(apiClient, 'get').mockResolvedValue(now);
  // The root is the body itself, because an input outside the document cannot take the focus.
  const root = createRoot(document.body);
  flushSync(() => root.render(<Line isReading error={null} />));
  // Flushed so that the input already shows 99 when its text is selected below.
  flushSync(() => line.choose({ id: 7, price: 99 }));
  const price = document.querySelector('input');
  price?.focus();
  price?.select();
  await line.settled();
  // Two characters were selected in '99'; a range of 0 to 3 shows that the selection was renewed
  // for '250'.
  expect(price).toMatchObject({ value: '250', selectionStart: 0, selectionEnd: 3 });
  root.unmount();
});
