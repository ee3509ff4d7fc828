/*
 * Describes the list of purchase enquiries and has listScreen make the default export from it. The
 * tabs narrow the rows by parameters sent to the service, while the badge of a row is worked out
 * here from the enquiry's own status fields. Form, view and follow-ups of an enquiry are tied in
 * from their own modules.
 */
import { textOf } from '@/core/answers';
import { followUps } from '@/shared/follow-ups/follow-ups';
import { documentRow } from '@/shared/list/document-row';
import { isApproved, type ListedDocument, stageTabs } from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListRow, ListTab } from '@/shared/list/list-description';
import { enquiryLog } from '@/shared/list/list-texts';
import { PurchaseEnquiryForm } from './purchase-document-forms';
import { PurchaseEnquiryView } from './purchase-document-views';
import { purchaseFollowUps } from './purchase-follow-ups';

/**
 * Adds to the shared fields the one that enquiryBadge needs besides them.
 */
interface Enquiry extends ListedDocument {
  /**
   * May come as text or be absent; absent and null count as 0.
   */
  item_status?: number | string | null;
}

/** Here the service takes the stage by its name and by its place. */
const stages = stageTabs(['pending', 'confirmed', 'completed', 'closed'], ['tab']).map(
  (stage, status): ListTab => ({ ...stage, params: { ...stage.params, status: String(status) } }),
);

export const purchaseEnquiryList: ListDescription<Enquiry> = {
  title: 'Purchase Enquiry',
  moduleCode: 'purchase',
  noun: 'purchase enquiry',
  texts: { loadFailed: 'Failed to load purchase enquiries:', log: enquiryLog },
  noticeDuration: 2000,
  searchPlaceholder: 'Search by enquiry number or vendor...',
  path: 'purchase-enquiries',
  tabs: [{ value: 'all', label: 'All', showsNew: true }, ...stages],
  permission: 'purchaseEnquiry',
  // The badge and title come after documentRow, so they win over whatever it gives under the same
  // names. An enquiry 7 without a number is titled 'ENQ #7'.
  row: (enquiry) => ({
    ...documentRow(enquiry, { letters: 'PEnq', party: 'Vendor', hasAmounts: false }),
    ...enquiryBadge(enquiry),
    title: textOf(enquiry.trans_number) || `ENQ #${enquiry.id}`,
  }),
  // Neither changing nor deleting depends on the stage here, so a closed enquiry is not held back
  // by its status.
  canEdit: () => true,
  canDelete: () => true,
  form: PurchaseEnquiryForm,
  view: PurchaseEnquiryView,
  voucher: { code: 'PurEnq', title: 'Purchase Enquiry' },
  actions: [followUps(purchaseFollowUps)],
};

const PurchaseEnquiryList = listScreen(purchaseEnquiryList);
export default PurchaseEnquiryList;

/**
 * The numbers of trans_status are not the places of the tabs: 1 is completed here, while the tab
 * of that name stands at place 2. The order of the tests matters, since the last step takes
 * whatever the first two left.
 */
function enquiryBadge(enquiry: Enquiry): Pick<ListRow, 'badge' | 'badgeColor'> {
  const status = Number(enquiry.trans_status ?? 0);
  if (status === 2 || status === 3) return { badge: 'Closed', badgeColor: 'medium' };
  if (status === 1) return { badge: 'Completed', badgeColor: 'success' };
  // Confirmed needs an approval and zeros in both statuses. A status that is not known, such as 4,
  // therefore ends as Pending.
  const isConfirmed = status === 0 && Number(enquiry.item_status ?? 0) === 0 && isApproved(enquiry);
  return isConfirmed
    ? { badge: 'Confirmed', badgeColor: 'primary' }
    : { badge: 'Pending', badgeColor: 'warning' };
}
