/*
 * Sets out the figures that lead from the balance of the books to that of the bank, with a field
 * below them for the balance on the printed statement. The summary brings the figures ready, and
 * no sum is done over them here. What is typed stays in the field's own state and goes nowhere but
 * into the difference shown beside it.
 */
import { useId, useState } from 'react';
import { Badge } from '@/shared/Badge';
import { NumberInput } from '@/shared/form/controls';
import { formatInr } from '@/shared/report/formats';
import styles from './BankBalances.module.css';
import {
  type BankReconciliationSummary,
  differenceFigure,
  formatBalanceCrDr,
} from './bank-entries';

/** The way from the balance of the books to that of the bank, and to the one on its printed statement. */
export function BankBalances({ summary }: { summary: BankReconciliationSummary }) {
  const { book_cl_balance, unreconciled_cr, unreconciled_dr, bank_cl_balance } = summary;
  // Each label is also the key of its line, so no two may be the same. They are drawn in the order
  // written here.
  const figures = {
    'Balance as per Books': formatBalanceCrDr(book_cl_balance),
    '(+) Unpresented Payments': formatInr(unreconciled_cr),
    '(-) Uncleared Deposits': formatInr(unreconciled_dr),
    '(=) Balance as per Bank': formatBalanceCrDr(bank_cl_balance),
  };
  return (
    <dl className={styles.balances}>
      {Object.entries(figures).map(([label, value]) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
      <StatementBalance bankBalance={bank_cl_balance} />
    </dl>
  );
}

function StatementBalance({ bankBalance }: { bankBalance: number }) {
  const id = useId();
  const [typed, type] = useState('');
  // The typed balance is set against the bank's without its sign: for a bank balance of -500,
  // typing 500 gives 0.00 in the success tone, and typing 480 gives a difference of -20 in the
  // danger tone. An empty field gives a dash and no tone.
  const { value, tone } = differenceFigure(typed, bankBalance);
  return (
    <div>
      <dt>
        <label htmlFor={id}>Statement Balance</label>
        <Badge tone={tone}>{`Diff: ${value}`}</Badge>
      </dt>
      <dd>
        <NumberInput
          id={id}
          places={2}
          data-no-auto-zero="true"
          placeholder="Enter bank stmt bal..."
          value={typed}
          change={type}
        />
      </dd>
    </div>
  );
}
