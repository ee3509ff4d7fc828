/*
 * Gives out GSTR-1 and GSTR-2 in three forms, and GSTR-3B as a summary with the vouchers behind a
 * line of it. The section rows, the JSON and the Excel workbook all come from sectionRows with the
 * same query, so they agree with each other. The section definitions imported from the GST modules
 * decide which sections exist and what columns a sheet has.
 */
import { utils, write } from '@e965/xlsx';
import { toNumber } from '@/core/decimal';
import { isReturnPeriod, portalPeriodOf } from '@/gst/return-periods';
import { formatGstCell } from '@/gst/sections/cells';
import type { GstrSectionColumn } from '@/gst/sections/columns';
import { gstr1SectionOptions, gstr1Sections } from '@/gst/sections/gstr-1';
import { gstr2SectionOptions, gstr2Sections } from '@/gst/sections/gstr-2';
import { type Api, type Desk, deskOf } from '../desk';
import { ok } from '../envelope';
import { type ReturnKind, type ReturnQuery, sectionRows } from '../gst/gst-returns';
import { summaryReturn, summaryVouchers } from '../gst/gst-summary';

const sheets = {
  'gstr-1': { sections: gstr1Sections, options: gstr1SectionOptions },
  'gstr-2': { sections: gstr2Sections, options: gstr2SectionOptions },
};

/** The GST returns by section, and whole as the files that the tax portal takes; their summary by line. */
export default function gst(api: Api): void {
  api.get('/gst/gstr-3b', (request) => ok(summaryReturn(deskOf(request), request.req.query())));
  api.get('/gst/gstr-3b/transactions', (request) => {
    // The section is split off so that the rest of the query can be passed on as the filter for
    // the summary.
    const { section = '', ...query } = request.req.query();
    return ok(summaryVouchers(deskOf(request), section, query));
  });
  // Both returns get the same three routes; the literal types let kind index the sheets table.
  for (const kind of ['gstr-1', 'gstr-2'] as const) {
    api.get(`/gst/${kind}/section/:section`, (request) => {
      const section = request.req.param('section');
      return ok({ rows: sectionRows(deskOf(request), kind, section, request.req.query()) });
    });
    api.get(`/gst/${kind}/json`, (request) => {
      const desk = deskOf(request);
      const query = request.req.query();
      // Sections without rows are left out of the JSON, whereas the workbook keeps a sheet for
      // them. The sections become keys beside gstin and fp.
      const filled = Object.keys(sheets[kind].sections)
        .map((section) => [section, sectionRows(desk, kind, section, query)] as const)
        .filter(([, rows]) => rows.length > 0);
      return ok({
        gstin: desk.firm.gstin,
        fp: filedFor(query),
        ...Object.fromEntries(filled),
      });
    });
    api.get(`/gst/${kind}/excel`, (request) => {
      const query = request.req.query();
      // For gstr-1 the name begins with GSTR1_, followed by the same period that the JSON carries
      // as fp.
      const name = `${kind.replace('-', '').toUpperCase()}_${filedFor(query)}`;
      return new Response(workbook(deskOf(request), kind, query), {
        headers: {
          'Content-Type': 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
          'Content-Disposition': `attachment; filename="${name}.xlsx"`,
        },
      });
    });
  }
}

/** The month that a return is filed for; a quarter goes by its last one. */
function filedFor({ from_date = '', to_date = '' }: ReturnQuery): string {
  // Dates that form a return period are named by their end. Any other range goes by the month of
  // its first date.
  return portalPeriodOf(isReturnPeriod({ from_date, to_date }) ? to_date : from_date);
}

/** A sheet for each section, as the offline tool of the tax office has them. */
function workbook(desk: Desk, kind: ReturnKind, query: ReturnQuery): ArrayBuffer {
  const { sections, options } = sheets[kind];
  const book = utils.book_new();
  // The options set the order and the labels of the sheets. A section without rows still gets its
  // line of titles, and one without column definitions gets an empty sheet.
  for (const { value, label } of options) {
    const columns = sections[value]?.columns ?? [];
    const rows = sectionRows(desk, kind, value, query).map((row) =>
      columns.map((column) => cellOf(column, row)),
    );
    const sheet = utils.aoa_to_sheet([columns.map(({ title }) => title), ...rows]);
    utils.book_append_sheet(book, sheet, label);
  }
  return write(book, { type: 'array', bookType: 'xlsx' });
}

/**
 * Columns with no type and dates are written as formatted text. The other types become numbers, so
 * that the spreadsheet can add them up.
 */
function cellOf({ type, resolve }: GstrSectionColumn, row: Record<string, unknown>) {
  const value = resolve(row);
  return type === undefined || type === 'date' ? formatGstCell(value, type) : toNumber(value);
}
