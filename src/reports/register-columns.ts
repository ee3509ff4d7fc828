import { firstFilled, recordsIn, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { sumDecimals } from '@/core/decimal';
import { isRecord, type JsonRecord } from '@/core/json';
import { getFirmSettings } from '@/core/settings';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatInr, formatNumberIn, parseAmount } from '@/shared/report/formats';
import type { ReportColumn } from '@/shared/report/table/grid-rows';

/**
 * The columns of a register of sales or purchases, and their totals. There is one for each tax and
 * expense that the answer names. Every line of a bill carries the amounts of the whole bill.
 */

/** A tax or an expense. */
export interface DynamicAmountColumn {
  /** Names its amount in a record; without it there is none. */
  mapCode: string;
  label: string;
}

const beforeTaxes = 1;

/** Expenses that are taxed stand before the taxes, all others after them. */
export function dynamicColumnsOf(answer: ReportAnswer): DynamicAmountColumn[] {
  const listed = (places: readonly string[], names: readonly string[], noun: string) =>
    recordsIn(answer, places).map((row) => {
      const mapCode = firstFilled(row, ['map_code', 'code']);
      const label = firstFilled(row, names) || mapCode || noun;
      return { mapCode, label, isTaxed: parseAmount(row.position) === beforeTaxes };
    });
  const taxes = listed(['tax_list', 'taxList'], ['tax_name', 'label', 'name'], 'Tax');
  const expenses = listed(
    ['expense_list', 'expenseList'],
    ['exp_name', 'expense_name', 'label', 'name'],
    'Expense',
  );
  return [
    ...expenses.filter(({ isTaxed }) => isTaxed),
    ...taxes,
    ...expenses.filter(({ isTaxed }) => !isTaxed),
  ];
}

export interface RegisterTotals {
  uniqueBills: number;
  totalAmount: number;
  totalTaxable: number;
  totalNet: number;
  totalTaxAndExp: number;
  /** By map code. */
  dynamicTotals: Readonly<Record<string, number>>;
  itemQty: number;
  itemAmount: number;
  itemDisc: number;
  itemTaxable: number;
}

const billTotal = ['total_amount', 'net_amount'];
const billNet = ['net_amount', 'amount'];

/** The service's own sums count more than those of the records, unless they are 0. */
export function computeRegisterTotals(
  answer: ReportAnswer,
  records: readonly JsonRecord[],
  dynamicColumns: readonly DynamicAmountColumn[],
): RegisterTotals {
  const bills = billsOf(records);
  const columnTotal = [answer.column_total, answer.columnTotal].find(isRecord);
  // Over the lines of bills, the sums beside the records may hold a bill more than once.
  const isListOfBills = records.length > 0 && bills.length === records.length;
  const { total_taxable, total_amount } = columnTotal || isListOfBills ? answer : {};

  const mapCodes = new Set(dynamicColumns.map(({ mapCode }) => mapCode).filter(Boolean));
  const dynamicTotals = Object.fromEntries(
    [...mapCodes].map((mapCode) => {
      const told = columnTotal?.[`total_${mapCode}`];
      return [
        mapCode,
        told === undefined ? sumOf(bills, [`${mapCode}_amount`]) : parseAmount(told),
      ];
    }),
  );
  return {
    uniqueBills: bills.length,
    totalAmount: firstAmount(columnTotal?.total_amount, sumOf(bills, billTotal)),
    totalTaxable: firstAmount(
      columnTotal?.taxable_amount,
      total_taxable,
      sumOf(bills, ['taxable_amount']),
    ),
    totalNet: firstAmount(columnTotal?.net_amount, total_amount, sumOf(bills, billNet)),
    totalTaxAndExp: sumDecimals(Object.values(dynamicTotals)),
    dynamicTotals,
    itemQty: sumOf(records, ['qty']),
    itemAmount: sumOf(records, ['amount']),
    itemDisc: sumOf(records, ['disc_amount']),
    itemTaxable: sumOf(records, ['item_taxable_amount']),
  };
}

/**
 * The first record of each bill. One without an id is a bill of its own, and an invoice and a credit
 * note may have the same.
 */
function billsOf(records: readonly JsonRecord[]): JsonRecord[] {
  const seen = new Set<string>();
  return records.filter((record) => {
    const id = textOf(record.id);
    const key = `${firstFilled(record, ['vou_name_s', 'vou_name_l'])} ${id}`;
    const isNew = !id || !seen.has(key);
    seen.add(key);
    return isNew;
  });
}

function sumOf(records: readonly JsonRecord[], fields: readonly string[]): number {
  return sumDecimals(records.map((record) => firstFilled(record, fields)));
}

function firstAmount(...values: unknown[]): number {
  return values.map(parseAmount).find((amount) => amount !== 0) ?? 0;
}

const formats = {
  text: (value: unknown) => textOf(value) || '-',
  date: (value: unknown) => formatDate(value),
  percent: (value: unknown) => (value === '' ? '-' : `${value}%`),
  qty: (value: unknown) => formatNumberIn(value, getFirmSettings().qty_decimal),
  amount: formatInr,
};

export interface RegisterColumn extends ReportColumn {
  type: keyof typeof formats;
  /** Where a record has its value: in the first of these that is filled. */
  fields: readonly string[];
}

function column(
  title: string,
  fields: readonly string[],
  type: RegisterColumn['type'] = 'text',
  total?: number,
): RegisterColumn {
  return {
    key: textOf(fields[0]),
    title,
    fields,
    type,
    numeric: type !== 'text' && type !== 'date',
    footer: total === undefined ? undefined : formats[type](total),
  };
}

export function buildRegisterColumns(
  totals: RegisterTotals,
  dynamicColumns: readonly DynamicAmountColumn[],
  isByProduct: boolean,
): RegisterColumn[] {
  const ofLines = [
    column('Item Code', ['item_code']),
    column('Product Name', ['item_name']),
    column('HSN', ['hsn_code']),
    column('GST %', ['tax_per'], 'percent'),
    column('Qty', ['qty'], 'qty', totals.itemQty),
    column('UOM', ['unit_name']),
    column('Rate', ['price'], 'amount'),
    column('Item Amt', ['amount'], 'amount', totals.itemAmount),
    column('Disc Amt', ['disc_amount'], 'amount', totals.itemDisc),
    column('Item Taxable', ['item_taxable_amount'], 'amount', totals.itemTaxable),
  ];
  return [
    { ...column('Vou Name', ['vou_name_l', 'vou_name_s']), footer: `Bills: ${totals.uniqueBills}` },
    column('Vou No.', ['trans_number', 'bill_no']),
    column('Date', ['trans_date'], 'date'),
    column('Memo Type', ['memo_type']),
    column('Party Name', ['party_name']),
    column('GSTIN', ['tin_no', 'gstin']),
    column('State', ['state_code']),
    ...(isByProduct ? ofLines : []),
    column('Total Amt', billTotal, 'amount', totals.totalAmount),
    column('Taxable Amt', ['taxable_amount'], 'amount', totals.totalTaxable),
    ...dynamicColumns.map(({ mapCode, label }, at) => ({
      ...column(label, [`${mapCode}_amount`], 'amount', totals.dynamicTotals[mapCode] ?? 0),
      // Codes may be missing or come twice.
      key: `${mapCode}_amount ${at}`,
    })),
    column('Net Amount', billNet, 'amount', totals.totalNet),
  ];
}

/** A record's texts by the keys of the columns. */
export function registerCells(
  record: JsonRecord,
  columns: readonly RegisterColumn[],
): Record<string, string> {
  return Object.fromEntries(
    columns.map(({ key, fields, type }) => [key, formats[type](firstFilled(record, fields))]),
  );
}
