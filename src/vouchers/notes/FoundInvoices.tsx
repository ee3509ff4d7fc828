/*
 * Shows the invoices found for a number field as a list of buttons. It keeps no state: the parent
 * passes the invoices and the marked place, and learns of a click through `onChoose`. The buttons
 * stay out of the tab order because the focus remains in the field.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { plainInr } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import styles from './InvoiceNumber.module.css';

interface FoundInvoicesProps {
  invoices: readonly JsonRecord[];
  /** The place of the one that Enter takes. */
  marked: number;
  onChoose: (invoice: JsonRecord) => void;
}

export function FoundInvoices({ invoices, marked, onChoose }: FoundInvoicesProps) {
  const { amount_decimal } = useFirmSettings();
  return (
    <ul>
      {invoices.map((invoice, at) => {
        // Invoices may name their number and date in either of two ways; without a number the id
        // is shown, as in "#12".
        const number = firstFilled(invoice, ['trans_number', 'doc_no']) || `#${invoice.id}`;
        // Also part of the key, so invoices of different codes that share an id stay apart.
        const code = textOf(invoice.vou_name_s);
        const date = formatDate(firstFilled(invoice, ['trans_date', 'doc_date']));
        const amount = textOf(invoice.net_amount);
        return (
          <li key={`${code} ${invoice.id}`}>
            <button
              ref={(row) => {
                // This function is new on each render, so React calls it again and the marked row
                // is brought back into view as the mark moves. React also calls it with null on
                // detaching, hence the `?.`.
                if (at === marked) row?.scrollIntoView({ block: 'nearest' });
              }}
              type="button"
              tabIndex={-1}
              data-marked={at === marked || undefined}
              // The field keeps the focus, and the list stays open until the choice is made.
              onPointerDown={(event) => event.preventDefault()}
              onClick={() => onChoose(invoice)}
            >
              <span className={styles.number}>{code ? `${number} [${code}]` : number}</span>
              {amount && <span className={styles.amount}>{plainInr(amount, amount_decimal)}</span>}
              <span className={styles.date}>{date}</span>
            </button>
          </li>
        );
      })}
    </ul>
  );
}
