import { useMemo } from 'react';
import type { Item } from '@/core/product';
import { useFirmSettings } from '@/core/settings';
import { useOpening } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import { ProductRecordsSheet } from './ProductRecordsSheet';
import { priceEffects } from './price-effects';
import { useProductChoice } from './use-product-choice';

/** Sets the prices that a product has from a certain day on. */
export function PriceEffectsModal(props: ListDialogProps<Item>) {
  const opening = useOpening(props.isOpen, props.record?.id);
  return opening > 0 && <PriceEffects key={opening} {...props} />;
}

function PriceEffects({ record, ...props }: ListDialogProps<Item>) {
  const settings = useFirmSettings();
  const records = useMemo(() => priceEffects(settings), [settings]);
  return <ProductRecordsSheet {...props} records={records} choice={useProductChoice(record)} />;
}
