/*
 * Lets the user choose the ledger of a line from the loaded accounts, or create one that is
 * missing. Either way the whole party goes to `onChoose`, and the input moves on to the amount.
 * The chosen value itself lives in the line of the caller.
 */
import { useMemo } from 'react';
import { firstFilled } from '@/core/answers';
import { type Party, partyCategory, partyOption } from '@/core/party';
import { findById } from '@/core/record-id';
import { focusField } from '@/shared/form/FormFields';
import type { NewestWork } from '@/shared/newest-work';
import type { RecordRead } from '@/shared/reads';
import { LedgerSelect } from '../LedgerSelect';
import type { LineEntry } from './ledger-lines';

interface LedgerPickerProps {
  ledgers: RecordRead<Party[]>;
  line: LineEntry;
  disabled: boolean;
  onChoose: (ledger: Party) => void;
  /** Under way until a ledger that was created here is chosen. */
  creation: NewestWork;
}

/** Any account of the firm, its customers and suppliers too. A missing ledger is created on the spot. */
export function LedgerPicker({ ledgers, line, disabled, onChoose, creation }: LedgerPickerProps) {
  const { data } = ledgers;
  // While the ledgers are loading there are simply no options. The list is rebuilt only when other
  // data arrives.
  const options = useMemo(() => (data ?? []).map(optionOf), [data]);
  return (
    <div data-field="acc_id">
      <LedgerSelect
        label="Ledger Name"
        required
        placeholder="Select Ledger Name..."
        headerTitle="Select Ledger Name"
        options={options}
        read={ledgers}
        value={line.acc_id}
        selectedLabel={line.ledger_name || `Ledger #${line.acc_id}`}
        disabled={disabled}
        onSelect={(id) => {
          // The select answers with an id only, but the line needs more of the ledger than that.
          // An id that is not in the loaded list changes nothing.
          const ledger = findById(data ?? [], id);
          if (ledger) onChoose(ledger);
        }}
        leadsTo="amount"
        creation={{
          // A created ledger is taken as it comes, without a search in `data`, which may not hold
          // it yet.
          take(ledger) {
            onChoose(ledger);
            focusField('amount');
          },
          late: creation,
        }}
      />
    </div>
  );
}

const badges = new Map<number, string>([
  [partyCategory.customer, 'Customer'],
  [partyCategory.supplier, 'Supplier'],
]);

function optionOf(party: Party) {
  // A category that is missing, zero or not a number counts as a plain ledger, because each of
  // them is falsy after `Number`.
  const category = Number(party.party_category) || partyCategory.ledger;
  return {
    ...partyOption(party, 'Ledger'),
    sublabel: firstFilled(party, ['group_code', 'group_name']) || `Category: ${category}`,
    badge: badges.get(category) ?? 'Ledger',
  };
}
