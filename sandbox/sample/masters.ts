/*
 * Holds fixed rows for the firm's smaller master tables: stock locations, terms, transporters,
 * sales zones and print formats. Nothing is computed except the print formats, which share a
 * common base.
 */
import type { Row } from '../books';

/**
 * parent_id refers to another id in this list, and 0 marks a place at the top: the rack lies
 * inside location 1.
 */
export const locations: Row[] = [
  { id: 1, location_name: 'Main Godown', parent_id: 0, created_at: '2025-04-01 09:00:00' },
  { id: 2, location_name: 'Showroom', parent_id: 0, created_at: '2025-04-01 09:05:00' },
  { id: 3, location_name: 'Rack A', parent_id: 1, created_at: '2025-04-01 09:10:00' },
];

/**
 * The type may name several kinds of document, joined by a comma without a space, as in the third
 * row.
 */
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

/**
 * An address may run over two lines or be null.
 */
export const transports: Row[] = [
  {
    id: 1,
    transport_name: 'Om Sai Transport',
    transport_id: '24AAFFO4471L1ZR',
    address: '18 Transport Nagar\nNarol, Ahmedabad',
  },
  {
    id: 2,
    transport_name: 'Sardar Roadlines',
    transport_id: '24AACCS9026E1Z3',
    address: 'Aslali Circle, Ahmedabad',
  },
  { id: 3, transport_name: 'Own Vehicle', transport_id: 'OWN', address: null },
];

/**
 * Two zones have no remark at all, so a reader must expect the field to be absent.
 */
export const salesZones: Row[] = [
  { id: 1, zone_name: 'Ahmedabad City', remark: 'Within the ring road' },
  { id: 2, zone_name: 'South Gujarat', remark: 'Surat, Vapi and Navsari' },
  { id: 3, zone_name: 'Saurashtra' },
  { id: 4, zone_name: 'Outside Gujarat' },
];

/**
 * Page sizes and margins are in millimetres, 210 by 297 being A4.
 */
const printFormat = {
  format_name: 'Default',
  format_type: 0,
  orientation: 'P',
  format: 'A4',
  page_width: 210,
  page_height: 297,
  margin_top: 5,
  margin_right: 5,
  margin_bottom: 5,
  margin_left: 10,
  watermark_image: 1,
  watermark_opacity: 0.03,
  watermark_width: 120,
  watermark_height: 45,
};

/**
 * The label's own values must follow the spread to replace the base. Margins of 5 leave 40 by 15
 * of its 50 by 25.
 */
export const printFormats: Row[] = [
  { id: 1, vou_name_s: 'Sale', ...printFormat },
  {
    id: 2,
    vou_name_s: 'StoLoc',
    ...printFormat,
    format_name: 'Shelf label',
    format_type: 1,
    format: 'C',
    page_width: 50,
    page_height: 25,
    margin_left: 5,
    watermark_image: 0,
  },
];
