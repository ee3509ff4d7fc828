/** What a product's `stock_eff` asks of its document lines. */
export const stockEffect = { none: 0, quantity: 1, batch: 2, serial: 3 } as const;

export interface StockTypeLabel {
  label: string;
  /** The look of a status badge in the document lists. */
  badge: 'closed' | 'cash' | 'pending' | 'paid';
}

export function parseStockEffect(value: unknown): number {
  const effect = Number(value ?? stockEffect.quantity);
  return Number.isNaN(effect) ? stockEffect.quantity : effect;
}

export function stockTypeLabel(value: unknown): StockTypeLabel {
  switch (String(value ?? stockEffect.quantity)) {
    case '0':
      return { label: 'Stock Not Required', badge: 'closed' };
    case '2':
      return { label: 'Batch Wise', badge: 'cash' };
    case '3':
      return { label: 'Serial Wise', badge: 'pending' };
    default:
      return { label: 'Stock Required', badge: 'paid' };
  }
}
