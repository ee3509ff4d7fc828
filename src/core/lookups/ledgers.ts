/*
 * Reads TDS classes, TDS ledgers and account groups from the service, and brings the classes and
 * groups into the shape of the built-in lists. Each loader catches its own failure, so a caller
 * gets a list in any case and cannot tell from it that the read failed.
 */
import { firstFilled, textOf } from '../answers';
import { readCatalogue } from '../catalogue';
import { isRecord, type JsonRecord } from '../json';
import {
  type AccountGroup,
  accountGroups,
  isPartyGroup,
  type TdsClass,
  tdsDeducteeTypes,
  tdsNatureOfPayments,
} from './catalogues';

/**
 * The loaders ask for this many rows and request no second page themselves.
 */
const wholeList = 250;

export async function loadTdsClasses(classType: 'D' | 'N'): Promise<readonly TdsClass[]> {
  try {
    const rows = await readCatalogue<unknown>('tds-classes', {
      class_type: classType,
      per_page: wholeList,
    });
    // The type is settled before the filter: a row without one takes the type asked for, and `n`
    // counts as `N`.
    return rows
      .filter(isRecord)
      .map((row) => ({
        id: row.id as TdsClass['id'],
        class_code: textOf(row.class_code),
        class_name: firstFilled(row, ['class_name', 'name']) || `Class #${row.id}`,
        class_type: (textOf(row.class_type) || classType).toUpperCase(),
        section_code: textOf(row.section_code),
      }))
      .filter((row) => row.class_type === classType);
  } catch {
    // Only a failure leads here; an empty answer stays empty.
    return classType === 'D' ? tdsDeducteeTypes : tdsNatureOfPayments;
  }
}

/** The ledger accounts that deducted tax is booked to, as the service sends them. */
export async function loadTdsLedgers(): Promise<JsonRecord[]> {
  try {
    return await readCatalogue<JsonRecord>('parties', {
      party_category: 4,
      tax_type: 'TDS',
      per_page: wholeList,
    });
  } catch {
    // There is no built-in list of these ledgers to fall back on.
    return [];
  }
}

export async function loadAccountGroups(): Promise<readonly AccountGroup[]> {
  try {
    const rows = await readCatalogue<unknown>('groups', { per_page: wholeList });
    if (rows.length === 0) return accountGroups;
    // Codes are put in capitals before `isPartyGroup` compares them. An id that is not a number
    // becomes NaN and fails `> 0`, as 0 does.
    return rows
      .filter(isRecord)
      .map((row) => ({
        id: Number(row.id),
        name: firstFilled(row, ['name', 'group_name']) || `Group #${row.id}`,
        code: firstFilled(row, ['group_code', 'code']).toUpperCase(),
      }))
      .filter((group) => group.id > 0 && !isPartyGroup(group));
  } catch {
    return accountGroups;
  }
}
