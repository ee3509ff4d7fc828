/*
 * Sets up the list of purchase quotations, with tabs by stage, a row for each record and the
 * actions to revise, approve, close and reopen. Rows come from documentRow with the revision
 * added, and listScreen turns the description into the screen. As with orders, isUndecided governs
 * editing and deleting.
 */
import { recordPath } from '@/core/record-id';
import { approve } from '@/shared/list/document-approval';
import { documentRow } from '@/shared/list/document-row';
import { isUndecided, reOpen, shortClose, stageTabs } from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { type Quotation, revise, revisionDetail } from '@/shared/list/quotations';
import { revisionHistory } from '@/shared/list/revision-history';
import { PurchaseQuotationForm } from './purchase-document-forms';
import { PurchaseQuotationView } from './purchase-document-views';

/**
 * Common ground of the three status actions. Each spreads it first and then adds its own keys, so
 * approve can put a plain path in place of the function.
 */
const statusChange = {
  document: 'Quotation',
  title: 'Purchase Quotation',
  short: 'quotation',
  // The id comes after 'status' here, while orders append '/status' to the record's path, so the
  // two cannot share one function.
  path: ({ id }: Quotation) => recordPath('purchase-quotations/status', id),
};

export const purchaseQuotationList: ListDescription<Quotation> = {
  title: 'Purchase Quotation',
  moduleCode: 'purchase',
  noun: 'purchase quotation',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by quotation number, vendor, or amount...',
  path: 'purchase-quotations',
  tabs: stageTabs(['pending', 'approved', 'completed', 'closed'], ['tab']),
  permission: 'purchaseQuotation',
  // The revision detail is made from the same record and handed over in a list, because further
  // takes several details.
  row: (quotation) =>
    documentRow(quotation, {
      letters: 'PQ',
      party: 'Vendor',
      further: [revisionDetail(quotation)],
    }),
  canEdit: isUndecided,
  canDelete: isUndecided,
  form: PurchaseQuotationForm,
  view: PurchaseQuotationView,
  voucher: { code: 'PQuot', title: 'Purchase Quotation' },
  actions: [
    revise,
    approve({ ...statusChange, path: 'purchase-quotations', party: 'Vendor' }),
    shortClose({ ...statusChange, tabs: ['approved'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
    revisionHistory({ path: 'purchase-quotations', code: 'PQuot' }),
  ],
};

const PurchaseQuotationList = listScreen(purchaseQuotationList);
export default PurchaseQuotationList;
