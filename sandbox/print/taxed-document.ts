/*
 * Builds the printable sheet of a goods document: taxedDocument gathers heading, parties and facts
 * and hands them to sheet, with a body of goods table, totals, tax summary and closing. Parts with
 * nothing to show come out as false or undefined instead of markup, so a document whose net and
 * tax amounts are 0 gets neither totals nor a tax summary. Totals and tax summary both work from
 * the shared taxes list, which ties each tax to its field names.
 */
import { html } from 'hono/html';
import { formatDate } from '@/core/dates';
import { isNotZero, normalizeDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { firstFilledList, isRecord, recordOf } from '@/core/json';
import { indianFormat } from '@/core/rupees';
import { firmDecimals } from '../decimals';
import { type Desk, text } from '../desk';
import type { DocumentKind, DocumentLine, DocumentRow } from '../documents/kinds';
import { groupsOf } from '../grouped';
import { amountsOf, expensesIn } from '../vouchers/registers';
import { destinationOf, factsOf, isBill, markOf, partiesOf, titleOf } from './document-facts';
import {
  type Column,
  closing,
  type Fact,
  factList,
  grid,
  type Html,
  type SheetParts,
  sheet,
  titled,
} from './sheet';
import { amountInWords } from './words';

/** Everything from enquiry to invoice, and the notes. A paper of the tax portals about one has its own heading. */
export function taxedDocument(
  desk: Desk,
  kind: DocumentKind,
  row: DocumentRow,
  heading: Partial<Pick<SheetParts, 'title' | 'mark' | 'number'>> = {},
): Html {
  const destination = destinationOf(desk, row);
  // The heading is spread last, so a title, mark or number from the caller replaces the one worked
  // out from the row. The checks against 0 in the body are strict and need numbers: a string '0'
  // would still print its section.
  return sheet({
    firm: desk.firm,
    title: titleOf(desk, kind, row),
    mark: markOf(desk, kind, row),
    number: row[kind.numberField],
    date: row[kind.dateField],
    parties: partiesOf(desk, kind, row),
    facts: factsOf(desk, kind, row),
    body: [
      goodsTable(desk, row),
      row.net_amount !== 0 && totals(desk, kind, row),
      row.tax_amount !== 0 && taxSummary(desk, row),
      closing(desk.firm, [
        destination && html`<strong>${destination}</strong>`,
        titled('Remarks', text(row.remark)),
        titled('Terms and Conditions', termList(row)),
      ]),
    ],
    ...heading,
  });
}

const percent = (rate: unknown) => `${normalizeDecimal(rate)}%`;

/** Whoever asks for prices names none. */
function goodsTable(desk: Desk, { itemList, taxable_amount, tax_amount }: DocumentRow): Html {
  const places = firmDecimals(desk);
  const amount = indianFormat(places.amount);
  const price = indianFormat(places.amount, 5);
  const quantity = indianFormat(places.qty, 5);
  // One priced line is enough to make the whole table priced. With none, the Rate and Amount cells
  // become false and the Total label is left out, so unpriced goods do not show a rate of zero.
  const isPriced = itemList.some((line) => isNotZero(line.price));
  const figure = (title: string, cell: Column<DocumentLine>['cell'], total?: string) => ({
    title,
    cell,
    total,
    isFigure: true,
  });
  return grid(
    [
      { title: '#', cell: (_, at) => at + 1 },
      { title: 'Description', cell: goods, total: isPriced ? 'Total' : undefined },
      { title: 'HSN/SAC', cell: ({ hsn_code }) => text(hsn_code) },
      figure('Quantity', ({ qty, unit_name }) => `${quantity.format(qty)} ${text(unit_name)}`),
      figure('Rate', (line) => isPriced && price.format(toNumber(line.price))),
      figure('Discount', ({ disc_per, disc_amount }) => {
        // A percentage wins when a line has both kinds of discount; with neither, the cell is
        // false.
        if (isNotZero(disc_per)) return percent(disc_per);
        return isNotZero(disc_amount) && amount.format(toNumber(disc_amount));
      }),
      figure('GST', ({ gst_per }) => tax_amount !== 0 && percent(gst_per)),
      figure(
        'Amount',
        (line) => isPriced && amount.format(toNumber(line.taxable_amount)),
        amount.format(taxable_amount),
      ),
    ],
    itemList,
  );
}

function goods({ item_name, item_remark, stock_eff, stock_detail }: DocumentLine): Html {
  // The destructuring below needs objects, so other entries of the list are dropped first.
  const lots = firstFilledList(stock_detail).filter(isRecord);
  // A lot with only an expiry date would start with a space, hence the trim. A lot with neither
  // value ends up empty and is filtered out before the names are joined.
  const names = lots.map(({ batch_no, expiry_date }) =>
    [batch_no, expiry_date && `(expires ${formatDate(expiry_date)})`].map(text).join(' ').trim(),
  );
  const told = names.filter(Boolean).join(', ');
  // A stock_eff of 3 marks goods tracked by serial number. It goes through Number so that '3' from
  // a form counts as well.
  return html`<strong>${text(item_name)}</strong>
    ${item_remark && html`<p>${text(item_remark)}</p>`}
    ${told && html`<p>${Number(stock_eff) === 3 ? 'Serial No.' : 'Batch'} ${told}</p>`}`;
}

/** In the order of their slots in a line. */
const taxes = ['IGST', 'CGST', 'SGST', 'CESS'].map((name, at) => ({
  name,
  total: `${name.toLowerCase()}_amount`,
  rate: `tax_${at + 1}_per`,
  amount: `item_tax_${at + 1}_amount`,
}));

function totals(desk: Desk, kind: DocumentKind, row: DocumentRow): Html {
  const figure = indianFormat(firmDecimals(desk).amount);
  const amounts = amountsOf(row);
  // A field that is missing counts as 0, and 0 gives false in place of a figure.
  const fact = (name: string, field: string): Fact => {
    const amount = amounts[field] ?? 0;
    return [name, amount !== 0 && figure.format(amount)];
  };
  // Charges with position 1 are listed between the taxable amount and the taxes, the others after
  // the taxes, so the column reads in the order in which the total builds up.
  const charges = expensesIn(desk, [{ amounts }]).map(({ exp_name, map_code, position }) => ({
    comesFirst: position === 1,
    fact: fact(exp_name || 'Other Charges', `${map_code}_amount`),
  }));
  return html`<section class="totals">
    <div>
      ${titled('Amount in Words', amountInWords(row.net_amount))}
      ${isBill(kind) && titled('Bank Details', bankLines(desk))}
    </div>
    <div>
      ${factList([
        fact(row.tax_amount === 0 ? 'Amount' : 'Taxable Amount', 'taxable_amount'),
        ...charges.filter(({ comesFirst }) => comesFirst).map((charge) => charge.fact),
        ...taxes.map(({ name, total }) => fact(name, total)),
        ...charges.filter(({ comesFirst }) => !comesFirst).map((charge) => charge.fact),
      ])}
      ${factList([['Total', `₹ ${figure.format(row.net_amount)}`]])}
    </div>
  </section>`;
}

/**
 * Without an account number the other bank fields are of no use for a payment, so there are no
 * lines at all.
 */
function bankLines({ firm }: Desk): Html[] | undefined {
  const { acc_no, acc_name, ifsc_code, bank_name, bank_branch } = firm;
  if (!acc_no) return undefined;
  const lines = [
    [acc_name],
    [bank_name, bank_branch],
    [`A/c No. ${text(acc_no)}`, ifsc_code && `IFSC ${text(ifsc_code)}`],
  ];
  // Empty parts are dropped before joining, so a bank without a branch leaves no stray comma.
  return lines.map((line) => html`<p>${line.map(text).filter(Boolean).join(', ')}</p>`);
}

/** By HSN code and rate, as the tax returns sum up, too. */
function taxSummary(desk: Desk, row: DocumentRow): Html {
  const figure = indianFormat(firmDecimals(desk).amount);
  // Only taxes with a total on this document get columns. CGST, for example, is second in the
  // list: its total is cgst_amount on the row, its rate tax_2_per on a line and its amount
  // item_tax_2_amount in taxDetails.
  const charged = taxes.filter(({ total }) => isNotZero(row[total]));
  // The key joins the HSN code with the charged rates: code 8544 at 9 and 9 gives '8544 9 9'.
  // Goods of one code at two rates therefore stand in separate rows.
  const groups: DocumentLine[][] = groupsOf(row.itemList, (line) =>
    [line.hsn_code, ...charged.map(({ rate }) => line[rate])].join(' '),
  );
  // The same sum serves a group's cell and the column's total. The total adds up the lines
  // themselves, not the formatted cells, so rounding for display does not pile up.
  const summed = (title: string, value: (line: DocumentLine) => unknown) => {
    const sum = (lines: DocumentLine[]) => figure.format(sumDecimals(lines.map(value)));
    return { title, isFigure: true, cell: sum, total: sum(row.itemList) };
  };
  const columns: Column<DocumentLine[]>[] = [
    { title: 'HSN/SAC', cell: ([line]) => text(line?.hsn_code), total: 'Total' },
    summed('Taxable Value', ({ taxable_amount }) => taxable_amount),
    ...charged.flatMap(({ name, rate, amount }) => [
      {
        title: `${name} Rate`,
        isFigure: true,
        // The first line can speak for its group because the rate is part of the grouping key.
        cell: ([line]: DocumentLine[]) => percent(line?.[rate]),
      },
      summed(name, ({ taxDetails }) => recordOf(taxDetails)[amount]),
    ]),
    summed('Total Tax', ({ tax_amount }) => tax_amount),
  ];
  return html`<section class="taxes">${grid(columns, groups)}</section>`;
}

function termList({ termsConditions, termsData }: DocumentRow): Html | undefined {
  const terms = firstFilledList(termsConditions, termsData).filter(isRecord);
  // Returning undefined keeps an empty numbered list out of the closing section.
  if (terms.length === 0) return undefined;
  return html`<ol>${terms.map(({ conditions }) => html`<li>${text(conditions)}</li>`)}</ol>`;
}
