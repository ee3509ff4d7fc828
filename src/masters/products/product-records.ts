import type { OptionalId } from '@/core/record-id';
import type { Check } from '@/shared/form/checks';
import type { Field, NumberField } from '@/shared/form/fields';

/** A record that belongs to a product. */
export interface ProductRecord {
  id?: OptionalId;
  item_id?: OptionalId;
}

/**
 * What is kept for one product in a list of its own and entered one after the other: its prices to come,
 * its opening stock.
 */
export interface ProductRecords<Entry extends object, Row extends ProductRecord> {
  /** Heads the sheet, before the name of the product. */
  title: string;
  /** The list's name below the path of the product. */
  name: string;
  /** Heads the stored ones, where a double would count again: see `RecordSaving`. */
  foundIn?: string;
  fields: readonly Field<Entry>[];
  /** Where the next entry begins. */
  firstField: keyof Entry & string;
  /** What the fields hold at first, and what stays in them of an entry that was saved. */
  start: (saved?: Entry) => Entry;
  /** What the product decides, whatever was typed. */
  fixed?: Partial<Entry>;
  /** In the order in which the user is told. */
  checks: readonly Check<Entry>[];
  body: (entry: Entry) => object;
  /** A record as an entry to be changed; left out, records are only added and removed. */
  entryOf?: (row: Row) => Entry;
  /** After the number of the record, and beneath it. */
  row: (row: Row) => { title: string; texts: readonly string[] };
  texts: {
    /** Heads the entry. */
    entry: string;
    edited?: string;
    /** Heads the records. */
    records: string;
    loading: string;
    none: string;
    /** In place of the records, and as a failed check. */
    noProduct: string;
    noProductToSave: string;
    saved: string;
    updated?: string;
    saveFailed: string;
    edit?: string;
    remove: string;
    removeQuestion: (row: Row) => string;
    removed: string;
    removeFailed: string;
    /** These begin the diagnostic lines of records and products that could not be read. */
    unread: string;
    unreadProducts: string;
  };
}

/** A figure that must be entered: one that nobody has entered is missing, and not 0. */
export function figureField<Entry>(
  key: NumberField<Entry>['key'],
  label: string,
): NumberField<Entry> {
  return {
    kind: 'number',
    key,
    label,
    required: true,
    placeholder: '0.00',
    // What is typed below zero must not be turned around.
    signed: true,
    staysEmpty: true,
    width: 'quarter',
  };
}

/** Whether such a field holds a number. */
export function isNumber(text: string): boolean {
  return !Number.isNaN(Number.parseFloat(text));
}
