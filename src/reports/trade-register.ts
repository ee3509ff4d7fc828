/*
 * Describes the sales register and the purchase register with one factory, which takes what
 * differs between them from a table keyed by kind. The chosen filters and the search text go to
 * the service, and its answer is worked once into a report of records, totals and columns. Table,
 * cells, cards and figures read that report and not the raw answer, so they agree with each other.
 * The report type runs through all of it: it decides the columns, the table's id and title, the
 * product section of a card and the quantity figure.
 */
import { recordsIn, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { getFirmSettings } from '@/core/settings';
import { purchaseSide, salesSide } from '@/shared/code-tables/tax-classes';
import { pickerField } from '@/shared/picker/picker-field';
import { type ReportAnswer, readReport } from '@/shared/report/fetchers';
import { formatInr, formatNumberIn } from '@/shared/report/formats';
import { fetchPartyOptions, fetchTaxClassesForSide } from '@/shared/report/option-lists';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { CardSection } from '@/shared/report/report-rows';
import {
  buildRegisterColumns,
  computeRegisterTotals,
  type DynamicAmountColumn,
  dynamicColumnsOf,
  type RegisterColumn,
  type RegisterTotals,
  registerCells,
} from './register-columns';

/** Every bill of a period with its taxes and expenses, or every product on these bills. */

type RegisterKind = 'sales' | 'purchase';

/**
 * The value is sent as it stands in vou_name_s. The net option joins the four codes with commas,
 * so one choice asks for all of them together.
 */
const salesRegisterVoucherTypes = [
  { value: 'Sale', label: 'Only Sales' },
  { value: 'GInc', label: 'Only Income' },
  { value: 'CN', label: 'Only Credit Note' },
  { value: 'DN', label: 'Only Debit Note' },
  { value: 'Sale,GInc,CN,DN', label: 'Net Sales' },
];

/**
 * CN and DN stand in the sales list too, so a code does not tell which register is meant. The kind
 * in the request path does.
 */
const purchaseRegisterVoucherTypes = [
  { value: 'PurInv', label: 'Only Purchase' },
  { value: 'GExp', label: 'Only Expense' },
  { value: 'CN', label: 'Only Credit Note' },
  { value: 'DN', label: 'Only Debit Note' },
  { value: 'PurInv,GExp,CN,DN', label: 'Net Purchase' },
];

/**
 * The voucher of a kind is the first choice on its screen, so it has to be one of the values in
 * the voucherTypes beside it.
 */
const kinds = {
  sales: {
    title: 'Sales Register',
    voucher: 'Sale',
    voucherTypes: salesRegisterVoucherTypes,
    side: salesSide,
  },
  purchase: {
    title: 'Purchase Register',
    voucher: 'PurInv',
    voucherTypes: purchaseRegisterVoucherTypes,
    side: purchaseSide,
  },
} as const;

export interface RegisterFilters extends ReportPeriod {
  report_type: 'BILLWISE' | 'ITEMWISE';
  /** One voucher code, or several with commas between them. */
  vou_name_s: string;
  /** None for all. */
  tax_class_ids: readonly string[];
  /** Empty for all. */
  party_id: string;
}

/** An answer with what follows from it. */
export interface RegisterReport {
  records: readonly JsonRecord[];
  dynamicColumns: readonly DynamicAmountColumn[];
  totals: RegisterTotals;
  columns: readonly RegisterColumn[];
}

const isByProduct = ({ report_type }: RegisterFilters) => report_type === 'ITEMWISE';

/**
 * The order is fixed: the totals need the records and the dynamic columns, and the columns need
 * the totals. It also runs on an empty answer before anything is loaded, so every step has to cope
 * with absent fields.
 */
export function registerFrom(answer: ReportAnswer, filters: RegisterFilters): RegisterReport {
  // The list may stand under either of these two names.
  const records = recordsIn(answer, ['records', 'rows']);
  const dynamicColumns = dynamicColumnsOf(answer);
  const totals = computeRegisterTotals(answer, records, dynamicColumns);
  const columns = buildRegisterColumns(totals, dynamicColumns, isByProduct(filters));
  return { records, dynamicColumns, totals, columns };
}

/** What unfolds on a bill's card. */
function sectionsOf(
  record: JsonRecord,
  cells: Readonly<Record<string, string>>,
  { dynamicColumns }: RegisterReport,
  filters: RegisterFilters,
): CardSection[] {
  // An empty text turns into 0, so the line reads "GST: 0%" and not "GST: %".
  const rate = textOf(record.tax_per) || 0;
  // Without a unit the text would end in a space; the trim makes "5 " into "5".
  const quantity = `${cells.qty} ${textOf(record.unit_name)}`.trim();
  const product: CardSection = {
    title: `Item Details: ${cells.item_name}`,
    items: [
      { title: `Code: ${cells.item_code} • HSN: ${cells.hsn_code} • GST: ${rate}%` },
      { title: `Qty: ${quantity} @ ${cells.price}` },
      {
        title: `Amt: ${cells.amount} • Disc: ${cells.disc_amount} • Taxable: ${cells.item_taxable_amount}`,
      },
    ],
  };
  // Read from the raw record and formatted here: a column with the mapCode "cgst" takes its amount
  // from the field "cgst_amount".
  const charges: CardSection = {
    title: 'Tax & Expense Breakup',
    items: dynamicColumns.map(({ mapCode, label }) => ({
      title: label,
      amount: formatInr(record[`${mapCode}_amount`]),
    })),
  };
  // A section without content is left out whole. A bill without dynamic columns gets an empty list
  // and so has nothing to unfold.
  return [
    ...(isByProduct(filters) ? [product] : []),
    ...(dynamicColumns.length > 0 ? [charges] : []),
  ];
}

/** Each tax class is a parameter of its own. */
export function fetchRegister(
  kind: RegisterKind,
  { tax_class_ids, ...query }: RegisterFilters & { search: string },
): Promise<ReportAnswer> {
  // The ids 3 and 7 give "tax_class_id[]=3&tax_class_id[]=7". They are written into the path by
  // hand because the name repeats, which an object of query values cannot hold. Encoding keeps a
  // special character in an id from splitting the parameter.
  const classes = tax_class_ids.map((id) => `tax_class_id[]=${encodeURIComponent(id)}`).join('&');
  // With no class chosen the joined text is empty, and the && hands on that empty text, so the
  // path ends without a question mark. The other filters and the search travel in the query
  // object.
  return readReport(`reports/${kind}-register${classes && `?${classes}`}`, query);
}

/**
 * Runs once for each kind when the module loads. The functions below keep the title, voucher and
 * side of their kind from this call.
 */
function registerOf(
  kind: RegisterKind,
): ReportDescription<RegisterFilters, RegisterReport, JsonRecord> {
  const { title, voucher, voucherTypes, side } = kinds[kind];
  return {
    title,
    backPath: '/reports/accounting',
    texts: { empty: `No ${title.toLowerCase()} records found.` },
    filters: {
      hasPeriod: true,
      // Opens bill by bill with the kind's main voucher. The empty list and the empty party stand
      // for no restriction.
      start: ({ period }) => ({
        ...period,
        report_type: 'BILLWISE',
        vou_name_s: voucher,
        tax_class_ids: [],
        party_id: '',
      }),
      lists: { parties: fetchPartyOptions, taxClasses: () => fetchTaxClassesForSide(side) },
      // A list that is not there yet counts as empty, so the fields can be laid out before the
      // options arrive.
      fields: ({ lists: { taxClasses = [], parties = [] } }) => [
        {
          kind: 'choice',
          key: 'report_type',
          label: 'Report Type',
          options: [
            { value: 'BILLWISE', label: 'Bill Wise' },
            { value: 'ITEMWISE', label: 'Product Wise' },
          ],
          width: 'quarter',
        },
        {
          kind: 'choice',
          key: 'vou_name_s',
          label: 'Voucher Type',
          options: voucherTypes,
          width: 'quarter',
        },
        {
          kind: 'ticks',
          key: 'tax_class_ids',
          label: 'Tax Class',
          options: taxClasses,
          // No tick means no restriction, hence "All Tax Classes"; two ticks read "2 chosen".
          folded: ({ length }) => (length === 0 ? 'All Tax Classes' : `${length} chosen`),
          width: 'quarter',
        },
        pickerField({
          key: 'party_id',
          label: 'Party',
          listTitle: 'Select Party',
          options: parties,
          all: 'All Parties',
          width: 'quarter',
        }),
      ],
    },
    // The search text is part of the request, with the spaces around it cut off. The filters go on
    // to registerFrom as well, since the answer alone is not used to tell bills from products.
    load: async (filters, search) =>
      registerFrom(await fetchRegister(kind, { ...filters, search: search.trim() }), filters),
    // An empty answer takes the same path as a real one, so totals and columns exist for the table
    // and the figures even with nothing loaded.
    nothing: (filters) => registerFrom({}, filters),
    rows: ({ records }) => records,
    search: { placeholder: 'Search party, invoice no or item...', delay: 400 },

    // The id holds kind and report type, as in "acc-sales-reg-ITEMWISE", so the bill and product
    // layouts with their different columns do not share one.
    table: ({ answer: { columns, totals }, filters }) => ({
      id: `acc-${kind}-reg-${filters.report_type}`,
      title: `${title} (${isByProduct(filters) ? 'Product Wise' : 'Bill Wise'})`,
      columns,
      badges: [
        `Bills: ${totals.uniqueBills}`,
        `Taxable: ${formatInr(totals.totalTaxable)}`,
        `Net: ${formatInr(totals.totalNet)}`,
      ],
    }),
    // Cells are made from the columns of the same report, so the two cannot drift apart.
    cells: (record, { answer: { columns } }) => registerCells(record, columns),
    card: (record, { answer, filters }) => {
      const cells = registerCells(record, answer.columns);
      // A dash is how the cell says that there is no number. The empty list then adds nothing to
      // the subtitle, not even a bullet.
      const gstin = cells.tin_no === '-' ? [] : [`GSTIN: ${cells.tin_no}`];
      return {
        title: textOf(cells.party_name),
        subtitle: [cells.trans_number, cells.trans_date, ...gstin].join(' • '),
        figures: [
          { label: 'Taxable', value: textOf(cells.taxable_amount) },
          { label: 'Net Amount', value: textOf(cells.net_amount) },
        ],
        sections: sectionsOf(record, cells, answer, filters),
      };
    },
    // The quantity is added only product by product. Its decimals are read from the firm's
    // settings each time the figures are made, not once at loading.
    figures: ({ answer: { totals }, filters }) => [
      { label: 'Total Taxable', value: formatInr(totals.totalTaxable) },
      { label: 'Tax & Expenses', value: formatInr(totals.totalTaxAndExp) },
      { label: 'Total Net Amount', value: formatInr(totals.totalNet) },
      ...(isByProduct(filters)
        ? [
            {
              label: 'Total Qty',
              value: formatNumberIn(totals.itemQty, getFirmSettings().qty_decimal),
            },
          ]
        : []),
    ],
    footBar: ({ answer: { totals } }) => [
      { label: 'Taxable', value: formatInr(totals.totalTaxable) },
      { label: 'Net', value: formatInr(totals.totalNet) },
    ],
  };
}

/**
 * The keys are the kinds themselves, and the screen below picks its description among them.
 */
export const registers = { sales: registerOf('sales'), purchase: registerOf('purchase') };

const SalesPurchaseRegisterScreen = reportScreenOfKind(registers);
export default SalesPurchaseRegisterScreen;
