/*
 * Holds the TDS classes, account groups, currencies and districts that are known without asking
 * the service. The shorter group lists are worked out from `allAccountGroups` once, while the
 * module loads, so that table has to stand above them. The ledger loaders hand out the TDS lists
 * and `accountGroups` when a read fails. For a group that is not in the table, `usualSide` goes by
 * its code.
 */
import type { BalanceSide } from '../party';
import type { RecordId } from '../record-id';

/**
 * Both codes are optional because the built-in rows come without them.
 */
export interface TdsClass {
  id: RecordId;
  class_name: string;
  /** `D` for a type of deductee, `N` for a nature of payment. */
  class_type: string;
  class_code?: string;
  section_code?: string;
}

/**
 * `id` is the key. `CL` belongs to groups 3 and 31, and `PL` to 16 and 29, so a code alone can
 * point to the wrong group.
 */
export interface AccountGroup {
  id: number;
  name: string;
  code: string;
}

/**
 * Each pair is filled up with the type that its list shares: `[5, 'Company Resident']` under `D`
 * becomes `{ id: 5, class_name: 'Company Resident', class_type: 'D' }`.
 */
function tdsClasses(classType: 'D' | 'N', rows: [id: number, name: string][]): TdsClass[] {
  return rows.map(([id, class_name]) => ({ id, class_name, class_type: classType }));
}

// The names are the service's own, slips included: a saved ledger shows the same words.

export const tdsDeducteeTypes: readonly TdsClass[] = tdsClasses('D', [
  [1, 'Association of Persons'],
  [2, 'Artificial Juridical Person'],
  [3, 'Body of Individuals'],
  [4, 'Company Non-Resident'],
  [5, 'Company Resident'],
  [6, 'Co-operative Society'],
  [7, 'Individual/HUF-Non Resident'],
  [8, 'Individual/HUF-Resident'],
  [9, 'Local Authority'],
  [10, 'Partenership Firm'],
]);

/**
 * The ids go on where the deductee types end, at 10, so that no id stands in both lists.
 */
export const tdsNatureOfPayments: readonly TdsClass[] = tdsClasses('N', [
  [11, 'Interest on Securities (Bank FD, Postal etc. )'],
  [12, 'Interest on Securities'],
  [13, 'Deemed Dividend U/S 2(22)(E)'],
  [14, 'Interest other than Interest Securities'],
  [15, 'Winning from Lotteries and Crossword Puzzles'],
  [16, 'Winning from Horse Race'],
  [17, 'Payments to Contractors (other than Advertisement)'],
  [18, 'Payment to Contractors (Advertisement Contractors)'],
  [19, 'Payment to Sub contractors'],
  [20, 'Insurance Commission'],
  [21, 'Payments to Non-Resident sportsman/Sports Asso.)'],
  [22, 'Payments in Respect of Deposits under NSS'],
  [23, 'Payments of Accounts of Re-purchase Unist by'],
  [24, 'Commision on sale of Lottery Tickets'],
  [25, 'Commision Of Brokerage'],
  [26, 'Rent of Land Building Or Furniture'],
  [27, 'Rent Of Plant, Machinery or Equipment'],
  [28, 'Fees for Professional of Technical Services'],
  [29, 'Payment of Compensation on Acquisition'],
  [30, 'Other Sums Payables to A nNon-Residents'],
  [31, 'Income in Respect Of Units of Non-Residents'],
  [32, 'Payments in Respect of Units on offshor Fund'],
  [33, 'Income from Foreign Currency Bonds or Shares Of'],
  [34, 'Income of Foreign Institutional Investors from'],
  [35, 'Deduction of Tax at Source on Payment of Certail Sum For Purchase Of Goods'],
  [36, 'Payment of salary'],
]);

/** The account groups of a new firm. Codes repeat: a group is known by its id. */
export const allAccountGroups: readonly AccountGroup[] = [
  { id: 1, name: 'Capital Account', code: 'CP' },
  { id: 2, name: 'Loans & Advances (Liability)', code: 'LL' },
  { id: 3, name: 'Current Liabilities', code: 'CL' },
  { id: 4, name: 'Fixed Assets', code: 'FA' },
  { id: 5, name: 'Investments', code: 'IV' },
  { id: 6, name: 'Loans & Advances (Assets)', code: 'LA' },
  { id: 7, name: 'Current Assets', code: 'CA' },
  { id: 8, name: 'Purchase Account', code: 'PA' },
  { id: 9, name: 'Sales Account', code: 'SA' },
  { id: 10, name: 'Income (Direct)', code: 'ID' },
  { id: 11, name: 'Expenses (Direct)', code: 'ED' },
  { id: 12, name: 'Income (Indirect)', code: 'II' },
  { id: 13, name: 'Expenses (Indirect)', code: 'EI' },
  { id: 14, name: 'Misc.Expenses (Asset)', code: 'MS' },
  { id: 15, name: 'Suspense A/C', code: 'AS' },
  { id: 16, name: 'Profit & Loss A/c', code: 'PL' },
  { id: 17, name: 'Reservers & Surplus', code: 'RS' },
  { id: 18, name: 'Provisions', code: 'PV' },
  { id: 19, name: 'Sundry Creditors', code: 'SC' },
  { id: 20, name: 'Bank CC/OD (Liabilities)', code: 'BOL' },
  { id: 21, name: 'Secured Loans', code: 'SL' },
  { id: 22, name: 'Unsecured Loans', code: 'UL' },
  { id: 23, name: 'Bank Account', code: 'BA' },
  { id: 24, name: 'Cash-In-Hand', code: 'CS' },
  { id: 25, name: 'Stock-in-Hand (Clo.)', code: 'ST' },
  { id: 26, name: 'Deposits (Assets)', code: 'DA' },
  { id: 27, name: 'Sundry Debtors', code: 'SD' },
  { id: 28, name: 'Duties & Taxes', code: 'DT' },
  { id: 29, name: 'Trading Account', code: 'PL' },
  { id: 30, name: 'Bank CC/OD (Assets)', code: 'BOA' },
  { id: 31, name: 'Cash Ledger A/C.', code: 'CL' },
];

/** What the firm owns and what it spends; all others are what it owes and earns. */
const debitGroups = [4, 5, 6, 7, 8, 11, 13, 14, 23, 24, 25, 26, 27, 30, 31];

/** The side on which the ledgers of a group usually stand. */
export function usualSide(group: AccountGroup | undefined): BalanceSide {
  // The id has to be tried before the code. Group 31 is found by its id and stands on `Dr`; by its
  // code `CL` it would be taken for group 3, which stands on `Cr`. A group 40 with the code `FA`
  // is not in the table by id, so it follows group 4 and gets `Dr`.
  const known =
    allAccountGroups.find(({ id }) => id === group?.id) ??
    // A group of the firm's own has the code of the one that it stands under.
    allAccountGroups.find(({ code }) => code === group?.code);
  // A missing group, or one whose id and code are both unknown, ends up on `Cr`.
  return known && debitGroups.includes(known.id) ? 'Dr' : 'Cr';
}

/** Customers and suppliers have forms of their own, so a ledger is never put into their groups. */
export function isPartyGroup({ code }: { code: string }): boolean {
  // Going by the code also catches a firm's own groups that carry one of the two. The comparison
  // is exact, so the code must already be in capitals; `loadAccountGroups` sees to that before it
  // asks.
  return code === 'SD' || code === 'SC';
}

/**
 * Groups 19 and 27 drop out, which leaves 29 of the 31.
 */
export const accountGroups: readonly AccountGroup[] = allAccountGroups.filter(
  (group) => !isPartyGroup(group),
);

/**
 * The order of the ids is the order of the choices, which a plain filter over the table would
 * lose. An id that is not in the table adds nothing, so no undefined entry gets into a list.
 */
function groupsById(...ids: number[]): AccountGroup[] {
  return ids.flatMap((id) => allAccountGroups.filter((group) => group.id === id));
}

/** The group choices of the party form. */
export const partyGroups: readonly AccountGroup[] = groupsById(27, 19, 28, 23, 24, 21, 22, 26, 30);

/**
 * The same nine groups as in `partyGroups`, but with Sundry Creditors ahead of Sundry Debtors.
 * Both lists pick from the whole table, since `accountGroups` lacks these two.
 */
export const supplierFormGroups: readonly AccountGroup[] = groupsById(
  ...[19, 27, 28, 23, 24, 21, 22, 26, 30],
);

/**
 * Only `code` tells the currencies apart: the labels of four of them show `$`, two show `¥`, and
 * the one for AED has no sign at all.
 */
export const currencyOptions: readonly { code: string; label: string }[] = [
  { code: 'INR', label: 'INR [₹-India Rupee]' },
  { code: 'USD', label: 'USD [$-United States Dollar]' },
  { code: 'EUR', label: 'EUR [€-Euro Member Countries]' },
  { code: 'GBP', label: 'GBP [£-United Kingdom Pound]' },
  { code: 'AED', label: 'AED [United Arab Emirates Dirham]' },
  { code: 'CAD', label: 'CAD [$-Canada Dollar]' },
  { code: 'AUD', label: 'AUD [$-Australia Dollar]' },
  { code: 'SGD', label: 'SGD [$-Singapore Dollar]' },
  { code: 'JPY', label: 'JPY [¥-Japan Yen]' },
  { code: 'CNY', label: 'CNY [¥-China Yuan Renminbi]' },
];

/**
 * A second name for the same array, not a copy: an entry added above appears under both.
 */
export const supplierFormCurrencies = currencyOptions;

/** The districts of Gujarat, then large cities of other states. */
export const fallbackDistricts: readonly string[] = [
  'Ahmedabad',
  'Amreli',
  'Anand',
  'Aravalli',
  'Banaskantha',
  'Bharuch',
  'Bhavnagar',
  'Botad',
  'Chhota Udaipur',
  'Dahod',
  'Dang',
  'Devbhumi Dwarka',
  'Gandhinagar',
  'Gir Somnath',
  'Jamnagar',
  'Junagadh',
  'Kheda',
  'Kutch',
  'Mahisagar',
  'Mehsana',
  'Morbi',
  'Narmada',
  'Navsari',
  'Panchmahal',
  'Patan',
  'Porbandar',
  'Rajkot',
  'Sabarkantha',
  'Surat',
  'Surendranagar',
  'Tapi',
  'Vadodara',
  'Valsad',
  'Mumbai',
  'Pune',
  'Thane',
  'Nagpur',
  'Nashik',
  'Jaipur',
  'Udaipur',
  'Jodhpur',
  'Indore',
  'Bhopal',
  'Delhi',
  'Bengaluru',
  'Chennai',
  'Hyderabad',
  'Kolkata',
];
