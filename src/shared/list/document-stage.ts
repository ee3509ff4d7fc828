import { archiveOutline, refreshOutline } from 'ionicons/icons';
import { apiClient } from '@/core/api-client';
import type { RecordId } from '@/core/record-id';
import { capitalised } from '../wording';
import type { ListAction, ListRow, ListTab } from './list-description';
import { recordNumber } from './list-texts';

/** How far a document from enquiry to challan has come, as the service's lists tell it. */
export interface DocumentState {
  trans_status?: number | string | null;
  approve_by?: number | string | null;
}

/** What a list tells of every such document. */
export interface ListedDocument extends DocumentState {
  id: RecordId;
  trans_number?: string | number | null;
  trans_date?: string | null;
  party_name?: string | null;
  net_amount?: number | string | null;
  tax_amount?: number | string | null;
  prepared_by?: string | null;
}

/** A tab for each stage, the first one for new documents. The service takes the stage by these names. */
export function stageTabs(
  stages: readonly string[],
  names: readonly string[] = ['tab', 'status'],
): readonly ListTab[] {
  return stages.map((stage, at) => ({
    value: stage,
    label: capitalised(stage),
    params: Object.fromEntries(names.map((name) => [name, stage])),
    showsNew: at === 0,
  }));
}

export function isApproved({ approve_by: approver }: DocumentState): boolean {
  return Number(approver) > 0;
}

/** Whether a document can still be changed and deleted: after its approval others rely on it. */
export function isUndecided(document: DocumentState, tab: string): boolean {
  return tab === 'pending' && !isApproved(document);
}

/** The same of goods that are on their way, which nobody approves. */
export function isUnfinished({ trans_status }: DocumentState, tab: string): boolean {
  return tab === 'pending' && Number(trans_status ?? 0) === 0;
}

/** The badge of documents that are approved before they are used. */
export function approvalBadge(document: DocumentState): Pick<ListRow, 'badge' | 'badgeColor'> {
  switch (String(document.trans_status ?? 0)) {
    case '0':
      if (isApproved(document)) return { badge: 'Approved', badgeColor: 'success' };
      break;
    case '1':
      return { badge: 'Completed', badgeColor: 'primary' };
    case '2':
    case '3':
      return { badge: 'Closed', badgeColor: 'medium' };
  }
  return { badge: 'Pending', badgeColor: 'warning' };
}

interface StatusChange<R extends object> {
  tabs: readonly string[];
  /** In the question: "Sales Order". */
  document: string;
  /** In the results, where they name it otherwise: "Sales Order short closed successfully!". */
  title: string;
  /** In a failure: "Failed to short close order." */
  short: string;
  path: (record: R) => string;
}

/** Ends a document of which the rest will never come. */
export function shortClose<R extends object>(change: StatusChange<R>): ListAction<R> {
  return statusAction(change, {
    text: 'Short Close',
    icon: archiveOutline,
    verb: 'short close',
    done: 'short closed',
    status: 2,
    danger: true,
  });
}

export function reOpen<R extends object>(change: StatusChange<R>): ListAction<R> {
  return statusAction(change, {
    text: 'Re-Open',
    icon: refreshOutline,
    verb: 're-open',
    done: 're-opened',
    status: 0,
  });
}

function statusAction<R extends object>(
  { tabs, document, title, short, path }: StatusChange<R>,
  wording: {
    text: string;
    icon: string;
    verb: string;
    done: string;
    status: number;
    danger?: boolean;
  },
): ListAction<R> {
  const { text, icon, verb, done, status, danger } = wording;
  return {
    text,
    icon,
    tabs,
    right: 'modify',
    question: {
      title: `Confirm ${text}`,
      message: (record) =>
        `Are you sure you want to ${verb} this ${document} #${recordNumber(record)}?`,
      action: text,
      danger,
      request: (record) => apiClient.post(path(record), { trans_status: status }),
      done: `${title} ${done} successfully!`,
      failed: `Failed to ${verb} ${short}.`,
      log: `${capitalised(verb)} ${short} error:`,
    },
  };
}
