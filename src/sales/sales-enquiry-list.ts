/*
 * Describes the list of sales enquiries as data and has listScreen turn it into the screen
 * exported by default. documentRow shapes each record into a row, isUndecided rules both editing
 * and deletion, and salesFollowUps supplies the extra action on an enquiry. The description is
 * exported as well, apart from the screen made of it.
 */
import { textOf } from '@/core/answers';
import { followUps } from '@/shared/follow-ups/follow-ups';
import { documentRow } from '@/shared/list/document-row';
import { isUndecided, type ListedDocument, stageTabs } from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { enquiryLog } from '@/shared/list/list-texts';
import { SalesEnquiryForm } from './sales-document-forms';
import { SalesEnquiryView } from './sales-document-views';
import { salesFollowUps } from './sales-follow-ups';

export const salesEnquiryList: ListDescription<ListedDocument> = {
  title: 'Sales Enquiry',
  moduleCode: 'sale',
  noun: 'sales enquiry',
  texts: {
    loadFailed: 'Failed to load sales enquiries:',
    log: enquiryLog,
  },
  noticeDuration: 2000,
  searchPlaceholder: 'Search by enquiry number or customer...',
  path: 'sales-enquiries',
  tabs: stageTabs(['pending', 'confirmed', 'completed', 'closed'], ['tab']),
  permission: 'salesEnquiry',
  // The title comes after the spread, so it replaces one from documentRow. Enquiry 12 without a
  // trans_number is titled "ENQ #12".
  row: (enquiry) => ({
    ...documentRow(enquiry, { letters: 'SEnq', party: 'Customer', hasAmounts: false }),
    title: textOf(enquiry.trans_number) || `ENQ #${enquiry.id}`,
  }),
  canEdit: isUndecided,
  canDelete: isUndecided,
  form: SalesEnquiryForm,
  view: SalesEnquiryView,
  voucher: { code: 'SEnq', title: 'Sales Enquiry' },
  actions: [followUps(salesFollowUps)],
};

const SalesEnquiryList = listScreen(salesEnquiryList);
export default SalesEnquiryList;
