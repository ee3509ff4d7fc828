/*
 * Shows what a party has open on each side, and closes with a line that depends on the status: the
 * net difference while pending, otherwise the sum of what was settled. It keeps no state; the
 * figures are worked out on each render from the lists passed in.
 */
import { FormSection } from '@/shared/form/FormFields';
import summary from '@/shared/form/SummaryCard.module.css';
import { plainRupees, type SettlementStatus, settledTotal, summaryOf } from './party-bills';
import type { PartyBills } from './use-party-bills';

interface SettlementTotalsProps extends Pick<PartyBills, 'items' | 'settlements' | 'mode'> {
  status: SettlementStatus;
}

/** What is open with a party on either side, and what lies between them or has been settled. */
export function SettlementTotals({ items, settlements, mode, status }: SettlementTotalsProps) {
  // The empty list only lets the sums run. Their zeros are hidden below while items is undefined,
  // but a party that was read and has no entries does show them.
  const { drTotal, drCount, crTotal, crCount, settleableCount, netDiff } = summaryOf(items ?? []);
  // What was not read is not nothing.
  const open = (text: string) => (items ? text : '-');
  const count = (entries: number) => (items ? ` (${entries})` : '');
  const rows = [
    { label: `Open Debit${count(drCount)}`, value: open(plainRupees(drTotal)) },
    { label: `Open Credit${count(crCount)}`, value: open(plainRupees(crTotal)) },
    { label: 'Ready to Settle', value: open(`${settleableCount} / ${items?.length}`) },
    { label: 'Calculation Mode', value: mode },
  ];
  // The two totals rest on different lists, so each is a dash until its own list is there. The
  // difference has no sign: 0.30 debit against 1000 credit shows 999.70.
  const total =
    status === 'pending'
      ? { label: 'Net Difference', value: open(plainRupees(netDiff)) }
      : {
          label: 'Total Settled',
          value: settlements ? plainRupees(settledTotal(settlements)) : '-',
        };
  return (
    <FormSection title="Summary Totals">
      <dl className={summary.card}>
        {rows.map(({ label, value }) => (
          <div key={label} className={summary.part}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
        <div className={summary.total}>
          <dt>{total.label}</dt>
          <dd>{total.value}</dd>
        </div>
      </dl>
    </FormSection>
  );
}
