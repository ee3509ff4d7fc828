/** Where the stock of a kit is: with its components, or in kits that were put together beforehand. */
export const kitStockModes = [
  { value: '1', label: 'Virtual / Dynamic (Component Stock)' },
  { value: '2', label: 'Pre-Assembled Physical (Kit Stock)' },
] as const;

export const kitPriceTypes = [
  { value: '1', label: 'Fixed Kit Price' },
  { value: '2', label: 'Sum of Components' },
] as const;

export type KitAction = 'assemble' | 'disassemble';

/** What the service is asked to put together or to take apart. */
export interface KitAssemblyRequest {
  kit_item_id: number;
  action: KitAction;
  qty: number;
  trans_date: string;
  /** 0 for the default location. */
  location_id: number;
  batch_no?: string;
  expiry_date?: string;
  remark?: string;
}

export const kitActions: readonly { value: KitAction; label: string }[] = [
  { value: 'assemble', label: 'Assemble (Components OUT → Kit IN)' },
  { value: 'disassemble', label: 'Disassemble (Kit OUT → Components IN)' },
];
