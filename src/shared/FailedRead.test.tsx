// @vitest-environment happy-dom
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { FailedRead } from './FailedRead';

const otherwise = 'The list could not be read.';

// The button's text follows the reason without a space because `textContent` joins both elements.
// A 403 offers no button; a 500 keeps its own message hidden and shows the fallback.
test.each([
  [403, { message: 'Not for you.' }, 'Not for you.'],
  [200, { status: false, message: 'Not now.' }, 'Not now.Try again'],
  [403, '', otherwise],
  [500, { status: false, message: 'Server Error' }, `${otherwise}Try again`],
  [200, 'No JSON', `${otherwise}Try again`],
])('an answer with %i and %j reads "%s"', async (status, body, text) => {
  vi.stubGlobal('fetch', async () => Response.json(body, { status }));
  const error = await apiClient.get('users', {}, { strict: true }).catch((failure) => failure);
  const shown = document.createElement('div');
  // Static markup runs no effects, so the listener for a returning connection is never added and
  // needs no cleanup.
  shown.innerHTML = renderToStaticMarkup(
    <FailedRead error={error} again={() => {}}>
      {otherwise}
    </FailedRead>,
  );
  expect(shown.textContent).toBe(text);
});
