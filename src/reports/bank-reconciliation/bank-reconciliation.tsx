/*
 * Shows the entries of one bank account, narrowed by period, status and voucher type. The filters
 * start without banks; `readBanks` then fills in the list together with its first account, and
 * `load` asks the service for the entries of the chosen one. `ReconciliationBody` compares the
 * filters as they stand now with those that the shown answer was loaded with, and hands the answer
 * to `Clearance` only where both name the same account. The matching sheet works on the account
 * chosen now.
 */
import { sparklesOutline } from 'ionicons/icons';
import type { CodeOption } from '@/shared/code-tables/options';
import { notify } from '@/shared/feedback';
import { selectedOption } from '@/shared/picker/options';
import { pickerField } from '@/shared/picker/picker-field';
import { noticeDuration } from '@/shared/report/export-csv';
import { reportReader } from '@/shared/report/fetchers';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { EmptyReport } from '@/shared/report/ReportBody';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportWithOwnBody } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import { fetchBookLedgers } from '../ledger-reports';
import { BankNarrationMatcher } from './BankNarrationMatcher';
import {
  type BankReconciliation,
  type BankReconciliationRow,
  readBankReconciliation,
} from './bank-entries';
import { Clearance } from './Clearance';

/** The entries of a bank account beside the bank's own statement: which of them has it cleared, and when? */

interface BankFilters extends ReportPeriod {
  /** None while they could not be read. */
  banks: readonly CodeOption[] | undefined;
  /** Empty for none. */
  bank_acc_id: string;
  /**
   * One of the values offered below; 'all' is sent as a word of its own, not as an empty filter.
   */
  status: string;
  vou_name_s: string;
  /** "Load" was pressed. A firm without a bank account is not asked for one before. */
  needsBank: boolean;
}

/** The firm's bank accounts, the first of them chosen. */
async function readBanks(period: ReportPeriod) {
  const { ledgers } = await fetchBookLedgers('bank', period);
  const banks = ledgers.map(({ id, ledger_name }) => ({
    value: id,
    label: ledger_name || `Bank #${id}`,
  }));
  // List and choice come back as one change of the filters, so the chosen id is in the list.
  // Without accounts the id is '', for which `load` asks nothing.
  return { banks, bank_acc_id: banks[0]?.value ?? '' };
}

export const fetchBankReconciliation = reportReader('reports/bank-reconciliation');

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
    // `banks` is undefined rather than an empty list: the body takes undefined for a failed
    // reading and offers another, while an empty list goes on to the entries.
    start: ({ year }) => ({
      from_date: year.fyStart,
      to_date: year.fyEnd,
      banks: undefined,
      bank_acc_id: '',
      status: 'unreconciled',
      vou_name_s: '',
      needsBank: false,
    }),
    startWith: ({ year: { fyStart, fyEnd } }) => readBanks({ from_date: fyStart, to_date: fyEnd }),
    fields: () => [
      pickerField({
        key: 'bank_acc_id',
        label: 'Bank Account',
        placeholder: 'Select Bank...',
        listTitle: 'Select Bank Account',
        options: ({ banks = [] }) => banks,
        width: 'half',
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
        // Fails only once `onLoad` has set `needsBank`. Before that, an empty id passes and the
        // load comes out without entries instead of with this message.
        fails: ({ bank_acc_id, needsBank }) => needsBank && !bank_acc_id,
        message: 'Please select a Bank Account.',
      },
    ],
    onLoad: () => ({ needsBank: true }),
    loadAtOnce: ['bank_acc_id'],
  },
  load: async ({ bank_acc_id, from_date, to_date, status, vou_name_s }, search) => {
    const query = { bank_acc_id, from_date, to_date, status, vou_name_s, search: search.trim() };
    // Without an account no request is made. An empty object goes through the same reader, so that
    // the body gets an answer of the usual shape.
    return readBankReconciliation(bank_acc_id ? await fetchBankReconciliation(query) : {});
  },
  rows: ({ rows }) => rows,
  search: { placeholder: 'Search voucher no, doc no, remark or party...', delay: 300 },
  body: ReconciliationBody,
  pullKeepsEntries: true,

  buttons: [
    {
      text: 'AI Match',
      icon: sparklesOutline,
      corvelTask: 'BANK_MATCH',
      isOff: ({ filters }) => !filters.bank_acc_id,
      sheet: ({ isOpen, onClose, filters: { banks = [], bank_acc_id } }) => (
        <BankNarrationMatcher
          isOpen={isOpen}
          onClose={onClose}
          bankAccId={Number(bank_acc_id)}
          bankAccName={selectedOption(banks, bank_acc_id)?.label ?? ''}
        />
      ),
    },
  ],
  refreshIsOff: ({ filters, isLoading }) => !filters.bank_acc_id || isLoading,
};

/** What is saved names the bank that these entries belong to, so they go as soon as another is chosen. */
function ReconciliationBody({
  shown,
  reading,
  filters,
  change,
  amend,
  entryPlace,
  reload,
}: ReportBodyProps<BankFilters, BankReconciliation, BankReconciliationRow>) {
  const { bank_acc_id } = shown.filters;
  if (!filters.banks) {
    const text = 'The bank accounts could not be read.';
    // Success and failure are handed to one `then`, so the notice tells of a failed reading only,
    // not of an error in `change`.
    const again = () =>
      readBanks(filters).then(change, () =>
        notify(text, { tone: 'danger', duration: noticeDuration }),
      );
    return <InsteadOfRows isTrouble text={text} again={() => void again()} />;
  }
  // With '3' in `shown` and '5' in the filters, the old entries are held back until a reload
  // brings both to '5'.
  if (bank_acc_id !== filters.bank_acc_id) {
    return (
      <InsteadOfRows
        isTrouble
        text="The entries of this bank account have not been loaded."
        again={() => void reload()}
      />
    );
  }
  // The key makes React build `Clearance` anew for another account, so that no state kept for the
  // one before is carried over. Naming `bankReconciliation` here works because it is read while
  // rendering, when the constant has long been set.
  return (
    <Clearance
      key={bank_acc_id}
      bankId={bank_acc_id}
      answer={shown.answer}
      reading={reading}
      amend={amend}
      entryPlace={entryPlace}
      readAgain={() => reload({ isSilent: true })}
      empty={<EmptyReport report={bankReconciliation} shown={shown} />}
    />
  );
}

const BankReconciliationScreen = reportScreen(bankReconciliation);
export default BankReconciliationScreen;
