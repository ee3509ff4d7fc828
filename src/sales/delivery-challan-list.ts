/*
 * Describes the list of delivery challans and makes its screen from that description. Rows, form,
 * view and the two status actions all work on the same listed record, and a challan can be edited
 * or deleted while isUnfinished allows it.
 */
import { recordPath } from '@/core/record-id';
import { documentRow } from '@/shared/list/document-row';
import {
  isUnfinished,
  type ListedDocument,
  reOpen,
  shortClose,
  stageTabs,
} from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { DeliveryChallanForm } from './sales-document-forms';
import { DeliveryChallanView } from './sales-document-views';

/** Nobody approves a challan, whatever its record says. */
const unapproved = { approve_by: 0 };

const statusChange = {
  document: 'Delivery Challan',
  title: 'Delivery Challan',
  short: 'challan',
  // Closing and reopening share this address and differ in the tabs that offer them.
  path: ({ id }: ListedDocument) => `${recordPath('delivery-challans', id)}/status`,
};

export const deliveryChallanList: ListDescription<ListedDocument> = {
  title: 'Delivery Challan',
  moduleCode: 'sale',
  noun: 'delivery challan',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by DC number or customer...',
  path: 'delivery-challans',
  tabs: stageTabs(['pending', 'completed', 'closed']),
  permission: 'deliveryChallan',
  // The override is spread last, so a record with approve_by 5 is shown with 0 and keeps the badge
  // "Pending".
  row: (challan) =>
    documentRow(
      { ...challan, ...unapproved },
      { letters: 'DC', party: 'Customer', hasAmounts: false },
    ),
  canEdit: isUnfinished,
  canDelete: isUnfinished,
  form: DeliveryChallanForm,
  view: DeliveryChallanView,
  voucher: { code: 'Dchl', title: 'Delivery Challan' },
  actions: [
    shortClose({ ...statusChange, tabs: ['pending'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
  ],
};

const DeliveryChallanList = listScreen(deliveryChallanList);
export default DeliveryChallanList;
