/** What a scanned bill becomes, as the service knows it. */
export type ScannedVoucher = 'PInv' | 'Exp';

/** How the scanner speaks of it. */
export const voucherWords: Record<ScannedVoucher, { bill: string; voucher: string }> = {
  PInv: { bill: 'Purchase Invoice', voucher: 'Purchase Invoice' },
  Exp: { bill: 'Expense Bill', voucher: 'Expense' },
};
