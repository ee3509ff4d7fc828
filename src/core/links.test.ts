// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { openExternalUrl, readLink } from './links';

// A leading slash alone does not make a route: `//` and `/\` both parse to another origin and so
// lead outside. A bare `example.org` would resolve against the client's own origin, but it is
// neither a path nor a whole address.
test.each([
  ['/sales/invoice?tab=due', { kind: 'route', path: '/sales/invoice?tab=due' }],
  ['https://example.org', { kind: 'outside', url: 'https://example.org/' }],
  ['//example.org/page', { kind: 'outside', url: expect.stringContaining('//example.org/page') }],
  ['/\\example.org', { kind: 'outside', url: expect.stringContaining('//example.org') }],
  ['javascript:alert(1)', undefined],
  [' JavaScript:alert(1)', undefined],
  ['data:text/html,x', undefined],
  ['example.org', undefined],
  ['http://', undefined],
  ['', undefined],
])('%s leads where it may', (link, target) => {
  expect(readLink(link)).toEqual(target);
});

test('an outside page opens in a window that cannot reach back', () => {
  const clicked: string[] = [];
  // Replacing the click keeps any window from opening and notes the anchor as it stands at that
  // moment.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    clicked.push([this.href, this.target, this.rel].join(' '));
  });
  openExternalUrl('https://example.org/a');
  openExternalUrl('javascript:alert(1)');
  openExternalUrl('/sales/invoice');
  // One entry for three calls: the other two links return before an anchor is made.
  expect(clicked).toEqual(['https://example.org/a _blank noopener noreferrer']);
});
