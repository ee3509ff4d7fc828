import { toIsoDate, yearStartOf } from '@/core/dates';
import {
  type DecimalInput,
  formatAmount,
  roundToNumber,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import type { RecordId } from '@/core/record-id';
import { plainInr } from '@/core/rupees';
import { quarterPaidOn } from '@/shared/tds-quarters';
import { allocatedTotal, allocateInOrder, roomFor } from '../settlement/allocation';
import { challanText, type TdsTcsChallan } from './challan';

/** A part of a challan that stands for the tax of one invoice. */
export interface ChallanSettlement {
  id: RecordId;
  trans_main_id?: RecordId | null;
  trans_number?: string | null;
  trans_date?: string | null;
  party_name?: string | null;
  settled_amount?: DecimalInput;
}

/** An invoice whose tax has not been paid in full. */
export interface UnsettledTaxInvoice {
  id: RecordId;
  trans_number?: string | null;
  trans_date?: string | null;
  party_name?: string | null;
  tax_amount?: DecimalInput;
  settled_amount?: DecimalInput;
  /** What is open of the tax, where the service says it. */
  pending_amount?: DecimalInput;
}

/** The amounts of the ticked invoices as they stand in their fields, by the invoices' ids. */
export type ChallanAllocation = Readonly<Record<string, string>>;

/** What an allocation is worked out in. */
export interface Limits {
  /** What is left of the challan. */
  remainder: number;
  places: number;
}

/** The allocation after a step. With a warning, it has stayed as it was. */
export interface Outcome {
  allocation: ChallanAllocation;
  warning?: string;
}

/** By so much a total may be exceeded, and no single invoice. */
const tolerance = 0.005;

export function totalSettled(settled: readonly ChallanSettlement[], places: number): number {
  return sumDecimals(
    settled.map(({ settled_amount }) => toNumber(settled_amount)),
    places,
  );
}

export function remainderOf(
  challan: TdsTcsChallan,
  settled: readonly ChallanSettlement[],
  places: number,
): number {
  const left = subtractDecimal(toNumber(challan.net_amount), totalSettled(settled, places), places);
  return Math.max(0, left);
}

export function pendingTaxOfInvoice(
  { pending_amount, tax_amount, settled_amount }: UnsettledTaxInvoice,
  places: number,
): number {
  const pending = pending_amount ?? subtractDecimal(toNumber(tax_amount), toNumber(settled_amount));
  return Math.max(0, roundToNumber(toNumber(pending), places));
}

/** Ticks an invoice with as much of its tax as the challan still pays, or takes the tick away. */
export function toggleInvoiceAllocation(
  invoice: UnsettledTaxInvoice,
  allocation: ChallanAllocation,
  { remainder, places }: Limits,
): Outcome {
  const id = String(invoice.id);
  if (id in allocation) return { allocation: without(id, allocation) };
  const pending = pendingTaxOfInvoice(invoice, places);
  if (pending === 0) return { allocation, warning: 'This invoice has no pending tax amount.' };
  const room = roomFor(id, remainder, allocation, places);
  if (room === 0) {
    return { allocation, warning: 'Voucher settlement amount is already fully allocated.' };
  }
  return { allocation: { ...allocation, [id]: formatAmount(Math.min(pending, room), places) } };
}

/** Takes what is typed for a ticked invoice. An empty field says nothing until it is left. */
export function setInvoiceAllocation(
  invoice: UnsettledTaxInvoice,
  typed: string,
  allocation: ChallanAllocation,
  { remainder, places }: Limits,
): Outcome {
  const id = String(invoice.id);
  const amount = toNumber(typed);
  const pending = pendingTaxOfInvoice(invoice, places);
  if (amount > pending) {
    const most = plainInr(pending, places);
    return { allocation, warning: `Amount cannot exceed invoice pending amount (${most}).` };
  }
  if (subtractDecimal(amount, roomFor(id, remainder, allocation, places)) > tolerance) {
    const most = plainInr(remainder, places);
    return {
      allocation,
      warning: `Total allocated cannot exceed voucher pending settlement (${most}).`,
    };
  }
  const isWhole = roundToNumber(amount, places) === amount;
  return { allocation: { ...allocation, [id]: isWhole ? typed : formatAmount(amount, places) } };
}

/** What remains once the user has left the field of an invoice: without an amount, no tick. */
export function leaveInvoice(
  { id }: UnsettledTaxInvoice,
  allocation: ChallanAllocation,
): ChallanAllocation {
  return toNumber(allocation[id]) > 0 ? allocation : without(String(id), allocation);
}

function without(id: string, { [id]: _, ...others }: ChallanAllocation): ChallanAllocation {
  return others;
}

export function isAllAllocated(
  invoices: readonly UnsettledTaxInvoice[],
  allocation: ChallanAllocation,
): boolean {
  return invoices.length > 0 && invoices.every(({ id }) => toNumber(allocation[id]) > 0);
}

/** Fills the invoices in their order, whatever was chosen before; a second time clears them. */
export function autoAllocateChallan(
  invoices: readonly UnsettledTaxInvoice[],
  allocation: ChallanAllocation,
  { remainder, places }: Limits,
): ChallanAllocation {
  if (isAllAllocated(invoices, allocation)) return {};
  const candidates = invoices.map((invoice) => ({
    id: String(invoice.id),
    open: pendingTaxOfInvoice(invoice, places),
  }));
  const chosen = Object.entries(allocateInOrder(remainder, candidates, places));
  return Object.fromEntries(chosen.map(([id, amount]) => [id, formatAmount(amount, places)]));
}

/** Why an allocation cannot be saved. */
export function settlementRefusal(
  allocation: ChallanAllocation,
  { remainder, places }: Limits,
): string | undefined {
  const total = allocatedTotal(allocation, places);
  if (total <= 0) return 'Please select at least one unsettled invoice to settle.';
  if (subtractDecimal(total, remainder) <= tolerance) return undefined;
  const [selected, most] = [total, remainder].map((amount) => plainInr(amount, places));
  return `Total allocated settlement (${selected}) cannot exceed remaining voucher settlement amount (${most}).`;
}

export interface VoucherSettlementRequest {
  vou_name_s: string;
  /** The amounts of the chosen invoices, by their ids. */
  itemData: Record<string, number>;
}

/** What is sent for the chosen invoices. */
export function itemDataOf(allocation: ChallanAllocation): VoucherSettlementRequest['itemData'] {
  const amounts = Object.entries(allocation).map(([id, amount]) => [id, toNumber(amount)] as const);
  return Object.fromEntries(amounts.filter(([, amount]) => amount > 0));
}

export interface SettlementPeriod {
  from: string;
  to: string;
}

/**
 * The invoices that a challan may have paid: up to its date, from the April of the open year, of its own or
 * of its quarter, whichever is earliest.
 */
export function settlementPeriod(challan: TdsTcsChallan, openYearStart: string): SettlementPeriod {
  const to = toIsoDate(challan.trans_date, true);
  const [from = to] = [openYearStart, to, quarterStart(challan, to)].map(yearStartOf).sort();
  return { from, to };
}

const firstMonths: Readonly<Record<string, string>> = { Q1: '04', Q2: '07', Q3: '10', Q4: '01' };

function quarterStart(challan: TdsTcsChallan, paid: string): string | undefined {
  const month = firstMonths[challanText(challan, 'quarter')];
  return month ? quarterPaidOn(paid, { start: `${paid.slice(0, 4)}-${month}-01` }).start : paid;
}
