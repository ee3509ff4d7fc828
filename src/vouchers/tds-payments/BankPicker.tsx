/*
 * Lets the user pick the bank account that pays a challan, or create one without leaving the form.
 * The parent holds the choice and gets the id of a picked account back. Both ways of creating a
 * ledger, from the list and from the button beside it, open the same sheet.
 */
import { textOf } from '@/core/answers';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { type LedgerCreation, ledgerGroups, useLedgerCreation } from '../LedgerSelect';
import styles from './BankPicker.module.css';
import { type ChallanLedger, ledgerBalanceText, ledgerOption } from './tds-tcs-payment-lookups';

interface BankPickerProps {
  id: string;
  disabled: boolean;
  banks: readonly ChallanLedger[];
  /**
   * The id of the chosen account, held by the parent.
   */
  value: string;
  /** The name of a chosen account that is not among them. */
  name: string;
  choose: (id: string) => void;
  creation: LedgerCreation;
}

/** The account that pays; a missing one is created on the spot. */
export function BankPicker(props: BankPickerProps) {
  const { id, disabled, banks, value, name, choose, creation } = props;
  // One sheet for both entries, tied to the group of bank accounts. Started from the list it opens
  // with the trimmed search text, so " HDFC " arrives as "HDFC"; started from the button it opens
  // with an empty one.
  const sheet = useLedgerCreation(creation, ledgerGroups.bankAccounts);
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
