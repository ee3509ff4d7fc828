import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { type DecimalInput, toNumber } from '@/core/decimal';
import { isRecord, recordOf } from '@/core/json';
import { partyLabel } from '@/core/party';
import type { RecordId } from '@/core/record-id';
import { indianFormat } from '@/core/rupees';
import { quartersIn, type TdsQuarterTable } from '@/shared/tds-quarters';

/** A bank account, or a ledger that deducted or collected tax lies on. */
export interface ChallanLedger {
  id: RecordId;
  party_name?: string | null;
  name?: string | null;
  party_code?: string | null;
  village_name?: string | null;
  tax_type?: string | null;
  cl_balance_text?: string | null;
  op_balance?: DecimalInput;
}

/** What a challan is chosen from. */
export interface TdsTcsPaymentLookups {
  /** Not there when the service tells none. */
  quarters?: TdsQuarterTable | undefined;
  banks: readonly ChallanLedger[];
  tdsLedgers: readonly ChallanLedger[];
  tcsLedgers: readonly ChallanLedger[];
}

export const noLookups: TdsTcsPaymentLookups = { banks: [], tdsLedgers: [], tcsLedgers: [] };

export const challanFormData = 'form-data/tds-tcs-payment';

/** Never fails: for lists that cannot be read, those stand in that were read last. */
export function loadTdsTcsPaymentLookups(): Promise<TdsTcsPaymentLookups> {
  return readTdsTcsPaymentLookups().catch((error: unknown) => {
    console.warn('Failed to load TDS/TCS form data:', error);
    return lookupsIn(undefined);
  });
}

/** The same for whoever says that they could not be read. */
export async function readTdsTcsPaymentLookups(): Promise<TdsTcsPaymentLookups> {
  return lookupsIn(await apiClient.get(challanFormData, {}, { needsAnswer: true }));
}

async function lookupsIn(answer: unknown): Promise<TdsTcsPaymentLookups> {
  const quarters = quartersIn(answer) ?? quartersIn(await readQuarters());
  const { bank_ledgers, tds_parties, tcs_parties } = recordOf(recordOf(unwrapData(answer)).lookups);
  return {
    quarters,
    banks: ledgersIn(bank_ledgers),
    tdsLedgers: ledgersIn(tds_parties),
    tcsLedgers: ledgersIn(tcs_parties),
  };
}

const readQuarters = () => apiClient.get('tax-payments/tds/quarters').catch(() => undefined);

function ledgersIn(list: unknown): readonly ChallanLedger[] {
  const ledgers: readonly ChallanLedger[] = Array.isArray(list) ? list : [];
  return ledgers.filter(isRecord);
}

export function ledgerOption(ledger: ChallanLedger, kind: string) {
  return {
    value: textOf(ledger.id),
    label: partyLabel(ledger, kind),
    code: textOf(ledger.party_code),
  };
}

export function ledgerBalanceText({ cl_balance_text, op_balance }: ChallanLedger): string {
  if (typeof cl_balance_text === 'string') return cl_balance_text;
  return textOf(op_balance) ? indianFormat(2).format(toNumber(op_balance)) : '0';
}
