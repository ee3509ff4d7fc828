/*
 * Lets the user choose the bank account and the Excel file that an import starts from. Nothing is
 * kept here: each choice goes through chooseSource as a partial change, and the source comes back
 * through work. The two can be chosen in either order, and the sheet's footer holds back the
 * preview until both are there.
 */
import { IonSpinner } from '@ionic/react';
import { useMemo } from 'react';
import { listRows, textOf } from '@/core/answers';
import { findById, type RecordId } from '@/core/record-id';
import { FileButton } from '@/shared/FileButton';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import type { RecordRead } from '@/shared/reads';
import { noBankAccount } from '../payments/payment-voucher';
import styles from './BankStatementImport.module.css';
import type { StatementImport, StatementSource } from './use-statement-import';

interface BankAccount {
  id: RecordId;
  party_name?: string | null;
  group_code?: string | null;
}

interface BankAndFileProps {
  banks: RecordRead<unknown>;
  work: StatementImport;
}

export function BankAndFile({ banks, work }: BankAndFileProps) {
  const { source, chooseSource } = work;
  // Memoised so that the list stays the same between renders; otherwise the fields, which depend
  // on it, would be rebuilt each time.
  const accounts = useMemo(() => listRows<BankAccount>(banks.data), [banks.data]);
  // The hint waits for an answer, since the list is just as empty when the read failed, and it
  // would then wrongly say that there is no account.
  const fields = useMemo<readonly Field<StatementSource>[]>(
    () => [
      {
        kind: 'choice',
        key: 'bankId',
        label: 'Bank Account',
        placeholder: 'Choose Bank Account...',
        required: true,
        options: accounts.map(({ id, party_name, group_code }) => ({
          value: textOf(id),
          label: `${textOf(party_name)} (${textOf(group_code)})`,
        })),
        hint: banks.data !== undefined && accounts.length === 0 ? noBankAccount : '',
        width: 'full',
      },
    ],
    [accounts, banks.data],
  );
  return (
    <div className={styles.narrow}>
      <FormSection title="1. Select Bank Account *">
        {banks.isLoading ? (
          <p className={styles.note}>
            <IonSpinner name="circular" aria-hidden="true" /> Loading bank accounts...
          </p>
        ) : (
          <FormFields
            fields={fields}
            values={source}
            onChange={(_, chosen) => {
              // Option values are texts made from the ids, so the choice is brought to text too
              // before the account is looked up.
              const bankId = textOf(chosen);
              // The id and the name are set in one call, so that the source cannot hold the name
              // of one account with the id of another.
              chooseSource({ bankId, bankName: textOf(findById(accounts, bankId)?.party_name) });
            }}
          />
        )}
      </FormSection>
      <FormSection title="2. Upload Bank Statement (.xls / .xlsx)">
        <p className={styles.note}>Excel files exported from HDFC, ICICI, SBI, Axis, Kotak, etc.</p>
        <FileButton accept=".xls,.xlsx" onChoose={(file) => chooseSource({ file })}>
          {source.file ? 'Change Excel File' : 'Choose Excel File'}
        </FileButton>
        {source.file && <p className={styles.note}>{`Selected: ${source.file.name}`}</p>}
      </FormSection>
    </div>
  );
}
