/*
 * Builds the sales and purchase registers from the bills that registeredBills finds. Each bill is
 * paired with its lines that match the search, and bills left without lines fall out. The rows,
 * the tax and expense columns and the totals are then all made from what remains, so the columns
 * fit the rows shown.
 */
import { type Api, deskOf, type Request, text } from '../desk';
import type { DocumentLine } from '../documents/kinds';
import { ok } from '../envelope';
import {
  type Bill,
  expensesIn,
  type RegisterSide,
  registeredBills,
  signed,
  sumsOf,
} from '../vouchers/registers';

/** What was sold and bought, bill by bill or line by line. */
export default function registers(api: Api): void {
  for (const side of ['sales', 'purchase'] as const) {
    api.get(`/reports/${side}-register`, (request) => ok(register(request, side)));
  }
}

/**
 * The code names a column, and with _amount added it names the field in a bill's amounts.
 */
const taxes = ['cgst', 'sgst', 'igst', 'cess'].map((map_code) => ({
  map_code,
  tax_name: map_code.toUpperCase(),
}));

function register(request: Request, side: RegisterSide) {
  const desk = deskOf(request);
  const { report_type, vou_name_s = '', search = '', ...query } = request.req.query();
  // A filter on several classes repeats this parameter, and query() holds only one value for a
  // name, so it is read through queries().
  const taxClasses = request.req.queries('tax_class_id[]');
  // The search applies after the period, voucher and class filters. A bill without any lines is
  // dropped even when nothing is sought.
  const found = registeredBills(desk, side, vou_name_s.split(','), { ...query, taxClasses })
    .map((bill) => ({ bill, lines: linesWith(search.toLowerCase(), bill) }))
    .filter(({ lines }) => lines.length > 0);
  const bills = found.map(({ bill }) => bill);

  // A tax gets a column only if at least one bill found has an amount other than zero for it.
  const tax_list = taxes.filter(({ map_code }) =>
    bills.some(({ amounts }) => amounts[`${map_code}_amount`]),
  );
  const expense_list = expensesIn(desk, bills);
  const columns = [...tax_list, ...expense_list].map(({ map_code }) => map_code);
  // For the code cgst this sums cgst_amount, which the answer then calls total_cgst.
  const sums = sumsOf(
    bills,
    columns.map((code) => `${code}_amount`),
  );
  // Line by line, each row repeats the figures of its whole bill beside those of the line, so bill
  // amounts must be counted once per id. The column totals add whole bills, also when the search
  // matched only some of their lines.
  return {
    records:
      report_type === 'ITEMWISE'
        ? found.flatMap(({ bill, lines }) =>
            lines.map((line) => ({ ...billRow(bill), ...lineRow(line, bill) })),
          )
        : bills.map(billRow),
    tax_list,
    expense_list,
    column_total: {
      ...sumsOf(bills, ['total_amount', 'taxable_amount', 'net_amount']),
      ...Object.fromEntries(columns.map((code) => [`total_${code}`, sums[`${code}_amount`]])),
    },
  };
}

/** All lines of a bill whose party or number is sought, else those with the product. */
function linesWith(sought: string, { kind, document }: Bill): readonly DocumentLine[] {
  // The caller has already put the sought text in lower case. An empty search is contained in any
  // text, so it keeps all lines.
  const has = (value: unknown) => text(value).toLowerCase().includes(sought);
  if (has(document.party_name) || has(document[kind.numberField])) return document.itemList;
  return document.itemList.filter(({ item_name, item_code }) => has(item_name) || has(item_code));
}

function billRow({ id, kind, document, date, amounts }: Bill) {
  return {
    id,
    vou_name_s: kind.code,
    vou_name_l: kind.title,
    trans_number: document[kind.numberField],
    trans_date: date,
    memo_type: document.memo_type,
    party_name: document.party_name,
    tin_no: document.tin_no,
    state_code: document.state_code,
    ...amounts,
  };
}

/**
 * Quantity and amounts take the bill's sign, so that lines add up in the same direction as their
 * bill; the price and the tax rate are sent as entered.
 */
function lineRow(line: DocumentLine, { sign }: Bill) {
  return {
    item_code: line.item_code,
    item_name: line.item_name,
    hsn_code: line.hsn_code,
    unit_name: line.unit_name,
    tax_per: line.tax_per,
    price: line.price,
    ...signed(
      {
        qty: line.qty,
        amount: Number(line.amount),
        disc_amount: Number(line.disc_amount),
        item_taxable_amount: Number(line.taxable_amount),
      },
      sign,
    ),
  };
}
