import { toNumber } from '@/core/decimal';
import { isRecord } from '@/core/json';

export const gstChallanHeads = ['igst', 'cgst', 'sgst', 'cess'] as const;
export const gstChallanColumns = ['amount', 'interest', 'penalty', 'fees', 'other'] as const;

export type GstChallanHead = (typeof gstChallanHeads)[number];
export type GstChallanColumn = (typeof gstChallanColumns)[number];

/** A cell for each tax and each kind of amount. */
export type ChallanCells<Cell> = Readonly<
  Record<GstChallanHead, Readonly<Record<GstChallanColumn, Cell>>>
>;

/** The amounts of a challan as typed. */
export type GstChallanGrid = ChallanCells<string>;

const emptyRow = { amount: '', interest: '', penalty: '', fees: '', other: '' };

export const emptyGstChallanGrid: GstChallanGrid = {
  igst: emptyRow,
  cgst: emptyRow,
  sgst: emptyRow,
  cess: emptyRow,
};

/** The ledgers of a new firm, for each cell that the firm's own ledgers do not name. */
export const gstChallanDefaultLedgers: ChallanCells<number> = {
  igst: { amount: 85, interest: 87, penalty: 89, fees: 86, other: 88 },
  cgst: { amount: 90, interest: 92, penalty: 94, fees: 91, other: 93 },
  sgst: { amount: 95, interest: 97, penalty: 99, fees: 96, other: 98 },
  cess: { amount: 100, interest: 102, penalty: 104, fees: 101, other: 103 },
};

/** Whether bills are settled against a TDS or TCS challan, given as its record or its list row. */
export function isBillSettled(challan: unknown): boolean {
  if (!isRecord(challan)) return false;
  const record = isRecord(challan.raw) ? challan.raw : challan;
  return toNumber(record.settled_amount) > 0;
}
