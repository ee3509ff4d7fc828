/*
 * Leads through the import of a bank statement: choose the account and file, name the columns if
 * they were not recognised, then go through the lines and import the selected ones. No step number
 * is kept. The step follows from the state in useStatementImport: columns come first, then the
 * statement, and without either the choice of bank and file. The body and Footer test these in the
 * same order and have to stay in step, or the buttons would belong to another page than the one
 * shown.
 */
import { useMemo } from 'react';
import { useApp } from '@/core/app-context';
import { apiErrorText } from '@/core/failure-text';
import { yearHeaders } from '@/shared/code-tables/numbering';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import type { ListDialogProps } from '@/shared/list/list-description';
import { useRecord } from '@/shared/reads';
import type { PaymentVoucher } from '../payments/payment-voucher';
import { BankAndFile } from './BankAndFile';
import styles from './BankStatementImport.module.css';
import { selectedRows } from './bank-statement';
import { StatementLines } from './StatementLines';
import { columnFields } from './statement-columns';
import { type StatementImport, useStatementImport } from './use-statement-import';
import { useStatementMatching } from './use-statement-matching';

/** Turns the lines of a bank's statement into receipts and payments. */
export const BankStatementImportModal = afresh(ImportSheet);

function ImportSheet({ isOpen, onClose, list }: ListDialogProps<PaymentVoucher>) {
  const { session } = useApp();
  // The accounts are asked for with headers made from the session's financial year.
  const headers = yearHeaders(session.financialYear);
  const banks = useRecord('payments/import/banks', {}, { strict: true, headers });
  const work = useStatementImport(isOpen, list.reload);
  const { guard, source, columns, statement, update } = work;
  // Matching works on the statement that the import holds and changes it through the same update,
  // so there is one copy of the rows. It is called on every step, also before there is a
  // statement, because a hook may not be called conditionally.
  const matching = useStatementMatching({ isOpen, bankId: source.bankId, statement, update });

  return (
    <FormSheet
      isOpen={isOpen}
      onClose={onClose}
      className={styles.sheet}
      title="Bank Statement Import"
      guard={guard}
      read={{ ...banks, failure: apiErrorText(banks.error, 'Failed to load bank accounts.') }}
      footer={
        <div className={styles.footer}>
          <Footer {...work} />
        </div>
      }
    >
      <div className={styles.content}>
        {columns && <Columns {...work} />}
        {!columns && statement && <StatementLines {...{ statement, work, matching }} />}
        {!columns && !statement && <BankAndFile banks={banks} work={work} />}
      </div>
    </FormSheet>
  );
}

/**
 * What leads on from each step. The keys give each its own button: one that stayed would keep the focus,
 * and Enter pressed twice would go two steps.
 */
function Footer(work: StatementImport) {
  const { guard, source, columns, statement, isUncertain } = work;
  // While locked, every button here is disabled and the main one tells what is going on, so a step
  // cannot be started twice.
  const { locked } = guard;
  // These buttons have no key and so do not match the keyed one of another step; React builds them
  // anew as well.
  if (columns) {
    return (
      <>
        <button type="button" className="nv-button" disabled={locked} onClick={work.startOver}>
          Back
        </button>
        <button
          type="button"
          className="nv-button nv-primary"
          disabled={locked}
          onClick={work.applyColumnMap}
        >
          {locked ? 'Applying...' : 'Apply'}
        </button>
      </>
    );
  }
  if (statement) {
    // The same count stands in the label and disables the button at 0. An uncertain state bars the
    // import even when rows are selected.
    const count = selectedRows(statement.rows).length;
    return (
      <button
        key="import"
        type="button"
        className="nv-button nv-primary"
        disabled={locked || isUncertain || count === 0}
        onClick={work.importSelectedRows}
      >
        {locked ? 'Importing Vouchers...' : `Import Selected (${count})`}
      </button>
    );
  }
  // Reached with neither columns nor a statement, which is the first step. The preview needs both
  // the account and the file.
  return (
    <button
      key="preview"
      type="button"
      className="nv-button nv-primary"
      disabled={locked || !source.bankId || !source.file}
      onClick={work.previewStatement}
    >
      {locked ? 'Processing Statement...' : 'Preview Statement'}
    </button>
  );
}

/** Asks what a sheet holds that the service does not know. */
function Columns({ columns, changeColumns }: StatementImport) {
  // Columns may be undefined by its type, and the hook below has to run before that can be tested,
  // hence the optional access here and the check in the return.
  const headers = columns?.headers;
  // The fields depend on the headers alone, so choosing a value does not call for new ones.
  const fields = useMemo(() => columnFields(headers), [headers]);
  return (
    columns && (
      <div className={styles.narrow}>
        <p className={styles.note}>
          The columns of this statement were not recognised. Choose the header row and the column of
          each field, then click Apply.
        </p>
        <FormFields
          fields={fields}
          values={columns.values}
          onChange={(key, value) => changeColumns({ [key]: value })}
        />
      </div>
    )
  );
}
