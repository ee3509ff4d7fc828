/*
 * Loads the form data of GST payments and turns it into number series, tax ledgers and bank
 * accounts, from which the sheet starts a new payment or lays out a stored one. The entries live
 * in `useRecordForm`; the breakdown, the fields and the totals all read them there and send
 * changes back. On saving, the grid is turned into a request body with the same ledgers that were
 * used to fill it.
 */
import { useCallback, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { partyLabel } from '@/core/party';
import { findById } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { MoreFields } from '@/shared/form/MoreFields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { useOpening } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useRecord } from '@/shared/reads';
import { useVoucherNumber } from '@/shared/voucher-number/next-number';
import { readNumbering } from '@/shared/voucher-number/voucher-number';
import { moneyLedgersIn } from '../payments/payment-voucher';
import { challanLedgersIn, withCell } from './challan-grid';
import { GstBreakdown, OtherTaxEntries, type ShownHead } from './GstBreakdown';
import { GstChallanTotals } from './GstChallanTotals';
import {
  type GstPayment,
  type GstPaymentEntries,
  gstPaymentBody,
  gstPaymentChecks,
  gstPaymentCode,
  gstPaymentFormData,
  gstPaymentNumber,
  gstPaymentPath,
  newGstPayment,
  storedGstPayment,
  wholeGstPayment,
} from './gst-payment';
import { furtherFields, voucherFields } from './gst-payment-fields';

/** Enters and edits GST that was paid to the government. */
export function GstPaymentForm(props: RecordFormProps<GstPayment>) {
  const opening = useOpening(props.isOpen, props.initialData?.id);
  // Whoever pays one tax only finds it again at the next opening.
  const [shown, show] = useState<ShownHead>('all');
  // Nothing is rendered before the first opening. The key gives each opening a fresh sheet with
  // fresh entries, while `shown` lives out here and survives.
  return opening > 0 && <PaymentSheet key={opening} {...props} shown={shown} show={show} />;
}

interface PaymentSheetProps extends RecordFormProps<GstPayment> {
  shown: ShownHead;
  show: (head: ShownHead) => void;
}

function PaymentSheet({ shown, show, ...props }: PaymentSheetProps) {
  const { session } = useApp();
  const { amount_decimal: places } = useFirmSettings();
  // A stored payment needs them too: they tell which of its lines stands in which cell.
  const formData = useRecord(gstPaymentFormData, {}, { strict: true });
  const { data } = formData;
  const { series } = useMemo(() => readNumbering(data), [data]);
  const ledgers = useMemo(() => challanLedgersIn(data), [data]);
  // The memo also keeps the fallback `[]` the same array between renders; a new one each time
  // would renew `start` and `fields` with every render.
  const banks = useMemo(() => moneyLedgersIn(data) ?? [], [data]);

  // Depends on the loaded data, so it is a new function once that arrives. A stored payment needs
  // only the ledgers to find its cells; a new one takes its beginnings from the form data and the
  // banks.
  const start = useCallback(
    (payment: GstPayment | undefined) =>
      payment ? storedGstPayment(payment, ledgers) : newGstPayment(data, banks),
    [data, ledgers, banks],
  );
  const form = useRecordForm<GstPaymentEntries, GstPayment>(
    {
      path: gstPaymentPath,
      record: wholeGstPayment,
      reads: [formData],
      start,
      checks: gstPaymentChecks,
      confirm: ({ trans_date }) => belongsInOpenYear(trans_date, session),
      body: (entries) => gstPaymentBody(entries, ledgers),
      // `number` is declared further down, as it needs `form` first. That works because this
      // function runs only after a failed save, when both exist; calling it while `useRecordForm`
      // is still being set up would throw.
      resend: (failure, body) => number.resend(failure, body),
      noun: 'GST Payment',
      texts: {
        alert: 'Validation Error',
        failed: 'Failed to save GST Payment',
        unread: 'Failed to load GST Payment data:',
      },
      notice: 2500,
      refusal: 'notice',
    },
    props,
  );
  const { id, record, values, change } = form;
  const number = useVoucherNumber(form, {
    path: gstPaymentPath,
    code: gstPaymentCode,
    rule: gstPaymentNumber,
    series,
  });
  // Comes from the stored record, not from the list of banks, and is empty for a new payment.
  const storedName = textOf(record?.vou_acc_name);
  const fields = useMemo(
    () => voucherFields(series, number, { ledgers: banks, storedName, places }),
    [series, number, banks, storedName, places],
  );
  const [hasMore, setMore] = useState(false);
  // Taken from the current entries, so the breakdown and the totals always show the same state.
  // The handler for a cell takes the matrix from the values it is given rather than this one, so
  // an edit builds on what the form holds by then.
  const { matrix, unmappedRows } = values;
  // Undefined while no account is chosen or the list lacks it; the totals then name "Bank/Cash
  // Account" instead.
  const account = findById(banks, values.vou_acc_id);
  // An edited payment without a printed number is titled by its id: id 12 gives "Edit GST Payment
  // (#12)".
  return (
    <FormSheet
      {...form.sheet}
      title={id ? `Edit GST Payment (${values.trans_number || `#${id}`})` : 'New GST Payment'}
    >
      <FormColumns leads>
        <div>
          <FormSection title="GST Breakdown Details">
            <GstBreakdown
              matrix={matrix}
              shown={shown}
              show={show}
              change={(head, column, amount) =>
                change(({ matrix }) => ({ matrix: withCell(matrix, { head, column }, amount) }))
              }
            />
          </FormSection>
          {unmappedRows.length > 0 && (
            <FormSection title={`Other Tax Entries (${unmappedRows.length})`}>
              <OtherTaxEntries lines={unmappedRows} />
            </FormSection>
          )}
        </div>
        <div>
          <FormSection title="Voucher Details">
            <FormFields fields={fields} {...form.fields} />
            <MoreFields
              isShown={hasMore}
              onShow={setMore}
              fields={furtherFields}
              {...form.fields}
            />
          </FormSection>
          <GstChallanTotals
            {...values}
            account={account ? partyLabel(account, 'Account') : 'Bank/Cash Account'}
          />
        </div>
      </FormColumns>
    </FormSheet>
  );
}
