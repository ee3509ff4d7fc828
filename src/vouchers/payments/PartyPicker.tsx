/*
 * Lets the user pick the party of a payment or create a new one, and reports it as the small
 * record of id, name and balance that the form keeps. Options come from `usePartySearch`, shaped
 * by `optionOf`. Picked and newly created parties both pass through `selectPaymentParty`, so they
 * are treated alike.
 */
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { type Party, partyCategory, partyLabel, partyText } from '@/core/party';
import { CustomerFormModal, LedgerFormModal, SupplierFormModal } from '@/masters/forms-on-demand';
import { openActionSheet } from '@/shared/action-sheet';
import { useCreateSheet } from '@/shared/form/create-sheet';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { usePartySearch } from '../party-search';
import type { KnownAccount } from './payment-voucher';

interface PartyPickerProps {
  id: string;
  disabled: boolean;
  party: KnownAccount;
  choose: (party: KnownAccount) => void;
}

/**
 * The keys do double duty: they are the texts of the action sheet, in this order, and the values
 * of `kind`.
 */
const forms = { Customer: CustomerFormModal, Supplier: SupplierFormModal, Ledger: LedgerFormModal };
const kinds = Object.keys(forms) as (keyof typeof forms)[];

/** Any party of the firm, ledgers included; a missing one can be created on the spot. */
export function PartyPicker({ id, disabled, party, choose }: PartyPickerProps) {
  // `optionOf` stands outside the component so that it stays the same function between renders;
  // otherwise the memoised options of the search would be rebuilt each time.
  const search = usePartySearch(optionOf);
  const selectPaymentParty = (chosen: Party) => {
    const chosenId = textOf(chosen.id);
    // Picking the current party again changes nothing, and a party without an id cannot be chosen.
    if (!chosenId || chosenId === party.id) return;
    choose({
      id: chosenId,
      name: partyText(chosen, 'name'),
      balance: textOf(chosen.balance) || '0',
    });
  };
  const [kind, setKind] = useState<keyof typeof forms>('Customer');
  const creation = useCreateSheet<Party>(forms[kind], (created) => {
    // The new party is not among the rows read so far, so the search is repeated. The selection
    // does not wait for that, as it works from the created record.
    search.read.again();
    selectPaymentParty(created);
  });
  const create = (name: string) => {
    const choices = kinds.map((text) => ({
      text,
      // The kind is set along with the opening, so that the sheet comes up with the form just
      // chosen and the name already passed on.
      handler() {
        setKind(text);
        creation.open(name);
      },
    }));
    void openActionSheet('Create Party', choices);
  };
  return (
    <>
      <SearchableSelect
        {...search}
        id={id}
        disabled={disabled}
        placeholder="Select Party..."
        headerTitle="Select Party"
        value={party.id}
        selectedLabel={party.name || `Party #${party.id}`}
        onSelect={(_, option) => option && selectPaymentParty(option.party)}
        createNewLabel="Create Party"
        onCreateNew={create}
      />
      {creation.element}
    </>
  );
}

const badges = new Map<number, string>([
  [partyCategory.customer, 'Customer'],
  [partyCategory.supplier, 'Supplier'],
]);

/**
 * The second line shows the city, or failing that the GSTIN if there is one. A category missing
 * from `badges`, or one that is no number, is labelled `Ledger`.
 */
function optionOf(party: Party) {
  const gstin = textOf(party.tin_no);
  return {
    value: textOf(party.id),
    code: textOf(party.party_code),
    label: partyLabel(party),
    sublabel: textOf(party.city) || (gstin && `GSTIN: ${gstin}`),
    badge: badges.get(Number(party.party_category)) ?? 'Ledger',
  };
}
