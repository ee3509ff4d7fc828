/*
 * Builds the labelled values that a document view shows, each as a function that reads the record
 * only when called. Text and date facts hand all their field names to `firstFilled`, so one fact
 * can serve records that name the same thing differently.
 */
import { firstFilled } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import type { DocumentDescription, Fact } from './document-description';

export function textFact(label: string, ...fields: string[]): Fact {
  return { label, value: (record) => firstFilled(record, fields) };
}

export type ReferenceLabel = 'PO No' | 'Ref No';

/** The numbers by which the other side knows a document. Forms keep the one that they ask for as `challan_no`. */
export function referenceFacts(asked?: ReferenceLabel): Record<'po' | 'ref', Fact> {
  // With 'Ref No' asked for, `ref` looks in `ref_no` and `challan_no`, while `po` looks in `po_no`
  // alone.
  const fact = (label: ReferenceLabel, field: string) =>
    textFact(label, field, ...(label === asked ? ['challan_no'] : []));
  return { po: fact('PO No', 'po_no'), ref: fact('Ref No', 'ref_no') };
}

export function dateFact(label: string, ...fields: string[]): Fact {
  return { label, value: (record) => formatDate(firstFilled(record, fields), '') };
}

export function seriesOf(record: JsonRecord, document: DocumentDescription): string {
  const { title, series = title } = document;
  return firstFilled(record, ['vou_name_s', 'series_name']) || series;
}

export const series: Fact = { label: 'Series', value: seriesOf };

export const reverseCharge: Fact = {
  label: 'Reverse Charge',
  value({ reverse_charge: charge }) {
    if (charge === undefined || charge === null) return '';
    // The text test catches values that are truthy yet mean no: '0' and 'N' give 'No' like 0 and
    // false, while 1 gives 'Yes'.
    return charge && !/^(0|n|no|false)$/i.test(String(charge)) ? 'Yes' : 'No';
  },
};
