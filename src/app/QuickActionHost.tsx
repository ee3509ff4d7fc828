/*
 * Shows the entry sheet for the quick action set in the app context, and loads the code of the
 * voucher sheets only when it is needed. The number from useOpening serves as key, so a new number
 * gives a fresh sheet with empty state. Closing goes back through the context, either from the
 * sheet or because the path has changed.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useApp } from '@/core/app-context';
import type { QuickActionType } from '@/core/app-context-value';
import { CustomerFormModal } from '@/masters/forms-on-demand';
import { useOpening } from '@/shared/form/opening';
import { fetchedSheet, SheetOnDemand } from '@/shared/SheetOnDemand';

const TransactionEntry = fetchedSheet(
  async () =>
    (await import('@/vouchers/quick-entry/QuickTransactionEntryModal')).QuickTransactionEntryModal,
);

const PaymentEntry = fetchedSheet(
  async () => (await import('@/vouchers/quick-entry/QuickPaymentModal')).QuickPaymentModal,
);

/** The sheet of the quick action that any screen has asked for. */
export function QuickActionHost() {
  const { isQuickActionOpen, quickActionType, closeQuickAction, activePath } = useApp();
  const opening = useOpening(isQuickActionOpen, quickActionType);
  // Lets the effect call the newest closeQuickAction without running again when that function
  // changes. The effect also runs on mounting, so a host that is mounted anew starts with its
  // action closed.
  const close = useEffectEvent(closeQuickAction);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it goes with the screen that has asked for it.
  useEffect(() => close(), [activePath]);
  if (opening === 0) return null;
  return (
    <QuickAction
      key={opening}
      type={quickActionType}
      isOpen={isQuickActionOpen}
      onClose={closeQuickAction}
    />
  );
}

interface QuickActionProps {
  type: QuickActionType | null;
  isOpen: boolean;
  onClose: () => void;
}

/**
 * Keeps the type it was mounted with. Otherwise a purchase sheet would turn into the sales sheet
 * of the default case while closing, as its type is null by then.
 */
function QuickAction({ type, ...sheet }: QuickActionProps) {
  // The type is gone when the sheet is to close.
  const [opened] = useState(type);
  return <SheetOnDemand>{sheetOf(opened, sheet)}</SheetOnDemand>;
}

function sheetOf(type: QuickActionType | null, sheet: Omit<QuickActionProps, 'type'>) {
  switch (type) {
    case 'sale':
      return (
        <TransactionEntry {...sheet} voucherType="sales-invoice" voucherTitle="New Sales Invoice" />
      );
    case 'purchase':
      return (
        <TransactionEntry
          {...sheet}
          voucherType="purchase-invoice"
          voucherTitle="New Purchase Invoice"
        />
      );
    case 'payment':
      return <PaymentEntry {...sheet} type="payment" />;
    case 'customer':
      return <CustomerFormModal {...sheet} />;
    // Also takes null, and opens a sales invoice without a title of its own.
    default:
      return <TransactionEntry {...sheet} voucherType="sales-invoice" />;
  }
}
