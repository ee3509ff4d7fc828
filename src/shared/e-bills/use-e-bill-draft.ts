/*
 * Keeps the draft behind an e-bill sheet. It is filled from the record, the stored session and the
 * firm's country, and lookups started on mount merge their answers into it as they arrive. Entries
 * live in the draft, while codes are held apart, by the hook or by its caller, and are laid over
 * the entries when values are read. Whoever sends the draft should take it from settled(), which
 * waits for the lookups first.
 */
import { useEffect, useRef, useState } from 'react';
import { type JsonRecord, recordOf } from '@/core/json';
import { ebillCountries } from '@/core/lookups/countries';
import { ebillStates } from '@/core/lookups/states';
import { answerInTime } from '@/core/patience';
import { readStoredSession } from '@/core/session';
import { notify } from '../feedback';
import { namedWork } from '../newest-work';
import { type EBillCodes, isCode } from './e-bill-codes';
import {
  draftOf,
  type EBillDraft,
  entriesOf,
  withEntry,
  withFound,
  withoutEdits,
} from './e-bill-draft';
import { codesOfDocument, type EBillValues, prefillEbillForm } from './e-bill-entries';
import {
  calculateEbillDistance,
  type FoundDistance,
  lookupEbillAddresses,
  lookupTransporter,
} from './e-bill-lookups';
import { loadEbillCountries, loadEbillStates, readFirmCountryId } from './e-bill-places';
import type { EBillTab } from './e-bills';

export type SheetTab = EBillTab | 'sync';

/** Milliseconds for which the sheet tells a result. */
export const noticeDuration = 3500;

/**
 * The empty distance makes measure() tell the message but leave trans_distance as it was.
 */
const withoutPincodes: FoundDistance = {
  distance: '',
  message: 'Please enter both Dispatch and Shipping Pincodes first.',
  tone: 'warning',
};

interface DraftProps {
  record: JsonRecord;
  documentType: string | undefined;
  firstTab: SheetTab;
  codes: EBillCodes;
  setCodes: (codes: EBillCodes) => void;
  isOpen: boolean;
}

/**
 * What the sheet holds of its document, filled from the record, the firm and the service. Of each lookup
 * the newest answer counts, and only for what is still on screen.
 */
export function useEBillDraft(props: DraftProps) {
  const { record, documentType, firstTab, isOpen } = props;
  // Codes that the document brings itself outrank the caller's shared ones and stay in this hook.
  // They are read once per mount, so another record needs a fresh mount.
  const [ownCodes, setOwnCodes] = useState(() => codesOfDocument(record));
  const codes = { ...props.codes, ...ownCodes };
  const [tab, setTab] = useState(firstTab);
  const [countries, setCountries] = useState(ebillCountries);
  const [isMeasuring, setMeasuring] = useState(false);
  const [late] = useState(namedWork);
  const [draft, setDraft] = useState(() => {
    const { active_firm, firm } = readStoredSession();
    const opening = {
      documentType,
      country: readFirmCountryId(),
      firm: recordOf(active_firm ?? firm),
    };
    return draftOf(prefillEbillForm(record, opening));
  });

  // Answers build on what was entered a moment ago, drawn or not, and so does what is sent.
  const latest = useRef(draft);
  // The ref is written before the state, so two updates between renders build on each other. A
  // direct setDraft would leave the ref behind, and with it what is sent.
  const update = (by: (draft: EBillDraft) => EBillDraft) => {
    latest.current = by(latest.current);
    setDraft(latest.current);
  };

  const lookUpAddresses = (of: SheetTab, chosen = codes) => {
    if (!record.id) return;
    const type = of === 'einv' ? chosen.type_of_transaction : chosen.transaction_type;
    // Read from the ref, because a document_type changed just before this call is not yet in the
    // rendered draft.
    const { document_type } = latest.current.entries;
    late.of('addresses').run(lookupEbillAddresses(record, document_type, type), (found) => {
      update((draft) => withFound(draft, found));
    });
  };

  const loadStates = (country: string) => {
    const states = answerInTime(loadEbillStates(country)).catch(() => ebillStates);
    // The name includes the country, so lists for two countries do not displace each other, and
    // each is stored under its own key.
    late.of(`states ${country}`).run(states, (list) => {
      update((draft) => ({ ...draft, states: { ...draft.states, [country]: list } }));
    });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each opening.
  useEffect(() => {
    void loadEbillCountries().then(setCountries);
    loadStates(draft.entries.from_country);
    lookUpAddresses(tab);
    late.of('transporter').run(lookupTransporter(record), (found) => {
      update((draft) => withFound(draft, found));
    });
  }, []);

  useEffect(() => {
    // Otherwise its result would be told over whatever is on screen by then.
    if (!isOpen) late.of('distance').drop();
  }, [isOpen, late]);

  return {
    tab,
    countries,
    states: draft.states,
    isMeasuring,
    values: { ...entriesOf(draft), ...codes } satisfies EBillValues,

    chooseTab(next: SheetTab) {
      setTab(next);
      // The sync tab starts no address lookup; what is already in the draft stays.
      if (next !== 'sync') lookUpAddresses(next);
    },

    change(key: keyof EBillValues, value: string) {
      if (isCode(key)) {
        const chosen = { ...codes, [key]: value };
        // A code is written back to where it came from: one that the document brought changes
        // here, any other goes to the caller.
        if (key in ownCodes) setOwnCodes({ ...ownCodes, [key]: value });
        else props.setCodes({ ...props.codes, [key]: value });
        // The other codes are not sent with the address lookup, so changing them asks for nothing
        // new.
        if (key !== 'transaction_type' && key !== 'type_of_transaction') return;
        update(withoutEdits);
        // The new codes are handed over because codes still holds the values of this render.
        lookUpAddresses(tab, chosen);
        return;
      }
      // Must come before the lookup below, which reads document_type from the draft.
      update((draft) => withEntry(draft, key, value));
      if (key === 'document_type') {
        update(withoutEdits);
        lookUpAddresses(tab);
      } else if (key.endsWith('_country')) loadStates(value);
    },

    measure() {
      const findDistance = async () => {
        // The pincodes may still be on their way, with the addresses.
        await late.of('addresses').settled();
        const { from_pincode, ship_pincode } = latest.current.entries;
        const areThere = from_pincode !== '' && ship_pincode !== '';
        const found = areThere
          ? await calculateEbillDistance(from_pincode, ship_pincode)
          : withoutPincodes;
        // The pincodes travel with the answer, so that it can be checked against the entries when
        // it arrives.
        return { ...found, from_pincode, ship_pincode };
      };
      setMeasuring(true);
      late.of('distance').run(findDistance(), (found) => {
        const { from_pincode, ship_pincode, distance, message, tone } = found;
        setMeasuring(false);
        const { entries } = latest.current;
        // A distance for pincodes that have changed since is dropped without a notice; the busy
        // mark is already cleared by then.
        if (entries.from_pincode !== from_pincode || entries.ship_pincode !== ship_pincode) return;
        if (distance) update((draft) => withEntry(draft, 'trans_distance', distance));
        notify(message, { tone, duration: noticeDuration });
      });
    },

    /** The entries once no lookup is under way. */
    async settled(): Promise<EBillValues> {
      await late.settled();
      // Entries are read from the ref after the wait, so they include late answers, while the
      // codes are those of the render that this function came from.
      return { ...entriesOf(latest.current), ...codes };
    },
  };
}

export type EBillSheetDraft = ReturnType<typeof useEBillDraft>;
