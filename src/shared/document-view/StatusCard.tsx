/*
 * Heads a document with its status, a line beneath it and an amount. The description judges the
 * record, and the look it returns picks tone and icon here.
 */
import { archiveOutline, cashOutline, checkmarkCircle, timeOutline } from 'ionicons/icons';
import { formatInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import type { BadgeTone } from '../Badge';
import { HeadCard } from '../record-view/HeadCard';
import { type DocumentStatus, dateOf, type ShownDocument } from './document-description';
import { seriesOf } from './facts';

/**
 * Keyed by every look, so a look added to `DocumentStatus` fails to compile until it has its tone
 * and icon.
 */
const looks: Record<DocumentStatus['look'], { tone: BadgeTone; icon: string }> = {
  paid: { tone: 'success', icon: checkmarkCircle },
  confirmed: { tone: 'success', icon: checkmarkCircle },
  cash: { tone: 'primary', icon: cashOutline },
  pending: { tone: 'warning', icon: timeOutline },
  closed: { tone: 'medium', icon: archiveOutline },
};

/** Where the document stands, and what it comes to. */
export function StatusCard({ document, record, totals }: ShownDocument) {
  const { amount_decimal: places } = useFirmSettings();
  // The default replaces only an undefined amount: a status that gives 0 shows 0, not the net
  // total.
  const { look, label, line, amount = totals.netTotal } = document.status(record);
  return (
    <HeadCard
      {...looks[look]}
      label={label}
      line={line ?? `${seriesOf(record, document)} • ${dateOf(document, record)}`}
      amount={document.amounts === false ? undefined : formatInr(amount, places)}
    />
  );
}
