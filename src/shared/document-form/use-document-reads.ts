import { useMemo } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import type { ReadOptions } from '@/core/api-types';
import { ensureHsnRates, type HsnRow, tellRates } from '@/core/hsn';
import { isRecord } from '@/core/json';
import { fetchLocationsCatalog } from '@/core/lookups/locations';
import type { Party } from '@/core/party';
import type { Item } from '@/core/product';
import { recordPath } from '@/core/record-id';
import { pickVoucherRecord } from '@/core/saved-voucher';
import type { SheetRead } from '../form/FormSheet';
import { type RecordRead, useCatalogue, useFailureLog, useLookup, useRecord } from '../reads';
import { readClassesOfBothSides, withOwnClass } from './document-class';
import type { DocumentForm } from './document-form';
import type { StoredDocument } from './document-values';
import { type DocumentLookups, readLookups } from './lookups';
import { hasReadableLines, storedTaxType } from './stored-entries';
import { formFor } from './variants';

const customersAndSuppliers = { party_category: '1,2' };

/** The parties that a document offers. */
export function partiesOf({ party }: DocumentForm) {
  return { path: 'parties', params: party.list ?? customersAndSuppliers };
}

export const productList = { path: 'items', params: {} };

export interface DocumentReads extends SheetRead {
  lookups: DocumentLookups;
  /** The stored document; without an id there is none. */
  record: StoredDocument | undefined;
  /** All but the lists is there: a stored document can be shown, though not worked on. */
  isInSight: boolean;
  /** How the lists came that a form goes without, if need be. */
  lists: { parties: ListRead; items: ListRead };
  failure?: string | undefined;
}

export type ListRead = Omit<RecordRead<unknown>, 'data'> | undefined;

/**
 * What one opening of a form stands on. Parties, products and the lists of a stored document are shown
 * from memory and refreshed behind. The next number and the stored document are asked for at each
 * opening: a remembered number would be given to two documents. A record that fills a new document
 * (`isFilled`) may name a party and products that are newer than what is remembered, and its lines take
 * from them how they are taxed and kept in stock: it waits for both lists.
 */
export function useDocumentReads(
  form: DocumentForm,
  id: string,
  { isFilled = false } = {},
): DocumentReads {
  const strict: ReadOptions = { strict: true };
  const stored = useRecord(id ? recordPath(form.path, id) : undefined, {}, strict);
  const { record: recordOf = pickVoucherRecord } = form;
  const record = useMemo(() => recordOf(stored.data) ?? undefined, [recordOf, stored.data]);

  const remembered = useRecord(id ? form.formData : undefined);
  // Where it failed and no copy stands in, there is an empty list.
  const serves = remembered.isLoading || isRecord(unwrapData(remembered.data));
  const needed = useRecord(id && serves ? undefined : form.formData, {}, strict);
  const formData = id && serves ? remembered : needed;
  // Another variant may move lots, and the places of the store should be known by then.
  const hasLots = form.lines.lots !== undefined || form.variant !== undefined;
  const locations = useLookup('locations', fetchLocationsCatalog, hasLots);
  const { ofBothSides = false } = form.taxClass;
  const taxClasses = useLookup('tax-classes', readClassesOfBothSides, ofBothSides);
  const rows = useMemo(() => hsnOf(formData.data), [formData.data]);
  const isRated = tellRates(rows);
  const rated = useLookup(
    `hsn?${form.formData}&${rows.length}`,
    () => ensureHsnRates(rows),
    !formData.isLoading && !isRated,
  );
  const hsn = isRated ? rows : rated;
  const isOpening =
    formData.isLoading ||
    stored.isLoading ||
    hsn === undefined ||
    (hasLots && locations === undefined) ||
    (ofBothSides && taxClasses === undefined);

  const reading = isFilled ? {} : { isOpening };
  const partyList = partiesOf(form);
  const parties = useCatalogue<Party>(partyList.path, partyList.params, reading);
  const items = useCatalogue<Item>(form.product && productList.path, productList.params, reading);

  const code = form.keepsCode === 'stored' ? textOf(record?.vou_name_s) : undefined;

  const lookups = useMemo(() => {
    const read = readLookups(formData.data, {
      hsn,
      parties: parties.data,
      items: items.data,
      locations,
      // Another form may have read them, and they are remembered for all.
      taxClasses: ofBothSides ? taxClasses : undefined,
      code,
    });
    return record ? withOwnClass(record, { form: formFor(form, record), lookups: read }) : read;
  }, [
    form,
    record,
    formData.data,
    hsn,
    parties.data,
    items.data,
    locations,
    ofBothSides,
    taxClasses,
    code,
  ]);
  const { logs } = form.texts;
  useFailureLog(logs.lookups, formData.error ?? parties.error ?? items.error);
  useFailureLog(logs.details, stored.error);

  // A stored document that tells how it is taxed can do without the lists, as long as goods have their rates.
  const isBare = hsn?.length === 0 || !(record && storedTaxType(record));
  const isMissing = id !== '' && !stored.isLoading && !(record && hasReadableLines(record));
  const masters = isFilled ? [parties, items] : [];
  const unread = masters.find(({ error, isReading }) => error && !isReading);
  const error =
    (id === '' || (!isOpening && isBare) ? formData.error : null) ??
    stored.error ??
    unread?.error ??
    (isMissing ? new Error(`No whole document at ${form.path}/${id}`) : null);
  // A blank document needs the lists only once something is chosen from them.
  const isWaiting =
    isOpening ||
    (id !== '' && [parties, items].some(({ isLoading }) => isLoading)) ||
    masters.some(({ isReading }) => isReading);
  return {
    lookups,
    record,
    lists: { parties, items },
    isLoading: !error && isWaiting,
    isInSight: !error && !isOpening,
    error,
    failure: id ? undefined : failureOfNew(formData.error !== null),
    again() {
      for (const read of [formData, ...masters]) if (read.error) read.again();
      if (stored.error || isMissing) stored.again();
    },
  };
}

function failureOfNew(lacksNumber: boolean): string {
  const missing = lacksNumber ? 'next number' : 'parties and products';
  return `The ${missing} could not be read, so nothing can be saved now.`;
}

function hsnOf(formData: unknown): readonly HsnRow[] {
  const answer = unwrapData<unknown>(formData);
  const lookups = isRecord(answer) ? answer.lookups : undefined;
  return isRecord(lookups) && Array.isArray(lookups.hsn) ? lookups.hsn : [];
}
