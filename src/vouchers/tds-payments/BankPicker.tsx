import { textOf } from '@/core/answers';
import { type Party, partyCategory, partyText } from '@/core/party';
import { LedgerFormModal } from '@/masters/forms-on-demand';
import { type CreateSheetProps, useCreateSheet } from '@/shared/form/create-sheet';
import { createdRecord } from '@/shared/form/created-record';
import type { NewestWork } from '@/shared/newest-work';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import styles from './BankPicker.module.css';
import { type ChallanLedger, ledgerBalanceText, ledgerOption } from './challan-lookups';

const bankAccounts = 23;

function BankLedgerForm(props: CreateSheetProps<Party>) {
  return <LedgerFormModal {...props} defaultGroupId={bankAccounts} />;
}

interface BankPickerProps {
  id: string;
  disabled: boolean;
  banks: readonly ChallanLedger[];
  value: string;
  /** The name of a chosen account that is not among them. */
  name: string;
  choose: (id: string) => void;
  creation: BankCreation;
}

/** What becomes of an account that is created from the form. */
export interface BankCreation {
  /** Chooses it. */
  take: (bank: ChallanLedger) => void;
  /** Looks it up, and Save waits for that. */
  late: NewestWork;
}

/** The account that pays; a missing one is created on the spot. */
export function BankPicker(props: BankPickerProps) {
  const { id, disabled, banks, value, name, choose, creation } = props;
  const sheet = useCreateSheet<Party>(BankLedgerForm, (saved) => {
    const search = partyText(saved, 'name');
    const params = { party_category: partyCategory.ledger, search };
    const found = createdRecord({ path: 'parties', params }, saved, (each) =>
      partyText(each, 'name'),
    );
    creation.late.run(found, (bank) => {
      const bankId = textOf(bank?.id);
      if (bank && bankId) creation.take({ ...bank, id: bankId });
    });
  });
  return (
    <div className={styles.bank}>
      <SearchableSelect
        id={id}
        disabled={disabled}
        placeholder="Select Bank Account"
        headerTitle="Select Bank Account"
        options={banks.map((bank) => ({
          ...ledgerOption(bank, 'Bank'),
          badge: textOf(bank.village_name),
          sublabel: `Bal: ${ledgerBalanceText(bank)}`,
        }))}
        value={value}
        selectedLabel={name}
        onSelect={choose}
        createNewLabel="Add Bank Ledger"
        onCreateNew={(text) => sheet.open(text.trim())}
      />
      <button
        type="button"
        className="nv-button"
        disabled={disabled}
        onClick={() => sheet.open('')}
      >
        Add Ledger
      </button>
      {sheet.element}
    </div>
  );
}
