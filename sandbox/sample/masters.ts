import type { Row } from '../books';
import { addDays } from '../calendar';
import { type ItemRow, items } from './products';

export const locations: Row[] = [
  { id: 1, location_name: 'Main Godown', parent_id: 0, created_at: '2025-04-01 09:00:00' },
  { id: 2, location_name: 'Showroom', parent_id: 0, created_at: '2025-04-01 09:05:00' },
  { id: 3, location_name: 'Rack A', parent_id: 1, created_at: '2025-04-01 09:10:00' },
];

export const terms: Row[] = [
  {
    id: 1,
    title: 'Payment',
    conditions: 'Payment within the agreed credit period; interest at 18 % a year thereafter.',
    type: 'Sales',
    is_default: 1,
  },
  {
    id: 2,
    title: 'Returns',
    conditions: 'Goods once sold are taken back within 7 days in their original packing.',
    type: 'Sales',
    is_default: 0,
  },
  {
    id: 3,
    title: 'Jurisdiction',
    conditions: 'Subject to Ahmedabad jurisdiction.',
    type: 'Sales,Purchase',
    is_default: 1,
  },
  {
    id: 4,
    title: 'Delivery',
    conditions: 'Deliver to our Main Godown between 10 am and 5 pm.',
    type: 'Purchase',
    is_default: 0,
  },
];

export const transports: Row[] = [
  { id: 1, transport_name: 'Om Sai Transport', transporter_gstin: '' },
  { id: 2, transport_name: 'Sardar Roadlines', transporter_gstin: '' },
  { id: 3, transport_name: 'Own Vehicle', transporter_gstin: '' },
];

export const salesZones: Row[] = [
  { id: 1, zone_name: 'Ahmedabad City' },
  { id: 2, zone_name: 'South Gujarat' },
  { id: 3, zone_name: 'Saurashtra' },
  { id: 4, zone_name: 'Outside Gujarat' },
];

export const colleagues: Row[] = [
  { id: 1, emp_name: 'Meera Shah', emp_code: 'owner' },
  { id: 2, emp_name: 'Karan Bhatt', emp_code: 'karan' },
  { id: 3, emp_name: 'Pooja Solanki', emp_code: 'pooja' },
];

/** A batch or serial number in stock; `unique_id` is how documents name it. */
export interface LotRow extends Row {
  unique_id: number;
  item_id: number;
  batch_no: string;
  location_id: number;
  expiry_date: string | null;
  qty: number;
}

const serialsInStock = 20;
const serialsSold = 14;

/** Each batch product lies at two locations, its older batch close to its expiry date. */
function batches(item: ItemRow, day: string) {
  const code = item.item_code.slice(1);
  return [
    {
      item_id: item.id,
      batch_no: `B${code}-1`,
      location_id: 1,
      expiry_date: addDays(day, 18),
      qty: 40,
    },
    {
      item_id: item.id,
      batch_no: `B${code}-2`,
      location_id: 1,
      expiry_date: addDays(day, 240),
      qty: 120,
    },
    {
      item_id: item.id,
      batch_no: `B${code}-3`,
      location_id: 2,
      expiry_date: addDays(day, 300),
      qty: 25,
    },
  ];
}

/** The numbers after those in stock have been sold with the sample invoices. */
function serials(item: ItemRow) {
  const stem = item.item_name.replace(/[^A-Z0-9]/g, '').slice(0, 3);
  return Array.from({ length: serialsInStock + serialsSold }, (_, at) => ({
    item_id: item.id,
    batch_no: `${stem}${item.id}${String(at + 1001)}`,
    location_id: at % 4 === 3 ? 2 : 1,
    expiry_date: null,
    qty: at < serialsInStock ? 1 : 0,
  }));
}

/** A product without batches lies in the general batch. */
function general({ id }: ItemRow) {
  const qty = 40 + ((id * 37) % 160);
  return { item_id: id, batch_no: 'GB', location_id: 1, expiry_date: null, qty };
}

export function lots(day: string): LotRow[] {
  const batchLots = items
    .filter(({ stock_eff }) => stock_eff === 2)
    .flatMap((item) => batches(item, day));
  const serialLots = items.filter(({ stock_eff }) => stock_eff === 3).flatMap(serials);
  const generalLots = items.filter(({ stock_eff }) => stock_eff === 1).map(general);
  return [...batchLots, ...serialLots, ...generalLots].map((lot, at) => ({
    ...lot,
    id: at + 1,
    unique_id: at + 1,
  }));
}
