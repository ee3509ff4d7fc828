import { textOf } from '@/core/answers';
import {
  isDefaultRow,
  type NumberRule,
  type VoucherSeries,
} from '@/shared/voucher-number/voucher-number';

export type EntryModeName = 'standard' | 'gst-havala' | 'gst-journal';

/** How a journal entry comes about. */
export interface EntryMode {
  noun: string;
  /** Heads the form of a new one. */
  title: string;
  /** Takes a new one. */
  path: string;
  created: string;
  number: NumberRule;
  /** Left out, the entry is a free one, whose sides must be equal. */
  gst?: GstSetOff;
}

/** Balances of GST ledgers are set off: the service adds the opposite lines. */
export interface GstSetOff {
  order_type: string;
  /** Of the ledgers whose closing balances are loaded, and which balances count. */
  systemCodes: readonly string[];
  condition: '>' | '<>';
  /** Of lines without one of their own. */
  remark: string;
}

/** Of all entries, however they came about. */
export const journalPath = 'journal-entries';

const numberRule = (letters: string): NumberRule => ({
  letters,
  asksNext: true,
  // A number stands as it is proposed or typed. Only one that the service names alone is filled up.
  startWidth: () => 1,
  digits: 1,
  answeredDigits: 4,
});

const cashLedgers = ['IGST', 'CGST', 'SGST', 'GSTCESS'].flatMap((head) =>
  ['', 'INT', 'PENA', 'FEES', 'OTH'].map((kind) => `CL${head}${kind}ACC`),
);
const taxLedgers = [
  ...['CGSTOP', 'SGSTOP', 'IGSTOP', 'UTGSTOP', 'CESSOP'],
  ...['CGSTIP', 'SGSTIP', 'IGSTIP', 'UTGSTIP', 'CESSIP'],
  ...['CGSTIPRCM', 'SGSTIPRCM', 'IGSTIPRCM'],
].map((tax) => `${tax}ACC`);

export const entryModes: Readonly<Record<EntryModeName, EntryMode>> = {
  standard: {
    noun: 'Journal Entry',
    title: 'New Journal Entry',
    path: journalPath,
    created: 'Journal Entry created successfully!',
    number: numberRule('JV'),
  },
  'gst-havala': {
    noun: 'GST Havala',
    title: 'GST Havala',
    path: `${journalPath}/gst-havala`,
    created: 'GST Havala Entry created successfully!',
    number: numberRule('GSTHVL'),
    gst: {
      order_type: 'GSTHVL',
      systemCodes: cashLedgers,
      condition: '>',
      remark: 'GST HAVALA',
    },
  },
  'gst-journal': {
    noun: 'GST Journal',
    title: 'GST Journal',
    path: `${journalPath}/gst-journal`,
    created: 'GST Journal Entry created successfully!',
    number: numberRule('GSTJRNL'),
    gst: {
      order_type: 'GSTJRNL',
      systemCodes: taxLedgers,
      condition: '<>',
      remark: 'GST JOURNAL',
    },
  },
};

/** The mode of a stored entry. What the service has posted at a year's end is changed like a free one. */
export function modeOfEntry({ order_type }: { order_type?: unknown }): EntryMode {
  const modes = Object.values(entryModes);
  return modes.find(({ gst }) => gst?.order_type === order_type) ?? entryModes.standard;
}

/** The series under which new entries of a mode are counted. */
export function seriesOfMode(
  { gst }: EntryMode,
  series: readonly VoucherSeries[],
): VoucherSeries | undefined {
  const prefixOf = ({ vou_prefix }: VoucherSeries) => textOf(vou_prefix).toUpperCase();
  if (gst) {
    const { order_type } = gst;
    return series.find(
      (row) => prefixOf(row).includes(order_type) || row.order_type === order_type,
    );
  }
  const isFree = (row: VoucherSeries) => !row.order_type && !prefixOf(row).includes('GST');
  const free = series.filter(isFree);
  return free.find(isDefaultRow) ?? free.find((row) => prefixOf(row).includes('JV')) ?? series[0];
}
