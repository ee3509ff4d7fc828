/*
 * Describes the list of sales quotations and turns that description into a screen. Rows, rights
 * and actions all work on the same `Quotation` record, and the stage names in `tabs` are used
 * again by the actions that move a quotation between stages.
 */
import { recordPath } from '@/core/record-id';
import { approve } from '@/shared/list/document-approval';
import { documentRow } from '@/shared/list/document-row';
import { isUndecided, reOpen, shortClose, stageTabs } from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { type Quotation, revise, revisionDetail } from '@/shared/list/quotations';
import { revisionHistory } from '@/shared/list/revision-history';
import { SalesQuotationForm } from './sales-document-forms';
import { SalesQuotationView } from './sales-document-views';

/**
 * Shared by the approve, short-close and re-open actions. Approving puts the plain
 * `sales-quotations` path in place of this one, so the status path serves only the other two.
 */
const statusChange = {
  document: 'Quotation',
  title: 'Sales Quotation',
  short: 'quotation',
  path: ({ id }: Quotation) => recordPath('sales-quotations/status', id),
};

/**
 * Editing and deleting follow one rule, `isUndecided`. The tab names given to `shortClose` and
 * `reOpen` are plain strings that have to match those in `stageTabs`.
 */
export const salesQuotationList: ListDescription<Quotation> = {
  title: 'Sales Quotation',
  moduleCode: 'sales',
  noun: 'sales quotation',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by quotation number, party, or amount...',
  path: 'sales-quotations',
  tabs: stageTabs(['pending', 'approved', 'completed', 'closed']),
  permission: 'salesQuotation',
  row: (quotation) =>
    documentRow(quotation, {
      letters: 'SQ',
      party: 'Party',
      further: [revisionDetail(quotation)],
    }),
  canEdit: isUndecided,
  canDelete: isUndecided,
  form: SalesQuotationForm,
  view: SalesQuotationView,
  voucher: { code: 'SQuot', title: 'Sales Quotation' },
  actions: [
    revise,
    approve({ ...statusChange, path: 'sales-quotations', party: 'Customer / Party' }),
    shortClose({ ...statusChange, tabs: ['approved'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
    revisionHistory({ path: 'sales-quotations', code: 'SQuot' }),
  ],
};

/**
 * Made once at module level, so the component keeps its identity between renders.
 */
const SalesQuotationList = listScreen(salesQuotationList);
export default SalesQuotationList;
