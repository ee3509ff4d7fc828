/*
 * Feeds what `partyOf` gathers from the record into a `NameCard`, with the title and the
 * substitute for a missing name taken from the description.
 */
import { contactsOf } from '../record-view/contacts';
import { NameCard } from '../record-view/NameCard';
import { partyWordsOf, type ShownDocument } from './document-description';
import { partyOf } from './document-party';

export function PartyCard({ document, record }: ShownDocument) {
  const { title, unknown } = partyWordsOf(document);
  // Missing texts come back empty, so each `&&` below yields an empty string and not a bare label
  // such as "PAN: ".
  const party = partyOf(record);
  return (
    <NameCard
      title={title}
      name={party.name || unknown}
      tags={[
        party.code && `Code: ${party.code}`,
        party.gstin && `GSTIN: ${party.gstin}`,
        party.pan && `PAN: ${party.pan}`,
        party.state && `State: ${party.state}`,
        party.distance > 0 ? `${party.distance} km` : '',
      ]}
      contacts={contactsOf({
        ...party,
        contactPerson: party.contactPerson && `${party.contactPerson} (Contact Person)`,
      })}
    />
  );
}
