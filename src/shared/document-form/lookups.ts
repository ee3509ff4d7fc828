import { type Location, normalizeLocations, textOf, unwrapData } from '@/core/answers';
import type { HsnRow } from '@/core/hsn';
import { isRecord, recordOf } from '@/core/json';
import type { Party } from '@/core/party';
import type { HsnCode, Item, Unit } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import type { FirmSettingsSummary } from '@/core/settings';
import type { TaxClass } from '@/core/tax';
import { type DocumentTerm, termsOfNewDocument } from '../terms/document-terms';
import { type Numbering, readNumbering } from '../voucher-number/voucher-number';
import type { DocumentForm } from './document-form';

export interface Transport {
  id: RecordId;
  transport_name?: string | null;
}

/** What a form chooses from and reads its own entries against. */
export interface DocumentLookups extends Numbering {
  /** The voucher code that the service names. */
  code: string;
  taxClasses: readonly TaxClass[];
  units: readonly Unit[];
  hsn: readonly HsnCode[];
  transports: readonly Transport[];
  locations: readonly Location[];
  /** The firm's terms as a new document starts with them. */
  terms: readonly DocumentTerm[];
  parties: readonly Party[];
  items: readonly Item[];
}

/** All that the pure functions of a form need to know beside its entries. */
export interface DocumentContext {
  form: DocumentForm;
  lookups: DocumentLookups;
  settings: FirmSettingsSummary;
}

interface ReadBeside {
  hsn?: readonly HsnRow[] | undefined;
  parties?: readonly Party[] | undefined;
  items?: readonly Item[] | undefined;
  locations?: readonly Location[] | undefined;
  taxClasses?: readonly TaxClass[] | undefined;
  /** The voucher code of the document itself, in place of the one for new ones. */
  code?: string | undefined;
}

/** The answer of a `form-data` path together with what is read beside it. */
export function readLookups(answer: unknown, beside: ReadBeside = {}): DocumentLookups {
  const formData = recordOf(unwrapData(answer));
  const lookups = recordOf(formData.lookups);
  const { locations = [], taxClasses = [] } = beside;
  const code = textOf(formData.vou_name_s) || textOf(recordOf(formData.next_number).vou_name_s);
  return {
    code: beside.code || code,
    taxClasses: taxClasses.length > 0 ? taxClasses : rowsOf(lookups.tax_classes),
    units: rowsOf(lookups.units),
    hsn: (beside.hsn ?? rowsOf<HsnRow>(lookups.hsn)) as readonly HsnCode[],
    ...readNumbering(answer),
    transports: rowsOf(lookups.transports),
    locations: locations.length > 0 ? locations : normalizeLocations(lookups.locations),
    terms: termsOfNewDocument(lookups),
    parties: beside.parties ?? [],
    items: beside.items ?? [],
  };
}

function rowsOf<T>(value: unknown): readonly T[] {
  return Array.isArray(value) ? (value.filter(isRecord) as T[]) : [];
}
