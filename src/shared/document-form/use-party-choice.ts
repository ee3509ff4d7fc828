/*
 * Puts a chosen party into the document's values and starts the reading of its addresses, in one
 * step that also remembers the party in a ref. Parties picked from the list and parties just
 * created both end in that step, but a creation runs as pending work, which a later pick drops.
 * When the list of parties changes, the remembered one is looked up again and applied anew if its
 * GSTIN or state differs.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { type Party, partyText } from '@/core/party';
import { findById } from '@/core/record-id';
import { createdRecord } from '../form/created-record';
import { newestWork } from '../newest-work';
import { changeParty } from './changes';
import type { DocumentForm } from './document-form';
import { partiesOf } from './use-document-reads';
import type { ShipTo } from './use-ship-to';
import type { DocumentChange } from './variants';

export interface PartyChoice {
  choose: (party: Party) => void;
  /** Takes a party that was created from the form, as if it had been chosen. */
  takeCreated: (saved: Party) => void;
  settled: () => Promise<void>;
}

/** The party of a document, and what follows from it. */
export function usePartyChoice(
  description: DocumentForm,
  parties: readonly Party[],
  change: (by: DocumentChange) => void,
  readAddresses: ShipTo['read'],
): PartyChoice {
  const [creation] = useState(newestWork);
  const taken = useRef<Party>(undefined);
  const take = useCallback(
    (party: Party) => {
      taken.current = party;
      change((values, context) => changeParty(values, party, context));
      readAddresses(textOf(party.id));
    },
    [change, readAddresses],
  );

  // Taken from a list that was still being read anew, the party may have moved to another state.
  useEffect(() => {
    const { current: before } = taken;
    const party = findById(parties, before?.id);
    // Nothing happens before the first choice, or when the new list lacks the party.
    if (!before || !party || taxPlaceOf(party) === taxPlaceOf(before)) return;
    taken.current = party;
    // The document may hold another party by now, so the id is compared first. The addresses are
    // not read again, since the party is the same.
    change((values, context) =>
      values.party_id === textOf(party.id) ? changeParty(values, party, context) : values,
    );
  }, [parties, change]);

  const choose = useCallback(
    (party: Party) => {
      // A creation still under way would otherwise take this choice's place when it finishes.
      creation.drop();
      take(party);
    },
    [creation, take],
  );
  const takeCreated = useCallback(
    (saved: Party) => {
      const name = (party: Party) => partyText(party, 'name');
      creation.run(
        createdRecord(partiesOf(description), saved, name),
        (party) => party && take(party),
      );
    },
    [creation, take, description],
  );
  return { choose, takeCreated, settled: creation.settled };
}

function taxPlaceOf(party: Party): string {
  // A party that gains a GSTIN without leaving its state counts as moved too.
  return [partyText(party, 'gstin'), textOf(party.state_code)].join(' ');
}
