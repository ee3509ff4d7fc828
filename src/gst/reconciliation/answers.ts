/*
 * Turns loosely typed service answers into the records that the rest of the feature works with.
 * The exported readers open an answer with `recordOf`, find its rows with `firstRecords` and read
 * groups of fields by name through `fieldsOf`, with one converter for each group. Lines take a
 * further step in `reconLineOf`, which converts both sides first and then derives the brief fields
 * from them. No state is kept, so the readers can be called in any order.
 */
import { firstFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { reasonText } from '@/core/failure-text';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { gstChallanHeads as taxes } from '@/shared/code-tables/tax-payments';
import {
  booksTax,
  type FuzzyMatchSuggestion,
  lineAmounts,
  lineTexts,
  type MonthlyItc,
  portalTax,
  type ReconLine,
  type ReconLineSides,
  type ReconLinesResult,
  type ReconRun,
  supplierFigures,
  type VendorFollowup,
} from './records';

/** The answers of the service as the records that they mean. */

function firstRecords(...places: unknown[]): JsonRecord[] {
  // The first place that is an array wins even when it is empty, and later ones are then not
  // tried. Entries that are no records are dropped; without an array the result is empty.
  return (places.find(Array.isArray) ?? []).filter(isRecord);
}

function fieldsOf<Name extends string, Value>(
  row: JsonRecord,
  names: readonly Name[],
  read: (value: unknown) => Value,
): Record<Name, Value> {
  // A name that the row lacks reaches `read` as undefined and still gets its key, so the result
  // has every name asked for. The cast is needed because `Object.fromEntries` forgets the names.
  return Object.fromEntries(names.map((name) => [name, read(row[name])])) as Record<Name, Value>;
}

export function reconRunsOf(answer: unknown): readonly ReconRun[] {
  const { runs, rows } = recordOf(answer);
  return firstRecords(answer, runs, rows).map((run) => ({
    ...fieldsOf(run, ['id', 'return_period', 'created_at'], textOf),
    source: textOf(run.source) || 'JSON',
    file_name: textOf(run.file_name) || '-',
  }));
}

/** The id of a run that has just been made. */
export function createdRunId(answer: unknown): string {
  return firstFilled(recordOf(answer), ['run_id', 'id']);
}

export function reconLinesOf(answer: unknown): ReconLinesResult {
  const { lines, rows, summary, supplierSummary } = recordOf(answer);
  // Rebuilt entry by entry, since the service keys the counts by status and not as a list.
  const counts = Object.entries(recordOf(summary)).map(([status, entry]) => {
    const { count, label } = recordOf(entry);
    return [status, { count: toNumber(count), label: textOf(label) }];
  });
  return {
    lines: firstRecords(answer, lines, rows).map(reconLineOf),
    summary: Object.fromEntries(counts),
    supplierSummary: firstRecords(supplierSummary).map((supplier) => ({
      ...fieldsOf(supplier, ['party_name', 'ctin'], textOf),
      ...fieldsOf(supplier, supplierFigures, toNumber),
    })),
  };
}

function reconLineOf(row: JsonRecord): ReconLine {
  // The sides have to be converted before the totals below: `booksTax` and `portalTax` add up
  // numbers, not the texts that the service may send.
  const sides: ReconLineSides = {
    id: lineIdOf(row.id),
    erp_id: Math.trunc(toNumber(row.erp_id)),
    ...fieldsOf(row, lineTexts, reasonText),
    ...fieldsOf(row, lineAmounts, toNumber),
  };
  // The order of the names decides: a general name stands before those of the sides, and the books
  // before the portal. The amounts use `??`, so a 0 from the service stands and only a missing
  // amount is summed from the sides.
  return {
    ...sides,
    party_name: firstFilled(row, ['party_name', 'supplier_name']),
    gstin: firstFilled(row, ['gstin', 'ctin']),
    invoice_no: firstFilled(row, ['invoice_no', 'inum', 'erp_inum', 'portal_inum']),
    invoice_date: firstFilled(row, ['invoice_date', 'idt', 'erp_date', 'portal_date']),
    books_amount: toNumber(row.books_amount ?? row.books_tax ?? booksTax(sides)),
    portal_amount: toNumber(row.portal_amount ?? row.portal_tax ?? portalTax(sides)),
  };
}

/** The service wants it back as a number, unless it is none. */
function lineIdOf(id: unknown): RecordId {
  // "12" becomes 12, while "x9" gives NaN and stays a text. Ticked lines are looked up in a Set,
  // where 12 and "12" would be two different ids.
  return Number(id) || textOf(id);
}

export function monthlyItcOf(answer: unknown): MonthlyItc {
  const { rows, ignored_count, claimed } = recordOf(answer);
  return {
    rows: firstRecords(rows).map((row) => ({
      ...fieldsOf(row, ['key', 'label'], textOf),
      ...fieldsOf(row, [...taxes, 'total'], toNumber),
    })),
    ignored_count: toNumber(ignored_count),
    claimed: isRecord(claimed)
      ? { ...fieldsOf(claimed, taxes, toNumber), remark: textOf(claimed.remark) }
      : undefined,
  };
}

export function fuzzyMatchesOf(answer: unknown): readonly FuzzyMatchSuggestion[] {
  // Both ids go through `lineIdOf`, as those of the lines do, so that they have the same type.
  return firstRecords(recordOf(answer).suggestions).map((pair) => ({
    ...fieldsOf(pair, ['books_line_id', 'portal_line_id'], lineIdOf),
    ...fieldsOf(pair, ['supplier_name', 'supplier_gstin', 'rationale'], textOf),
    ...fieldsOf(pair, ['erp_inum', 'erp_date', 'portal_inum', 'portal_date'], textOf),
    ...fieldsOf(pair, ['confidence', 'erp_tax', 'portal_tax'], toNumber),
  }));
}

export function vendorFollowupOf(answer: unknown): VendorFollowup {
  const told = recordOf(answer);
  return {
    ...fieldsOf(
      told,
      ['supplier_name', 'supplier_gstin', 'supplier_mobile', 'clean_phone'],
      textOf,
    ),
    ...fieldsOf(told, ['invoice_no', 'invoice_date', 'message_text', 'whatsapp_url'], textOf),
    tax_amount: toNumber(told.tax_amount),
  };
}
