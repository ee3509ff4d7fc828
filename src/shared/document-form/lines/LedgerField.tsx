/*
 * Lets the user pick or create the account that a line without a product is booked on. The parties
 * catalogue, narrowed to ledgers, feeds the options. A pick and a newly created ledger both end in
 * take, which writes the id and the name into the entry through change.
 */
import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { type Party, partyCategory, partyOption, partyText } from '@/core/party';
import { findById } from '@/core/record-id';
import { useCreateSheet } from '../../form/create-sheet';
import { createdRecord, goOnFromCreated } from '../../form/created-record';
import type { CustomFieldProps } from '../../form/fields';
import { newestWork } from '../../newest-work';
import { SearchableSelect } from '../../picker/SearchableSelect';
import { useCatalogue, useFailureLog } from '../../reads';
import type { LedgerRule } from '../document-form';
import type { LineEntry } from './line-entry';

interface LedgerFieldProps {
  rule: LedgerRule;
  entry: LineEntry;
  change: CustomFieldProps<LineEntry>['change'];
}

const Nothing = () => null;
const nameOf = (ledger: Party) => partyText(ledger, 'name');
/**
 * Kept outside the component, so that the reading and the search for a created ledger use one and
 * the same object at each render.
 */
const ofLedgers = { party_category: partyCategory.ledger };

/** The account of a line that has no product. */
export function LedgerField({ rule, entry, change }: LedgerFieldProps) {
  const read = useCatalogue<Party>('parties', ofLedgers);
  useFailureLog('Failed to load ledgers catalog:', read.error);
  // The creation hook below has to run at each render, so Nothing fills in for a rule without a
  // sheet; the create button then stays away.
  const { option, placeholder, sheet = Nothing } = rule;
  // What the rule's option returns is spread last and wins over the usual text. An option function
  // that is new at each render would rebuild the list each time.
  const options = useMemo(
    () =>
      (read.data ?? []).map((ledger) => ({
        ...partyOption(ledger, 'Ledger'),
        ...option(ledger),
      })),
    [read.data, option],
  );
  // Id and name are set together, so that the label cannot tell another ledger than the id. An id
  // that is not found changes nothing.
  const take = (ledger: Party | undefined) => {
    if (!ledger) return;
    change('item_id', textOf(ledger.id));
    change('item_name', nameOf(ledger));
  };
  const [late] = useState(newestWork);
  const creation = useCreateSheet(sheet, (saved) =>
    late.run(createdRecord({ path: 'parties', params: ofLedgers }, saved, nameOf), (ledger) => {
      if (!ledger) return;
      take(ledger);
      goOnFromCreated('price');
    }),
  );
  const { item_id, item_name } = entry;
  return (
    <div data-field="item_id">
      <SearchableSelect
        placeholder={placeholder}
        headerTitle={placeholder}
        options={options}
        read={read}
        value={item_id}
        selectedLabel={item_name || `Ledger #${item_id}`}
        onSelect={(id) => {
          // A pick by hand outdates a created ledger that is still being fetched, which would
          // otherwise replace it on arrival.
          late.drop();
          take(findById(read.data ?? [], id));
        }}
        leadsTo="price"
        {...(rule.sheet && { createNewLabel: 'Create Ledger', onCreateNew: creation.open })}
      />
      {creation.element}
    </div>
  );
}
