/** The documents and vouchers by the code that the service files them under (`vou_name_s`). */
export const voucherTypeCodes: readonly { code: string; name: string }[] = [
  { code: 'PurInv', name: 'Purchase Invoice' },
  { code: 'SEnq', name: 'Sales Enquiry' },
  { code: 'SQuot', name: 'Sales Quotation' },
  { code: 'SOrd', name: 'Sales Order' },
  { code: 'Sale', name: 'Sales Invoice' },
  { code: 'PurEnq', name: 'Purchase Enquiry' },
  { code: 'PQuot', name: 'Purchase Quotation' },
  { code: 'POrd', name: 'Purchase Order' },
  { code: 'StoLoc', name: 'Store Location' },
  { code: 'Grn', name: 'GRN' },
  { code: 'Dchl', name: 'Delivery Challan' },
  { code: 'StJrnl', name: 'Stock Journal' },
  { code: 'DN', name: 'Debit Note' },
  { code: 'CN', name: 'Credit Note' },
  { code: 'GExp', name: 'GST Expense' },
  { code: 'GInc', name: 'GST Income' },
  { code: 'BCRct', name: 'Payment Voucher' },
  { code: 'ConBook', name: 'Container Booking' },
  { code: 'ExpPck', name: 'Packing List' },
  { code: 'ComInv', name: 'Commercial Invoice' },
  { code: 'ShipIns', name: 'Shipping Instruction' },
  { code: 'Jrnl', name: 'Journal Entry' },
  { code: 'BCGSTPmt', name: 'GST Payment' },
  { code: 'TCSPmt', name: 'TDS/TCS Payment' },
];

/**
 * The same array under a second name, not a copy, so a row added to the table above shows up in
 * both lists.
 */
export const printFormatVoucherCodes = voucherTypeCodes;

/** A code that is not in the table stands for itself. */
export function voucherTypeName(code: string): string {
  // The match is exact, case included, and the first hit wins: 'Grn' gives 'GRN', while 'grn'
  // finds no row and comes back as 'grn'. An empty code comes back empty in the same way, so the
  // caller gets a text for whatever text it passes.
  return voucherTypeCodes.find((type) => type.code === code)?.name ?? code;
}
