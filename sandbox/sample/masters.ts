import type { Row } from '../books';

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
