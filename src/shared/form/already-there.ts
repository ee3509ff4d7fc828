import { confirm } from '../feedback';

/**
 * Asks about a refused record whose like is stored by now, as `stored` tells. It may be the very same: a browser
 * sends a save again whose connection has broken, and what comes back is the refusal of the second one.
 */
export function wantsAnother(stored: string, question = 'Save another one?'): Promise<boolean> {
  return confirm({
    title: 'Already There',
    message: `${stored} If the connection broke while you were saving, it is the one that you have just entered. ${question}`,
    action: 'Save Another',
    danger: true,
  });
}
