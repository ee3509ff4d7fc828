import type { FirmSettingsSummary } from '@/core/settings';
import { numberOf } from './lots';

/** What the lines of the store have in common, each for a value of the same name. */

export function numberField(label: string, effect: number) {
  const usual = numberOf('', effect);
  return {
    kind: 'text',
    key: 'batch_no',
    label,
    required: !usual,
    placeholder: usual,
    width: 'half',
  } as const;
}

export function quantityField(label: string, { typedPlaces }: FirmSettingsSummary) {
  return {
    kind: 'number',
    key: 'qty',
    label,
    required: true,
    placeholder: '0',
    places: typedPlaces.qty_decimal,
    // What is typed below zero is refused, and not turned around.
    signed: true,
    width: 'half',
  } as const;
}

export const priceField = {
  kind: 'number',
  key: 'price',
  label: 'Price (Optional)',
  placeholder: '0.00',
  // A price of 0 is one.
  staysEmpty: true,
  width: 'half',
} as const;

export const kitQuantityField = {
  kind: 'number',
  key: 'qty',
  label: 'Kit Qty',
  required: true,
  signed: true,
} as const;
