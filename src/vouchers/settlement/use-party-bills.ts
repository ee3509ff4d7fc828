import { useMemo, useState } from 'react';
import type { QueryParams } from '@/core/api-types';
import { useFailureLog, useRecord } from '@/shared/reads';
import { useRepeatedRead } from '@/shared/repeated-read';
import { type PartyBillSettlements, readPartyBills, type SettlementStatus } from './party-bills';

/** Which entries of a party are wanted. */
export interface BillQuestion {
  status: SettlementStatus;
  search: string;
  from_date: string;
  to_date: string;
}

export interface PartyBills {
  /** What is open with the party, also while its history is in sight; nothing where it was not read. */
  items: PartyBillSettlements['items'] | undefined;
  settlements: PartyBillSettlements['settlements'] | undefined;
  /** How the firm works out what is due. */
  mode: string;
  /** There is no answer yet to what was asked last. */
  isLoading: boolean;
  /** Also while an answer is read anew. */
  isReading: boolean;
  error: Error | null;
  /** What is there is from before, as it could not be renewed. */
  isOld: boolean;
  /** Reads one of the lists, also when it is known; without a party there are none. */
  ask: (partyId: string, question: BillQuestion) => void;
  /** Reads again all that has been read of the party. A renewal takes nothing away by failing. */
  again: (isRenewal?: boolean) => void;
}

type Questions = Partial<Record<SettlementStatus, QueryParams>>;

/** The open entries of a party and its settlements, each as they were asked for last. */
export function usePartyBills(status: SettlementStatus): PartyBills {
  const [asked, setAsked] = useState<Questions>({});
  const pending = useAnswer(asked.pending);
  const settled = useAnswer(asked.settled);
  const shown = status === 'pending' ? pending : settled;

  // An answer that does not speak of it changes nothing.
  const [mode, setMode] = useState('BILLWISE');
  const told = shown.bills?.mode;
  if (told && told !== mode) setMode(told);

  return {
    items: pending.bills?.items,
    settlements: settled.bills?.settlements,
    mode,
    isLoading: shown.isLoading,
    isReading: shown.isReading,
    error: shown.error,
    isOld: shown.isOld,
    ask(partyId, { search, ...wanted }) {
      if (!partyId) return setAsked({});
      const question = { party_id: Number(partyId), ...wanted, search: search.trim() };
      const { status } = wanted;
      if (JSON.stringify(question) === JSON.stringify(asked[status])) {
        return (status === 'pending' ? pending : settled).again();
      }
      const isSameParty = Object.values(asked).some(
        ({ party_id }) => party_id === question.party_id,
      );
      setAsked({ ...(isSameParty && asked), [status]: question });
    },
    again(isRenewal) {
      if (asked.pending) pending.again(isRenewal);
      if (asked.settled) settled.again(isRenewal);
    },
  };
}

/** Strict: an old copy would offer entries that have been settled since. */
function useAnswer(question: QueryParams | undefined) {
  const record = useRecord(question && 'bill-settlements', question, { strict: true });
  useFailureLog('Failed to load bill settlements:', record.error);
  const { data, read, ...reading } = useRepeatedRead(record);
  const { error } = reading;
  const bills = useMemo(
    () => (data === undefined || error ? undefined : readPartyBills(data)),
    [data, error],
  );
  const again = (isRenewal = false) =>
    read(isRenewal ? { unasked: true } : { quietly: error === null });
  return { ...reading, bills, again };
}
