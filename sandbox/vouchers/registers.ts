import { multiplyDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { type Desk, text } from '../desk';
import { type DocumentKind, type DocumentRow, documentKinds, isBooked } from '../documents/kinds';
import { postingId } from './postings';
import { taxedAtSource } from './tax-payments';

/** The bills of one side of the books: invoices, the notes on them, and what was booked on ledgers. */

export type RegisterSide = 'sales' | 'purchase';

const sides = {
  sales: { type: 2, partySide: 'debit' },
  purchase: { type: 1, partySide: 'credit' },
} as const;

export const invoiceCodes = { sales: 'Sale', purchase: 'PurInv' } as const;

/** All that counts towards what was sold or bought on the whole. */
export const registerCodes = {
  sales: ['Sale', 'GInc', 'CN', 'DN'],
  purchase: ['PurInv', 'GExp', 'CN', 'DN'],
} as const;

/** Round-off, freight and the like, by the names under which a document keeps them. */
const expenseAmount = /^(exp_\d+)_amount$/;

export const documentAmounts = [
  'taxable_amount',
  'igst_amount',
  'cgst_amount',
  'sgst_amount',
  'cess_amount',
  'tax_amount',
  'net_amount',
] as const;

type Amounts = Readonly<Record<string, number>>;

export interface Bill {
  /** Its own among bills of every kind. */
  id: number;
  kind: DocumentKind;
  document: Readonly<DocumentRow>;
  date: string;
  /** -1 where the bill takes something back from those that it stands among. */
  sign: number;
  /** With their sign, by the names that they have in answers. */
  amounts: Amounts;
}

export interface RegisterQuery {
  from_date?: string;
  to_date?: string;
  /** Any of these; all when there are none. */
  taxClasses?: readonly string[];
  party_id?: string;
}

/** The bills of these voucher codes by date. */
export function registeredBills(
  desk: Desk,
  side: RegisterSide,
  codes: readonly string[],
  { from_date = '', to_date = '', taxClasses = [], party_id }: RegisterQuery,
): Bill[] {
  const { type, partySide } = sides[side];
  const atSource = taxAtSource(desk, side);
  return documentKinds
    .filter(({ code }) => codes.includes(code))
    .flatMap((kind) => {
      // Alone, credit notes are listed with what they credit; among invoices they lower the sum.
      const sign = codes.length > 1 && kind.partySide !== partySide ? -1 : 1;
      return desk
        .read<DocumentRow>(kind.path)
        .filter((document) => document.sp_type === type && isBooked(document))
        .map((document) => ({
          id: postingId(kind.path, document.id),
          kind,
          document,
          date: text(document[kind.dateField]).slice(0, 10),
          sign,
          amounts: signed({ ...amountsOf(document), ...atSource(kind, document) }, sign),
        }));
    })
    .filter(({ date }) => from_date <= date && date <= to_date)
    .filter(
      ({ document }) => taxClasses.length === 0 || taxClasses.includes(text(document.tax_class_id)),
    )
    .filter(({ document }) => !party_id || text(document.party_id) === party_id)
    .sort((a, b) => a.date.localeCompare(b.date) || a.id - b.id);
}

export function signed(amounts: Amounts, sign: number): Amounts {
  return Object.fromEntries(
    Object.entries(amounts).map(([field, amount]) => [field, multiplyDecimal(amount, sign)]),
  );
}

export function amountsOf(document: Readonly<DocumentRow>): Amounts {
  const expenses = Object.entries(recordOf(document.expenseData))
    .filter(([field]) => expenseAmount.test(field))
    .map(([field, amount]) => [field, toNumber(amount)]);
  return {
    // Before any discount.
    total_amount: sumDecimals(document.itemList.map(({ amount }) => amount)),
    ...Object.fromEntries(documentAmounts.map((field) => [field, document[field]])),
    ...Object.fromEntries(expenses),
  };
}

/** What was deducted from a purchase, or collected with a sale. */
function taxAtSource(desk: Desk, side: RegisterSide) {
  const [code, name] = side === 'sales' ? ['TCSPmt', 'tcs'] : ['TDSPmt', 'tds'];
  const taxed = taxedAtSource(desk, code);
  return ({ code }: DocumentKind, { id, taxable_amount }: Readonly<DocumentRow>) => {
    const tax = code === invoiceCodes[side] ? taxed.get(id)?.tax : undefined;
    return { [`${name}_taxable_amount`]: tax ? taxable_amount : 0, [`${name}_amount`]: tax ?? 0 };
  };
}

/** The sums of these amounts over some bills. */
export function sumsOf(bills: readonly Bill[], fields: readonly string[]): Amounts {
  return Object.fromEntries(
    fields.map((field) => [field, sumDecimals(bills.map(({ amounts }) => amounts[field]))]),
  );
}

/** The expenses that the bills charge, with their names and where they stand, in their order. */
export function expensesIn(desk: Desk, bills: readonly Pick<Bill, 'amounts'>[]) {
  const codes = new Set(
    bills.flatMap(({ amounts }) =>
      Object.keys(amounts).flatMap((field) =>
        amounts[field] ? (expenseAmount.exec(field)?.[1] ?? []) : [],
      ),
    ),
  );
  return [...codes]
    .map((map_code) => {
      const master = desk.read('expenses').find(({ id }) => `exp_${id}` === map_code);
      return {
        map_code,
        exp_name: text(master?.exp_name),
        position: Number(master?.position ?? 2),
        seq: Number(master?.seq ?? 0),
      };
    })
    .sort((a, b) => a.seq - b.seq);
}
