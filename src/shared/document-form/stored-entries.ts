import { isFilled } from '@/core/answers';
import { addDecimal, toNumber } from '@/core/decimal';
import { firstFilledList, isRecord, type JsonRecord, recordOf } from '@/core/json';
import { readTaxType, type SlotRates, type TaxType } from '@/core/tax';
import type { StoredDocument } from './document-values';

/** The lines of a stored document as the service keeps them; undefined stands for one that cannot be read. */
export function storedEntries({ itemList, itemData, items }: StoredDocument): unknown[] {
  return firstFilledList(itemList, itemData, items);
}

/** Whether all lines are there and can be read. Saving without one of them would delete it. */
export function hasReadableLines(record: StoredDocument): boolean {
  const { itemList, itemData, items } = record;
  const tellsLines = [itemList, itemData, items].some((lines) => (lines ?? '') !== '');
  return tellsLines && storedEntries(record).every(isRecord);
}

/** The four rates of a stored line, which may stand among its tax details. */
export function storedSlots(entry: JsonRecord): SlotRates<unknown> {
  const details = recordOf(entry.taxDetails);
  const slot = (name: keyof SlotRates) => (isFilled(entry[name]) ? entry[name] : details[name]);
  return {
    tax_1_per: slot('tax_1_per'),
    tax_2_per: slot('tax_2_per'),
    tax_3_per: slot('tax_3_per'),
    tax_4_per: slot('tax_4_per'),
  };
}

/** What a document was taxed by: as it says itself, else as its lines bear IGST or halves. */
export function storedTaxType(record: StoredDocument): TaxType | undefined {
  const types = storedEntries(record).filter(isRecord).map(taxTypeOfLine);
  return readTaxType(record.tax_type) ?? types.find(Boolean);
}

function taxTypeOfLine(entry: JsonRecord): TaxType | undefined {
  const { tax_1_per, tax_2_per, tax_3_per } = storedSlots(entry);
  const bearsIgst = toNumber(tax_1_per) > 0;
  const bearsHalves = addDecimal(tax_2_per, tax_3_per) > 0;
  // A whole rate beside its own halves tells nothing.
  if (bearsIgst === bearsHalves) return undefined;
  return bearsIgst ? 2 : 1;
}
