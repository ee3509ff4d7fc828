import { firstFilled, textOf } from '@/core/answers';
import { type JsonRecord, recordOf } from '@/core/json';
import type { ShownDocument } from '@/shared/document-view/document-description';
import { NameCard } from '@/shared/record-view/NameCard';

/** The name of the bank or cash account behind a voucher. */
export function accountNameOf({ vou_acc_name, vou_acc, vou_acc_id }: JsonRecord): string {
  const name = textOf(vou_acc_name) || firstFilled(recordOf(vou_acc), ['party_name', 'name']);
  return name || (textOf(vou_acc_id) ? `Account #${vou_acc_id}` : '-');
}

/** The account, and how the money went through it. */
export function AccountCard({ record }: ShownDocument) {
  const mode = textOf(record.payment_mode);
  return (
    <NameCard
      title="Bank / Cash Account"
      name={accountNameOf(record)}
      tags={[mode && `Mode: ${mode}`]}
    />
  );
}
