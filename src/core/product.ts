import { firstFilled, textOf } from './answers';
import type { DecimalInput } from './decimal';
import type { HsnRow } from './hsn';
import type { OptionalId, RecordId } from './record-id';

/** What the firm buys, sells, assembles or stocks, as the service sends it. */
export interface Item {
  id?: OptionalId;
  item_code?: string | null;
  item_name?: string | null;
  category_id?: OptionalId;
  unit_id?: OptionalId;
  /** 1 for a product with a conversion unit. */
  con_unit?: DecimalInput;
  purchase_price?: DecimalInput;
  sales_price?: DecimalInput;
  /** Always the sales price; document lines start with it. */
  price?: DecimalInput;
  /** The usual discount in percent, under the service's own spelling. */
  defualt_disc?: DecimalInput;
  description?: string | null;
  hsn_code?: string | number | null;
  /** IGST, CGST, SGST and CESS in percent, each a figure of its own. */
  tax_1_per?: DecimalInput;
  tax_2_per?: DecimalInput;
  tax_3_per?: DecimalInput;
  tax_4_per?: DecimalInput;
  /** See `stockEffect`. */
  stock_eff?: DecimalInput;
  is_kit?: number | string | boolean | null;
  /** Goes into the lines of a document; goods are 1. */
  item_type?: number | string | null;
  /** From whom the product is ordered first. */
  preferred_supplier_id?: OptionalId;
  min_stock_qty?: DecimalInput;
  max_stock_qty?: DecimalInput;

  // Worked out by the service, or other names on reading.
  name?: string | null;
  code?: string | null;
  rate?: DecimalInput;
  category_name?: string | null;
  unit_name?: string | null;
  preferred_supplier_name?: string | null;
  supplier_name?: string | null;
  /** For kits: 1 lives on the stock of its components, 2 is stocked itself. */
  kit_stock_mode?: DecimalInput;
  /** For kits: 1 has a price of its own, 2 costs what its components cost. */
  kit_price_type?: DecimalInput;
  gst_per?: DecimalInput;
  tax_per?: DecimalInput;
}

/** A kit with what it is made of. */
export interface ProductKit {
  item?: Item | null;
  kit_items?: readonly KitComponent[] | null;
  availability?: {
    /** How many kits the stock allows; none where the service does not say. */
    available_qty?: DecimalInput;
  } | null;
}

export interface KitComponent {
  component_item_id?: OptionalId;
  item_id?: OptionalId;
  id?: OptionalId;
  item_code?: string | null;
  item_name?: string | null;
  component_item_name?: string | null;
  unit_id?: OptionalId;
  unit_name?: string | null;
  stock_eff?: DecimalInput;
  /** In one kit. */
  qty?: DecimalInput;
  item_purchase_price?: DecimalInput;
  price?: DecimalInput;
  sales_price?: DecimalInput;
  disc_per?: DecimalInput;
}

/** The prices of a product from a day on. */
export interface PriceEffect {
  id?: OptionalId;
  item_id?: OptionalId;
  effect_date?: string | null;
  purchase_price?: DecimalInput;
  sales_price?: DecimalInput;
}

/** What the firm held of a product when its books began; each batch and serial number is an entry. */
export interface OpeningStockEntry {
  id?: OptionalId;
  item_id?: OptionalId;
  item_name?: string | null;
  qty?: DecimalInput;
  /** What all of it is worth. */
  amount?: DecimalInput;
  location_id?: OptionalId;
  location_name?: string | null;
  /** Or the serial number. */
  batch_no?: string | null;
  expiry_date?: string | null;
  ref_date?: string | null;
}

export interface ItemCategory {
  id?: OptionalId;
  category_name?: string | null;
  /** 0 at the top level. */
  parent_id?: OptionalId;
}

export interface Unit {
  id: RecordId;
  /** The short code that stands beside quantities. */
  unit_name?: string | null;
  /** Another name of it on reading. */
  name?: string | null;
  description?: string | null;
}

/** A row of the HSN master with its four rates. */
export interface HsnCode extends HsnRow {
  description?: string | null;
  tax_1_per?: DecimalInput;
  tax_2_per?: DecimalInput;
  tax_3_per?: DecimalInput;
  tax_4_per?: DecimalInput;
}

export function itemName(item: Item | null | undefined): string {
  return firstFilled(item, ['item_name', 'name']);
}

export function itemCode(item: Item | null | undefined): string {
  return firstFilled(item, ['item_code', 'code']);
}

export function isKit({ is_kit }: Item): boolean {
  return is_kit === true || textOf(is_kit) === '1';
}
