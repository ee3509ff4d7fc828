/**
 * Gives the journal postings of the service a label and a tone, found by their order type.
 * Depreciation and bank interest each go by two codes that share one badge.
 */
export interface JournalBadge {
  label: string;
  tone: 'warning' | 'secondary' | 'success' | 'tertiary' | 'primary';
}

const depreciation: JournalBadge = { label: 'Depr. Havala', tone: 'tertiary' };
const bankInterest: JournalBadge = { label: 'Bank Int. Havala', tone: 'primary' };

/** The postings that the service files as journals, by `order_type` in capitals. */
export const havalaTypes: Readonly<Record<string, JournalBadge>> = {
  GSTHVL: { label: 'GST Havala', tone: 'warning' },
  GSTJRNL: { label: 'GST Journal', tone: 'secondary' },
  PNLHVL: { label: 'P&L Havala', tone: 'success' },
  DEPRHVL: depreciation,
  DEPHVL: depreciation,
  BANKINTHVL: bankInterest,
  BINTHVL: bankInterest,
};

/**
 * Trims and capitalises first, so ' gsthvl ' finds GST Havala; null or an unlisted type gives
 * undefined.
 */
export function havalaType(orderType: string | null | undefined): JournalBadge | undefined {
  return havalaTypes[(orderType ?? '').trim().toUpperCase()];
}
