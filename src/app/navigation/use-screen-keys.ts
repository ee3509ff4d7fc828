import { useEffect, useEffectEvent, useRef } from 'react';
import { useIdleKeys } from '@/shared/idle-keys';

interface Screen {
  title: string;
  path: string;
}

/** After a longer pause, in milliseconds, typing begins another name. */
const pause = 1000;

/**
 * Finds screens among the links of an element without a mouse: arrows walk through them, and typing
 * a name leads to it. `reveal` draws a link that is folded away.
 */
export function useScreenKeys<E extends HTMLElement>(
  screens: readonly Screen[],
  reveal?: (screen: Screen) => void,
) {
  const area = useRef<E>(null);
  const typed = useRef({ text: '', at: Number.NEGATIVE_INFINITY });

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const element = area.current;
    if (!element || event.ctrlKey || event.metaKey || event.altKey) return;

    const stops = [...element.querySelectorAll<HTMLElement>('a, button:enabled')];
    const place = stops.indexOf(event.target as HTMLElement);
    const last = stops.length - 1;
    const next = { ArrowDown: place + 1, ArrowUp: Math.max(0, place - 1), Home: 0, End: last }[
      event.key
    ];
    if (next !== undefined) {
      event.preventDefault();
      stops[next]?.focus();
      return;
    }

    const { text, at } = typed.current;
    const begun = event.timeStamp - at > pause ? '' : text;
    if (event.key.length !== 1 || (event.key === ' ' && !begun)) return;
    event.preventDefault();
    const name = begun + event.key;
    typed.current = { text: name, at: event.timeStamp };
    const screen = findScreenByName(screens, name);
    if (!screen) return;
    reveal?.(screen);
    element.querySelector<HTMLElement>(`a[href="${screen.path}"]`)?.focus();
  });

  useEffect(() => {
    const element = area.current;
    element?.addEventListener('keydown', onKeyDown);
    return () => element?.removeEventListener('keydown', onKeyDown);
  }, []);
  useIdleKeys((event) => {
    if (area.current?.checkVisibility()) onKeyDown(event);
  });

  return area;
}

/** Names that begin with the text come before those that have it at a later word. */
export function findScreenByName<S extends Screen>(
  screens: readonly S[],
  text: string,
): S | undefined {
  const wanted = text.toLowerCase();
  const names = screens.map((screen) => ({ screen, name: screen.title.toLowerCase() }));
  const found =
    names.find(({ name }) => name.startsWith(wanted)) ??
    names.find(({ name }) => name.includes(` ${wanted}`));
  return found?.screen;
}
