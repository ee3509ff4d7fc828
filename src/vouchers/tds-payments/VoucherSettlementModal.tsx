/*
 * Settles a stored challan against invoices with open tax, and removes settlements made before.
 * One read brings those settlements, from which the remainder follows, and another brings the open
 * invoices of the chosen period. The remainder limits the allocation, which is held here and
 * edited in UnsettledInvoices. Saving and removing both go through request, which reports the
 * result and, unless the server refused, clears the allocation, renews the reads and only then
 * releases the sheet.
 */
import { useState } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { bookedPlaces } from '@/core/decimal';
import { fyBounds } from '@/core/financial-years';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { useFirmSettings } from '@/core/settings';
import { confirm, inform, notify } from '@/shared/feedback';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormSheet } from '@/shared/form/FormSheet';
import { tellFailedSave } from '@/shared/form/failed-save';
import { useOpening } from '@/shared/form/opening';
import { type Save, useSaveGuard } from '@/shared/form/save-guard';
import { useCatalogue, useFailureLog } from '@/shared/reads';
import { invalidate } from '@/shared/remembered';
import { allocatedTotal } from '../settlement/allocation';
import { challanPath, type TdsTcsChallan, voucherCodeOf } from './challan';
import {
  type ChallanAllocation,
  type ChallanSettlement,
  itemDataOf,
  remainderOf,
  settlementPeriod,
  settlementRefusal,
  type UnsettledTaxInvoice,
  type VoucherSettlementRequest,
} from './challan-settlement';
import { SettledInvoices } from './SettledInvoices';
import { SettlementHead } from './SettlementHead';
import { UnsettledInvoices } from './UnsettledInvoices';

interface VoucherSettlementModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** As it is stored. */
  voucher: TdsTcsChallan | undefined;
  /**
   * Called after a settlement was saved or removed, and also after a request without an answer,
   * since that may have taken effect.
   */
  onSettlementChanged?: () => void;
}

/** Sets a challan against the invoices whose tax it has paid. */
export function VoucherSettlementModal(props: VoucherSettlementModalProps) {
  const { voucher } = props;
  const opening = useOpening(props.isOpen && Boolean(voucher?.id), voucher?.id);
  // A new opening number is a new key, so Settlement is mounted afresh and the allocation, period
  // and challan of an earlier opening are gone.
  return opening > 0 && voucher && <Settlement key={opening} {...props} voucher={voucher} />;
}

type SettlementProps = VoucherSettlementModalProps & { voucher: TdsTcsChallan };

const noticeDuration = 2500;

function Settlement({ isOpen, onClose, voucher, onSettlementChanged }: SettlementProps) {
  const { session } = useApp();
  // A challan is set off in full, paise included.
  const places = bookedPlaces(useFirmSettings().amount_decimal);
  // Lists hand in their row anew after each change, and drop it when the sheet closes.
  const [challan] = useState(voucher);
  // An opening is asked for only with an id, so the empty text is there for the type.
  const path = recordPath(challanPath, challan.id ?? '');
  const vou_name_s = voucherCodeOf(challan);

  // The function runs once per mount. After that the period changes only through Load.
  const [period, setPeriod] = useState(() =>
    settlementPeriod(
      challan,
      fyBounds(session.firms, session.firmId, session.financialYear).fyStart,
    ),
  );
  // The opposite account comes first and party_id steps in when that is blank or zero: opp_acc_id
  // 0 with party_id 15 gives 15.
  const ledgerId = blankIfZeroId(challan.opp_acc_id) || blankIfZeroId(challan.party_id);
  const settled = useCatalogue<ChallanSettlement>(`${path}/settled`, { vou_name_s });
  // Has no path without a ledger id. An empty date becomes undefined, so that it is not sent as an
  // empty text.
  const unsettled = useCatalogue<UnsettledTaxInvoice>(
    ledgerId ? `${challanPath}/unsettled` : undefined,
    {
      acc_id: ledgerId,
      vou_name_s,
      from_date: period.from || undefined,
      to_date: period.to || undefined,
    },
  );
  useFailureLog('Failed to load settled transactions:', settled.error);
  useFailureLog('Failed to load unsettled transactions:', unsettled.error);
  const [allocation, setAllocation] = useState<ChallanAllocation>({});

  // Both reads are needed before anything is chosen or saved: the settlements give the limit, the
  // invoices what it is spent on.
  const isRead = [settled, unsettled].every(({ isReading, error }) => !isReading && !error);
  // Before the settlements are read this is reckoned from an empty list, as if nothing were
  // settled. For that reason the head gets undefined until then, and choosing waits for isRead.
  const remainder = remainderOf(challan, settled.data ?? [], places);
  const limits = { remainder, places };

  const guard = useSaveGuard(isOpen);
  // The allocation goes first, because it was made against open amounts that are now out of date.
  // The new read is started before the parent is told and awaited last, so the sheet is not
  // released while old figures are showing.
  const changed = async () => {
    setAllocation({});
    const readAgain = invalidate(challanPath);
    onSettlementChanged?.();
    await readAgain;
  };
  /** The sheet stays open for the next step, whatever became of this one. */
  const request =
    (send: () => Promise<unknown>, texts: { done: string; failed: string; log: string }): Save =>
    async () => {
      // Success and a failure without an answer both go on to changed. A failure that was answered
      // stops in the catch and keeps the allocation, so the user can correct it and try again.
      try {
        await send();
        notify(texts.done, { tone: 'success', duration: noticeDuration });
      } catch (failure) {
        console.warn(texts.log, failure);
        const telling = { title: 'Notice', refusal: 'notice', notice: noticeDuration } as const;
        tellFailedSave(failure, { ...telling, fallback: texts.failed });
        // It may have been done: what is open by now decides about another try.
        if (!isUnanswered(failure)) return undefined;
      }
      await changed();
      // Returned and not called, so the guard receives it only after changed has finished.
      return guard.unlock;
    };

  const saveChallanSettlement: Save = () => {
    // A refusal is a text for the user, and nothing is sent. It is checked here once more because
    // the allocation as a whole is what gets posted.
    const refusal = settlementRefusal(allocation, limits);
    if (refusal) {
      void inform(refusal, { title: 'Notice' });
      return undefined;
    }
    const body: VoucherSettlementRequest = { vou_name_s, itemData: itemDataOf(allocation) };
    // The call at the end starts the Save that request has built, because this function is itself
    // the Save that the sheet runs. Removal hands the built Save to guard.run instead.
    return request(() => apiClient.post(`${path}/settle`, body), {
      done: 'Voucher settlement saved successfully!',
      failed: 'Failed to save voucher settlement.',
      log: 'Save settlement error:',
    })();
  };
  // The id is that of the settlement entry, not of the challan or the invoice.
  const removeChallanSettlement = async ({ id }: ChallanSettlement) => {
    const isSure = await confirm({
      title: 'Remove Settlement',
      message: 'Are you sure you want to remove this settled transaction from the voucher?',
      action: 'Delete',
      danger: true,
    });
    // The question is asked before guard.run, so a cancelled removal does not occupy the guard.
    if (!isSure) return;
    guard.run(
      request(() => apiClient.delete(recordPath(`${challanPath}/settle`, id)), {
        done: 'Settlement entry removed successfully!',
        failed: 'Failed to remove settlement.',
        log: 'Delete settlement error:',
      }),
    );
  };

  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      title="Voucher Settlement"
      guard={guard}
      onSave={saveChallanSettlement}
      canSave={isRead && allocatedTotal(allocation, places) > 0}
    >
      <SettlementHead
        challan={challan}
        remainder={settled.isReading || settled.error ? undefined : remainder}
      />
      <FormColumns leads>
        <UnsettledInvoices
          read={unsettled}
          canChoose={isRead}
          limits={limits}
          allocation={allocation}
          allocate={setAllocation}
          period={period}
          load={(next) => {
            // The chosen invoices may be absent from the next period's list, where the user could
            // no longer see or untick them.
            setAllocation({});
            setPeriod(next);
            const isSame = next.from === period.from && next.to === period.to;
            // Equal dates leave the parameters of the read unchanged, so Load has to ask for a new
            // read itself. Other dates change the parameters, and with them what is read.
            if (ledgerId && isSame) unsettled.again();
          }}
        />
        <SettledInvoices read={settled} places={places} onRemove={removeChallanSettlement} />
      </FormColumns>
    </FormSheet>
  );
}
