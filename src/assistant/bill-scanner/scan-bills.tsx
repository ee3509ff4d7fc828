import { scanOutline } from 'ionicons/icons';
import type { ListTopAction } from '@/shared/list/list-description';
import type { InvoiceScanDraft } from '../ai-types';
import { AiInvoiceScannerModal } from './AiInvoiceScannerModal';
import type { ScannedVoucher } from './voucher-words';

/** Offered above a list of vouchers: a bill that Corvel reads opens as a new one, in the record given here. */
export function scanBills<R extends object>(
  voucherType: ScannedVoucher,
  recordOf: (draft: InvoiceScanDraft) => R,
): ListTopAction<R> {
  return {
    text: 'AI Scan Bill',
    icon: scanOutline,
    right: 'write',
    corvelTask: 'INVOICE_OCR',
    dialog: ({ isOpen, onClose, list }) => (
      <AiInvoiceScannerModal
        {...{ isOpen, onClose, voucherType }}
        onPopulate={(draft) => list.openForm(recordOf(draft))}
      />
    ),
  };
}
