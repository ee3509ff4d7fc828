/*
 * Turns kit records into picker options and into lines of a stock journal. A kit is read with
 * readKit, and kitLines then makes one line for the kit itself and one for each component, the two
 * sides facing opposite ways. Both sorts pass through one local builder, so price, amount and
 * direction name are worked out alike; the price fields and the quantity are what the caller has
 * to supply.
 */
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { firstNotZero, multiplyDecimal, toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Item, itemCode, itemName, type KitComponent, type ProductKit } from '@/core/product';
import { recordPath } from '@/core/record-id';
import type { KitAction } from '@/shared/code-tables/kits';
import type { SearchableSelectOption } from '@/shared/picker/options';
import {
  type Direction,
  directionName,
  effectOf,
  type JournalLine,
  unnamedUnit,
} from '../journal/stock-journal';

/** Kits that are put together beforehand and lie in the store as such. */
export const assembledKits = { path: 'items', params: { is_kit: 1, kit_stock_mode: 2 } };

/**
 * The code goes first in brackets if there is one: code K1 and name Gift Box give "[K1] Gift Box".
 * Without a code the label is the bare name.
 */
export function kitOption(kit: Item): SearchableSelectOption {
  const code = itemCode(kit);
  const name = itemName(kit);
  return {
    value: textOf(kit.id),
    label: code ? `[${code}] ${name}` : name,
    sublabel: textOf(kit.unit_name),
  };
}

/** Moves goods by what it tells, so a stored copy will not do. */
export async function readKit(id: string): Promise<ProductKit> {
  const answer = await apiClient.get(`${recordPath('items', id)}/kit`, {}, { strict: true });
  return recordOf(unwrapData(answer));
}

/** The kits and what they are made of as lines of a journal, one side going in and the other out. */
export function kitLines(
  item: Item,
  components: readonly KitComponent[],
  action: KitAction,
  kits: number,
  places: number,
): JournalLine[] {
  const kitName = itemName(item) || `Kit #${item.id}`;
  const line = (
    goods: Item | KitComponent,
    own: Pick<JournalLine, 'item_id' | 'item_name' | 'p_or_m' | 'qty' | 'item_remark'>,
    priceFields: readonly string[],
  ): JournalLine => {
    // The order of priceFields is the order of preference: a kit with purchase_price 0 and
    // sales_price 250 is priced at 250.
    const price = toNumber(firstNotZero(goods, priceFields));
    return {
      id: '',
      item_code: textOf(goods.item_code),
      item_type: 1,
      unit_id: blankIfZeroId(goods.unit_id),
      unit_name: textOf(goods.unit_name) || unnamedUnit,
      price,
      amount: multiplyDecimal(own.qty, price, places),
      in_out_type: directionName(own.p_or_m),
      stock_eff: effectOf(goods.stock_eff),
      lots: [],
      ...own,
    };
  };
  // Assembling gives the kit 1 and its parts -1; the other action swaps them. Quantities are not
  // negated, so p_or_m alone tells the direction.
  const [kit, parts]: [Direction, Direction] = action === 'assemble' ? [1, -1] : [-1, 1];
  const deed = action === 'assemble' ? 'Assembly' : 'Disassembly';
  return [
    line(
      item,
      {
        item_id: textOf(item.id),
        item_name: kitName,
        p_or_m: kit,
        qty: kits,
        item_remark: `Kit ${deed} (${directionName(kit)})`,
      },
      ['purchase_price', 'sales_price'],
    ),
    ...components.map((component) => {
      // This id also names a component that has no name of its own: 12 gives "Item #12".
      const item_id = textOf(component.component_item_id) || textOf(component.item_id);
      // The quantity is for all the kits together: 2 in each and 5 kits make 10, and the builder
      // works out the amount from that 10.
      return line(
        component,
        {
          item_id,
          item_name: textOf(component.item_name) || `Item #${item_id}`,
          p_or_m: parts,
          qty: multiplyDecimal(component.qty, kits),
          item_remark: `Kit Component (${directionName(parts)}): ${kitName}`,
        },
        ['item_purchase_price', 'price'],
      );
    }),
  ];
}
