/*
 * Shows the tax credit statement of one month and takes the figures claimed for it. `ItcTab` reads
 * the statement and hands it to `Statement`, which draws the table, and to `Claim`, which fills
 * its form from `claimed`. Saving sends the checked figures for that month and then reads the
 * statement again. The form is tied to the statement object it came from, so a fresh one replaces
 * what was entered before.
 */
import { IonSpinner } from '@ionic/react';
import { useState } from 'react';
import { gstChallanHeads as taxes } from '@/shared/code-tables/tax-payments';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { areSame } from '@/shared/form/same-entries';
import { useUnsaved } from '@/shared/form/unsaved';
import { useRepeatedRead } from '@/shared/repeated-read';
import { formatInr } from '@/shared/report/formats';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { saveMonthlyItc, useMonthlyItc } from '../gst-api';
import { formatReturnPeriod } from '../return-periods';
import tables from '../tables.module.css';
import styles from './ItcTab.module.css';
import { type ClaimForm, claimedFigures, claimForm } from './itc-claim';
import { ReadContent } from './ReadContent';
import type { MonthlyItc, MonthlyItcRow } from './records';
import { say, useRequests } from './use-requests';

interface ItcTabProps {
  /** YYYY-MM, of the run or as it stands in the field. */
  period: string;
  /**
   * Matters only while the statement has no rows: it decides between the hint to load a run and a
   * table with headings alone.
   */
  hasRun: boolean;
}

/**
 * The tax credit of a month, and what was claimed of it. Drawn afresh, it is read for the period of that
 * moment; what is entered belongs to that month, whatever period is chosen later.
 */
export function ItcTab({ period, hasRun }: ItcTabProps) {
  // The initial value is kept for the life of the component, so a later `period` changes neither
  // what is read nor where a claim is saved. It only makes `isCurrent` false, which blocks saving.
  const [month] = useState(period);
  const { data, isLoading, error, read: loadMonthlyItc } = useRepeatedRead(useMonthlyItc(month));
  return (
    <ReadContent
      {...{ data, isLoading, error }}
      again={() => loadMonthlyItc()}
      failed="Failed to load ITC reconciliation statement."
    >
      {(statement) => (
        <>
          <Statement statement={statement} hasRun={hasRun} />
          <Claim
            month={month}
            statement={statement}
            isCurrent={period === month}
            onSaved={() => loadMonthlyItc({ quietly: true })}
          />
        </>
      )}
    </ReadContent>
  );
}

const headings = ['Particulars', 'IGST', 'CGST', 'SGST / UTGST', 'Cess', 'Total'];
/**
 * The cells of a row follow this order, while `headings` is written by hand with the label first.
 * A change in the order of `taxes` needs the same change there, or amounts stand under the wrong
 * heading.
 */
const amounts = [...taxes, 'total'] as const;
/**
 * Compared with the `key` of a row, not with its label, so a row may be renamed without losing its
 * emphasis.
 */
const standingOut = ['books_eligible', 'portal_eligible', 'claimed'];

function Statement({ statement, hasRun }: { statement: MonthlyItc; hasRun: boolean }) {
  const { rows, ignored_count } = statement;
  return (
    <>
      {ignored_count > 0 && (
        <p className={styles.warning}>{`${ignored_count} ignored line(s) are included`}</p>
      )}
      {!hasRun && rows.length === 0 ? (
        <InsteadOfRows text="Load a reconciliation run first." />
      ) : (
        <div className={tables.scroller}>
          <table className={tables.table}>
            <thead>
              <tr>
                {headings.map((heading, at) => (
                  <th key={heading} scope="col" data-numeric={at > 0 || undefined}>
                    {heading}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {rows.map((row) => (
                <StatementRow key={row.key || row.label} row={row} />
              ))}
            </tbody>
          </table>
        </div>
      )}
    </>
  );
}

function StatementRow({ row }: { row: MonthlyItcRow }) {
  return (
    <tr data-stands-out={standingOut.includes(row.key) || undefined}>
      <td>{row.label}</td>
      {amounts.map((name) => (
        <td key={name} data-numeric>
          {formatInr(row[name])}
        </td>
      ))}
    </tr>
  );
}

const amount = { kind: 'number', places: 2, width: 'quarter' } as const;

const claimFields: readonly Field<ClaimForm>[] = [
  // A minus sign is let through to be refused: without it, another amount would be saved.
  { ...amount, key: 'igst', label: 'IGST', signed: true },
  { ...amount, key: 'cgst', label: 'CGST', signed: true },
  { ...amount, key: 'sgst', label: 'SGST / UTGST', signed: true },
  { ...amount, key: 'cess', label: 'Cess', signed: true },
  { kind: 'text', key: 'remark', label: 'Remark', placeholder: 'Remark', width: 'full' },
];

interface ClaimProps {
  month: string;
  statement: MonthlyItc;
  /** No: another period has been chosen since. */
  isCurrent: boolean;
  onSaved: () => void;
}

function Claim({ month, statement, isCurrent, onSaved }: ClaimProps) {
  // Each statement fills the fields anew.
  const [entered, setEntered] = useState<{ statement: MonthlyItc; form: ClaimForm }>();
  // Compares by identity, not by content. Entries made for an earlier statement no longer count
  // once another object arrives, even one with equal figures, and the form starts again from
  // `claimed`.
  const formIn = (state: typeof entered) =>
    state?.statement === statement ? state.form : claimForm(statement.claimed);
  const form = formIn(entered);
  // Merges into the latest state through `formIn`, so the first change after a new statement
  // starts from its claimed figures and not from old entries. Two changes in a row both survive.
  const enter = (changes: Partial<ClaimForm>) =>
    setEntered((before) => ({ statement, form: { ...formIn(before), ...changes } }));
  const { isBusy, send } = useRequests();
  const [saved, setSaved] = useState<ClaimForm>();
  // Two forms count as stored: the claim in the statement, and the one last saved here. Without
  // the second, the form would pass for unsaved between a successful save and the arrival of the
  // new statement.
  useUnsaved(![claimForm(statement.claimed), saved].some((known) => areSame(known, form)));

  const saveItcClaimed = () => {
    // No figures means that the form was refused. The message is shown and nothing is sent, so
    // what was typed stays for the user to correct.
    const figures = claimedFigures(form);
    if (!figures) {
      say('All tax heads must be 0 or greater.', 'danger');
      return;
    }
    send(async () => {
      // Saves under `month`, the month the form was opened for, and not under the period chosen
      // now. If this fails, the steps below are skipped and the form keeps its entries.
      await saveMonthlyItc({ period: month, ...figures });
      say('ITC claimed in GSTR-3B saved.', 'success');
      // Writes the saved figures back in the form that `claimForm` gives them, and `saved` gets
      // the same. The two then agree for `areSame`, even where the user typed an amount in another
      // way.
      enter(claimForm(figures));
      setSaved(claimForm(figures));
      onSaved();
    }, 'Failed to save ITC claimed.');
  };
  // Once another period is chosen, only the button is blocked. The fields can still be edited, and
  // a status text tells why saving is off.
  return (
    <div className={styles.claim}>
      <FormSection title={`ITC claimed in GSTR-3B · ${formatReturnPeriod(month)}`}>
        <p className={styles.note}>(enter the figures of the filed GSTR-3B of the period)</p>
        <FormFields
          fields={claimFields}
          values={form}
          disabled={isBusy}
          onChange={(key, value) => enter({ [key]: value })}
        />
        <div className={styles.save}>
          <button
            type="button"
            className="nv-button nv-primary"
            disabled={isBusy || !isCurrent}
            onClick={saveItcClaimed}
          >
            {isBusy && <IonSpinner name="circular" aria-hidden="true" />}
            Save
          </button>
          {!isCurrent && (
            <span className={styles.warning} role="status">
              Another return period has been chosen. Refresh to see its claim.
            </span>
          )}
        </div>
      </FormSection>
    </div>
  );
}
