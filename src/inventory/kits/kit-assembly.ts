import { textOf } from '@/core/answers';
import { multiplyDecimal, toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import type { ProductKit } from '@/core/product';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import type { KitAction, KitAssemblyRequest } from '@/shared/code-tables/kits';
import { newKitNumber } from '@/shared/code-tables/numbering';
import { type Check, missing } from '@/shared/form/checks';

export interface KitValues {
  kit_id: string;
  /** The chosen kit and what it is made of, once that has been read. */
  kit: ProductKit | undefined;
  action: KitAction;
  qty: string;
  trans_date: string;
  /** "0" for the default location. */
  location_id: string;
  batch_no: string;
  /** The number last made up for a new batch. */
  made_up: string;
  expiry_date: string;
  remark: string;
}

export function newAssembly(): KitValues {
  return {
    kit_id: '',
    kit: undefined,
    action: 'assemble',
    qty: '1',
    trans_date: newVoucherDate(),
    location_id: '0',
    batch_no: '',
    made_up: '',
    expiry_date: '',
    remark: '',
  };
}

export function isBatchWise({ kit }: Pick<KitValues, 'kit'>): boolean {
  return parseStockEffect(kit?.item?.stock_eff) === stockEffect.batch;
}

/** Whether somebody has to say which serial numbers go in or out. */
export function isSerialWise({ kit }: Pick<KitValues, 'kit'>): boolean {
  const goods = [kit?.item, ...(kit?.kit_items ?? [])];
  return goods.some((each) => each && parseStockEffect(each.stock_eff) === stockEffect.serial);
}

/**
 * A kit that is put together into a batch never goes without a number: an empty one fills itself. Nothing
 * can be taken out of a batch whose number was only made up.
 */
export function withKitNumber(values: KitValues, changed?: keyof KitValues): Partial<KitValues> {
  const { action, batch_no, made_up } = values;
  if (action === 'disassemble') {
    return changed === 'action' && batch_no === made_up ? { batch_no: '' } : {};
  }
  if (batch_no.trim() !== '' || !isBatchWise(values)) return {};
  const number = newKitNumber();
  return { batch_no: number, made_up: number };
}

/** Every second part is what matters, for a place that can print it bold. */
export const serialRefusal = [
  'This kit or one of its components uses ',
  'Serial No. Wise',
  ' tracking. Please use ',
  'Add Journal → Load Product Kit',
  ' to select/enter exact serial numbers.',
] as const;

/** In the order in which the user is told. */
export const kitChecks: readonly Check<KitValues>[] = [
  missing('kit_id', 'Please select a Product Kit.'),
  {
    message: 'The components of this kit could not be read. Please try again.',
    fails: ({ kit }) => kit === undefined,
  },
  { message: serialRefusal.join(''), fails: isSerialWise },
  {
    key: 'qty',
    message: 'Kit Qty must be greater than 0.',
    fails: ({ qty }) => !(toNumber(qty) > 0),
  },
  missing('trans_date', 'JV Date is required.'),
];

export interface KitMovement {
  key: string;
  name: string;
  unit: string;
  perKit: number;
  total: number;
  isBatchWise: boolean;
}

/** What moves beside the kit. */
export function kitMovements({ kit, qty }: Pick<KitValues, 'kit' | 'qty'>): KitMovement[] {
  const kits = Math.max(0, toNumber(qty));
  return (kit?.kit_items ?? []).map((component, at) => {
    const perKit = toNumber(component.qty);
    return {
      key: `${at} ${component.component_item_id}`,
      name: textOf(component.item_name) || `Item #${component.component_item_id}`,
      unit: textOf(component.unit_name),
      perKit,
      total: multiplyDecimal(perKit, kits),
      isBatchWise: parseStockEffect(component.stock_eff) === stockEffect.batch,
    };
  });
}

export function kitBody(values: KitValues): KitAssemblyRequest {
  const { kit_id, action, qty, trans_date, location_id, expiry_date } = values;
  const [batch_no, remark] = [values.batch_no.trim(), values.remark.trim()];
  const hasBatch = isBatchWise(values);
  return {
    kit_item_id: Number(kit_id),
    action,
    qty: toNumber(qty),
    trans_date,
    location_id: Number(location_id),
    ...(hasBatch && batch_no && { batch_no }),
    ...(hasBatch && expiry_date && { expiry_date }),
    ...(remark && { remark }),
  };
}
