/*
 * Listens for F10 on the window, notes which element has the focus and opens the menu without
 * animation. When the menu closes, the same note decides where the focus goes.
 */
import { type RefObject, useEffect } from 'react';
import { isCovered } from '@/shared/idle-keys';

/** F10 opens the menu from any screen, as it does in other programs, and Escape leads back. */
export function useMenuKey(menu: RefObject<HTMLIonMenuElement | null>): void {
  useEffect(() => {
    let cameFrom: Element | null = null;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'F10' || event.shiftKey || event.ctrlKey || event.altKey) return;
      // Comes before the check below, so the browser's own F10 is held back even while the menu
      // stays shut.
      event.preventDefault();
      if (isCovered()) return;
      cameFrom = document.activeElement;
      void menu.current?.open(false);
    };
    const onClose = (event: Event) => {
      const wasLeft = (event as CustomEvent<{ role?: string }>).detail.role === 'backdrop';
      if (wasLeft && cameFrom instanceof HTMLElement) cameFrom.focus();
      // Forgotten after each close, or a menu opened without the key could send the focus to an
      // element from an earlier time.
      cameFrom = null;
    };
    const element = menu.current;
    window.addEventListener('keydown', onKeyDown);
    element?.addEventListener('ionDidClose', onClose);
    return () => {
      window.removeEventListener('keydown', onKeyDown);
      element?.removeEventListener('ionDidClose', onClose);
    };
  }, [menu]);
}
