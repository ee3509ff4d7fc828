/** What a product's `stock_eff` asks of its document lines. */
export const stockEffect = { none: 0, quantity: 1, batch: 2, serial: 3 } as const;

export interface StockTypeLabel {
  label: string;
  /** The look of a status badge in the document lists. */
  badge: 'closed' | 'cash' | 'pending' | 'paid';
}

const quantityLabel: StockTypeLabel = { label: 'Stock Required', badge: 'paid' };

const labels = new Map<string, StockTypeLabel>([
  ['0', { label: 'Stock Not Required', badge: 'closed' }],
  ['1', quantityLabel],
  ['2', { label: 'Batch Wise', badge: 'cash' }],
  ['3', { label: 'Serial Wise', badge: 'pending' }],
]);

/** The choices of the product form. */
export const stockEffectOptions: readonly { value: number; label: string }[] = [
  { value: stockEffect.none, label: 'Stock Not Required' },
  { value: stockEffect.quantity, label: 'Stock Required' },
  { value: stockEffect.batch, label: 'Batch Wise' },
  { value: stockEffect.serial, label: 'Serial No. Wise' },
];

export function parseStockEffect(value: unknown): number {
  const effect = Number(value ?? stockEffect.quantity);
  return Number.isNaN(effect) ? stockEffect.quantity : effect;
}

export function stockTypeLabel(value: unknown): StockTypeLabel {
  return labels.get(String(value)) ?? quantityLabel;
}
