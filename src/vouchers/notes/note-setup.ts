import { textOf } from '@/core/answers';
import { fyShortLabel } from '@/shared/code-tables/numbering';
import { purchaseSide, salesSide, type TaxSide } from '@/shared/code-tables/tax-classes';

export type NoteType = 'credit' | 'debit';

export interface NoteSetup {
  title: string;
  /** The voucher code until the service names one. */
  shortLabel: string;
  /** The number prefix until the service gives one. */
  defaultPrefix: (financialYear?: string) => string;
  formDataEndpoint: string;
  apiEndpoint: string;
  orderTypes: readonly string[];
  defaultOrderType: string;
  /** Only the lines of a return move stock. */
  returnOrderType: string;
  defaultPartyCreateCategory: number;
}

export const noteSetup: Readonly<Record<NoteType, NoteSetup>> = {
  credit: {
    title: 'Credit Note',
    shortLabel: 'CN',
    defaultPrefix: (financialYear) => `CN/${fyShortLabel(financialYear)}/`,
    formDataEndpoint: 'form-data/credit-note',
    apiEndpoint: 'credit-notes',
    orderTypes: ['Decrease Sales', 'Sales Return', 'Increase Purchase'],
    defaultOrderType: 'Decrease Sales',
    returnOrderType: 'Sales Return',
    defaultPartyCreateCategory: 1,
  },
  debit: {
    title: 'Debit Note',
    shortLabel: 'DN',
    defaultPrefix: (financialYear) => `DN/${fyShortLabel(financialYear)}/`,
    formDataEndpoint: 'form-data/debit-note',
    apiEndpoint: 'debit-notes',
    orderTypes: ['Decrease Purchase', 'Purchase Return', 'Increase Sales'],
    defaultOrderType: 'Decrease Purchase',
    returnOrderType: 'Purchase Return',
    defaultPartyCreateCategory: 2,
  },
};

/** The side whose tax classes a note uses: a note that raises the other side's amounts uses that. */
export function noteSide(noteType: NoteType, orderType: string): TaxSide {
  if (noteType === 'credit') return orderType === 'Increase Purchase' ? purchaseSide : salesSide;
  return orderType === 'Increase Sales' ? salesSide : purchaseSide;
}

/** GST expenses and incomes are booked on ledgers, and so is a note that corrects one of them. */
export function isLedgerVoucher(voucherCode: unknown): boolean {
  return ['GEXP', 'GINC'].includes(textOf(voucherCode).toUpperCase());
}

export type NoteViewType = NoteType | 'gst-expense' | 'gst-income';

export interface NoteViewSetup {
  title: string;
  endpoint: string;
  voucherCode: string;
}

export const noteViewTypes: Readonly<Record<NoteViewType, NoteViewSetup>> = {
  credit: { title: 'Credit Note', endpoint: 'credit-notes', voucherCode: 'CN' },
  debit: { title: 'Debit Note', endpoint: 'debit-notes', voucherCode: 'DN' },
  'gst-expense': { title: 'GST Expense', endpoint: 'gst-expense', voucherCode: 'GExp' },
  'gst-income': { title: 'GST Income', endpoint: 'gst-income', voucherCode: 'GInc' },
};

export interface NoteListSetup extends NoteViewSetup {
  moduleCode: string;
  /** The document type of the e-invoice and e-way bill calls. */
  ebillDocType: string;
  numberLabel: string;
  typeLabel: string;
  dateLabel: string;
  searchPlaceholder: string;
  orderTypes: readonly string[];
}

export const noteListSetup: Readonly<Record<NoteType, NoteListSetup>> = {
  credit: {
    ...noteViewTypes.credit,
    moduleCode: 'credit-note',
    ebillDocType: 'CRN',
    numberLabel: 'CN. No.',
    typeLabel: 'CN. Type',
    dateLabel: 'CN. Date',
    searchPlaceholder: 'Search credit notes...',
    orderTypes: noteSetup.credit.orderTypes,
  },
  debit: {
    ...noteViewTypes.debit,
    moduleCode: 'debit-note',
    ebillDocType: 'DBN',
    numberLabel: 'DN. No.',
    typeLabel: 'DN. Type',
    dateLabel: 'DN. Date',
    searchPlaceholder: 'Search debit notes...',
    orderTypes: noteSetup.debit.orderTypes,
  },
};
