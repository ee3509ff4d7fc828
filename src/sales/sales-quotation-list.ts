import { gitBranchOutline } from 'ionicons/icons';
import { formatDate } from '@/core/dates';
import { recordPath } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import { approve } from '@/shared/list/document-approval';
import {
  approvalBadge,
  isApproved,
  type ListedDocument,
  reOpen,
  shortClose,
} from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import { formOf, type ListDescription, viewOf } from '@/shared/list/list-description';
import { capitalised } from '@/shared/list/list-texts';
import { revisionHistory } from '@/shared/list/revision-history';
import { SalesQuotationForm } from './sales-document-forms';
import { SalesQuotationView } from './sales-document-views';

export interface Quotation extends ListedDocument {
  quote_rev_no?: number | string | null;
}

const statusTabs = ['pending', 'approved', 'completed', 'closed'].map((status) => ({
  value: status,
  label: capitalised(status),
  params: { tab: status, status },
  showsNew: status === 'pending',
}));

const statusChange = {
  document: 'Quotation',
  title: 'Sales Quotation',
  short: 'quotation',
  path: ({ id }: Quotation) => recordPath('sales-quotations/status', id),
};

const isOpenToChanges = (quotation: Quotation, tab: string) =>
  tab === 'pending' && !isApproved(quotation);

export const salesQuotationList: ListDescription<Quotation> = {
  title: 'Sales Quotation',
  moduleCode: 'sales',
  noun: 'sales quotation',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by quotation number, party, or amount...',
  path: 'sales-quotations',
  tabs: statusTabs,
  permission: 'salesQuotation',
  row(quotation) {
    const { id, trans_number: number, party_name: party } = quotation;
    const date = formatDate(quotation.trans_date);
    const amount = formatInr(quotation.net_amount);
    return {
      title: number || `SQ #${id}`,
      subtitle: party || 'Party',
      amount,
      date,
      ...approvalBadge(quotation),
      details: [
        { label: 'SQ. No.', value: number || '-' },
        { label: 'Rev No.', value: String(quotation.quote_rev_no || 0) },
        { label: 'Date', value: date },
        { label: 'Party', value: party || '-' },
        { label: 'Tax Amount', value: formatInr(quotation.tax_amount) },
        { label: 'Net Amount', value: amount },
        { label: 'Prepared By', value: quotation.prepared_by || 'ADMIN' },
      ],
    };
  },
  canEdit: isOpenToChanges,
  canDelete: isOpenToChanges,
  form: formOf(SalesQuotationForm, 'quotationId'),
  view: viewOf(SalesQuotationView, 'quotationId'),
  voucher: { code: 'SQuot', title: 'Sales Quotation' },
  actions: [
    {
      text: 'Revise Quotation',
      icon: gitBranchOutline,
      tabs: ['pending'],
      right: 'modify',
      when: (quotation) => !isApproved(quotation),
      run: (quotation, list) => list.openForm(quotation, { isRevision: true }),
    },
    approve({
      path: 'sales-quotations',
      title: 'Sales Quotation',
      short: 'quotation',
      party: 'Customer / Party',
    }),
    shortClose({ ...statusChange, tabs: ['approved'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
    revisionHistory({ path: 'sales-quotations', code: 'SQuot' }),
  ],
};

export default listScreen(salesQuotationList);
