/*
 * Builds the products of the sample firm, with their units and categories. Short tuples in the
 * catalogue are widened to full rows by itemFrom, which takes the tax rates from the hsn table;
 * the goods then get their stock limits, and the kits come last because they copy prices and units
 * from the goods. This happens once, when the module is loaded, so a table must stand above the
 * code that reads it. A product's id is its position in the list plus one, and kits, conversions
 * and stock journals refer to products by that number.
 */
import type { Row } from '../books';
import { hsn } from './taxes';

export interface ItemRow extends Row {
  item_code: string;
  item_name: string;
  category_id: number;
  unit_id: number;
  hsn_code: string;
  purchase_price: number;
  sales_price: number;
  /** 0 none, 1 by quantity, 2 by batch, 3 by serial number. */
  stock_eff: number;
  /** 1 for a kit. */
  is_kit: number;
  /** 1 lies in the store as its components, 2 is put together beforehand. */
  kit_stock_mode?: number;
  /** 1 has a price of its own, 2 costs what its components do. */
  kit_price_type?: number;
  /**
   * Set together with the two kit fields above; a product that is not a kit has none of the three.
   */
  kit_items?: KitItemRow[];
}

/** A component of a kit, in the quantity that one kit holds. */
export interface KitItemRow {
  /**
   * The id of an entry in goods. A kit cannot hold another kit, because only goods are searched
   * for it.
   */
  component_item_id: number;
  qty: number;
  unit_id: number;
  /**
   * The component's sales price, copied when the kit is built and before disc_per is taken off.
   */
  price: number;
  /**
   * In percent: 10 on four switches at 26 leaves 93.60 of 104.
   */
  disc_per: number;
}

const unitCodes: Row[] = [
  { id: 1, unit_name: 'PCS', description: 'Pieces' },
  { id: 2, unit_name: 'BOX', description: 'Box' },
  { id: 3, unit_name: 'KGS', description: 'Kilograms' },
  { id: 4, unit_name: 'LTR', description: 'Litres' },
  { id: 5, unit_name: 'MTR', description: 'Metres' },
  { id: 6, unit_name: 'SET', description: 'Set' },
  { id: 7, unit_name: 'BAG', description: 'Bag' },
  { id: 8, unit_name: 'CTS', description: 'Carat' },
  { id: 9, unit_name: 'HRS', description: 'Hours' },
];

/** The first six belong to the system. */
export const units: Row[] = unitCodes.map((unit) => ({ ...unit, created_by: unit.id > 6 ? 1 : 0 }));

/**
 * parent_id is the id of the category above, or 0 at the top: Power Tools (6) lies under Tools
 * (5).
 */
export const categories: Row[] = [
  { id: 1, category_name: 'Electricals', parent_id: 0 },
  { id: 2, category_name: 'Wires and Cables', parent_id: 1 },
  { id: 3, category_name: 'Lighting', parent_id: 1 },
  { id: 4, category_name: 'Power Backup', parent_id: 1 },
  { id: 5, category_name: 'Tools', parent_id: 0 },
  { id: 6, category_name: 'Power Tools', parent_id: 5 },
  { id: 7, category_name: 'Building Materials', parent_id: 0 },
  { id: 8, category_name: 'Paints and Adhesives', parent_id: 7 },
  { id: 9, category_name: 'Canteen Supplies', parent_id: 0 },
  { id: 10, category_name: 'Stationery', parent_id: 0 },
  { id: 11, category_name: 'Services', parent_id: 0 },
];

/**
 * These are the values of stock_eff. stockToday selects by the bare numbers 1, 2 and 3, so a
 * change here has to be made there too.
 */
const byQuantity = 1;
const byBatch = 2;
const bySerial = 3;

/**
 * itemFrom unpacks the tuple by position, so the order is fixed. Without a stockEffect the product
 * is kept by quantity; a service has to give 0 itself.
 */
export type ItemTuple = [
  name: string,
  category: number,
  unit: number,
  hsn: string,
  purchasePrice: number,
  salesPrice: number,
  stockEffect?: number,
];

/**
 * A row put in between moves the ids of all that follow, and references such as 45 for the
 * sunflower oil in samplePriceEffects would then mean another product. Even a row added at the end
 * moves the kits, which are numbered on from here, and one of the stock journals names kit 62.
 */
const catalogue: ItemTuple[] = [
  ['Modular Switch 6A', 1, 1, '8536', 18.5, 26],
  ['Modular Switch 16A', 1, 1, '8536', 42, 58.5],
  ['Modular Socket 6A', 1, 1, '8536', 38.25, 52],
  ['Plate 4 Module White', 1, 1, '8536', 61, 84],
  ['MCB Single Pole 16A', 1, 1, '8536', 118, 156],
  ['MCB Double Pole 32A', 1, 1, '8536', 342, 448],
  ['Extension Board 4 Way', 1, 1, '8536', 265, 349],
  ['House Wire 1.5 sq mm Red 90 m', 2, 2, '8544', 1180, 1420],
  ['House Wire 2.5 sq mm Blue 90 m', 2, 2, '8544', 1895, 2260],
  ['Flat Cable 3 Core 4 sq mm', 2, 5, '8544', 86.4, 104.75],
  ['Coaxial Cable RG6', 2, 5, '8544', 11.2, 15.5],
  ['LED Bulb 9 W', 3, 1, '8539', 52, 75],
  ['LED Bulb 12 W', 3, 1, '8539', 71, 99],
  ['LED Tube 20 W', 3, 1, '8539', 148, 199],
  ['LED Panel 15 W Round', 3, 1, '8539', 236, 315],
  ['Street Light 50 W', 3, 1, '8539', 1120, 1475],
  ['Ceiling Fan 1200 mm Brown', 1, 1, '8414', 1240, 1590],
  ['Exhaust Fan 250 mm', 1, 1, '8414', 890, 1160],
  ['Inverter 900 VA', 4, 1, '8504', 4650, 5690, bySerial],
  ['Voltage Stabiliser 4 kVA', 4, 1, '8504', 2380, 2990, bySerial],
  ['UPS 600 VA', 4, 1, '8504', 1960, 2450, bySerial],
  ['Split Air Conditioner 1.5 Ton', 1, 1, '8415', 29800, 34500, bySerial],
  ['Impact Drill 13 mm', 6, 1, '8467', 2140, 2790, bySerial],
  ['Angle Grinder 100 mm', 6, 1, '8467', 1560, 2050, bySerial],
  ['Digital Flow Meter', 5, 1, '9026', 6800, 8450, bySerial],
  ['Combination Plier 200 mm', 5, 1, '8205', 186, 245],
  ['Screwdriver Set 6 Pieces', 5, 6, '8205', 214, 289],
  ['Claw Hammer 500 g', 5, 1, '8205', 172, 230],
  ['Adjustable Spanner 250 mm', 5, 1, '8205', 268, 355],
  ['Pipe Wrench 350 mm', 5, 1, '8205', 412, 540],
  ['Spade with Handle', 5, 1, '8201', 195, 255],
  ['Garden Fork', 5, 1, '8201', 168, 220],
  ['Industrial Diamond Grit', 5, 8, '7102', 1850, 2125],
  ['Cement OPC 53 Grade 50 kg', 7, 7, '2523', 318, 365],
  ['Cement PPC 50 kg', 7, 7, '2523', 296, 342],
  ['White Cement 5 kg', 7, 7, '2523', 112, 139],
  ['Enamel Paint White 1 L', 8, 4, '3208', 214, 276, byBatch],
  ['Enamel Paint Signal Red 1 L', 8, 4, '3208', 219, 282, byBatch],
  ['Wood Varnish 500 ml', 8, 1, '3208', 148, 196, byBatch],
  ['Tile Adhesive 20 kg', 8, 7, '3506', 342, 425, byBatch],
  ['Wood Glue 1 kg', 8, 1, '3506', 168, 215, byBatch],
  ['Epoxy Putty 450 g', 8, 1, '3506', 182, 239, byBatch],
  ['Assam Tea 1 kg', 9, 3, '0902', 268, 320, byBatch],
  ['Masala Tea 500 g', 9, 1, '0902', 172, 210, byBatch],
  ['Sunflower Oil 15 L', 9, 2, '1512', 1840, 1985, byBatch],
  ['Cotton-seed Oil 15 L', 9, 2, '1512', 1765, 1910, byBatch],
  ['Orange Soda 300 ml Crate', 9, 2, '2202', 412, 480, byBatch],
  ['Lemon Soda 300 ml Crate', 9, 2, '2202', 405, 472, byBatch],
  ['Kolam Rice', 9, 3, '1006', 48.5, 56],
  ['Rock Salt', 9, 3, '2501', 12.75, 17],
  ['Roasted Almonds 500 g', 9, 1, '0802', 415, 495, byBatch],
  ['Long Book 200 Pages', 10, 1, '4820', 46, 65],
  ['Account Register 400 Pages', 10, 1, '4820', 184, 240],
  ['Voucher Pad', 10, 1, '4820', 22.5, 32],
  ['Spiral Notebook A5', 10, 1, '4820', 34, 48],
  ['Cable Tie 200 mm Pack of 100', 2, 2, '8536', 68, 95],
  ['Junction Box 100 mm', 1, 1, '8536', 31.5, 44],
  ['Door Bell Wireless', 1, 1, '8536', 292, 385],
  ['Installation Charges', 11, 9, '8504', 0, 450, 0],
  ['Site Inspection', 11, 9, '9026', 0, 750, 0],
];

/**
 * The position counts from 0, so 44 gives id 45 and the code P045. The parameters are in the order
 * in which map passes them, which lets the catalogue use the function directly as its callback.
 */
export function itemFrom(
  [item_name, category_id, unit_id, hsn_code, purchase_price, sales_price, effect]: ItemTuple,
  position: number,
): ItemRow {
  // A code that is absent from the hsn table raises no error but leaves every rate at 0. Tea under
  // 0902 gets 5 in gst_per and 2.5 each in tax_2_per and tax_3_per.
  const rates = hsn.find((row) => row.hsn === hsn_code);
  // For stock_eff the ?? matters: it keeps the 0 of a service, which || would turn into by
  // quantity.
  return {
    id: position + 1,
    item_code: `P${String(position + 1).padStart(3, '0')}`,
    item_name,
    category_id,
    unit_id,
    con_unit: 0,
    purchase_price,
    sales_price,
    price: sales_price,
    defualt_disc: 0,
    description: '',
    hsn_code,
    gst_per: rates?.gst_per ?? 0,
    tax_1_per: rates?.tax_1_per ?? 0,
    tax_2_per: rates?.tax_2_per ?? 0,
    tax_3_per: rates?.tax_3_per ?? 0,
    tax_4_per: rates?.tax_4_per ?? 0,
    stock_eff: effect ?? byQuantity,
    is_kit: 0,
    preferred_supplier_id: null,
    min_stock_qty: 0,
    max_stock_qty: 0,
  };
}

/** Of some products the firm never wants too few or too many, and knows whom to ask for more. */
const kept: Record<string, [min: number, max: number, supplierId?: number]> = {
  'LED Bulb 12 W': [60, 300, 29],
  'Street Light 50 W': [10, 40, 29],
  'Account Register 400 Pages': [100, 250, 37],
  'Voucher Pad': [20, 150, 37],
};

/** What is bought and sold by itself. */
export const goods: ItemRow[] = catalogue.map(itemFrom).map((item) => {
  // The lookup goes by name, so a product renamed in the catalogue loses its limits and supplier
  // without an error. A product that is not listed gets 0, 0 and null.
  const [min_stock_qty = 0, max_stock_qty = 0, supplierId = null] = kept[item.item_name] ?? [];
  return { ...item, min_stock_qty, max_stock_qty, preferred_supplier_id: supplierId };
});

/** Further units in which a product is counted. */
export const conversions = [{ id: 1, item_id: 1, unit_id: null, unit_name: 'DOZ', std_qty: 12 }];

/**
 * The discount of a component is in percent and counts as 0 when left out.
 */
interface SampleKit {
  item: ItemTuple;
  stockMode: 1 | 2;
  priceType: 1 | 2;
  components: [itemId: number, qty: number, discount?: number][];
}

/**
 * Nothing adds up the components here, so a kit of price type 2 needs prices that already agree
 * with them. The Room Wiring Kit sells for 4 × 26 less 10 percent, 2 × 52 and 84, which makes
 * 93.60 + 104 + 84 = 281.60; it is bought for 74 + 76.50 + 61 = 211.50. When one of those goods
 * changes its price, the tuple has to follow.
 */
const sampleKits: SampleKit[] = [
  {
    item: ['Room Wiring Kit', 1, 6, '8536', 211.5, 281.6],
    stockMode: 1,
    priceType: 2,
    components: [
      [1, 4, 10],
      [3, 2],
      [4, 1],
    ],
  },
  {
    item: ['Hand Tool Kit', 5, 6, '8205', 640, 799],
    stockMode: 2,
    priceType: 1,
    components: [
      [26, 1],
      [28, 1],
      [29, 1],
    ],
  },
  {
    item: ['Power Backup Kit', 4, 6, '8504', 4915, 5890],
    stockMode: 2,
    priceType: 1,
    components: [
      [19, 1],
      [7, 1],
    ],
  },
  {
    item: ['Tea Gift Box', 9, 2, '0902', 860, 1050, byBatch],
    stockMode: 2,
    priceType: 1,
    components: [
      [43, 1],
      [44, 1.5],
      [51, 1],
    ],
  },
];

/**
 * The numbering runs on from the goods: after 60 of them the first kit gets id 61 and code P061. A
 * component id that is not among the goods drops out silently, since the filter then yields an
 * empty list.
 */
const kits = sampleKits.map(
  ({ item, stockMode, priceType, components }, at): ItemRow => ({
    ...itemFrom(item, goods.length + at),
    is_kit: 1,
    kit_stock_mode: stockMode,
    kit_price_type: priceType,
    kit_items: components.flatMap(([id, qty, disc_per = 0]) =>
      goods
        .filter((component) => component.id === id)
        .map(({ unit_id, sales_price: price }) => ({
          component_item_id: id,
          qty,
          unit_id,
          price,
          disc_per,
        })),
    ),
  }),
);

/**
 * Goods come first and kits after them, so that items[id - 1] is the product with that id; linesOf
 * in the stock journals depends on this.
 */
export const items: ItemRow[] = [...goods, ...kits];
