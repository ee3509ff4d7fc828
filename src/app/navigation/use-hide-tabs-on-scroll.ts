import { useEffect, useState } from 'react';
import { type ScrollState, tabsAfterScroll } from './tab-visibility';

/** Whether the tabs have made way for what people scroll to. Another screen has them back. */
export function useHideTabsOnScroll(currentPath: string): boolean {
  const [hidden, setHidden] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another path, another screen to watch.
  useEffect(() => {
    setHidden(false);
    const main = document.getElementById('main-content');
    if (!main) return;
    const seen = new WeakMap<Element, ScrollState>();
    const watched = new WeakSet<Element>();
    const ended = new AbortController();
    const options = { passive: true, signal: ended.signal };

    const onScroll = (area: Element) => () => {
      const { isHidden, seen: next } = tabsAfterScroll(seen.get(area), {
        position: Math.max(0, area.scrollTop),
        range: area.scrollHeight - area.clientHeight,
      });
      if (next) seen.set(area, next);
      if (isHidden !== undefined) setHidden(isHidden);
    };

    main.addEventListener('scroll', onScroll(main), options);
    document.addEventListener('scroll', onScroll(document.documentElement), options);

    // The toolkit's areas scroll inside themselves, in an element that comes a moment later.
    const watchContents = () => {
      for (const content of main.querySelectorAll('ion-content')) {
        if (watched.has(content) || content.closest('ion-modal')) continue;
        watched.add(content);
        void content.getScrollElement().then((area) => {
          if (!ended.signal.aborted) area.addEventListener('scroll', onScroll(area), options);
        });
      }
    };
    watchContents();
    const observer = new MutationObserver(watchContents);
    observer.observe(main, { childList: true, subtree: true });
    return () => {
      ended.abort();
      observer.disconnect();
    };
  }, [currentPath]);

  return hidden;
}
