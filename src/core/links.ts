/**
 * Links come out of answers that hold outside text: party names, scanned bills, Corvel's words. So
 * a link is read first, and only then followed.
 */
export type LinkTarget = { kind: 'route'; path: string } | { kind: 'outside'; url: string };

/** Where a link leads: to a screen of the client, to an outside page, or nowhere. */
export function readLink(link: string): LinkTarget | undefined {
  const text = link.trim();
  if (!text || !URL.canParse(text, window.location.origin)) return undefined;
  const url = new URL(text, window.location.origin);
  if (text.startsWith('/') && url.origin === window.location.origin) {
    return { kind: 'route', path: url.pathname + url.search + url.hash };
  }
  const isWeb = url.protocol === 'https:' || url.protocol === 'http:';
  return isWeb && (text.startsWith('/') || URL.canParse(text))
    ? { kind: 'outside', url: url.href }
    : undefined;
}

/** Opens an outside page in a window of its own. The client's own window never leaves the client. */
export function openExternalUrl(link: string): void {
  const target = readLink(link);
  if (target?.kind !== 'outside') return;
  const anchor = document.createElement('a');
  anchor.href = target.url;
  anchor.target = '_blank';
  anchor.rel = 'noopener noreferrer';
  anchor.click();
}
