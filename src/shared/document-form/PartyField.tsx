/*
 * Offers the parties in a searchable list and opens a sheet for one that is missing. A choice from
 * the list goes to the document through chooseParty, a newly created party through
 * takeCreatedParty. The form supplies the wording, the sheet and its own additions to each option.
 */
import { useMemo } from 'react';
import { partyOption } from '@/core/party';
import { findById } from '@/core/record-id';
import { useCreateSheet } from '../form/create-sheet';
import { SearchableSelect } from '../picker/SearchableSelect';
import type { DocumentValues } from './document-values';
import type { DocumentWork } from './use-document';

interface PartyFieldProps {
  document: DocumentWork;
  values: DocumentValues;
}

/** The choice of the party, who can also be created on the spot. */
export function PartyField({ document, values }: PartyFieldProps) {
  const { form, lookups } = document.context;
  const { placeholder, createLabel, option, sheet } = form.party;
  const creation = useCreateSheet(sheet, document.takeCreatedParty);
  // The form's option is spread last, so its fields replace those of partyOption where both tell
  // the same one.
  const options = useMemo(
    () => lookups.parties.map((party) => ({ ...partyOption(party), ...option(party) })),
    [lookups.parties, option],
  );
  return (
    <div data-field="party_id">
      <SearchableSelect
        // A name alone, as from a scanned bill, says who is still to be chosen.
        placeholder={values.party_name || placeholder}
        headerTitle={placeholder}
        options={options}
        read={document.lists.parties}
        value={values.party_id}
        selectedLabel={values.party_name || `Party #${values.party_id}`}
        onSelect={(partyId) => {
          // The list reports an id, but chooseParty takes the whole party; an id that is not among
          // the lookups changes nothing.
          const party = findById(lookups.parties, partyId);
          if (party) document.chooseParty(party);
        }}
        createNewLabel={createLabel}
        onCreateNew={creation.open}
      />
      {creation.element}
    </div>
  );
}
