/**
 * Maps the order types of automatically posted journals to a short badge, its tone and a longer
 * entry type. Callers look a type up through `havalaType`, which evens out its spelling first.
 */
export interface JournalBadge {
  label: string;
  tone: 'warning' | 'secondary' | 'success' | 'tertiary' | 'primary';
  /** In full, where there is room. */
  entryType: string;
}

/**
 * One object for both spellings of the code, so their labels cannot drift apart.
 */
const depreciation: JournalBadge = {
  label: 'Depr. Havala',
  tone: 'tertiary',
  entryType: 'Auto Depreciation Havala',
};
const bankInterest: JournalBadge = {
  label: 'Bank Int. Havala',
  tone: 'primary',
  entryType: 'Auto Bank Interest Havala',
};

/** The postings that the service files as journals, by `order_type` in capitals. */
export const havalaTypes: Readonly<Record<string, JournalBadge>> = {
  GSTHVL: { label: 'GST Havala', tone: 'warning', entryType: 'Auto GST Havala' },
  GSTJRNL: { label: 'GST Journal', tone: 'secondary', entryType: 'Auto GST Journal' },
  PNLHVL: { label: 'P&L Havala', tone: 'success', entryType: 'Auto P&L Havala' },
  DEPRHVL: depreciation,
  DEPHVL: depreciation,
  BANKINTHVL: bankInterest,
  BINTHVL: bankInterest,
};

/**
 * Blanks and case do not matter: " gsthvl " finds the entry of GSTHVL. Null, empty and unknown
 * types give `undefined`.
 */
export function havalaType(orderType: string | null | undefined): JournalBadge | undefined {
  return havalaTypes[(orderType ?? '').trim().toUpperCase()];
}
