// @vitest-environment happy-dom
import { act, useState } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FormFields } from './FormFields';
import type { Field } from './fields';

interface Values {
  name: string;
  stateId: number;
  city: string;
}

/**
 * Counts how often the name field is drawn, since its `label` getter runs whenever the cell reads
 * it.
 */
const drawn = vi.fn();
const fields: Field<Values>[] = [
  {
    kind: 'text',
    key: 'name',
    get label() {
      drawn();
      return 'Name';
    },
  },
  {
    kind: 'choice',
    key: 'stateId',
    label: 'State',
    options: [
      { value: 4030, label: 'Gujarat' },
      { value: 4008, label: 'Maharashtra' },
    ],
  },
  { kind: 'text', key: 'city', label: 'City', shownWhen: ({ stateId }) => stateId === 4008 },
];

let root: Root;
let page: HTMLElement;
let values: Values;

function Form() {
  const [current, setCurrent] = useState<Values>({ name: '', stateId: 4030, city: 'Pune' });
  // Lets the tests read the state as it was at the latest draw.
  values = current;
  return (
    <FormFields
      fields={fields}
      values={current}
      onChange={(key, value) => setCurrent((before) => ({ ...before, [key]: value }))}
    />
  );
}

beforeEach(async () => {
  // React's `act` expects this flag in a test environment and warns without it.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  page = document.body.appendChild(document.createElement('div'));
  root = createRoot(page);
  await act(() => root.render(<Form />));
  // Forgets the first draw, so that only draws caused by a test count.
  drawn.mockClear();
});

afterEach(() => act(() => root.unmount()));

const chooseMaharashtra = () =>
  act(() => {
    const state = page.querySelector('select') as HTMLSelectElement;
    state.value = '4008';
    // React listens at the root, so the event has to bubble to be heard.
    state.dispatchEvent(new Event('change', { bubbles: true }));
  });

test('a choice keeps the type of its value, and brings the fields that now apply', async () => {
  expect(page.querySelector('[data-field=city]')).toBeNull();
  await chooseMaharashtra();
  // The select holds the text '4008', yet the number 4008 arrives. 'Pune' was kept while its field
  // was hidden.
  expect(values).toEqual({ name: '', stateId: 4008, city: 'Pune' });
  expect(page.querySelector('[data-field=city]')).not.toBeNull();
});

test('a change in one field does not draw the others anew', async () => {
  await chooseMaharashtra();
  expect(drawn).not.toHaveBeenCalled();
});
