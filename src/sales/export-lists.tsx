/*
 * Makes a list screen without records for each export document, differing in title and module
 * code.
 */
import { TransactionList } from '@/shared/list/TransactionList';

/** Export documents, of which the service keeps no records yet. */
function emptyList(title: string, moduleCode: string) {
  return () => <TransactionList title={title} moduleCode={moduleCode} items={noRecords} />;
}

/**
 * One array serves every render of these lists, so their items keep the same identity.
 */
const noRecords: [] = [];

export const ContainerBookingList = emptyList('Container Booking', 'container');
export const PackingListList = emptyList('Packing List', 'packing-list');
export const CommercialInvoiceList = emptyList('Commercial Invoice', 'commercial-invoice');
export const ShippingInstructionList = emptyList('Shipping Instruction', 'shipping-instruction');
