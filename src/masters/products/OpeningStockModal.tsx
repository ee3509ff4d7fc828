import { useEffect, useMemo } from 'react';
import { isFilled, unwrapData } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { recordOf } from '@/core/json';
import { fetchLocationsCatalog, type Location } from '@/core/lookups/locations';
import { type Item, itemName } from '@/core/product';
import { recordPath } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { parseStockEffect } from '@/core/stock-effect';
import { afresh } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import { useLookup, useRecord } from '@/shared/reads';
import { openingStock } from './opening-stock';
import { ProductRecordsSheet } from './ProductRecordsSheet';
import { useProductChoice } from './use-product-choice';

/** Enters what the firm held of its products when its books began. */
export const OpeningStockModal = afresh(OpeningStock, (props) => props.record?.id);

const none: readonly Location[] = [];

function OpeningStock({ record, ...props }: ListDialogProps<Item>) {
  const { loadFirmSettings } = useApp();
  // Whether batches have expiry dates may have been decided a moment ago.
  useEffect(() => void loadFirmSettings(), [loadFirmSettings]);
  const settings = useFirmSettings();
  const locations = useLookup('locations', fetchLocationsCatalog) ?? none;
  const choice = useProductChoice(record);
  const { id, item } = choice;

  // The row may tell an older stock effect, and goods in the wrong kind of lot cannot be sold.
  const product = useRecord(id ? recordPath('items', id) : undefined, {}, { strict: true });
  const answer = recordOf(unwrapData(product.data));
  const stored: Item = { ...answer, ...recordOf(answer.item) };
  const effect = parseStockEffect([stored.stock_eff, item?.stock_eff].find(isFilled));
  const productName = itemName(stored) || itemName(item);

  const records = useMemo(
    () => openingStock({ effect, productName, locations, settings }),
    [effect, productName, locations, settings],
  );
  return (
    <ProductRecordsSheet
      {...props}
      records={records}
      choice={choice}
      canSave={!product.isLoading}
    />
  );
}
