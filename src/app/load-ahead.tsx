import { type ComponentType, lazy, useState } from 'react';

export interface LoadedApart<Props extends object> {
  Component: ComponentType<Props>;
  /** Has the component at hand before it is drawn. */
  loadAhead: () => Promise<void>;
}

/**
 * A component in a file of its own. What comes after an empty placeholder is held back by React for some
 * 300 ms; a component that was loaded ahead is drawn at once.
 */
export function loadedApart<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
): LoadedApart<Props> {
  const Later = lazy(load);
  let loaded: ComponentType<Props> | undefined;
  return {
    Component(props) {
      // Kept: another component in its place would begin anew.
      const [{ Shown }] = useState({ Shown: loaded ?? (Later as ComponentType<Props>) });
      return <Shown {...props} />;
    },
    async loadAhead() {
      loaded = (await load()).default;
    },
  };
}
