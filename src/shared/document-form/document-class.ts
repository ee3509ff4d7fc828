import { textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { findById } from '@/core/record-id';
import {
  classesOfSide,
  isFirmUnregistered,
  isInterState,
  pickTaxClassForParty,
  readTaxType,
  suitsRegistered,
  type TaxClass,
  type TaxParty,
  type TaxType,
  taxTypeOfClass,
} from '@/core/tax';
import { purchaseSide, salesSide, type TaxSide } from '../code-tables/tax-classes';
import { isDefaultRow } from '../voucher-number/voucher-number';
import type { ClassFields } from './document-form';
import type { StoredDocument } from './document-values';
import type { DocumentContext, DocumentLookups } from './lookups';
import { storedTaxType } from './stored-entries';

/** The classes in use on both sides; none when one of the lists cannot be had. */
export async function readClassesOfBothSides(): Promise<readonly TaxClass[]> {
  const lists = await Promise.all([
    fetchSideTaxClasses(purchaseSide),
    fetchSideTaxClasses(salesSide),
  ]);
  return lists.every((classes) => classes.length > 0) ? lists.flat() : [];
}

async function fetchSideTaxClasses(sp_type: TaxSide): Promise<readonly TaxClass[]> {
  try {
    const params = { sp_type, is_active: 1, per_page: 100 };
    const rows = classesOfSide(await readCatalogue<TaxClass>('tax-classes', params), sp_type);
    return rows.map((taxClass) => ({ ...taxClass, sp_type }));
  } catch (failure) {
    console.warn('Failed to refresh tax classes:', failure);
    return [];
  }
}

/** The classes from which a document takes one of its own: those of its side. */
export function classesFor({
  form,
  lookups,
}: Pick<DocumentContext, 'form' | 'lookups'>): readonly TaxClass[] {
  return classesOfSide(lookups.taxClasses, form.side === 'purchase' ? purchaseSide : salesSide);
}

/** The lists with the class of the stored document itself, which may have been switched off since. */
export function withOwnClass(
  record: StoredDocument,
  context: Pick<DocumentContext, 'form' | 'lookups'>,
): DocumentLookups {
  const { lookups } = context;
  const id = blankIfZeroId(record.tax_class_id);
  if (!id || findById(lookups.taxClasses, id)) return lookups;
  const own: TaxClass = {
    id,
    tax_class: textOf(record.tax_class),
    tax_class_name: textOf(record.tax_class_name),
    tax_type: storedTaxType(record),
    sp_acc_id: textOf(record.sp_acc_id),
    // Told where the others of its side tell it.
    sp_type: classesFor(context)[0]?.sp_type,
  };
  return { ...lookups, taxClasses: [...lookups.taxClasses, own] };
}

/** What a class puts into the header; `missing` stands for what the class does not tell. */
export function classFields(
  taxClass: TaxClass,
  { form }: DocumentContext,
  missing = form.taxClass.missing ?? form.taxClass.usual,
): ClassFields {
  return {
    tax_class_id: textOf(taxClass.id),
    tax_type: textOf(taxClass.tax_type) || missing.tax_type,
    tax_class: textOf(taxClass.tax_class) || missing.tax_class,
    sp_acc_id: textOf(taxClass.sp_acc_id) || missing.sp_acc_id,
  };
}

/** The class for trade with a party. */
export function classForParty(
  party: TaxParty | undefined,
  context: DocumentContext,
): TaxClass | undefined {
  const taxClasses = classesFor(context);
  return untaxedClass(context, party) ?? pickTaxClassForParty({ party, taxClasses });
}

/** In place of the usual one, where the firm may not collect the tax. */
function untaxedClass(context: DocumentContext, party: TaxParty = {}): TaxClass | undefined {
  if (context.form.side !== 'sales' || !isFirmUnregistered()) return undefined;
  const code = isInterState(party) ? 'SALESCTFACC' : 'SALESTFACC';
  const untaxed = classesFor(context).filter((each) => taxTypeOfClass(each) === 3);
  return untaxed.find(({ tax_class }) => tax_class === code) ?? untaxed[0];
}

/** The class with which a new document begins. */
export function firstClass(context: DocumentContext): ClassFields {
  const { startsWith, usual } = context.form.taxClass;
  const taxClasses = classesFor(context);
  const wanted = {
    first: undefined,
    default: taxClasses.find(isDefaultRow),
    usual: findById(taxClasses, usual.tax_class_id),
  };
  const taxClass = untaxedClass(context) ?? wanted[startsWith] ?? taxClasses[0];
  return taxClass ? classFields(taxClass, context, usual) : usual;
}

/**
 * The class of a new document for a bill that tells how it was taxed, wherever the party sits today: of those that
 * tax so the one that suits the party.
 */
export function classOfBill(
  bill: StoredDocument,
  context: DocumentContext,
): ClassFields | undefined {
  const taxType = readTaxType(bill.tax_type);
  if (!taxType) return undefined;
  const party = { ...findById(context.lookups.parties, bill.party_id), ...bill };
  const taxClasses = classesFor(context).filter((each) => taxTypeOfClass(each) === taxType);
  // Whoever charges CGST is registered, also where nothing tells the GSTIN.
  const charged = taxType === 1 ? taxClasses.find(suitsRegistered) : undefined;
  const taxClass = charged ?? pickTaxClassForParty({ party, taxClasses });
  return taxClass && classFields(taxClass, context);
}

/** The class of a stored document. Where it names the class alone, the list tells the rest. */
export function storedClass(record: StoredDocument, context: DocumentContext): ClassFields {
  const { form, lookups } = context;
  const { usual, missing = usual } = form.taxClass;
  const named = blankIfZeroId(record.tax_class_id)
    ? findById(lookups.taxClasses, record.tax_class_id)
    : classInPlaceOf(missing, record, classesFor(context));
  const otherwise = named ? classFields(named, context) : missing;
  return {
    tax_class_id: blankIfZeroId(record.tax_class_id) || otherwise.tax_class_id,
    tax_type: blankIfZeroId(record.tax_type) || otherwise.tax_type,
    tax_class: textOf(record.tax_class) || otherwise.tax_class,
    sp_acc_id: blankIfZeroId(record.sp_acc_id) || otherwise.sp_acc_id,
  };
}

/**
 * A document may tell its tax type and no class. The usual class is not for it when that is of another
 * type: what was sold to another state would be taxed as local.
 */
function classInPlaceOf(
  usual: ClassFields,
  record: StoredDocument,
  taxClasses: readonly TaxClass[],
): TaxClass | undefined {
  const told = readTaxType(record.tax_type);
  const isUsual = !told || !usual.tax_class_id || told === taxTypeOfClass(usual);
  return isUsual ? undefined : taxClasses.find((each) => taxTypeOfClass(each) === told);
}

/**
 * The class in the list that decides for a document. None when it was given another code since: lines
 * that are added now must be taxed like those that were saved.
 */
function decidingClass(
  { tax_class_id, tax_class }: Pick<ClassFields, 'tax_class_id' | 'tax_class'>,
  { lookups }: DocumentContext,
): TaxClass | undefined {
  const chosen = findById(lookups.taxClasses, tax_class_id);
  const code = textOf(chosen?.tax_class);
  return code && tax_class && code !== tax_class ? undefined : chosen;
}

/** What a document's class makes of a rate: the class from the list decides, else the header. */
export function taxTypeOf(
  header: Pick<ClassFields, 'tax_class_id' | 'tax_type' | 'tax_class'>,
  context: DocumentContext,
): TaxType {
  const chosen = decidingClass(header, context);
  if (context.form.taxClass.byTypeAlone) return readTaxType((chosen ?? header).tax_type) ?? 1;
  return taxTypeOfClass(chosen, header.tax_type, header.tax_class);
}
