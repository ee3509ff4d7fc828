/*
 * Lays out vouchers and taxed documents as rows of positioned text and turns them into PDF bytes,
 * ready to be sent as a download. Both voucherPdf and documentPdf build a plain list of rows,
 * starting with the shared heading from headOf, and hand it to printPdf, which alone deals with
 * fonts, pages and vertical position. Column positions are repeated in the heading row and the
 * data rows, so a column has to be moved in both. Nothing here computes tax or totals: amounts are
 * taken from the row as stored and only rounded for print.
 */
import { PDFDocument, type PDFFont, type PDFPage, StandardFonts } from 'pdf-lib';
import { roundDecimal } from '@/core/decimal';
import type { Firm } from '../books';
import { text } from '../desk';
import type { Posting } from '../vouchers/postings';
import type { DocumentKind, DocumentRow } from './kinds';

const margin = 40;
/**
 * A4 in points. PDF coordinates start at the bottom left, so going down the page means subtracting
 * from y.
 */
const [width, height] = [595, 842];

/** One line of the printed page: where each text stands, and how large it is. */
interface PrintedLine {
  /**
   * Each x counts from the left margin, not from the edge of the paper.
   */
  cells: [x: number, text: string][];
  size?: number;
  isBold?: boolean;
  /**
   * Space above the row, added to its size; rows that give neither use 6 and 9, a step of 15
   * points.
   */
  gap?: number;
}

/** The standard fonts know Latin letters alone, and no rupee sign. */
function printable(value: unknown): string {
  // The rupee sign has to go first, or the second replacement would turn it into a question mark:
  // '₹5' becomes 'Rs. 5'. Line breaks and tabs fall outside the allowed ranges too and print as
  // '?'.
  return text(value)
    .replaceAll('₹', 'Rs. ')
    .replace(/[^\x20-\x7e\xa0-\xff]/g, '?');
}

/** An entry of a voucher, with the name of its ledger. */
type PrintedPosting = Pick<Posting, 'trans_number' | 'trans_date' | 'amount'> & { account: string };

/** Any lines of text as a PDF of as many pages as they need. */
export async function printPdf(title: string, lines: PrintedLine[]): Promise<Uint8Array> {
  const pdf = await PDFDocument.create();
  pdf.setTitle(title);
  const plain = await pdf.embedFont(StandardFonts.Helvetica);
  const bold = await pdf.embedFont(StandardFonts.HelveticaBold);
  let page: PDFPage = pdf.addPage([width, height]);
  let y = height - margin;
  for (const { cells, size = 9, isBold, gap = 6 } of lines) {
    // The step down comes before drawing, because y is the baseline of the text. A first row of
    // size 16 with gap 6 stands at 842 - 40 - 22 = 780.
    y -= size + gap;
    if (y < margin) {
      page = pdf.addPage([width, height]);
      // On a fresh page the gap is dropped, so a row of size 9 starts at 793.
      y = height - margin - size;
    }
    const font: PDFFont = isBold ? bold : plain;
    for (const [x, value] of cells)
      page.drawText(printable(value), { x: margin + x, y, size, font });
  }
  return pdf.save();
}

/** The firm, what is printed, and its number and date. */
function headOf(firm: Firm, title: string, number: string, date: string): PrintedLine[] {
  return [
    { cells: [[0, firm.firm_name]], size: 16, isBold: true },
    { cells: [[0, text(firm.address)]] },
    { cells: [[0, `GSTIN ${firm.gstin}`]] },
    { cells: [[0, title]], size: 13, isBold: true, gap: 20 },
    {
      cells: [
        [0, `No. ${number}`],
        [320, `Date ${date}`],
      ],
    },
  ];
}

/** A voucher without taxed lines: the ledgers that it debits and credits. */
export function voucherPdf(
  firm: Firm,
  title: string,
  lines: PrintedPosting[],
): Promise<Uint8Array> {
  // Number and date come from the first posting; an empty list leaves both blank instead of
  // failing.
  const [{ trans_number = '', trans_date = '' } = {}] = lines;
  // Debits are negative and credits positive: -250 prints 250 under Debit and nothing under
  // Credit. Zero leaves both columns blank.
  const side = (amount: number) => (amount > 0 ? roundDecimal(amount, 2) : '');
  return printPdf(`${title} ${trans_number}`, [
    ...headOf(firm, title, trans_number, trans_date),
    {
      cells: [
        [0, 'Account'],
        [380, 'Debit'],
        [450, 'Credit'],
      ],
      isBold: true,
      gap: 18,
    },
    ...lines.map(
      ({ account, amount }): PrintedLine => ({
        cells: [
          [0, account],
          [380, side(-amount)],
          [450, side(amount)],
        ],
      }),
    ),
  ]);
}

export function documentPdf(firm: Firm, kind: DocumentKind, row: DocumentRow): Promise<Uint8Array> {
  const number = text(row[kind.numberField]);
  const amount = (value: unknown) => roundDecimal(value, 2);
  // Printed in this order below the lines. Those equal to zero are left out further down, while a
  // negative round-off stays; the net amount is printed whatever its value.
  const totals: [label: string, field: string][] = [
    ['Taxable Amount', 'taxable_amount'],
    ['IGST', 'igst_amount'],
    ['CGST', 'cgst_amount'],
    ['SGST', 'sgst_amount'],
    ['CESS', 'cess_amount'],
    ['Expenses', 'expense_amount'],
    ['Round Off', 'round_off_amount'],
  ];
  return printPdf(`${kind.title} ${number}`, [
    ...headOf(firm, kind.title, number, text(row[kind.dateField])),
    {
      cells: [
        [0, text(row.party_name)],
        [320, `GSTIN ${text(row.tin_no) || '-'}`],
      ],
      gap: 14,
    },
    {
      cells: [
        [0, 'Product'],
        [250, 'Qty'],
        [310, 'Price'],
        [380, 'Taxable'],
        [450, 'Tax'],
      ],
      isBold: true,
      gap: 18,
    },
    ...row.itemList.map(
      (line): PrintedLine => ({
        cells: [
          [0, text(line.item_name)],
          [250, `${text(line.qty)} ${text(line.unit_name)}`],
          [310, amount(line.price)],
          [380, amount(line.taxable_amount)],
          [450, amount(line.tax_amount)],
        ],
      }),
    ),
    ...totals
      .filter(([, field]) => Number(row[field]) !== 0)
      .map(
        ([label, field]): PrintedLine => ({
          cells: [
            [310, label],
            [450, amount(row[field])],
          ],
        }),
      ),
    {
      cells: [
        [310, 'Net Amount'],
        [450, amount(row.net_amount)],
      ],
      size: 11,
      isBold: true,
      gap: 10,
    },
  ]);
}

/** A PDF as a file to download. */
export function pdfAnswer(pdf: Uint8Array, filename: string): Response {
  return new Response(new Uint8Array(pdf), {
    headers: {
      'Content-Type': 'application/pdf',
      'Content-Disposition': `attachment; filename="${filename}"`,
    },
  });
}
