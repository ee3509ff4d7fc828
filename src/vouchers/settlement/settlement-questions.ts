/*
 * Describes the questions to be confirmed before the service settles the entries of one party,
 * settles those of all parties, or removes a settlement. Each joins its wording to the request it
 * stands for, and both are given the record in question. Nothing here renews what is on screen;
 * billsChanged is there for that.
 */
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { recordOf } from '@/core/json';
import { recordPath } from '@/core/record-id';
import type { RecordQuestion } from '@/shared/list/list-description';
import { type BillSettlementRecord, plainRupees } from './party-bills';

export interface ChosenParty {
  /** Empty while none is chosen. */
  id: string;
  name: string;
}

/** The service's own words come first. */
const toldBy = (done: string) => (answer: unknown) => textOf(recordOf(answer).message) || done;

/**
 * The name is fixed when the question is built, but the id comes from the record given to the
 * request. Both must belong to the same party, or the text would name one and the request settle
 * another.
 */
export function settlePartyQuestion({ name }: ChosenParty): RecordQuestion<ChosenParty> {
  return {
    title: 'Auto Settle Party',
    message: () => `Auto-settle all open entries for ${name || 'selected party'} oldest first?`,
    action: 'Settle Party',
    progress: `Auto settling ${name || 'party'}...`,
    // The id is kept as text and sent as a number. An empty text would turn into 0, so a party has
    // to be chosen before this is sent.
    request: ({ id }) => apiClient.post('bill-settlements', { party_id: Number(id), auto: true }),
    done: toldBy('Party entries settled automatically.'),
    failed: 'Failed to auto settle party.',
    log: 'Failed to auto settle party:',
  };
}

/**
 * Unlike the question for one party, this reads nothing from its record and sends an empty body,
 * so the choice on screen cannot narrow what is settled.
 */
export const settleAllQuestion: RecordQuestion<object> = {
  title: 'Auto Settle All Parties',
  message: () =>
    'This settles the unsettled entries of EVERY customer and supplier of this firm (not only the selected party), oldest first on both sides. Manual settlements remain untouched and can be removed later. Continue?',
  action: 'Yes, Settle All',
  danger: true,
  progress: 'Auto settling all parties...',
  request: () => apiClient.post('bill-settlements/auto-all', {}),
  done: toldBy('Auto settlement completed for all parties.'),
  failed: 'Failed to run auto settlement.',
  log: 'Failed to run auto settlement:',
};

export const unsettleQuestion: RecordQuestion<BillSettlementRecord> = {
  title: 'Remove Settlement',
  message: ({ amount, trans_number, bill_trans_number }) =>
    `Unsettle ${plainRupees(amount)} between ${textOf(trans_number)} and ${textOf(bill_trans_number)}?`,
  action: 'Remove',
  danger: true,
  progress: 'Removing settlement...',
  // This is the id of the settlement itself, not of either entry it joins; their numbers serve
  // only for the message.
  request: ({ id }) => apiClient.delete(recordPath('bill-settlements', textOf(id))),
  done: toldBy('Settlement removed successfully.'),
  failed: 'Failed to remove settlement.',
  log: 'Failed to remove settlement:',
};
