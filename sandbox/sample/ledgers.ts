/*
 * Defines the ledgers of the sample firm and turns them into rows of the same table that holds
 * customers and suppliers. Short definitions pass through ledgerRow, which fills the remaining
 * columns from plainParty; one list holds what every firm has, the other adds the firm's own.
 * Opening balances are kept apart and are put on the rows by withOpeningBalances, which works out
 * the owners' capital from the other balances and the opening stock. Throughout, credits are above
 * zero and debits below.
 */
import { multiplyDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import {
  gstChallanColumns,
  gstChallanDefaultLedgers,
  gstChallanHeads,
} from '@/shared/code-tables/tax-payments';
import type { Tables } from '../books';
import type { PartyRow } from './parties';

/** Ledgers that vouchers reach without naming them. Every firm has them, under the same ids. */
export const ledgerIds = {
  cash: 38,
  freight: 41,
  roundOff: 42,
  sales: 47,
  purchase: 48,
  profitAndLoss: 49,
  stock: 50,
  suspense: 51,
} as const;

/** Where the taxes of a document go, by its side: 1 purchase, 2 sales. */
export const taxLedgerIds = {
  1: { cgst_amount: 67, sgst_amount: 68, igst_amount: 69, cess_amount: 71 },
  2: { cgst_amount: 62, sgst_amount: 63, igst_amount: 64, cess_amount: 66 },
} as const;

/**
 * The short form of a ledger; ledgerRow turns what is left out into an empty text or zero.
 */
interface Ledger {
  id: number;
  name: string;
  groupId: number;
  /** The kind of a tax ledger. */
  taxType?: string;
  rate?: number;
  systemCode?: string;
}

const dutiesAndTaxes = 28;

/**
 * GST ledgers share group and tax type, so that only id, name and system code differ.
 */
const gst = (id: number, name: string, systemCode: string): Ledger => ({
  id,
  name,
  groupId: dutiesAndTaxes,
  taxType: 'GST',
  systemCode,
});

/**
 * These names are more than labels: the sample journals look up 'CGST Tax' and 'SGST Tax', which
 * are joined from a head and a column here.
 */
const headNames = { igst: 'IGST', cgst: 'CGST', sgst: 'SGST', cess: 'GST Cess' };
const columnNames = {
  amount: 'Tax',
  interest: 'Interest',
  penalty: 'Penalty',
  fees: 'Fees',
  other: 'Other',
};
/**
 * Put between CL and ACC, so interest on IGST becomes CLIGSTINTACC. The tax itself adds nothing:
 * CLIGSTACC.
 */
const headCodes = { igst: 'IGST', cgst: 'CGST', sgst: 'SGST', cess: 'GSTCESS' };
const columnCodes = { amount: '', interest: 'INT', penalty: 'PENA', fees: 'FEES', other: 'OTH' };

/** What has been paid to the government lies here until it is set off. */
const cashLedgers = gstChallanHeads.flatMap((head) =>
  gstChallanColumns.map((column) =>
    gst(
      gstChallanDefaultLedgers[head][column],
      `${headNames[head]} ${columnNames[column]}`,
      `CL${headCodes[head]}${columnCodes[column]}ACC`,
    ),
  ),
);

/**
 * Ids 65, 70 and 72 to 74 are written out because taxLedgerIds has no entry for them. The others
 * come from the shared constants, so that postings and ledgers cannot drift apart.
 */
const systemLedgers: Ledger[] = [
  { id: ledgerIds.cash, name: 'Cash', groupId: 24 },
  { id: ledgerIds.freight, name: 'Freight Outward', groupId: 13 },
  { id: ledgerIds.roundOff, name: 'Round Off', groupId: 13 },
  { id: ledgerIds.sales, name: 'Sales', groupId: 9 },
  { id: ledgerIds.purchase, name: 'Purchase', groupId: 8 },
  { id: ledgerIds.profitAndLoss, name: 'Profit & Loss A/c', groupId: 16 },
  { id: ledgerIds.stock, name: 'Stock in Hand', groupId: 25 },
  { id: ledgerIds.suspense, name: 'Suspense A/c', groupId: 15 },
  gst(taxLedgerIds[2].cgst_amount, 'CGST Output', 'CGSTOPACC'),
  gst(taxLedgerIds[2].sgst_amount, 'SGST Output', 'SGSTOPACC'),
  gst(taxLedgerIds[2].igst_amount, 'IGST Output', 'IGSTOPACC'),
  gst(65, 'UTGST Output', 'UTGSTOPACC'),
  gst(taxLedgerIds[2].cess_amount, 'CESS Output', 'CESSOPACC'),
  gst(taxLedgerIds[1].cgst_amount, 'CGST Input', 'CGSTIPACC'),
  gst(taxLedgerIds[1].sgst_amount, 'SGST Input', 'SGSTIPACC'),
  gst(taxLedgerIds[1].igst_amount, 'IGST Input', 'IGSTIPACC'),
  gst(70, 'UTGST Input', 'UTGSTIPACC'),
  gst(taxLedgerIds[1].cess_amount, 'CESS Input', 'CESSIPACC'),
  gst(72, 'CGST Input (Reverse Charge)', 'CGSTIPRCMACC'),
  gst(73, 'SGST Input (Reverse Charge)', 'SGSTIPRCMACC'),
  gst(74, 'IGST Input (Reverse Charge)', 'IGSTIPRCMACC'),
  ...cashLedgers,
];

/**
 * Exported ids are those that other modules refer to; the rest are named because the opening
 * balances below need them too.
 */
export const currentAccount = 39;
export const tdsLedger = 43;
export const tcsLedger = 45;
export const gstPayable = 46;
export const savingsAccount = 61;
const furniture = 54;
const van = 55;
const vanLoan = 59;
const owners = { meera: 52, karan: 53 };

/**
 * Their ids fill gaps between those of the system ledgers, and no id may occur in both lists,
 * since sampleLedgers joins them.
 */
const firmsOwnLedgers: Ledger[] = [
  { id: currentAccount, name: 'Bank - Current Account', groupId: 23 },
  { id: 40, name: 'Office Rent', groupId: 13 },
  { id: tdsLedger, name: 'TDS on Contractors', groupId: dutiesAndTaxes, taxType: 'TDS', rate: 2 },
  { id: 44, name: 'TDS on Purchase of Goods', groupId: dutiesAndTaxes, taxType: 'TDS', rate: 0.1 },
  { id: tcsLedger, name: 'TCS on Sales', groupId: dutiesAndTaxes, taxType: 'TCS', rate: 0.1 },
  { id: gstPayable, name: 'GST Payable', groupId: dutiesAndTaxes, taxType: 'GST' },
  { id: owners.meera, name: 'Capital - Meera Shah', groupId: 1 },
  { id: owners.karan, name: 'Capital - Karan Bhatt', groupId: 1 },
  { id: furniture, name: 'Office Furniture', groupId: 4 },
  { id: van, name: 'Delivery Van', groupId: 32 },
  { id: 56, name: 'Depreciation', groupId: 13 },
  { id: 57, name: 'Interest Received', groupId: 12 },
  { id: 58, name: 'Interest Paid', groupId: 13 },
  { id: vanLoan, name: 'Delivery Van Loan', groupId: 21 },
  { id: 60, name: 'TDS Receivable', groupId: 7 },
  { id: savingsAccount, name: 'Bank - Savings Account', groupId: 23 },
  // Taken over from older books: nobody would be offered this group for a ledger today.
  { id: 105, name: 'Staff Advances', groupId: 27 },
];

/** A party without any of the fields that most of them leave empty. */
export const plainParty = {
  party_website: '',
  tin_reg_date: null,
  currency: 'INR',
  country_id: 101,
  village_name: '',
  credit_limit: 0,
  distance: null,
  sales_executive: null,
  sales_zone_id: null,
  price_structure_id: null,
  tax_type: '',
  tds_applicable: 'NO',
  tds_per: 0,
  tds_limit: 0,
  tds_acc_id: 0,
  tds_class_id: 0,
  tcs_applicable: 'NO',
  tcs_per: 0,
  tcs_limit: 0,
  op_balance: 0,
  balance_type: -1,
};

/**
 * The code counts from the cash ledger: id 38 becomes L001 and id 105 becomes L068. plainParty is
 * spread first so that the ledger's own tax type and rate replace its defaults; the rate goes to
 * tds_per even for a TCS ledger.
 */
function ledgerRow({ id, name, groupId, taxType = '', rate = 0, systemCode = '' }: Ledger) {
  return {
    ...plainParty,
    id,
    party_category: 4,
    party_code: `L${String(id - ledgerIds.cash + 1).padStart(3, '0')}`,
    party_name: name,
    contact_person: '',
    party_mobile: '',
    registration_type: 4,
    tin_no: '',
    pan_no: '',
    group_id: groupId,
    state_id: 4030,
    district_name: '',
    city: '',
    party_address: 'N/A',
    party_pincode: '000000',
    credit_days: 0,
    tax_type: taxType,
    tds_per: rate,
    system_code: systemCode,
  };
}

/** What a new firm finds on its first day. */
export const everyFirmsLedgers: PartyRow[] = systemLedgers.map(ledgerRow);

/**
 * Sorting by id mixes the two lists. It works on a new array, so systemLedgers keeps its order.
 */
export const sampleLedgers: PartyRow[] = [...systemLedgers, ...firmsOwnLedgers]
  .sort((a, b) => a.id - b.id)
  .map(ledgerRow);

/** What the firm had and owed when its books began. */
const openingBalances: Record<number, number> = {
  [ledgerIds.cash]: -38_500,
  [currentAccount]: -412_650,
  [savingsAccount]: -150_000,
  [furniture]: -186_000,
  [van]: -640_000,
  [vanLoan]: 425_000,
};

/** The parties on the first day. Everything that the firm had and did not owe is its owners' capital. */
export function withOpeningBalances(parties: PartyRow[], tables: Tables): PartyRow[] {
  // The stock is valued from its own table, not from a balance of the stock ledger, which
  // therefore starts at zero.
  const stock = tables.rows('opening-stock').map(({ amount }) => amount);
  // Debits are negative, so taking away their sum adds them: the balances above come to
  // -1,002,150, and a stock of 200,000 gives a capital of 1,202,150.
  const capital = subtractDecimal(
    sumDecimals(stock),
    sumDecimals(Object.values(openingBalances)),
    2,
  );
  // The second owner gets what remains, not another half, so the two shares add up to the capital
  // even when the half has been rounded.
  const half = multiplyDecimal(capital, 0.5, 0);
  const balances: Record<number, number> = {
    ...openingBalances,
    [owners.meera]: half,
    [owners.karan]: subtractDecimal(capital, half),
  };
  return parties.map((party) => {
    // Parties without an entry, among them all customers and suppliers, open at zero. The sign
    // moves to balance_type, 1 for credit and -1 for debit or zero, and op_balance is never
    // negative. The rows passed in are left as they are.
    const balance = balances[party.id] ?? 0;
    return { ...party, op_balance: Math.abs(balance), balance_type: balance > 0 ? 1 : -1 };
  });
}
