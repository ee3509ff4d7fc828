/*
 * Opens the shared records sheet for the prices of a product, with a description of those records
 * made from the firm's settings. The chosen product starts from the row that the dialog was opened
 * on.
 */
import { useMemo } from 'react';
import type { Item } from '@/core/product';
import { useFirmSettings } from '@/core/settings';
import { afresh } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import { ProductRecordsSheet } from './ProductRecordsSheet';
import { priceEffects } from './price-effects';
import { useProductChoice } from './use-product-choice';

/** Sets the prices that a product has from a certain day on. */
export const PriceEffectsModal = afresh(PriceEffects, (props) => props.record?.id);

function PriceEffects({ record, ...props }: ListDialogProps<Item>) {
  const settings = useFirmSettings();
  // Made again only when the settings change, so the sheet keeps one description between renders.
  const records = useMemo(() => priceEffects(settings), [settings]);
  return <ProductRecordsSheet {...props} records={records} choice={useProductChoice(record)} />;
}
