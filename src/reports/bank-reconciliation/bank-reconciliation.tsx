import { sparklesOutline } from 'ionicons/icons';
import { useCallback, useRef, useState } from 'react';
import { findById } from '@/core/record-id';
import { confirm, notify, type Tone } from '@/shared/feedback';
import { tellFailedSave } from '@/shared/form/failed-save';
import { useSaveGuard } from '@/shared/form/save-guard';
import { complainOfDateIn } from '@/shared/form/typed-date';
import { pickerField } from '@/shared/picker/picker-field';
import { fetchBankReconciliation, saveBankReconciliation } from '@/shared/report/fetchers';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { choicesOf, type ReportOption } from '@/shared/report/option-lists';
import { EmptyReport } from '@/shared/report/ReportBody';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportWithOwnBody } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import { fetchBookLedgers } from '../ledger-reports';
import { BankBalances } from './BankBalances';
import { BankEntries, type EntryControls } from './BankEntries';
import { BankNarrationMatcher } from './BankNarrationMatcher';
import {
  type BankReconciliation,
  type BankReconciliationRow,
  readBankReconciliation,
} from './bank-entries';
import styles from './bank-reconciliation.module.css';
import { type ClearanceDates, datesAsSent, datesRefusal, idOf, withDates } from './clearance-dates';

/** The entries of a bank account beside the bank's own statement: which of them has it cleared, and when? */

interface BankFilters extends ReportPeriod {
  banks: readonly ReportOption[];
  /** Empty for none. */
  bank_acc_id: string;
  status: string;
  vou_name_s: string;
  /** "Load" was pressed. A firm without a bank account is not asked for one before. */
  needsBank: boolean;
}

type ReconciliationProps = ReportBodyProps<BankFilters, BankReconciliation, BankReconciliationRow>;

const bankReconciliation: ReportWithOwnBody<
  BankFilters,
  BankReconciliation,
  BankReconciliationRow
> = {
  title: 'Bank Reconciliation (BRS)',
  backPath: '/reports/accounting',
  texts: {
    empty: 'No bank reconciliation entries found.',
    failed: 'Failed to load Bank Reconciliation.',
  },
  filters: {
    start: ({ year }) => ({
      from_date: year.fyStart,
      to_date: year.fyEnd,
      banks: [],
      bank_acc_id: '',
      status: 'unreconciled',
      vou_name_s: '',
      needsBank: false,
    }),
    startWith: async ({ year: { fyStart, fyEnd } }) => {
      const { ledgers } = await fetchBookLedgers('bank', { from_date: fyStart, to_date: fyEnd });
      const banks = ledgers.map(({ id, ledger_name }) => ({
        id,
        name: ledger_name || `Bank #${id}`,
      }));
      return { banks, bank_acc_id: banks[0]?.id ?? '' };
    },
    fields: () => [
      pickerField({
        key: 'bank_acc_id',
        label: 'Bank Account',
        placeholder: 'Select Bank...',
        listTitle: 'Select Bank Account',
        options: ({ banks }) => choicesOf(banks),
      }),
      {
        kind: 'choice',
        key: 'status',
        label: 'Status',
        options: [
          { value: 'unreconciled', label: 'Unreconciled' },
          { value: 'reconciled', label: 'Reconciled' },
          { value: 'all', label: 'All' },
        ],
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'vou_name_s',
        label: 'Voucher Type',
        options: [
          { value: '', label: 'All Vouchers' },
          { value: 'BCRct', label: 'Bank Receipt (BCRct)' },
          { value: 'BCPmt', label: 'Bank Payment (BCPmt)' },
          { value: 'Contra', label: 'Contra' },
        ],
        width: 'quarter',
      },
    ],
    hasPeriod: true,
    checks: [
      {
        key: 'bank_acc_id',
        fails: ({ bank_acc_id, needsBank }) => needsBank && !bank_acc_id,
        message: 'Please select a Bank Account.',
      },
    ],
    onLoad: () => ({ needsBank: true }),
    loadAtOnce: ['bank_acc_id'],
  },
  load: async ({ bank_acc_id, from_date, to_date, status, vou_name_s }, search) => {
    const query = { bank_acc_id, from_date, to_date, status, vou_name_s, search: search.trim() };
    return readBankReconciliation(bank_acc_id ? await fetchBankReconciliation(query) : {});
  },
  rows: ({ rows }) => rows,
  search: { placeholder: 'Search voucher no, doc no, remark or party...', delay: 300 },
  body: ReconciliationBody,

  buttons: [
    {
      text: 'AI Match',
      icon: sparklesOutline,
      corvelTask: 'BANK_MATCH',
      isOff: ({ filters }) => !filters.bank_acc_id,
      sheet: ({ isOpen, onClose, filters: { banks, bank_acc_id } }) => (
        <BankNarrationMatcher
          isOpen={isOpen}
          onClose={onClose}
          bankAccId={Number(bank_acc_id)}
          bankAccName={findById(banks, bank_acc_id)?.name ?? ''}
        />
      ),
    },
  ],
  refreshIsOff: ({ filters, isLoading }) => !filters.bank_acc_id || isLoading,
};

/** What is saved names the bank that these entries belong to, so they go as soon as another is chosen. */
function ReconciliationBody(props: ReconciliationProps) {
  const { shown, filters, reload } = props;
  const bank = shown.filters.bank_acc_id;
  if (bank === filters.bank_acc_id) return <Clearance key={bank} {...props} />;
  return (
    <InsteadOfRows
      isTrouble
      text="The entries of this bank account have not been loaded."
      again={() => void reload()}
    />
  );
}

function Clearance({ shown, reading, reload }: ReconciliationProps) {
  const { rows, answer, filters } = shown;
  const { dates, ticked, enter, tick } = useEntered(answer, reading);
  const selected = rows.filter((row) => ticked.has(idOf(row)));
  const area = useRef<HTMLDivElement>(null);
  const guard = useSaveGuard(true, {
    onFailure: (failure) =>
      tellFailedSave(failure, {
        fallback: 'Failed to save clearance dates.',
        title: 'Save Clearance Dates',
        refusal: 'notice',
        notice: noticeTime,
      }),
  });

  const save = async () => {
    const refusal = complainOfDateIn(area.current) ?? datesRefusal(dates, rows);
    if (refusal) {
      tell(refusal, 'danger');
      return;
    }
    const isSure = await confirm({
      title: 'Save Clearance Dates',
      message: `Update clearance date for ${dates.size} entry(ies)?`,
      action: 'Save',
    });
    if (!isSure) return;
    guard.run(async () => {
      const { updated } = await saveBankReconciliation(filters.bank_acc_id, datesAsSent(dates));
      const tone = updated < dates.size ? 'warning' : 'success';
      tell(`Updated ${updated} reconciliation entry(ies).`, tone);
      return async () => {
        await reload({ isSilent: true });
        guard.unlock();
      };
    });
  };

  return (
    // Whatever was entered meanwhile would go with the new reading that follows a save.
    <div ref={area} className={styles.clearance} inert={guard.locked}>
      <BankBalances summary={answer.summary} />
      <div className={styles.toolbar}>
        <label>
          <input
            type="checkbox"
            className="nv-tick"
            disabled={rows.length === 0}
            checked={rows.length > 0 && selected.length === rows.length}
            onChange={({ currentTarget }) => tick(rows, currentTarget.checked)}
          />
          {`Select All (${selected.length}/${rows.length})`}
        </label>
        <button
          type="button"
          className="nv-button"
          disabled={selected.length === 0}
          onClick={() => enter(selected, ({ trans_date }) => trans_date)}
        >
          Set Selected = Voucher Date
        </button>
        <button
          type="button"
          className="nv-button"
          disabled={selected.length === 0}
          onClick={() => enter(selected, () => '')}
        >
          Un-reconcile Selected
        </button>
        <button
          type="button"
          className="nv-button nv-primary"
          disabled={guard.locked || dates.size === 0}
          onClick={save}
        >
          {guard.locked
            ? 'Saving...'
            : `Save Clearance Dates${dates.size > 0 ? ` (${dates.size})` : ''}`}
        </button>
      </div>
      {rows.length > 0 ? (
        <BankEntries rows={rows} dates={dates} ticked={ticked} enter={enter} tick={tick} />
      ) : (
        <EmptyReport report={bankReconciliation} shown={shown} />
      )}
    </div>
  );
}

const noticeTime = 2600;

function tell(message: string, tone: Tone) {
  notify(message, { tone, duration: noticeTime });
}

interface Entered {
  answer: BankReconciliation;
  reading: number | undefined;
  dates: ClearanceDates;
  /** The ids of entries. */
  ticked: ReadonlySet<string>;
}

/** What was done to the entries. Dates outlive a search: one entry is looked up after the other. */
function useEntered(answer: BankReconciliation, reading: number | undefined) {
  const fresh: Entered = { answer, reading, dates: new Map(), ticked: new Set() };
  const [entered, set] = useState(fresh);
  if (entered.answer !== answer) {
    set(entered.reading === reading ? { ...fresh, dates: entered.dates } : fresh);
  }
  const enter = useCallback<EntryControls['enter']>(
    (entries, dateOf) =>
      set((before) => ({ ...before, dates: withDates(before.dates, entries, dateOf) })),
    [],
  );
  const tick = useCallback<EntryControls['tick']>(
    (entries, isTicked) =>
      set((before) => {
        const ticked = new Set(before.ticked);
        for (const entry of entries) {
          if (isTicked) ticked.add(idOf(entry));
          else ticked.delete(idOf(entry));
        }
        return { ...before, ticked };
      }),
    [],
  );
  return { ...entered, enter, tick };
}

export default reportScreen(bankReconciliation);
