import { useEffect } from 'react';

const id = 'screen-name';

/** Stands around all screens and says which one has come: following a link is silent by itself. */
export function ScreenName() {
  return <p id={id} role="status" className="nv-unseen" />;
}

export function useScreenName(name: string): void {
  useEffect(() => {
    const status = document.getElementById(id);
    if (status) status.textContent = name;
  }, [name]);
}
